// The states of BattleScene between the fights. Each does its set-up in its first step, and in the
// later ones mostly waits for a scene of the characters.

#include <utility>

#include "Classes/Battle/BattleScene.h"
#include "Classes/Battle/ResultWait.h"
#include "Classes/Battle/Show/Banners.h"
#include "Classes/Battle/Show/Flourishes.h"
#include "Classes/Battle/Show/Treasures.h"
#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/SceneMask.h"

using namespace engine;
using battle::Animation;
using battle::BossKind;
using battle::State;

namespace {

// Indexes in a dungeon's list of music.
constexpr std::size_t kBossMusic = 1;
constexpr std::size_t kHeroMusic = 2;

constexpr int kOverlayZ = 20;
constexpr int kMaskZ = 100;
constexpr float kMaskSeconds = 1;

// The background's speed, in points a step; below 0 it moves to the right.
constexpr float kStageScroll = 5;
constexpr float kBossScroll = 3;
constexpr float kBossFallScroll = 1.5f;
constexpr float kScrollBack = -4;
constexpr float kClearScroll = 2;

constexpr int kHeroZBeforeGolem = 7;

// The steps after the boss has fallen.
constexpr int kScrollBackAt = 20;
constexpr int kStageClearAt = 45;
constexpr int kCheerAt = 80;
constexpr int kAreaClearAt = 170;
constexpr int kBannerEndsAt = 260;
constexpr int kWalkOffAt = 30;  // of DungeonClear

constexpr Vec kFirstBoxPlace{120, -60};
constexpr float kBoxSpacing = 30;
constexpr float kBoxDelaySeconds = 0.2f;

}  // namespace

void BattleScene::enter(State state)
{
    _state = state;
    _stateEntered = true;
    _stepCounter = 0;
}

void BattleScene::runState()
{
    const bool firstStep = std::exchange(_stateEntered, false);
    switch (_state) {
        case State::Entry:
            return battleSceneEntry(firstStep);
        case State::EventEntryDialog:
            return battleSceneEventEntryDialog(firstStep);
        case State::StageInit:
            return battleSceneStageInit(firstStep);
        case State::BossEncount:
            return battleSceneBossEncount(firstStep);
        case State::BossBattleStart:
            return battleSceneBossBattleStart();
        case State::BossBattleDialog:
            return battleSceneBossBattleDialog(firstStep);
        case State::BattleStart:
            return battleSceneBattleStart(firstStep);
        case State::BattleWin:
            return battleSceneBattleWin(firstStep);
        case State::DungeonClear:
            return battleSceneDungeonClear(firstStep);
        case State::GameOver:
            return battleSceneGameOver(firstStep);
        case State::Revival:
            return battleSceneRevival(firstStep);
        case State::ResultWait:
            return battleSceneResultWait();
        default:  // the Fight's states
            return;
    }
}

// --- Into the dungeon

void BattleScene::battleSceneEntry(bool firstStep)
{
    if (firstStep) {
        play(Animation::Entry);
        return _gauges->showLifeGauge();
    }
    if (!isSceneDone() || _stage->isPaused()) return;

    if (_user.tutorial.tutorialNum == TutorialData::Battles) {
        _stage->pauseViewAnime();

        add(createSceneMask(belowBattleView(), 0), kMaskZ)
            ->run(sequence(fadeIn(kMaskSeconds), call(this, [this] { dialogStart(); }), wait(0.1f),
                           fadeOut(kMaskSeconds), removeSelf()));
    } else {
        const bool talks = _stageNo == 0 && entryTalk(_user, _game).isShown();
        enter(talks ? State::EventEntryDialog : State::StageInit);
    }
}

void BattleScene::dialogStart()
{
    const auto report = [this] { connectTutorialMain(TutorialData::Stones); };

    _overlay =
        add(make<Lesson>(Lesson::Plan{.topic = Topic::Battles,
                                      .battle = true,
                                      .report = report,
                                      .isReported = [this] { return checkConnectTutorialMain(); },
                                      .finish = [this] { dialogEnd(); }}),
            kOverlayZ);
}

void BattleScene::dialogEnd()
{
    remove(_overlay.get());
    _stage->resumeViewAnime();
}

void BattleScene::showTalk(const BattleTalk& talk, State after)
{
    removeRareCharaAppear(*_stage);  // the banner outlasts the stage's opening, and would freeze
    _stage->pauseViewAnime();        // before the speaker is added, who would freeze too
    const auto end = [this, after] {
        dialogEnd();
        enter(after);
    };
    _overlay = add(Dialog::create(talk.lines, {this, end}, {.battle = true}), kOverlayZ);
}

void BattleScene::battleSceneEventEntryDialog(bool firstStep)
{
    if (firstStep) showTalk(entryTalk(_user, _game), State::StageInit);
}

// --- A stage opens

void BattleScene::battleSceneStageInit(bool firstStep)
{
    if (!firstStep) {
        if (isSceneDone()) meetEnemy();
        return;
    }

    RunFiles::battleSave(progress());
    ++_stageNo;
    prepareEnemy();
    if (currentStage().rare) startRareCharaAppear(*_stage);
    if (!isBossStage()) {
        _stage->setBgScrollFlg(kStageScroll);
        return play(Animation::StageInit);
    }

    startBossAppear(*_stage);
    _gauges->removeLifeGauge();
    _stage->setBgScrollFlg(kBossScroll);
    play(Animation::BossInit);
    const auto& music = _master.dungeons.find(_run.selectDungeonId).music;
    const auto has = [&](std::size_t kind) { return kind < music.size() && music[kind] != 0; };
    if (has(kBossMusic) || (heroBattle() && has(kHeroMusic))) playDungeonMusic();
}

void BattleScene::prepareEnemy()
{
    _fight->beginStage(_stageNo - 1);
    const battle::Stage& stage = _fight->field().stage;
    _show->troupe.addEnemies(stage);
    if (stage.bossKind == BossKind::Golem) _show->troupe.hero()->setZ(kHeroZBeforeGolem);
}

Encounter BattleScene::encounter() const
{
    if (currentStage().rare && _run.eventDungeonFlag) return Encounter::RareMonster;
    return heroBattle() ? Encounter::Hero : Encounter::Boss;
}

// A rare monster with something to say is met like a boss, once the player knows its talk.
void BattleScene::meetEnemy()
{
    _stage->setBgScrollFlg(0);
    if (isBossStage()) return enter(State::BossEncount);
    if (encounter() != Encounter::RareMonster) return enter(State::BattleStart);

    const BattleTalk said = encounterTalk(_user, _game, Encounter::RareMonster);
    if (said.isShown()) return enter(State::BossBattleDialog);
    enter(said.lines.empty() ? State::BattleStart : State::BossEncount);
}

void BattleScene::battleSceneBossEncount(bool firstStep)
{
    if (firstStep) {
        _stage->setBgScrollFlg(-kBossScroll);
        play(Animation::BossEncount);
    } else if (isSceneDone()) {
        enter(State::BossBattleStart);
    }
}

void BattleScene::battleSceneBossBattleStart()
{
    const bool talks = encounterTalk(_user, _game, encounter()).isShown();
    enter(talks ? State::BossBattleDialog : State::BattleStart);
}

void BattleScene::battleSceneBossBattleDialog(bool firstStep)
{
    if (firstStep) showTalk(encounterTalk(_user, _game, encounter()), State::BattleStart);
}

void BattleScene::battleSceneBattleStart(bool firstStep)
{
    if (firstStep) {
        if (isBossStage()) _gauges->showLifeGauge();
        play(Animation::EnemyBattleStart);
    } else if (isSceneDone()) {
        _fight->start();
        enter(State::BattleMain);
    }
}

// --- A stage is won

void BattleScene::battleSceneBattleWin(bool firstStep)
{
    if (firstStep) {
        _fight->endStage();
        _expStep = currentStage().exp;
        _expTotal = battle::toInt(1.0 * _expTotal + _expStep);
        RunFiles::deleteCounters();
        if (isBossStage()) return beginBossWin();
        _show->scenes.play({.scene = Animation::BattleWin, .down = _fight->enemyDownByBean()});
        return lotTreasure();
    }
    if (!isSceneDone()) return;
    if (isBossStage()) return celebrateBossWin();
    _stage->removeCharacter(kEnemySide);
    enter(State::StageInit);
}

void BattleScene::beginBossWin()
{
    play(Animation::BossDefeat);
    const BossKind boss = _fight->field().stage.bossKind;
    if (boss == BossKind::Ordinary || boss == BossKind::Fernand)
        _stage->setBgScrollFlg(kBossFallScroll);
    _stage->setCharaMoveWithScrollFlg(kEverybody, true);

    // Beyond the last stage: a resumed run goes straight to its result.
    RunProgress won = progress();
    ++won.stageNo;
    RunFiles::battleSave(won);
}

void BattleScene::celebrateBossWin()
{
    switch (_stepCounter++) {
        case 0:
            return _stage->setBgScrollFlg(0);
        case kScrollBackAt:
            if (!_show->troupe.facesLargeBoss()) _stage->setBgScrollFlg(kScrollBack);
            return;
        case kStageClearAt:
            _stage->setBgScrollFlg(0);
            _stage->setCharaMoveWithScrollFlg(kEverybody, false);
            return stageClearAnimation(*_stage);
        case kCheerAt:
            _stage->setCharaIntervalRepeatMotionRand(kOwnSide, Motion::Cheer, 10, 20);
            return lotTreasure();
        case kAreaClearAt:
            if (!completesArea(_user, _game)) return enter(State::DungeonClear);
            _overlay = add(createAreaClear(), kOverlayZ);
            return;
        case kBannerEndsAt:
            remove(_overlay.get());
            return enter(State::DungeonClear);
    }
}

void BattleScene::lotTreasure()
{
    float index = 0;
    for (const GetTreasureData& box : currentStage().treasures) {
        const int kind = box.boxKind - 1;
        if (kind < 0 || kind >= treasure::kBoxKinds) continue;

        addTreasurebox(*_stage, kind, kFirstBoxPlace - Vec{kBoxSpacing * index, 0},
                       kBoxDelaySeconds * index,
                       _battleLayer->toWindow(BattlePanel::treasurePlace(kind)),
                       {this, [this, kind] { endTreasureDirection(kind); }});
        ++index;
    }
}

// A box's soul has reached its counter.
void BattleScene::endTreasureDirection(int kind)
{
    ++_treasureCounts[kind];
    if (_retiring != Retiring::Confirmed) RunFiles::saveTreasureCounts(progress());
}

void BattleScene::battleSceneDungeonClear(bool firstStep)
{
    if (firstStep) {
        _stage->charaStopAction(kEverybody);
        _stage->setCharaMotion(kOwnSide, Motion::Walk, true);
        _stage->setBgScrollFlg(kClearScroll);
        _stage->setCharaMoveWithScrollFlg(kEnemySide, true);
        _run.partyExp = _expTotal;
    } else if (++_stepCounter == kWalkOffAt) {
        play(Animation::DungeonClear);
    } else if (_stepCounter > kWalkOffAt && isSceneDone()) {
        toResult();
    }
}

// --- The party has fallen

void BattleScene::battleSceneGameOver(bool firstStep)
{
    if (firstStep) {
        _stage->charaStopAction(kEverybody);
        play(Animation::GameOver);
        startGameOver(*_stage);
        ResultWait::connectGameOverCount();
        _autoRevive = _fight->fall();
        return Sound::getInstance().playBackgroundMusic(music::kGameOver, true);
    }
    if (!isSceneDone()) return;
    if (_autoRevive) {
        playSound(sound::kWhirl);
        return useRevivalItem();
    }

    // The revival popup opens as soon as no other is open. It answers by its call-backs, or by the
    // result of a purchase.
    const CommonPopUp& popup = CommonPopUp::getInstance();
    if (!_stoneBuyOpen && popup.purchaseResult() == CommonPopUp::Bought) {
        playSound(sound::kConfirm);
        _stoneBuyOpen = true;
    }
    if (_stoneBuyOpen) {
        if (_game.bonusProduct != 0) return;  // the purchase's bonus is shown first
        _stoneBuyOpen = false;
        useRevivalItem();
    } else if (popup.purchaseResult() == CommonPopUp::NotBought) {
        playSound(sound::kCancel);
        giveUp();
    } else if (popup.isClosed()) {
        offerRevival();
    }
}

// A game that is killed now resumes this stage without hit points, and comes back here.
void BattleScene::offerRevival()
{
    playSound(sound::kPress);
    RunProgress lost = progress();
    --lost.stageNo;
    RunFiles::battleSave(lost);
    RunFiles::saveCounters(lost);
    _revival = findRevivalOffer(_user, _game);
    viewRevivalPopUp(_user, _revival, {this, [this] { useRevivalItem(); }},
                     {this, [this] { giveUp(); }});
}

void BattleScene::useRevivalItem()
{
    removeGameOver(*_stage);
    // Cure before the throw: a hero who runs back from being blown away would drop the item.
    _fight->cure();
    followFight();
    _show->troupe.useRevivalItem();
    enter(State::Revival);
}

void BattleScene::giveUp()
{
    UserAdventure::allDeleteAdventure();
    _fight->giveUp();
    toResult();
}

void BattleScene::battleSceneRevival(bool firstStep)
{
    using Landed = CharacterStage::Landed;
    if (firstStep) {
        play(Animation::None);
        playDungeonMusic();
        _continueDone = _autoRevive;
        if (!_autoRevive) payRevival();
    } else if (_continueDone && _stage->landed(Character::Meat) == Landed::Yes) {
        _stage->setLanded(Character::Meat, Landed::TakesEffect);
        playSound(sound::kRevival);
        play(Animation::Revival);
        if (_autoRevive) _fight->revive();
    } else if (isSceneDone()) {
        RunFiles::saveCondition(progress());
        _show->troupe.play(battle::kHero, Motion::Cheer);
        _fight->restart();
        enter(State::BattleMain);
    }
}

// The hit points are saved with the reply, so that a kill can't make the player pay twice.
void BattleScene::payRevival()
{
    const auto accepted = [this](const Reply& reply) {
        _fight->revive();
        RunFiles::saveCondition(progress());
        if (!reply.isBookable()) {
            _user.selectDataLoad({&_user.stoneColumns, &_user.items});
        } else if (_revival.itemId != 0) {
            _user.items.setItemData(_revival.itemId, -_revival.price);
        } else {
            addStoneNum(_user.me, -1);  // one stone, whatever the offer's price: intended
        }
    };
    connecting(this)
        .ask(ResultWait::connectContinue(_revival.itemId), accepted)
        .until([this] { return _user.checkSelectDataLoad(); })
        .then([this] { _continueDone = true; });
}
