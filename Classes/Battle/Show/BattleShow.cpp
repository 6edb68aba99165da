#include "Classes/Battle/Show/BattleShow.h"

#include <set>
#include <string>
#include <utility>

#include "Classes/Battle/Show/ActionGameView.h"
#include "Classes/Battle/Show/Banners.h"
#include "Classes/Battle/Show/Flourishes.h"
#include "Classes/Battle/Show/TimingGameView.h"
#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/Families.h"

using battle::Noise;
using namespace battle::event;
using engine::make;
using engine::Texture;

namespace {

constexpr int kMiniGameZ = 300;
constexpr int kFlashZ = 310;
constexpr float kFlashInSeconds = 0.1f;
constexpr int kEnemyLineage = 3;
constexpr int kHeroFretSteps = 50;  // after a confused member has struck the own side

const char* soundOf(Noise noise)
{
    constexpr const char* kHits[] = {sound::kHit, sound::kHammer, sound::kThump};
    // clang-format off
    switch (noise) {
        case Noise::Accept: return sound::kConfirm;
        case Noise::Hit: return kHits[CPPMyStd::randInt(0, 2)];
        case Noise::Strike: return sound::kHeavyHit;
        case Noise::Heal: return sound::kSplash;
        case Noise::Bean: return sound::kBurst;
        case Noise::Charging: return sound::kCharge;
        case Noise::BossSpecial: return sound::kBossSpecial;
        case Noise::Rush: return sound::kRush;
        case Noise::Perfect: return sound::kTimingPerfect;
        case Noise::Good: return sound::kTimingGood;
        case Noise::Poor: return sound::kPress;
        case Noise::Miss: return sound::kTimingMiss;
        case Noise::AllPerfect: break;
    }
    // clang-format on
    return sound::kJackpot;
}

// The large pictures that any battle may show.
void loadCommonPicturesAhead()
{
    Texture::loadAhead({"appearMask.png",
                        "appearBase.png",
                        "appearFont.png",
                        "appearFontWhite.png",
                        "danger.png",
                        "specialCutIn.png",
                        "specialDeco.png",
                        "specialBase.png",
                        "actionCutIn.png",
                        "actionCutInEffect.png",
                        "actionButton.png",
                        "lineage1.png",
                        "lineage2.png",
                        "lineage3.png",
                        "lineage4.png",
                        "linestar.png",
                        "stageClearFont.png",
                        "stageClearFontWhite.png",
                        "gameoverFont.png",
                        "areaClear.png",
                        "image/effect/effect1.png",
                        "image/effect/effect7.png",
                        "image/effect/effect14.png",
                        "image/effect/effect43.png"});
}

}  // namespace

// Turns each event of the rules into pictures and sounds.
struct BattleShow::Performer
{
    BattleShow& show;
    Troupe& troupe = show.troupe;
    ViewAnime& stage = show._stage;
    CutIns& cutIns = show._cutIns;

    void operator()(const Play& play) const { playSound(soundOf(play.noise)); }
    void operator()(const SpeedUp&) const {}
    void operator()(const PartyChanged&) const {}
    void operator()(const Number& number) const
    {
        viewDamageNum(stage, number.value, number.side == battle::Side::Enemy, number.far,
                      number.healing);
    }

    // --- Characters

    void operator()(const battle::event::Scene& scene) const { show.scenes.play(scene.cue); }
    void operator()(const StopActions& stop) const
    {
        stage.charaStopAction(stop.enemiesOnly ? kEnemySide : kEverybody);
    }
    void operator()(const Attack& attack) const { troupe.strike(attack.member); }
    void operator()(const ChaosStrike& strike) const { troupe.chaosAction(strike.member); }
    void operator()(const StruckOwnSide&) const
    {
        troupe.gestureOfHero(Motion::Fret);
        troupe.delayHeroMotion(kHeroFretSteps);
    }
    void operator()(const DrinkThrown& drink) const { troupe.throwDrink(drink.member); }
    void operator()(const DrinkTaken&) const
    {
        stage.setLanded(Character::Drink, CharacterStage::Landed::TakesEffect);
    }
    void operator()(const BeanThrown& bean) const { troupe.throwBean(bean.heals); }

    void operator()(const HeroCharges&) const { troupe.gestureOfHero(Motion::Charge, true); }
    void operator()(const HeroCheers&) const { troupe.gestureOfHero(Motion::Cheer); }
    void operator()(const Fired& fired) const { troupe.announce(fired.slot); }
    void operator()(const AllStand&) const { troupe.standStill(); }
    void operator()(const GetReady& ready) const { troupe.getReady(ready.enemiesToo); }

    // --- Cut-ins and presentations

    void operator()(const SpecialCutIn&) const
    {
        stage.pauseViewAnime();
        cutIns.specialCutInStart();
    }
    void operator()(const UltraCutIn& cutIn) const
    {
        const std::string& name = MasterData::getInstance().urSkills.find(cutIn.skillId).name;
        cutIns.ultraCutInStart(cutIn.lineage, cutIn.monsterId, name);
    }
    void operator()(const EnemyCutIn& cutIn) const
    {
        const std::string& name = MasterData::getInstance().actions.find(cutIn.actionId).name;
        cutIns.enemyCutInStart(kEnemyLineage, static_cast<unsigned>(cutIn.picture), name);
    }
    void operator()(const EnemyBalloon& balloon) const
    {
        const std::string& name = MasterData::getInstance().actions.find(balloon.actionId).name;
        cutIns.enemySimpleCutInStart(name, balloon.slot);
    }
    void operator()(const CutInEnds& ends) const
    {
        if (ends.kind == CutInEnds::Ultra) return cutIns.ultraCutInEnd();
        if (ends.kind == CutInEnds::Enemy) return cutIns.enemyCutInEnd();
        if (ends.kind == CutInEnds::Balloon) return cutIns.enemySimpleCutInEnd();
        stage.resumeViewAnime();
        cutIns.specialCutInEnd();
    }
    void operator()(const Present& present) const
    {
        show._presentations->effectStart(present.presentation);
    }

    // --- The games

    void operator()(const Flash&) const
    {
        const engine::Size window = engine::display().windowSize();
        show._screen.add(
            createFlash({0, 0, window.width, window.height}, kFlashInSeconds, 0.3f, 0.1f), kFlashZ);
    }
    void operator()(const TimingGameTapped&) const
    {
        if (show._timingGame) show._timingGame->specialTouchFunc();
    }
    void operator()(const Judged& judged) const
    {
        if (!show._timingGame) return;
        show._timingGame->addSpecialResultFont(judged.judgement);
        show._timingGame->addSpecialResultIcon(judged.judgement, judged.index);
    }
    void operator()(const AllPerfect&) const
    {
        if (show._timingGame) show._timingGame->showAllPerfect();
    }
    void operator()(const RushCutIn&) const { cutIns.rushCutIn(); }
    void operator()(const ActionGameResult& outcome) const
    {
        createActionButtonResult(stage, outcome.result);
    }
};

BattleShow::BattleShow(ViewAnime& stage, engine::Node& screen)
    : troupe(stage),
      _stage(stage),
      _screen(screen),
      _presentations(make<Presentations>(troupe, screen))
{
    stage.add(_presentations);
    loadCommonPicturesAhead();
}

BattleShow::~BattleShow()
{
    _presentations->removeFromParent();
}

void BattleShow::step()
{
    if (!_stage.isPaused()) scenes.step();
}

battle::Signals BattleShow::gatherSignals()
{
    battle::Signals signals;
    for (int member = 0; member < battle::kMembers; ++member) {
        Character* const character = _stage.getCharaData(member);
        if (!character) continue;
        const auto bit = static_cast<std::size_t>(member);
        const int drink = std::exchange(character->drinkStarted, 0);
        signals.hasHit[bit] = std::exchange(character->hasHit, false);
        signals.striking[bit] = Fighter{member, character}.isStriking();
        signals.drinkLanded[bit] = drink == 1;
        signals.healingBeanLanded |= drink == 2;
    }
    signals.beanHit = _stage.landed(Character::Bomb) == CharacterStage::Landed::Yes;
    _stage.setLanded(Character::Bomb, CharacterStage::Landed::No);
    signals.sceneDone = scenes.isDone();
    signals.cutInInPlace = _cutIns.isInPlace();
    return signals;
}

void BattleShow::perform(const battle::Event& event)
{
    std::visit(Performer{*this}, event);
}

void BattleShow::follow(const Lasting& lasting)
{
    _icons.show(lasting.marks);
    followGames(lasting);
    troupe.beatStop(lasting.beatStopped);

    // Until a member change has begun, the slots hold the characters of the other party.
    if (_stage.isPaused() || scenes.isAboutToBegin()) return;
    troupe.setEnemiesCharging(lasting.marks.enemyCharging && scenes.isFighting());
    for (int member = 0; member < battle::kMembers; ++member) {
        const auto bit = static_cast<std::size_t>(member);
        troupe.setAilments(member, lasting.stone[bit], lasting.blownAway[bit],
                           lasting.confused[bit]);
    }
}

// Each game has a view for as long as it runs.
void BattleShow::followGames(const Lasting& lasting)
{
    if (!lasting.timingGame) _screen.remove(_timingGame.get());
    if (!lasting.actionGame) _screen.remove(_actionGame.get());
    if (lasting.timingGame) {
        if (!_timingGame) openTimingGame();
        _timingGame->follow(*lasting.timingGame);
    }
    if (lasting.actionGame) {
        const auto [kind, left] = *lasting.actionGame;
        if (!_actionGame) _actionGame = _screen.add(make<ActionGameView>(kind), kMiniGameZ);
        _actionGame->setGauge(left);
    }
}

// The view appears behind the flash.
void BattleShow::openTimingGame()
{
    _timingGame = _screen.add(make<TimingGameView>(), kMiniGameZ);
    _timingGame->setVisible(false);
    _timingGame->run(sequence(engine::wait(kFlashInSeconds), engine::show()));
}

bool BattleShow::hitsActionButton(engine::Vec point) const
{
    return _actionGame && _actionGame->buttonHolds(point);
}

void BattleShow::clear()
{
    _icons.show({});
    _cutIns.removeSpecialCutIn();
    _presentations->stopActions();
    _screen.remove(_timingGame.get());
    _screen.remove(_actionGame.get());
}

void BattleShow::loadAhead(const std::vector<int>& presentationKinds,
                           const std::vector<unsigned>& cutinIds)
{
    for (const int kind : std::set(presentationKinds.begin(), presentationKinds.end())) {
        Presentations::loadAhead(kind);
    }
    std::vector<std::string> portraits;
    for (const unsigned id : cutinIds) {
        portraits.push_back(kCutIn.path + std::to_string(id) + ".png");
    }
    Texture::loadAhead(portraits);
}
