#include "Classes/Battle/BattleScene.h"

#include <algorithm>
#include <utility>

#include "Classes/Battle/ResultWait.h"
#include "Classes/Battle/Rules/Upkeep.h"
#include "Classes/Battle/RunLineup.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Common/RunParty.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Stage/StageBonus.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/Widgets/AnimationButton.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"
#include "engine/ReadAhead.h"

using namespace engine;
using battle::State;

namespace {

constexpr float kChangeButtonLift = 25;  // above the window's middle, on a tall screen
constexpr float kExpRollSteps = 5;       // in which the counter adds a stage's experience

bool isSpedUp()
{
    return BattleItem::getInstance().isAbleBattleItemEffect(BattleItem::speedUpType());
}

void setSpeedUp(bool on)
{
    BattleItem& items = BattleItem::getInstance();
    const int type = BattleItem::speedUpType();
    on ? items.ableBattleItem(type) : items.disableBattleItem(type);
}

bool isPopupOpen()
{
    return !CommonPopUp::getInstance().isClosed();
}

bool isOneOf(State state, std::initializer_list<State> states)
{
    return std::ranges::count(states, state) > 0;
}

// Reads the pictures of the run's ultimate skills and enemy actions beside the main thread.
void loadAhead(const battle::Lineup& lineup)
{
    std::vector<int> presentations;
    std::vector<unsigned> cutIns;
    for (const battle::PartyLineup& party : lineup.parties) {
        for (const battle::Member& member : party.members) {
            if (member.ultimate.id == 0) continue;
            std::ranges::copy(member.ultimate.presentation, std::back_inserter(presentations));
            cutIns.push_back(member.monsterId);
        }
    }
    for (const battle::Stage& stage : lineup.stages) {
        for (const battle::Enemy& enemy : stage.enemies) {
            for (const _ActionData& action : enemy.actions) {
                presentations.push_back(action.presentation);
                if (action.cutInParameter > 0) cutIns.push_back(action.cutInParameter);
            }
        }
    }
    BattleShow::loadAhead(presentations, cutIns);
}

void logUltimate(const battle::Presentation& presentation, const battle::Field& field)
{
    log("エフェクト:%d", presentation.kind);
    log("ターゲット:%d", presentation.tribe);
    log("必殺種類:%d", field.member(presentation.user).ultimate.effects[0].kind);
}

}  // namespace

// --- Set-up

void BattleScene::init()
{
    const std::optional<RunProgress> saved = RunFiles::resume();
    if (_run.stageResults.empty()) {
        warn("A battle was opened without a run");
        return openScreen(place::kContinentSelect);
    }

    _game.hideHeader(this);
    _game.hideFooter(this);
    receiveTouches(priority::kScreen, true);
    receiveBackKey();

    getReferenceList();
    tutorialDiscrimination();
    if (saved) fileLoadAfterSetting(*saved);
    setUpStage(saved.has_value());
    createBattleLayer();
    RunFiles::battleSaveInit(progress());

    if (saved) BattleItem::getInstance().reConfirmedBattleItemEffect();
    setSpeedUp(true);
    RunFiles::saveSpeedUp();
    followFight();
    if (_stageNo >= std::ssize(_run.stageResults)) toResult();  // killed after the boss had fallen
}

void BattleScene::getReferenceList()
{
    _fight.emplace(createLineup(_user, _game),
                   [](int lowest, int highest) { return CPPMyStd::randInt(lowest, highest); });
}

void BattleScene::tutorialDiscrimination()
{
    _tutorialBattle = _user.tutorial.tutorialNum == TutorialData::Battles;
}

void BattleScene::fileLoadAfterSetting(const RunProgress& saved)
{
    _fight->resume(saved.condition, saved.counters);
    _stageNo = std::max(0, saved.stageNo);
    _expTotal = _expStep = saved.expTotal;
    _treasureCounts = saved.treasureCounts;
}

void BattleScene::setUpStage(bool resumed)
{
    showBattlefield(*_stage, _user);
    characterViewInit(*_stage, _user, _fight->field().currentParty() == 1);
    _show.emplace(*_stage, *this);
    loadAhead(_fight->field().lineup);
    if (!resumed) return;
    stageBonusIcon(*_stage, _run.stageBonus);
    playDungeonMusic();
}

void BattleScene::createBattleLayer()
{
    _battleLayer = add(make<BattlePanel>(_user));
    _gauges.emplace(*_fight, *_battleLayer, *_stage);
    createRetireButton();
    if (_fight->field().hasTwoParties()) createMemberChangeButton();
}

void BattleScene::createRetireButton()
{
    _retireItem = addButton(*add(make<Menu>()), {"retireButton.png"}, {size().width, 0},
                            {this, [this] { retireButton(); }});
    _retireItem->setAnchor(pivot::kBottomRight);
}

void BattleScene::createMemberChangeButton()
{
    _memberChangeButton =
        add(make<AnimationButton>(Call<>{this, [this] { _fight->senderMemberChangeStart(); }}));
    const auto circle = createPicture("memberChangeCircle.png");
    _memberChangeButton->addAnimatonItem(
        0, circle, sequence(wait(2), rotateBy(0.3f, 420), rotateBy(0.3f, -80), rotateBy(0.3f, 20)));
    _memberChangeButton->addAnimatonItem(1, createPicture("memberChangeStr.png"), {}, 1);
    _memberChangeButton->setPosition(size().width - circle->size().width / 2,
                                     size().height / 2 + (isTallScreen() ? kChangeButtonLift : 0));
    _memberChangeButton->allActionStart();
}

RunProgress BattleScene::progress() const
{
    return {_fight->condition(), _fight->field().counters, _stageNo,
            _expTotal,           _treasureCounts,          _tutorialBattle};
}

void BattleScene::playDungeonMusic() const
{
    AdventureUtility::callDefaultSound(_master.dungeons.find(_run.selectDungeonId), isBossStage(),
                                       heroBattle());
}

// --- A step

State BattleScene::state() const
{
    if (_retiring != Retiring::No) return State::Retire;
    return _state == State::BattleMain ? _fight->state() : _state;
}

void BattleScene::proc()
{
    if (isLeaving()) return;
    mainProc();
    if (!isLeaving() && isSpedUp()) {
        _stage->proc();
        mainProc();
    }
}

void BattleScene::mainProc()
{
    pauseUpdate();
    if (_retiring != Retiring::No) return battleSceneRetire();

    _show->step();
    stepFight();
    runState();
    _expShown = std::min(_expShown + static_cast<float>(_expStep) / kExpRollSteps,
                         static_cast<float>(_expTotal));
    followFight();
}

void BattleScene::stepFight()
{
    battle::Signals signals = _show->gatherSignals();
    signals.sceneDone = signals.sceneDone && !_gauges->isSwitching();
    signals.speedUp = isSpedUp();
    for (const battle::Event& event : _fight->step(signals)) {
        perform(event);
    }
    if (_state != State::BattleMain) return;
    if (!isFighting(_fight->state())) return enter(_fight->state());
    if (_fight->state() != State::BattleMain) return;

    const battle::Field& field = _fight->field();
    _show->troupe.setEffectSmoke();
    if (field.beanSteps == 0 && _fight->selectedButton() != battle::kHero) {
        _show->troupe.ardyMotionUpdate(0LL + field.currentCondition().hp - field.condition.enemyHp);
    }
}

void BattleScene::perform(const battle::Event& event)
{
    using namespace battle::event;
    if (const auto* const speed = std::get_if<SpeedUp>(&event)) setSpeedUp(speed->on);
    if (std::holds_alternative<PartyChanged>(event)) {
        _gauges->switchParty();
        _show->scenes.newcomers = castOfParty(_user, _fight->field().currentParty() == 1);
    }
    const auto* const present = std::get_if<Present>(&event);
    if (present && present->presentation.side == battle::Side::Party) {
        logUltimate(present->presentation, _fight->field());
    }
    _show->perform(event);
}

void BattleScene::followFight()
{
    using battle::Ailment;
    const battle::Field& field = _fight->field();
    const bool isOver = _state == State::ResultWait || _state == State::DungeonClear ||
                        (_state == State::BattleWin && isBossStage());
    _show->follow({.marks = isOver ? battle::StatusMarks() : marksOf(field),
                   .stone = field.currentAilments().having(Ailment::Stone),
                   .blownAway = field.currentAilments().having(Ailment::BlownAway),
                   .confused = isOver ? 0 : field.currentAilments().having(Ailment::Chaos),
                   .beatStopped = _fight->isBeatStopped(),
                   .timingGame = _fight->timingGame(),
                   .actionGame = _fight->actionGame()});
    _gauges->follow();
    _battleLayer->setExp(battle::toInt(_expShown));
    for (int kind = 0; kind < treasure::kBoxKinds; ++kind) {
        _battleLayer->setTreasureCount(kind, _treasureCounts[kind]);
    }
    followButtons();
}

void BattleScene::followButtons()
{
    _retireItem->setEnabled(canRetire());
    if (!_memberChangeButton) return;
    _fight->canChangeParty() ? _memberChangeButton->setEnable() : _memberChangeButton->setDisable();
    _memberChangeButton->setVisible(!_overlay);
}

// --- Fingers. Only the first counts, except in the timing game, where any may tap: also one on the
// border beside the picture, which never is the first.

bool BattleScene::touchBegan(const Touch& touch)
{
    const bool counts = touch.finger == 0 || state() == State::Special;
    if (!counts || _retiring != Retiring::No) return true;
    if (state() == State::Special || _show->hitsActionButton(touch.position)) {
        _fight->tap();
    } else if (const auto member = _battleLayer->buttonAt(touch.position)) {
        _fight->press(*member);
    }
    return true;
}

void BattleScene::touchMoved(const Touch& touch)
{
    const int held = _fight->selectedButton();
    if (touch.finger != 0 || held == battle::kNobody || state() == State::Special) return;
    if (!_battleLayer->button(held).holds(touch.position)) _fight->slideOff();
}

void BattleScene::touchEnded(const Touch& touch)
{
    if (touch.finger == 0) _fight->release();
}

void BattleScene::touchCancelled(const Touch& touch)
{
    if (touch.finger == 0) _fight->slideOff();
}

// --- Retiring

// Opens the retire popup when the player comes back to the game, or presses the back key.
void BattleScene::pauseUpdate()
{
    using enum State;
    if (std::exchange(_game.phonePaused, false)) _fight->slideOff();
    const bool backKey = std::exchange(_backKeyPressed, false);
    if (isPopupOpen()) return;

    const bool canPause =
        !isOneOf(state(), {Entry, BattleWin, GameOver, BossBattleDialog, DungeonClear, Special,
                           Retire, ResultWait, EventEntryDialog});
    if ((_game.foregroundFrame && canPause) || (backKey && canRetire())) retireButton();
}

bool BattleScene::canRetire() const
{
    using enum State;
    return _fight->condition().enemyHp > 0 &&
           !isOneOf(state(), {Entry, GameOver, BossBattleDialog, Special, Retire, ResultWait,
                              EventEntryDialog, MemberChange});
}

void BattleScene::retireButton()
{
    playSound(sound::kPress);
    _retiring = Retiring::Asked;
    _fight->slideOff();
    _stage->pauseViewAnime();
    viewRetirePopUp(_user, std::max(1, _stageNo), {this, [this] { retire(); }});
}

// Without the player's yes, the battle goes on once the popup has gone.
void BattleScene::battleSceneRetire()
{
    if (isPopupOpen()) return;
    if (_retiring == Retiring::Asked) {
        _retiring = Retiring::No;
        return _stage->resumeViewAnime();
    }

    playSound(sound::kPress);
    Sound::getInstance().playBackgroundMusic(music::kHome, true);
    openScreen(ResultWait::retireSceneChangeWiat(progress()));
}

void BattleScene::retire()
{
    _retiring = Retiring::Confirmed;
    UserAdventure::allDeleteAdventure();
    _show->clear();
    connecting(this).until([] { return true; });  // only the bar runs: no request is awaited
}

// --- The way out

void BattleScene::toResult()
{
    playSound(sound::kPress);
    if (!_fight->condition().gaveUp) Sound::getInstance().stopBackgroundMusic();
    enter(State::ResultWait);
}

void BattleScene::battleSceneResultWait()
{
    if (_resultWait || isPopupOpen()) return;
    _resultWait = add(
        make<ResultWait>(progress(), Call<Place>{this, [this](Place next) { openScreen(next); }}));
}

void BattleScene::leave()
{
    setSpeedUp(false);
    _stage->clear();
    _stage->resetBg(kLandBackground);  // the lists set their own
    _run.stageBonus = StageBonus::None;
    dropReadAhead();  // many of the fight's pictures were never needed
}
