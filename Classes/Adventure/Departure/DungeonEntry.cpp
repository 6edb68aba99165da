#include "Classes/Adventure/Departure/DungeonEntry.h"

#include "Classes/Adventure/Departure/StartRules.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Common/BattlePanel.h"
#include "GameLibs/Common/RunParty.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Notifications.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PartySkills.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/TouchActions.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"
#include "engine/ReadAhead.h"

using namespace engine;

namespace {

// The loading display.
constexpr int kLoadingZ = 100;
constexpr int kFullPercent = 100;
constexpr float kFadeSeconds = 0.3f;
constexpr float kGaugeY = 16;
constexpr float kJumpHeight = 15;

// The preview. A title's depth is in points below the window's upper edge.
constexpr float kPreviewSeconds = 2.5f;
constexpr std::uint8_t kShadeOpacity = 128;
struct TitleDepths
{
    float area;
    float dungeon;
};
constexpr TitleDepths kTitles{80, 140};
constexpr TitleDepths kTitlesOverDifficulty{76, 116};
constexpr float kDifficultyDepth = 156;
constexpr float kTitleMargin = 6;

// A title is fully shown until 1.5 s, and gone at 2.5 s.
void showBriefly(Node& title, float fadeInSeconds)
{
    title.setOpacity(0);
    title.run(sequence(fadeIn(fadeInSeconds), wait(1.5f - fadeInSeconds), fadeOut(1)));
}

}  // namespace

void DungeonEntry::init()
{
    if (_master.dungeons.find(_run.selectDungeonId).id == 0)
        return openScreen(place::kContinentSelect);

    setTouchAction(_user, _game.settings,
                   [](int lowest, int highest) { return CPPMyStd::randInt(lowest, highest); });
    planSteps();

    receiveTouches(priority::kScreen, true);
    showBattlefield(*_stage, _user);
    _stage->removeCharacter(kEverybody);
    addLoadingDisplay();
    _game.hideHeader(this);
    _game.hideFooter(this);
}

void DungeonEntry::proc()
{
    if (isLeaving()) return;
    takeStep();
    if (!_isPreviewShown) fillGauge();
    if (_bonus) _bonus->step();
}

void DungeonEntry::leave()
{
    if (_bonus) _bonus->finish();
}

bool DungeonEntry::touchBegan(const Touch&)
{
    log("touches DungeonEntry");
    if (_isPreviewShown) {
        log("changeScene DungeonEntry");
        changeScene();
    }
    return true;
}

// --- The exchanges with the server

// The numbers are Step::loadingEnd.
void DungeonEntry::planSteps()
{
    planEntry();
    if (_run.monstersQuestFlag) planQuestTalks();
    if (offersSubParty(_user)) planSetting(Setting::Technical);
    planUnions();
    _steps.push_back({[this] {
                          log("ゲームデータ");
                          _user.mail.select();
                      },
                      [this] { return _user.mail.checkSelect(); }, 70});
    planSetting(Setting::Adventure, 80);
    _steps.push_back(
        {[this] { connectUseActpt(); }, [this] { return checkConnectUseActpt(); }, kFullPercent});
    // Neither the preview nor the battle waits for these two tables.
    planTable(_user.stampColumns);
    planTable(_user.presentBox);
}

void DungeonEntry::planEntry()
{
    _steps.push_back({[this] { _game.getServerTime(); },
                      [this] { return _game.checkServerTimeRequestData(); }, 10});
    if (_run.eventDungeonFlag) {
        _steps.push_back(
            {[this] { _game.events.createEventData(); }, [this] { return checkEventIsOn(); }, 20});
    }
    _steps.push_back({[this] { _user.parties.updateSelectParty(); },
                      [this] { return _user.parties.checkUpdateSelectPartyRequestData(); }});
    _steps.push_back(
        {[this] { connectDungeonEntry(); }, [this] { return checkConnectDungeonEntry(); }, 30});
}

void DungeonEntry::planQuestTalks()
{
    MonstersQuestMaster& quests = _master.monstersQuests;
    const auto send = [this, &quests] {
        quests.createMonstersQuestDialogData(_run.monstersQuestTribe, _run.monstersQuestDifficulty,
                                             _run.monstersQuestStage + 1);
    };
    _steps.push_back({send, [&quests] { return quests.checkCreateMonstersQuestDialogData(); }});
}

// The union's lists are requested at once, and the gauge rises with each list that arrives.
void DungeonEntry::planUnions()
{
    UserUnion& unions = _user.unions;
    _steps.push_back({[&unions] { unions.select(); },
                      [&unions] { return unions.checkGetFriendRequestData(); }, 40});
    _steps.push_back({{}, [&unions] { return unions.checkGetApplyUser(); }, 50});
    _steps.push_back({{}, [&unions] { return unions.checkSelect(); }, 60});
}

void DungeonEntry::planSetting(Setting kind, int loadingEnd)
{
    const auto hasArrived = [this, kind] {
        return _game.settings.checkSettingRequestData(kind, _game.getSystemTime());
    };
    _steps.push_back(
        {[this, kind] { _game.settings.createSettingData(kind); }, hasArrived, loadingEnd});
}

void DungeonEntry::planTable(ServerTable& table)
{
    _steps.push_back({[&table] { table.select(); }, [&table] { return table.checkSelect(); }});
}

void DungeonEntry::takeStep()
{
    if (_isStopped || _steps.empty()) return;
    const Step& step = _steps.front();
    if (step.send && !std::exchange(_isSent, true)) return step.send();
    if (!step.poll()) return;
    setLoadingEnd(step.loadingEnd);
    _steps.pop_front();
    _isSent = false;
}

bool DungeonEntry::checkEventIsOn()
{
    if (!_game.events.checkEventAllRequestData(_user, _game.getSystemTime())) return false;
    if (_game.events.getEventData(_run.selectAreaId).id == 0) viewEventEndPopUp();
    return !_isStopped;
}

void DungeonEntry::connectDungeonEntry()
{
    _run.firstEntryFlag =
        _user.adventure.dungeonState(_run.selectDungeonId) == define("USER_ADVENTURE_STATE_NEW");
    const PartySkills skills(_user, _user.parties.data().row(), _run.guestData.leader);
    const std::string fields = entryFields(_run, findEntrySkills(skills));
    log("%s", fields.c_str());
    _entry.ask(fields);
}

bool DungeonEntry::checkConnectDungeonEntry()
{
    BattleItem& items = BattleItem::getInstance();
    _entry.check([&](const Reply& reply) {
        if (reply.code() == define(kEventEnded)) return viewEventEndPopUp();
        if (reply.code() == define(kTooFewPoints)) return viewShortagePopUp();
        if (_run.firstEntryFlag)
            _user.adventure.setDungeonState(_run.selectDungeonId,
                                            define("USER_ADVENTURE_STATE_NORMAL"));
        readEntry(reply, _user);
        for (const StageResultData& stage : _run.stageResults) {
            for (const unsigned enemy : stage.enemies) {
                _newMonsters.want(enemy);
            }
        }
        StageBonusEffect::prepare(_run.stageBonus);
        _isRunFixed = true;
        items.connectConfirmedItem();
    });
    return _isRunFixed && items.checkConnectConfirmeItem() && _newMonsters.check();
}

// The settings have just been reloaded: since the start check a campaign may have begun or ended.
void DungeonEntry::connectUseActpt()
{
    _cost = AdventureUtility::runCost(_user);
    _paidAt = _game.getSystemTime();
    _useActpt.ask();
}

// The server replies with the action points before the cost. That figure replaces the player's,
// from which the start check has taken the cost in advance. Reloaded points are those after the
// cost.
bool DungeonEntry::checkConnectUseActpt()
{
    _UserBaseData& me = _user.me;
    const bool isReloaded = _isPaid;  // only a reload lasts beyond the reply
    _useActpt.check([&](const Reply& reply) {
        if (reply.code() == define(kTooFewPoints)) return viewShortagePopUp();
        _isPaid = true;
        if (!reply.isWhole()) return _user.actionPointColumns.select();
        me.actionPoints = reply.number(1);
        if (const std::time_t recoveredAt = reply.date(2)) me.recoveredAt = recoveredAt;
        if (me.actionPoints >= _cost) return;
        _isPaid = false;
        viewShortagePopUp();
    });
    if (!_isPaid || !_user.actionPointColumns.checkSelect()) return false;

    if (isReloaded) me.actionPoints += _cost;
    // Full points recover from the payment on, however old the date that the server has for them.
    if (me.actionPoints >= me.actionPointMax) me.recoveredAt = std::max(me.recoveredAt, _paidAt);
    _user.adventure.setEntryData(_cost, true);
    addActpt(me, -_cost, me.recoveredAt);
    log("actptMax:%d", me.actionPointMax);
    log("actpt:%d", me.actionPoints);
    rearmNotifications(_user);  // an earlier run's notification would come too soon
    return true;
}

// --- Turning back

void DungeonEntry::viewEventEndPopUp()
{
    _isStopped = true;
    viewEventNotice("EventEnd", {this, [this] { turnBack(place::kContinentSelect); }},
                    sound::kPress);
}

void DungeonEntry::viewShortagePopUp()
{
    _isStopped = true;
    playSound(sound::kPress);
    const auto back = [this] {
        turnBack(_run.monstersQuestFlag ? place::kMonstersQuestSelect : place::kDungeonSelect);
    };
    showNotice(popupText("ActionValueShortage"), {this, back}, PopUpButton::Return, sound::kPress);
}

// The start check has taken the cost in advance, and the server has not: the points are reloaded.
// The stage is left as it is, since `list` sets its own background.
void DungeonEntry::turnBack(Place list)
{
    _run.stageBonus = StageBonus::None;
    connecting(this).reload(_user.actionPointColumns).then([this, list] { openScreen(list); });
}

// --- The loading display

void DungeonEntry::addLoadingDisplay()
{
    addPicture(*this, "mainBackground.png", {}, pivot::kBottomLeft, kLoadingZ)
        ->run(sequence(wait(kFadeSeconds), removeSelf()));
    hideArea({0, 0, size().width, size().height});

    _loading = add(make<Node>(), kLoadingZ);
    _loading->setTintsChildren(true);
    _loading->setOpacity(0);
    _loading->run(fadeIn(kFadeSeconds));
    addPicture(*_loading, "loading.png", middleOf(*this));

    const Vec gaugePlace{size().width / 2, kGaugeY};
    const Sprite* const frame = addPicture(*_loading, "loadingGaugeBg.png", gaugePlace);
    _gauge = addAt(*_loading, make<ProgressBar>(Texture::load("loadingGauge.png"), Edge::Left),
                   gaugePlace);
    const float top = kGaugeY + frame->size().height / 2;
    addPicture(*_loading, "loadingNotes.png", {0, top}, pivot::kBottomLeft);
    addJumpingMascot(*_loading, {size().width, kGaugeY}, kJumpHeight)
        ->setAnchor(pivot::kBottomRight);
}

void DungeonEntry::fillGauge()
{
    if (_loadedPercent == _loadingEnd) return;
    _gauge->setPercent(static_cast<float>(++_loadedPercent));
    // The party, which waits out of sight, is added a frame before the preview to spread the work.
    if (_loadedPercent == kFullPercent - 1) characterViewInit(*_stage, _user);
    if (_loadedPercent == kFullPercent) dungeonEntry();
}

// --- The preview

void DungeonEntry::dungeonEntry()
{
    _isPreviewShown = true;
    _loading->run(sequence(fadeOut(kFadeSeconds), removeSelf()));
    add(make<BattlePanel>(_user));
    addPicture(*this, "retireButton.png", {size().width, 0}, pivot::kBottomRight);
    add(make<ColorLayer>(kBlack, kShadeOpacity,
                         Size{size().width, size().height - kTallStageHeight}));
    addTitles();

    if (_run.monstersQuestFlag) _user.monstersQuest.lastClearQuestId = 0;
    if (_run.stageBonus != StageBonus::None) _bonus.emplace(*_stage, _run.stageBonus);
    run(sequence(wait(kPreviewSeconds), call(this, [this] { changeScene(); })));
    AdventureUtility::callDefaultSound(_master.dungeons.find(_run.selectDungeonId));
}

void DungeonEntry::addTitles()
{
    const DungeonTitles titles = dungeonTitles(_user);
    const auto at = [this](float depth) { return Vec{size().width / 2, size().height - depth}; };
    const auto addTitle = [&](const std::string& text, const TextStyle& style, float depth) {
        ExLabel* const title = addLabel(*this, text, style, at(depth));
        LayoutUtility::fitWidth(*title, size().width - 2 * kTitleMargin);
        return title;
    };

    const bool hasDifficulty = !titles.difficultyPicture.empty();
    const TitleDepths depths = hasDifficulty ? kTitlesOverDifficulty : kTitles;
    showBriefly(*addTitle(titles.area, kAreaTitleStyle, depths.area), 0.8f);
    showBriefly(*addTitle(titles.dungeon, kDungeonTitleStyle, depths.dungeon), 1);
    if (hasDifficulty)
        showBriefly(*addPicture(*this, titles.difficultyPicture, at(kDifficultyDepth)), 1);
}
