#include "Classes/Adventure/DungeonSelect.h"

#include "Classes/Adventure/AdventureVariationIcon.h"
#include "Classes/Adventure/TypeBonus.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/HealPopup.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Common/RunParty.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr unsigned kFirstDungeon = 1;

// On a row's frame; a part is a share of the frame's size.
constexpr Vec kCostPart{0.9f, 0.8f};
constexpr Vec kDifficultyPlace{10, 6};
constexpr Vec kStageBoxPart{0.89f, 0.42f};

}  // namespace

void DungeonSelect::init()
{
    _areaId = _record.selectAreaId;
    _record.monstersQuestFlag = false;
    _record.monstersQuestTribe = _record.monstersQuestDifficulty = _record.monstersQuestStage = 0;
    const std::time_t now = _game.getSystemTime();

    if (_record.eventDungeonFlag) addEventLinks();
    const std::vector<Entry> dungeons = listDungeons();
    _entries.insert(_entries.end(), dungeons.begin(), dungeons.end());
    addDetailLink();
    showList({.count = [this] { return _entries.size(); },
              .create = [this](std::size_t index) { return createRow(_entries[index]); },
              .chosen = [this](std::size_t index) { choose(_entries[index]); },
              .isEnabled = [this](std::size_t index) { return canChoose(_entries[index]); }});
    scrollTakeOver(_list, _record.dungeonListDepths[_areaId]);
    addReturnButton(areaList());

    dressStage();
    addPointPlate();
    AdventureUtility::createMemberRestrictView(*this, area());
    if (const TypePowerUp* const bonus = findTypeBonus(_game.settings.typePowerUp, _areaId, now))
        addTypeBonusButton(*this, *bonus);
    _variations = add(make<AdventureVariationIcon>());
    _variations->setData(_areaId, _game.settings.adventureSetting);

    const bool isSeriesOver = area().seriesParent != 0 && dungeons.empty();
    if (isSeriesOver || !canEnterArea(_user, area(), now)) return returnScene(areaList());

    if (_user.tutorial.tutorialNum == TutorialData::Stones &&
        _user.adventure.isCleared(kFirstDungeon)) {
        startTutorial();
    } else {
        _variations->view();
    }
    viewEntryPopups();
}

Place DungeonSelect::areaList() const
{
    return _record.eventDungeonFlag ? place::kEventAreaSelect : place::kAreaSelect;
}

// Sets background, headline and characters: after the status area or the land, this list is the
// adventure's first screen.
void DungeonSelect::dressStage()
{
    if (_record.eventDungeonFlag) {
        _stage->resetBg({AdventureUtility::kEventBackground});
        _stage->addHeadline(generalText(area().extra ? "ExtraStage" : "EventStage"));
        if (_stage->characters().empty()) AdventureUtility::showPartyAndHero(*_stage);
    } else {
        if (_record.selectContinentId != 0) _stage->resetBg({_record.selectContinentId});
        _stage->addHeadline(area().name);
        _stage->removeCharacter(kEverybody);
    }
}

void DungeonSelect::startTutorial()
{
    const auto giveItems = [this] {
        _game.footerEmphasis.insert(FooterButton::Land);
        _game.footerHands.insert(FooterButton::Land);
        for (const auto& [id, count] : kLessonItems) {
            _user.items.setItemData(id, count);
        }
        connectTutorialMain(TutorialData::Land);
    };
    startLesson({.topic = Topic::Stones, .cards = {{LessonCard::Items}}, .report = giveItems},
                [this] {
                    dressStage();
                    _variations->view();
                });
}

// With a log-in stamp to come, the popups wait for the next visit.
void DungeonSelect::viewEntryPopups()
{
    if (_user.me.loginStamp != 0) return;
    if (!AdventureUtility::viewEntryPopups(*this, AdventureUtility::EntryPopup::AreaRelease))
        MonstersQuestPopup::viewNewReleasePopup(*this);
}

// --- Rows

// In a series, each dungeon of the area stands for a group, whose next stage is listed.
std::vector<DungeonSelect::Entry> DungeonSelect::listDungeons() const
{
    const auto seriesId = static_cast<unsigned>(area().seriesParent);
    const EventSeries& played = _user.adventure.eventSeries;
    std::vector<Entry> entries;
    for (const unsigned id : area().dungeons) {
        Entry entry{.dungeonId = id};
        if (seriesId == 0) {
            entry.isNew = _user.adventure.dungeonState(id) == define("USER_ADVENTURE_STATE_NEW");
        } else {
            const auto group = static_cast<unsigned>(_master.dungeons.find(id).series);
            entry.stage = findSeriesStage(_game.events.getEventData(seriesId), group,
                                          valueAt(valueAt(played.clears, seriesId), group));
            if (!entry.stage) continue;
            entry.dungeonId = entry.stage->dungeonId;
            entry.isNew = entry.stage->number != valueAt(valueAt(played.shown, seriesId), group);
        }
        if (_user.adventure.dungeonState(entry.dungeonId) <= 0) continue;
        entry.cost = AdventureUtility::calculateUseActpt(
            _areaId, _master.dungeons.find(entry.dungeonId).actionPoints);
        entries.push_back(entry);
    }
    if (seriesId != 0) log("id list : %d", static_cast<int>(entries.size()));
    return entries;
}

// A dungeon that costs more than the player has can be chosen if a refill would pay for it.
bool DungeonSelect::canChoose(const Entry& entry) const
{
    const int reach = std::max(_user.me.actionPoints, _user.me.actionPointMax);
    return entry.link || (!_isTradePeriod && entry.cost <= reach);
}

Ref<Node> DungeonSelect::createRow(const Entry& entry) const
{
    if (entry.link) return listRow::create(entry.link->frame, generalText(entry.link->textKey));

    const DungeonData& dungeon = _master.dungeons.find(entry.dungeonId);
    const char* const frame = _record.eventDungeonFlag ? listRow::kEventFrame : picture::kRow;
    const auto row = entry.stage
                         ? listRow::create(frame, dungeon.name, listRow::kNameWidthWithStages)
                         : listRow::create(frame, dungeon.name);
    listRow::addCost(*row, entry.cost, placeOn(*row, kCostPart));
    if (dungeon.series > 0)
        addPicture(*row, difficultyPicture(dungeon), kDifficultyPlace, pivot::kBottomLeft);
    if (entry.stage)
        listRow::addStageBox(*row, "cellTable.png", entry.stage->number, entry.stage->length,
                             placeOn(*row, kStageBoxPart));

    const bool isCleared =
        entry.stage ? entry.stage->isRepeated : _user.adventure.isCleared(dungeon.id);
    const float clearMarkWidth = isCleared ? listRow::addClearMark(*row) : 0;
    if (entry.isNew) listRow::addNewMark(*row, clearMarkWidth);
    if (_isTradePeriod || _user.me.actionPoints < entry.cost) listRow::addMask(*row);
    return row;
}

void DungeonSelect::choose(const Entry& entry)
{
    if (entry.link) {
        if (!entry.link->isSilent) playSound(sound::kPress);
        return (this->*entry.link->go)();
    }
    _record.selectDungeonId = entry.dungeonId;
    requireActionPoints(this, entry.cost, [this] { openScreen(place::kGuestList); });
}
