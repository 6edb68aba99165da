#include "Classes/Adventure/MonstersQuestSelect.h"

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/HealPopup.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using namespace AdventureUtility;

namespace {

// On the row, from its middle.
constexpr Vec kCostPlace{125, 14};
constexpr Vec kStageBoxPlace{118, -10};

}  // namespace

void MonstersQuestSelect::init()
{
    _tribe = _record.monstersQuestTribe;
    findNextStage();
    _record.selectContinentId = _record.selectAreaId = 0;
    _record.eventDungeonFlag = false;
    _master.monstersQuests.talks.clear();
    _user.monstersQuest.debugViewAllData();
    _user.monstersQuest.deleteNewReleaseData({_tribe});

    _stage->resetBg({kPreparationBackground});
    _stage->addHeadline(generalText("MonstersQuest"));
    addRandomMonsters(*_stage, _user.pictureBook.groupMonsters(_tribe));
    showList({.count = [this] { return _dungeonId == 0 ? 0u : 1u; },
              .create = [this](std::size_t) { return createRow(); },
              .chosen = [this](std::size_t) { choose(); }});
    if (!isWithinReach()) _list->setTouchedScale(1);
    addReturnButtonToArea(place::kMonstersQuestEntryList);

    MonstersQuestPopup::viewNewReleaseAndAllStageClearPopup(
        *this, {this, [this] { viewEntryPopups(*this, EntryPopup::GuestReward); }});
}

void MonstersQuestSelect::proc()
{
    if (_dungeonId == 0 && isUndisturbed()) returnToArea(place::kMonstersQuestEntryList);
}

void MonstersQuestSelect::findNextStage()
{
    const UserMonstersQuestData& quest = _user.monstersQuest.getUserMonstersQuestData(_tribe);
    _difficulty = quest.difficulty;
    _progress = _user.monstersQuest.getUserMonstersQuestStageData(_tribe, _difficulty);
    const std::vector<unsigned>& dungeons =
        _master.monstersQuests.getMonstersQuestDataTribeGroup(_tribe, _difficulty).dungeons;
    _length = static_cast<unsigned>(dungeons.size());
    if (!quest.allCleared && _progress.cleared < _length) _dungeonId = dungeons[_progress.cleared];
}

// A quest's stage costs the master's figure, whatever campaigns and packs there are.
Ref<Node> MonstersQuestSelect::createRow() const
{
    const auto row =
        listRow::create(listRow::kEventFrame, dungeon().name, listRow::kNameWidthWithStages);
    listRow::addCost(*row, dungeon().actionPoints, middleOf(*row) + kCostPlace);
    listRow::addStageBox(*row, "monstersQuestStageBase.png", _progress.cleared + 1, _length,
                         middleOf(*row) + kStageBoxPlace);
    if (_progress.entries == _progress.cleared) listRow::addNewMark(*row);
    if (!isWithinReach()) listRow::addMask(*row);
    return row;
}

void MonstersQuestSelect::choose()
{
    playSound(sound::kPress);
    if (!isWithinReach()) return;
    _record.selectDungeonId = _dungeonId;
    requireActionPoints(this, dungeon().actionPoints, [this] { toGuestList(); });
}

void MonstersQuestSelect::toGuestList()
{
    _record.monstersQuestFlag = true;
    _record.monstersQuestDifficulty = _difficulty;
    _record.monstersQuestStage = _progress.cleared;
    openScreen(place::kGuestList);
}
