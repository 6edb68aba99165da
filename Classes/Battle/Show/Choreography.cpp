#include "Classes/Battle/Show/Choreography.h"

#include <algorithm>
#include <map>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Stage/Formation.h"
#include "engine/Display.h"
#include "engine/Log.h"

using battle::Animation;
using CPPMyStd::randInt;
using namespace engine;
using namespace Motion;

// The course of one scene.
struct Choreography::Script
{
    Animation scene;
    const char* name;  // in the log
    int frames;        // 0: endless, unless the scene sets a length
    void (Choreography::*begin)() = nullptr;
    void (Choreography::*eachFrame)() = nullptr;
};

namespace {

constexpr float kEntrySpeed = 5;  // points a frame
constexpr int kStageInitFrames = 60;
constexpr int kSlapstickFrames = 90;
constexpr float kLineUpSeconds = 0.3f;
constexpr float kVajuraFirstX = -20;  // until the fight's first interruption
constexpr int kBossRestartFrames = 15;
constexpr float kRestartPartyX = -40;
constexpr float kRestartEnemyX = 0;
constexpr float kPushedBackX = -20;   // from here on a member is pushed back to its restart place
constexpr float kBlastMiddleX = -90;  // the bean throws members left of this x to the left
constexpr int kChangeFrames = 30;

float windowWidth()
{
    return display().windowSize().width;
}

float tenths(int least, int most)
{
    return static_cast<float>(randInt(least, most)) / 10;
}

Action goWithScroll(Character* character, bool goes)
{
    return call(character, [character, goes] { character->moveWithScroll = goes; });
}

// A member's way of reaching the next stage. Each of the last three happens to one member at most.
enum class Entrance { Runs, Cheers, Overshoots, Trips, Dawdles };
using EntranceWeights = std::map<Entrance, int>;

Entrance drawEntrance(EntranceWeights& weights)
{
    int sum = 0;
    for (const auto& [entrance, weight] : weights) {
        sum += weight;
    }
    int roll = randInt(1, sum);
    auto drawn = weights.begin();
    while ((roll -= drawn->second) > 0) {
        ++drawn;
    }
    const Entrance entrance = drawn->first;
    if (entrance >= Entrance::Overshoots) weights.erase(drawn);
    return entrance;
}

Action enterStage(Character* member, Entrance entrance, float goal)
{
    const float start = tenths(1, 5) / 10;
    const Action setOut = sequence(wait(start), playLooped(Run));
    switch (entrance) {
        case Entrance::Runs: {
            const float lag = tenths(5, 15);
            return sequence(setOut, wait(lag), moveToX(2 - start - lag, goal));
        }
        case Entrance::Cheers: {
            const float lag = tenths(1, 5);
            return sequence(setOut, wait(lag), playOnce(Cheer), wait(0.6f), playLooped(Run),
                            moveToX(1.4f - start - lag, goal));
        }
        case Entrance::Overshoots:
            return sequence(setOut, moveToX(1.9f - start, 0.05f * windowWidth()), playOnce(Fret),
                            wait(0.5f), turnAround(), playLooped(Run), moveToX(0.3f, goal),
                            turnAround());
        case Entrance::Trips: {
            const float lag = tenths(1, 2);
            return sequence(setOut, wait(lag), goWithScroll(member, true), playOnce(FallForward),
                            wait(1), playOnce(RiseFromFront), wait(0.3f), playLooped(Run),
                            goWithScroll(member, false), moveToX(1.7f - start - lag, goal));
        }
        case Entrance::Dawdles:
            break;
    }
    const float lag = tenths(3, 4);
    return sequence(goWithScroll(member, true), wait(lag), playOnce(Fret), wait(0.5f),
                    playLooped(Run), goWithScroll(member, false),
                    moveToX(2.5f - start - lag, goal));
}

bool isDown(const Fighter& fighter)
{
    return fighter->motion() == FallForward || fighter->motion() == FallBack;
}

void fallEitherWay(const Fighter& fighter)
{
    fighter->changeMotion(randInt(0, 1) == 0 ? FallForward : FallBack);
}

// The blast throws a character along the ground: backwards onto its back, or onto its face.
void blast(const Fighter& fighter, bool toLeft, bool getsUp)
{
    const bool backwards = toLeft != fighter.isEnemy();
    fighter->changeMotion(backwards ? FallBack : FallForward);
    const Action slide = moveBy(0.2f, {windowWidth() / (toLeft ? -8 : 8), 0});
    const Action rise = playOnce(backwards ? RiseFromBack : RiseFromFront);
    fighter->run(getsUp ? sequence(slide, wait(0.5f), rise) : slide);
}

}  // namespace

const Choreography::Script& Choreography::scriptOf(Animation scene)
{
    using C = Choreography;
    using enum Animation;
    // clang-format off
    static constexpr Script kScripts[] = {
        {Entry, "ダンジョン入場", 34, &C::battleAnimationSceneEntry, &C::walkIn},
        {StageInit, "ステージ初期化", kStageInitFrames, &C::battleAnimationSceneStageInit, &C::arriveAtStage},
        {EnemyBattleStart, "雑魚敵戦闘開始", 9, &C::battleAnimationSceneEnemyBattleStart},
        {BattleWin, "戦闘勝利", 30, &C::battleAnimationSceneBattleWin},
        {DungeonClear, "ダンジョンクリア", 60, &C::battleAnimationSceneDungeonClear},
        {GameOver, "ゲームオーバー", 60, &C::battleAnimationSceneGameOver},
        {Revival, "復活", 30, &C::battleAnimationSceneRevival},
        {BattleMain, nullptr, 0, &C::battleAnimationSceneBattleMain, &C::spar},
        {BattleRestart, "戦闘再開", 20, &C::battleAnimationSceneBattleRestart},
        {SpecialEnd, "激辛スペシャル終了", 30, &C::battleAnimationSceneSpecialEnd},
        {MemberChange, nullptr, 0, &C::battleAnimationSceneBattleMemberChange, &C::placeNewcomers},
        {HitRepeatedlyAction, "つばぜり合い", 0, &C::battleAnimationSceneHitRepeatedlyAction, &C::clash},
        {HitRepeatedlyActionWin, "連打アクション勝利", 40, &C::battleAnimationSceneHitRepeatedlyActionWin},
        {HitRepeatedlyActionLose, "連打アクション敗北", 40, &C::battleAnimationSceneHitRepeatedlyActionLose},
        {BossInit, "ボス初期化", 45, &C::battleAnimationSceneBossInit, &C::stopScrollingAtEnd},
        {BossEncount, "ボス遭遇", 60, &C::battleAnimationSceneBossEncount, &C::meetBoss},
        {BossSpecial, "ボス必殺技", 0, &C::battleAnimationSceneBossSpecial},
        {BossSpecialEnd, "ボス必殺技終了", 40, &C::battleAnimationSceneBossSpecialEnd, &C::stopScrollingAtEnd},
        {BossDefeat, "ボス撃破", 60, &C::battleAnimationSceneBossDefeat},
    };
    // clang-format on
    return *std::ranges::find(kScripts, scene, &Script::scene);
}

void Choreography::play(const battle::Cue& cue)
{
    if (_current != Animation::MemberChange) _previous = _current;
    _current = cue.scene;
    _cue = cue;
    _entering = cue.scene != Animation::None;
    _done = false;
}

void Choreography::step()
{
    if (_current == Animation::None) return;
    if (_entering) begin();
    ++_frame;
    if (const auto eachFrame = scriptOf(_current).eachFrame) (this->*eachFrame)();
    if (_frame == _length) finish();
}

void Choreography::begin()
{
    const Script& script = scriptOf(_current);
    if (script.name) log("%sシーンアニメーション_初期化", script.name);
    _entering = false;
    _frame = 0;
    _length = script.frames;
    if (script.begin) (this->*script.begin)();
}

// Only a fight is taken up again after a member change: any other scene would play twice.
void Choreography::finish()
{
    const bool handsBack =
        _current == Animation::MemberChange && _previous == Animation::BattleMain;
    _current = handsBack ? _previous : Animation::None;
    _previous = Animation::None;
    _entering = handsBack;
    _done = true;
}

void Choreography::setBattleBasePosAll()
{
    _troupe.play(battle::kHero, Cheer);
    for (const Fighter& fighter : _troupe.fighters()) {
        fighter->changeMotion(isLargeBoss(*fighter.character) ? Walk : Run, true);
        fighter->run(moveTo(kLineUpSeconds, _troupe.battlePlaceOf(fighter.slot)));
    }
}

// --- Into the dungeon, and on to the next stage

void Choreography::battleAnimationSceneEntry()
{
    _troupe.stage().setCharaMotion(kOwnSide, Walk, true);
}

void Choreography::walkIn()
{
    log("ダンジョン入場シーンアニメーション_実行中");
    for (const Fighter& member : _troupe.ownSide()) {
        member->setPosition(member->position() + Vec{kEntrySpeed, 0});
    }
    if (const Character* const hero = _troupe.hero()) _heroPlace = hero->position();
}

void Choreography::battleAnimationSceneStageInit()
{
    _troupe.stage().setCharaMoveWithScrollFlg(kEnemySide, true);
    _troupe.play(battle::kHero, Run, true);

    EntranceWeights weights{{Entrance::Runs, 825},
                            {Entrance::Cheers, 100},
                            {Entrance::Overshoots, 25},
                            {Entrance::Trips, 25},
                            {Entrance::Dawdles, 25}};
    for (const Fighter& member : _troupe.party()) {
        const Entrance entrance = drawEntrance(weights);
        if (entrance >= Entrance::Overshoots) _length = kSlapstickFrames;
        const float goal = _troupe.restingPlaceOf(member.slot).x;
        member->stopAction();
        member->setDirection(false);

        member->run(sequence(enterStage(member.character, entrance, goal), wait(tenths(5, 15) / 10),
                             playLooped(Stand)));
    }
}

void Choreography::arriveAtStage()
{
    if (_frame == kStageInitFrames) {
        _troupe.play(battle::kHero, Stand, true);
        _troupe.stage().setBgScrollFlg(0);
    }
    stopScrollingAtEnd();
}

void Choreography::battleAnimationSceneEnemyBattleStart()
{
    _troupe.stage().charaStopAction(kEverybody);
    for (const Fighter& member : _troupe.party()) {
        member->setDirection(false);
    }
    setBattleBasePosAll();
    if (_troupe.opponents().bossKind != battle::BossKind::Vajura) return;
    for (const Fighter& enemy : _troupe.enemies()) {
        if (!isLargeBoss(*enemy.character)) continue;
        enemy->stopAction();
        enemy->run(moveToX(kLineUpSeconds, kVajuraFirstX));
    }
}

// --- The fight

void Choreography::battleAnimationSceneBattleRestart()
{
    const bool boss = _troupe.facesLargeBoss();
    if (boss) _length = kBossRestartFrames;

    // On each line one side pushes the other back to the middle.
    std::map<int, bool> partyPushes;
    for (const Fighter& fighter : _troupe.fighters()) {
        const int line = _troupe.lineOf(fighter.slot);
        Vec place = _troupe.battlePlaceOf(fighter.slot);
        Action walk = sequence(playLooped(Run), moveTo(0.2f, place));
        if (isLargeBoss(*fighter.character)) {
            walk = sequence(playLooped(Walk), moveTo(0.7f, place));
        } else if (!boss) {
            const float offset = _troupe.stackOffsetOf(fighter.slot);
            if (!fighter.isEnemy())
                partyPushes[line] = fighter->position().x - offset < kPushedBackX;
            place.x = (fighter.isEnemy() ? kRestartEnemyX : kRestartPartyX) + offset;
            walk = sequence(playLooped(partyPushes[line] != fighter.isEnemy() ? Strike : Beaten),
                            moveTo(0.7f, place));
        }
        fighter->run(sequence(wait(0.02f * static_cast<float>(line)), walk));
    }

    if (Character* const hero = _troupe.hero()) {
        hero->setDirection(false);
        if (_heroPlace && !hero->hasActions()) hero->run(moveTo(0.5f, *_heroPlace));
    }
}

void Choreography::battleAnimationSceneBattleMain()
{
    constexpr const char* kBosses[] = {"ドラゴン", "ゴーレム", "ヴァジュラ", "フェルナンド"};
    const char* const boss =
        _troupe.facesLargeBoss() ? kBosses[rowOf(_troupe.opponents().bossKind)] : "";
    log("%s戦闘シーンアニメーション_初期化", boss);
    _sparring.begin();
    _troupe.delayHeroMotion(randInt(20, 40));
}

void Choreography::spar()
{
    _sparring.step();
}

void Choreography::battleAnimationSceneSpecialEnd()
{
    std::map<int, bool> thrownLeft;  // by line
    for (const Fighter& fighter : _troupe.fighters()) {
        const int line = _troupe.lineOf(fighter.slot);
        const float lineX = fighter->position().x - _troupe.stackOffsetOf(fighter.slot);
        if (!fighter.isEnemy()) thrownLeft[line] = lineX < kBlastMiddleX;
        if (isLargeBoss(*fighter.character)) {
            fighter->changeMotion(motionsOf(*fighter.character).staggered);
        } else {
            blast(fighter, thrownLeft[line], !(fighter.isEnemy() && _cue.down));
        }
    }
}

// --- The end of a fight

void Choreography::battleAnimationSceneBattleWin()
{
    for (const Fighter& enemy : _troupe.enemies()) {
        enemy->stopActions(kFootworkTag);
        if (!_cue.down || !isDown(enemy)) fallEitherWay(enemy);
    }
    for (const Fighter& member : _troupe.ownSide()) {
        const bool throws = member->motion() == Throw || member->motion() == HeroThrow;
        if (member.slot != battle::kHero || !throws) member->changeMotion(Cheer);
    }
}

void Choreography::battleAnimationSceneGameOver()
{
    for (const Fighter& enemy : _troupe.enemies()) {
        enemy->changeMotion(motionsOf(*enemy.character).triumph, true);
    }
    for (const Fighter& member : _troupe.party()) {
        if (!isDown(member)) fallEitherWay(member);
    }
    _troupe.play(battle::kHero, Despair);
}

void Choreography::battleAnimationSceneRevival()
{
    _troupe.stage().setCharaMotion(kEnemySide, Stand, true);
    for (const Fighter& member : _troupe.party()) {
        if (!isDown(member)) continue;
        const int rise = member->motion() == FallBack ? RiseFromBack : RiseFromFront;
        member->changeMotion(rise, false, Cheer, false);
    }
}

void Choreography::battleAnimationSceneDungeonClear()
{
    for (const Fighter& member : _troupe.ownSide()) {
        member->setDirection(false);
        member->run(moveBy(2, {windowWidth(), 0}));
    }
}

// --- The other party comes

void Choreography::battleAnimationSceneBattleMemberChange()
{
    _troupe.stage().charaStopAction(kEverybody);
    _troupe.standStill();
    _troupe.play(battle::kHero, Cheer);
    bringInParty();
    withdrawEnemies();
}

void Choreography::bringInParty()
{
    ViewAnime& stage = _troupe.stage();
    const float offStage = -windowWidth();
    for (int slot = battle::kFirstMonster; slot < battle::kGuest; ++slot) {
        Character* const old = stage.getCharaData(slot);
        if (!old) continue;
        stage.moveCharacter(slot, slot + kReplaced);
        old->setDirection(true);
        old->changeMotion(Run, true);
        old->run(sequence(moveToX(1, offStage), removeSelf()));
    }

    const int count = static_cast<int>(newcomers.size()) + 1;  // and the guest
    int index = 0;
    for (Cast cast : newcomers) {
        cast.at = {offStage, getCharaBasePosition(count, index, Spread::Wide).y};
        cast.z = getCharaZOrder(count, index++);
        stage.addCharacter(cast);
    }

    for (const Fighter& member : _troupe.party()) {
        if (_cue.skipped[static_cast<std::size_t>(member.slot)]) continue;
        member->setDirection(member.slot == battle::kGuest);
        member->changeMotion(Run, true);
        member->run(sequence(moveTo(1, _troupe.restingPlaceOf(member.slot)), faceLeft(false),
                             playLooped(Stand)));
    }
}

void Choreography::withdrawEnemies()
{
    for (const Fighter& enemy : _troupe.enemies()) {
        const bool isLarge = isLargeBoss(*enemy.character);
        enemy->changeMotion(isLarge ? motionsOf(*enemy.character).appearance : Walk, !isLarge);
        if (isLarge && enemy->kind() != body::kFernand) continue;
        enemy->setDirection(false);
        enemy->run(
            sequence(moveTo(1, _troupe.restingPlaceOf(enemy.slot)), playOnce(Stand), turnAround()));
    }
}

// Once all have arrived, both sides run back to the lines.
void Choreography::placeNewcomers()
{
    if (_frame != kChangeFrames + 1) return;
    setBattleBasePosAll();
    _length = _frame + static_cast<int>(kLineUpSeconds * battle::kStepsPerSecond) + 1;
    _troupe.play(battle::kHero, Nod);
}
