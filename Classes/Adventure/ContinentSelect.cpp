#include "Classes/Adventure/ContinentSelect.h"

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/AdventureRules.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kLessonGold = 3000;

// The steward's slot follows those of the strolling monsters.
constexpr WalkIn kHeroAndSteward{
    .attendant = attendant::kSteward, .attendantSlot = 5, .heroSlot = 0, .delay = 1};

}  // namespace

void ContinentSelect::init()
{
    _record.eventDungeonFlag = false;
    _record.partyChange = false;
    _continents = openContinents(_record, _master);
    _game.events.update(_user, _game.getSystemTime());

    dressStage();
    randomHaveCharaAdd(*_stage, false);
    addAttendants(*_stage, kHeroAndSteward);
    addEventButtons();
    showList({.count = [this] { return _continents.size(); },
              .create = [this](std::size_t index) { return createRow(_continents[index]); },
              .chosen = [this](std::size_t index) { choose(_continents[index]); }});
    scrollTakeOver(_list, _record.continentListDepth);

    if (_user.tutorial.tutorialNum == TutorialData::Parties) startTutorial();
    AdventureUtility::viewEntryPopups(*this, AdventureUtility::EntryPopup::GuestReward);
}

void ContinentSelect::dressStage()
{
    _stage->resetBg(kLandBackground);
    _stage->addHeadline(generalText("SelectContinent"));
}

void ContinentSelect::addEventButtons()
{
    if (!_user.tutorial.isDone() || _game.events.records().empty()) return;
    addSideButton("sh_event", 0, {this, [this] { pushEventButton(); }});
    if (_game.events.getExtraFlg(_user, _game.getSystemTime()))
        addSideButton("sh_extra", 1, {this, [this] { pushExtraButton(); }});
}

void ContinentSelect::openEvents(bool extra)
{
    playSound(sound::kPress);
    _game.extraEventsTab = extra;
    _record.selectContinentId = 0;  // events lie in none
    openScreen(place::kEventAreaSelect);
}

Ref<Node> ContinentSelect::createRow(unsigned continentId) const
{
    const auto row = listRow::create(picture::kRow, _master.continents.find(continentId).name);
    const float left =
        _record.clearContinentIds.contains(continentId) ? listRow::addClearMark(*row) : 0;
    const Ref<Node> badges = BoostIcon::create(BoostIcon::Continent, continentId);
    const auto [width, height] = badges->size();
    addAt(*row, badges, {left + width / 2, row->size().height - height / 2});
    return row;
}

void ContinentSelect::choose(unsigned continentId)
{
    playSound(sound::kPress);
    _record.selectContinentId = continentId;
    openScreen(place::kAreaSelect);
}

void ContinentSelect::startTutorial()
{
    startLesson({.topic = Topic::Parties,
                 .cards = {{LessonCard::Gold, kLessonGold}},
                 .report = [this] { connectTutorialMain(TutorialData::Battles); },
                 .finish = [this] { addGold(_user.me, kLessonGold); }},
                [this] { dressStage(); });
    _stage->sceneChangeStartClose();
}
