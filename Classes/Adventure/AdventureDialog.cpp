#include "Classes/Adventure/AdventureDialog.h"

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// In the frame of the popup that announces a new monster.
constexpr Vec kIconPlace{120, 100};
constexpr Vec kNamePlace{120, 50};
constexpr float kNameScale = 0.7f;

// The id of the monster that a level-up talk releases for summons; 0 for none, or another talk.
unsigned releasedMonster(const UserData& user, const _OccurDialogData& talk)
{
    const std::size_t index = talk.id - std::size_t{1};
    if (talk.kind != DialogMaster::LevelUp || index >= DialogMaster::kLevels.size()) return 0;
    return static_cast<unsigned>(
        user.gachaRelease.find(static_cast<unsigned>(DialogMaster::kLevels[index])));
}

}  // namespace

void AdventureDialog::init()
{
    _game.hideFooter(this);
    _stage->removeHeadLine();
    _isAfterDungeon = _user.adventure.adventureData.dialogueAfter;

    Dialog::Lines lines = findLines();
    if (lines.empty()) _step = Step::Ended;
    const auto noteEnd = [this] {
        if (_step == Step::Talking) _step = Step::Ended;
    };
    add(Dialog::create(std::move(lines), {this, noteEnd}));
}

void AdventureDialog::proc()
{
    if (_step == Step::Ended && _stage->curtain() == Curtain::Open) endTalk();
}

Dialog::Lines AdventureDialog::findLines() const
{
    if (_isAfterDungeon) {
        const Dialog::Lines& lines = AdventureUtility::afterDungeonLines(_user);
        if (!lines.empty()) return lines;
    }
    const auto& pending = _user.adventure.occurDialogs;
    if (pending.empty()) return {};
    return _master.dialogues.find(pending.front().kind, pending.front().id);
}

// A completed panel mission is shown instead of a level's new monster.
void AdventureDialog::endTalk()
{
    _step = Step::Leaving;
    const auto& pending = _user.adventure.occurDialogs;
    if (_isAfterDungeon) {
        _user.adventure.adventureData.dialogueAfter = false;
        returnDungeonSelect();
    } else if (_game.panelMissionAchieved) {
        createPanelAction(*this, {this, [this] { dropTalk(); }});
    } else if (const unsigned id = pending.empty() ? 0 : releasedMonster(_user, pending.front())) {
        viewAddMonster(id);
    } else {
        dropTalk();
    }
}

void AdventureDialog::viewAddMonster(unsigned monsterId)
{
    const _CharacterData& monster = _master.monsters.find(monsterId);
    showNotice(popupText("AddSummonMonster"), {this, [this] { dropTalk(); }}, PopUpButton::Close,
               kNoSound);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.addChildEx(createIcon(monster), kIconPlace, false);
    const auto name = createNameLabel(monster);
    name->setScale(kNameScale);
    popup.addChildEx(name, kNamePlace, false);
}

void AdventureDialog::dropTalk()
{
    auto& pending = _user.adventure.occurDialogs;
    if (!pending.empty()) pending.pop_front();
    returnDungeonSelect();
}

void AdventureDialog::returnDungeonSelect()
{
    inDarkness([this] { openNextScreen(); });
}

void AdventureDialog::openNextScreen()
{
    log("setSceneChangeFlg");
    _stage->removeCharacter(kEverybody);
    _stage->resumeViewAnime();
    UserAdventureData& run = _user.adventure.adventureData;
    run.stageResults.clear();
    if (!_user.adventure.occurDialogs.empty()) return openScreen(place::kAdventureAgain);

    if (!run.eventDungeonFlag && !run.monstersQuestFlag && run.selectContinentId != 0)
        _stage->resetBg({run.selectContinentId});
    openScreen(AdventureUtility::getReturnSelectScene(_user));
}
