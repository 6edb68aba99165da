#include "Classes/Battle/ResultWait.h"

#include <algorithm>
#include <string>

#include "Classes/Battle/BattleTalks.h"
#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/DownloadView.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/RunRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

using std::to_string;

namespace {

constexpr unsigned kPanelMissionDungeon = 20;
constexpr unsigned kFourthPlaceDungeon = 125;

// Fields of the reply to a clear.
constexpr std::size_t kQuestCleared = 2;
constexpr std::size_t kFirstClearStones = 3;

void aggregateMemberChange(const UserAdventureData& run, int count)
{
    sendUnawaited({.path = "/data_mining/aggregate_member_change.php",
                   .tag = "AggregateMemberChange",
                   .reply = Content::none(),
                   .fields = "&area_id=" + to_string(run.selectAreaId) + "&dungeon_id=" +
                             to_string(run.selectDungeonId) + "&change_num=" + to_string(count),
                   .dispensable = true});
}

// Pays the area's price and uses up the battle items, however the run has ended.
void settleRun(UserData& user)
{
    UserAdventureData& run = user.adventure.adventureData;
    const _AreaData& area = user.master.areas.find(run.selectAreaId);
    run.entryCode.clear();
    // The event list may have lost this area, and so begins at its top again.
    if (area.seriesParent != 0 || area.entryLimit != 0) run.eventListDepths = {};
    user.adventure.consumeAreaOpenItem(run.selectAreaId, define("AREA_OPEN_TYPE_EACH_TIME"));
    BattleItem::getInstance().connectConsumeUseItem();
    CPPMyStd::deleteFile(savedFile::kRunCondition);
}

}  // namespace

ResultWait::ResultWait(const RunProgress& progress, engine::Call<Place> done)
    : _user(UserData::getInstance()),
      _game(GameData::getInstance()),
      _run(_user.adventure.adventureData),
      _progress(progress),
      _done(std::move(done))
{
    _run.firstClear = !gaveUp() && !_user.adventure.isCleared(_run.selectDungeonId);
    _run.clearStoneNum = 0;
    downloadBehindPopup(*this, {this, [this] { connect(); }});
}

// --- The requests, in their order. The numbers are the marks of the progress bar.

void ResultWait::connect()
{
    SettingData& settings = _game.settings;
    _game.refreshFlags = GameData::kRefreshAll;
    _user.master.startBattleSceneLoad();

    Connecting& wait = connecting(this);
    wait.until([this] { return _user.master.checkMasterSelectLoadBroadcast(); }, 10);
    wait.then([this] { _game.getServerTime(); });
    wait.until([this] { return _game.checkServerTimeRequestData(); }, 15);
    wait.then([this, &settings] {
        _resultServerTime = _game.getSystemTime();
        settings.createSettingData(Setting::Adventure);
        _user.guestRewardColumn.select();
    });
    wait.until(
        [this, &settings] {
            return settings.checkSettingRequestData(Setting::Adventure, _resultServerTime);
        },
        20);
    wait.until([this] { return _user.guestRewardColumn.checkSelect(); }, 25);
    if (!gaveUp()) awaitClear(wait);

    wait.reload(_user.rareCharacters, 80);
    wait.reload(_user.presentBox, 85);
    wait.then([this, &settings] {
        recoverActionPoints();
        addGuestReward();
        queueDialogues();
        settings.init();
        settings.createInviteSentenceData();
        _user.mail.select();
    });
    wait.until(
        [this, &settings] {
            return settings.checkAllSettingRequestData(_game.getSystemTime()) &&
                   settings.checkInviteSentenceRequestData() && _user.mail.checkSelect();
        },
        90);
    awaitEventProgress(wait);
    wait.then([this] { resultSceneChangeWait(); });
}

void ResultWait::awaitClear(Connecting& wait)
{
    wait.then([this] { connectClear(); });
    wait.until([this] { return checkConnectClear(); }, 40);
    wait.then([this] {
        if (_progress.tutorialBattle)
            _game.loginStampPending = false;
        else
            _user.stampColumns.select();
        // The lost reply to the first request told of the stones for a first clear. The server has
        // granted them: they are what the reloaded record has more, but for those in boxes.
        _stonesBefore = _user.me.stones();
        if (_clearedBefore) _user.stoneColumns.select();
    });
    wait.until(
        [this] { return _user.stampColumns.checkSelect() && _user.stoneColumns.checkSelect(); },
        45);
    wait.then([this] {
        collectTreasures();
        const int granted = _user.me.stones() - _stonesBefore;
        if (_clearedBefore) _run.clearStoneNum = std::max(granted - _stoneTotal, 0);
    });
    wait.until([this] { return _user.items.checkSelect(); }, 50);
    wait.until([this] { return _user.weapons.checkSelect(); }, 60);
    wait.reload(_user.monsters, 70);
    wait.then([this] { credit(); });
    wait.until([this] { return _user.parties.checkPartyLockFree(); }, 75);
}

// Reloads a quest's progress with the talks of its stage, or an event's points and a series'
// progress.
void ResultWait::awaitEventProgress(Connecting& wait)
{
    wait.then([this] {
        const _AreaData& area = _user.master.areas.find(_run.selectAreaId);
        if (_run.monstersQuestFlag) return _user.monstersQuest.select();
        if (area.rankingId != 0) _user.adventure.selectEventRankingPoint();
        if (area.seriesParent != 0) _user.adventure.selectEventSeriesData();
    });
    wait.until(
        [this] {
            return _user.monstersQuest.checkSelect() &&
                   _user.adventure.checkSelectEventRankingPoint() &&
                   _user.adventure.checkSelectEventSeriesData();
        },
        95);
    if (!_run.monstersQuestFlag) return;

    MonstersQuestMaster& quests = _user.master.monstersQuests;
    wait.then([this, &quests] {
        quests.createMonstersQuestDialogData(_run.monstersQuestTribe, _run.monstersQuestDifficulty,
                                             _run.monstersQuestStage + 1);
    });
    wait.until([&quests] { return quests.checkCreateMonstersQuestDialogData(); }, 98);
}

// --- The clear

void ResultWait::connectClear()
{
    const std::string fields = "&code=" + _run.entryCode;
    engine::log("%s", fields.c_str());
    if (_run.selectDungeonId == kPanelMissionDungeon) achievePanelMission(mission::kAdventure);
    _clear.ask(fields);
}

bool ResultWait::checkConnectClear()
{
    return _clear.check([this](const Reply& reply) {
        _clearedBefore = !isSuccess(reply) || !reply.isWhole();
        if (!_clearedBefore) _run.clearStoneNum = reply.number(kFirstClearStones);
        _run.clearStonesLoaded = _clearedBefore;
        const bool isQuestCleared = _clearedBefore
                                        ? _run.monstersQuestFlag && isLastQuestStage(_user)
                                        : reply.flag(kQuestCleared);
        if (!isQuestCleared) return;
        _user.monstersQuest.lastClearQuestId = _run.monstersQuestTribe;
        _user.monstersQuest.lastClearStageIndex = static_cast<int>(_run.monstersQuestDifficulty);
    });
}

// Sums up gold and stones, and reloads the tables to which the boxes have added.
void ResultWait::collectTreasures()
{
    const std::vector<GetTreasureData> boxes = _user.adventure.getTreasureData(0);
    bool itemReload = false;
    bool weaponReload = false;
    for (const GetTreasureData& box : boxes) {
        if (box.kind != treasure::kItem) continue;
        const bool isEquipment =
            _user.master.items.find(static_cast<unsigned>(box.contentId)).hasPower();
        (isEquipment ? weaponReload : itemReload) = true;
    }
    _goldTotal = amountOf(treasure::kGold, boxes);
    _stoneTotal = amountOf(treasure::kStones, boxes);
    if (itemReload) _user.items.select();
    if (weaponReload) _user.weapons.select();
}

// --- The player's record

void ResultWait::credit()
{
    // A game that was killed after its clear has loaded experience and gold at its start.
    const EntrySnapshot& entry = _run.entrySnapshot;
    _UserBaseData& me = _user.me;
    if (!_clearedBefore || (me.level == entry.level && me.exp == entry.exp))
        _user.addExp(_progress.expTotal);
    if (!_clearedBefore || me.gold == entry.gold) addGold(me, _goldTotal);
    if (!_clearedBefore) addStoneNum(me, _stoneTotal);

    UserAdventure& adventure = _user.adventure;
    const unsigned next = _user.master.dungeons.find(_run.selectDungeonId).nextDungeon;
    if (next != 0 && adventure.dungeonState(next) == 0)
        adventure.setDungeonState(next, define("USER_ADVENTURE_STATE_NEW"));
    if (_run.selectDungeonId == kFourthPlaceDungeon) freeFourthPlaces();
    adventure.setDungeonState(_run.selectDungeonId, define("USER_ADVENTURE_STATE_CLEAR"));
}

// Runs at every clear, for a kill may have cut the first one short. partyLockFree() also empties
// the fourth places, and so is called only while one is locked.
void ResultWait::freeFourthPlaces()
{
    const auto isLocked = [](const _PartyData::Row& row) { return row.back() == kLockedSlot; };
    const _PartyData& parties = _user.parties.data();
    if (std::ranges::any_of(parties.main, isLocked) || std::ranges::any_of(parties.sub, isLocked))
        _user.parties.partyLockFree();
}

void ResultWait::recoverActionPoints()
{
    _user.me.actionPoints = actionPointsAfterRun(_run.entrySnapshot, _user.me, _resultServerTime,
                                                 define("ACTPT_REC_TIME"));
}

void ResultWait::addGuestReward() const
{
    if (_goldTotal == 0) return;
    sendUnawaited({.path = "/user_data/add_guest_reward_game_money.php",
                   .tag = "AddGuestRewardGameMoney",
                   .reply = Content::none(),
                   .fields = "&add_guest_reward_game_money=" + to_string(_goldTotal / 2) +
                             "&where_own_id=" + to_string(_run.guestData.ownId),
                   .ignoresCommonProcessing = true});
}

void ResultWait::queueDialogues()
{
    if (_run.firstClear) _user.adventure.checkDungeonClearDialog(_run.selectDungeonId);
    _user.adventure.checkLvUpDialog(_run.entrySnapshot.level + 1, _user.me.level);
}

// --- Leaving the battle

void ResultWait::resultSceneChangeWait()
{
    UserAdventure::allDeleteAdventure();
    _run.givenUp = gaveUp();
    _run.endStage = _progress.stageNo;

    aggregateMemberChange(_run, _progress.condition.memberChangeCount);
    _user.adventure.updateAdventureLimit(_run.selectAreaId);
    settleRun(_user);
    _done(gaveUp() ? place::kBattleResultTreasure : place::kBattleResultMonster);
}

Place ResultWait::retireSceneChangeWiat(const RunProgress& progress)
{
    UserData& user = UserData::getInstance();
    UserAdventureData& run = user.adventure.adventureData;
    run.stageResults.clear();

    const _AreaData& area = user.master.areas.find(run.selectAreaId);
    if (const auto series = static_cast<unsigned>(area.seriesParent)) {
        // The stage has been tried, so the list no longer marks it as new.
        EventSeries& played = user.adventure.eventSeries;
        const auto group =
            static_cast<unsigned>(user.master.dungeons.find(run.selectDungeonId).series);
        const auto stage = findSeriesStage(GameData::getInstance().events.getEventData(series),
                                           group, valueAt(valueAt(played.clears, series), group));
        if (stage) played.shown[series][group] = stage->number;
    } else {
        user.adventure.updateAdventureLimit(area.id);
    }
    settleRun(user);
    aggregateMemberChange(run, progress.condition.memberChangeCount);
    return run.monstersQuestFlag ? place::kMonstersQuestSelect : place::kDungeonSelect;
}

// --- A game over

void ResultWait::connectGameOverCount()
{
    sendUnawaited({.path = "/user_adventure_result/add_game_over_count.php",
                   .tag = "GameOverCount",
                   .reply = Content::none(),
                   .ignoresCommonProcessing = true});
}

Request ResultWait::connectContinue(unsigned revivalItemId)
{
    return {.path = "/user_adventure_result/continue.php",
            .tag = "Continue",
            .reply = Content::none(),
            .fields = revivalItemId != 0 ? "&revival_item_id=" + to_string(revivalItemId) : "",
            .ignoresCommonProcessing = true,
            .pays = true,
            .acts = true};
}
