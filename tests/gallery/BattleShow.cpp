// A battle's pictures, without its rules: each entry is a list of events and their lengths.
#include "Classes/Battle/Show/BattleShow.h"

#include "Classes/Battle/Show/Banners.h"
#include "Classes/Battle/Show/Treasures.h"
#include "Gallery.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/Stage/StageBonus.h"
#include "tests/gallery/Stage.h"

using battle::Animation;
using namespace battle::event;
using namespace engine;

namespace {

class Rehearsal : public Layer
{
public:
    Rehearsal(ViewAnime& view, const battle::Stage& opponents) : stage(view), show(view, *this)
    {
        constexpr unsigned kParty[] = {105, 143, 185, 225, 265};
        stage.addCharacter({.id = Cast::kHero, .slot = 0, .at = {-180, 5}, .z = 4});
        for (int i = 0; i < 5; ++i) {
            stage.addCharacter({.id = kParty[i],
                                .slot = i + 1,
                                .at = getCharaBasePosition(5, i, Spread::Wide),
                                .z = getCharaZOrder(5, i)});
        }
        show.troupe.addEnemies(opponents);
        schedule(&Rehearsal::step);
    }

    // Appends an event. The next one begins `frames` later.
    void then(int frames, std::function<void()> act)
    {
        run(sequence(wait(static_cast<float>(_end) / kStepsPerSecond), call(this, std::move(act))));
        _end += frames;
    }
    void then(int frames, const battle::Event& event)
    {
        then(frames, [this, event] { show.perform(event); });
    }
    void then(int frames, Animation scene) { then(frames, battle::event::Scene{{.scene = scene}}); }

    void lineUp()
    {
        then(10, Animation::EnemyBattleStart);
        then(20, Animation::BattleMain);
    }

    ViewAnime& stage;
    BattleShow show;
    BattleShow::Lasting lasting;

private:
    void step()
    {
        show.step();
        show.follow(lasting);
    }

    int _end = 0;
};

const battle::Stage kThreeEnemies{
    {{.monsterId = 100001}, {.monsterId = 100012}, {.monsterId = 100021}}};

Rehearsal& rehearse(Layer& scene, const battle::Stage& opponents = kThreeEnemies)
{
    return *scene.add(make<Rehearsal>(addStage(scene, true), opponents));
}

const Entry kStage("battle-stage", [](Layer& scene) {
    Rehearsal& r = rehearse(scene);
    r.then(0, [&r] { r.stage.setBgScrollFlg(5); });
    r.then(0, [&r] { startRareCharaAppear(r.stage); });
    r.then(0, [&r] { stageBonus(r.stage, StageBonus::Attack); });
    r.then(90, Animation::StageInit);
    r.lineUp();
    for (int member = 1; member <= 5; ++member) {
        r.then(30, Attack{member});
    }
    r.then(60, DrinkThrown{0});
    r.then(0, [&r] { r.show.scenes.newcomers = {{.id = 167, .slot = 1}, {.id = 206, .slot = 2}}; });
    r.then(90, Animation::MemberChange);
    r.then(50, BeanThrown{false});
    r.then(30, Animation::SpecialEnd);
    r.then(20, Animation::BattleRestart);
    r.then(0, [&r] { addTreasurebox(r.stage, 2, {120, -60}, 0, r.toWindow({100, 200}), {}); });
    r.then(70, Animation::BattleWin);
    r.then(0, [&r] { startGameOver(r.stage); });
    r.then(60, Animation::GameOver);
    r.then(0, [&r] { removeGameOver(r.stage); });
    r.then(30, Animation::Revival);
});

void rehearseBoss(Layer& scene, unsigned boss, battle::BossKind kind, std::vector<int> specials)
{
    Rehearsal& r = rehearse(scene, {{{.monsterId = boss, .specials = specials}}, kind});
    r.then(0, [&r] { r.stage.setBgScrollFlg(3); });
    r.then(0, [&r] { startBossAppear(r.stage); });
    r.then(46, Animation::BossInit);
    r.then(0, [&r] { r.stage.setBgScrollFlg(-3); });
    r.then(65, Animation::BossEncount);
    r.lineUp();
    r.then(70, Attack{2});
    for (const int type : specials) {
        const bool dodged = type == specials.front();
        battle::Cue cue{Animation::BossSpecial, false, dodged, battle::kFirstEnemySlot, type};
        r.then(0, [&r] { r.lasting.actionGame = {battle::ActionGame::Dodge, 1}; });
        r.then(60, battle::event::Scene{cue});
        cue.scene = Animation::BossSpecialEnd;
        r.then(0, [&r] { r.lasting.actionGame.reset(); });
        r.then(0, ActionGameResult{dodged ? ActionResult::Dodged : ActionResult::Struck});
        r.then(40, battle::event::Scene{cue});
        r.then(20, Animation::BattleRestart);
    }
    r.then(100, Animation::BossDefeat);
    r.then(70, [&r] { stageClearAnimation(r.stage); });
    r.then(0, [&r] { r.add(createAreaClear()); });
}

const Entry kBoss("battle-boss", [](Layer& scene) {
    rehearseBoss(scene, 100024, battle::BossKind::Ordinary, {0, 0});
});
const Entry kDragon("battle-dragon", [](Layer& scene) {
    rehearseBoss(scene, 100201, battle::BossKind::Dragon, {1, 2, 3});
});

const Entry kGolem("battle-golem", [](Layer& scene) {
    rehearseBoss(scene, 100202, battle::BossKind::Golem, {4, 5, 6});
});
const Entry kVajura("battle-vajura", [](Layer& scene) {
    rehearseBoss(scene, 100203, battle::BossKind::Vajura, {8, 9, 10});
});
const Entry kFernand("battle-fernand", [](Layer& scene) {
    rehearseBoss(scene, 100204, battle::BossKind::Fernand, {11, 12, 13});
});

// Every 100 frames another presentation, the party's and the enemy's in turn.
const Entry kPresentations("battle-presentations", [](Layer& scene) {
    Rehearsal& r = rehearse(scene);
    r.lineUp();
    r.then(0, Fired{1});
    r.then(0, [&r] { r.lasting.beatStopped = true; });
    for (const int kind : {1,   4,   10,  13,  14,  15,  16,  100, 101, 102,
                           103, 200, 201, 202, 203, 204, 205, 206, 207, 208}) {
        BattleShow::loadAhead({kind}, {});
        for (const auto& [side, user] :
             {std::pair{battle::Side::Party, 1}, {battle::Side::Enemy, 6}}) {
            r.then(0, battle::event::Scene{{.scene = Animation::BattleRestart}});
            r.then(20, GetReady{true});
            r.then(80, Present{{side, kind, 0, user}});
        }
    }
});

const Entry kCutIns("battle-cut-ins", [](Layer& scene) {
    Rehearsal& r = rehearse(scene);
    r.lineUp();
    r.then(50, UltraCutIn{1, 167, 27});
    r.then(10, CutInEnds{CutInEnds::Ultra});
    r.then(50, EnemyCutIn{100201, 10});
    r.then(10, CutInEnds{CutInEnds::Enemy});
    r.then(20, EnemyBalloon{7, 4});
    r.then(10, CutInEnds{CutInEnds::Balloon});
    r.then(0, Animation::HitRepeatedlyAction);
    r.then(27, RushCutIn{});
    r.then(33, [&r] { r.lasting.actionGame = {battle::ActionGame::Rush, 1}; });
    r.then(0, [&r] { r.lasting.actionGame.reset(); });
    r.then(0, ActionGameResult{ActionResult::RushWon});
    r.then(0, Animation::HitRepeatedlyActionWin);
});

const Entry kTiming("battle-timing-game", [](Layer& scene) {
    static battle::TimingGame game;
    Rehearsal& r = rehearse(scene);
    r.lineUp();
    r.then(6, SpecialCutIn{});
    r.then(0, Flash{});
    r.then(0, [&r] { r.lasting.timingGame = &game; });
    for (int frame = 0; frame < 44; ++frame) {
        r.then(1, [] { game.step([](int, int most) { return most == 4 ? 2 : 10; }); });
    }
    for (int i = 0; i < 5; ++i) {
        r.then(0, TimingGameTapped{});
        r.then(10, Judged{static_cast<battle::TimingGame::Judgement>(i % 4 + 1), i});
    }
    r.then(0, AllPerfect{});
});

const Entry kAilments("battle-ailments", [](Layer& scene) {
    Rehearsal& r = rehearse(scene);
    r.lineUp();
    r.then(20, [&r] {
        const battle::StatusMarks::OneSide all{true, true, true, false};
        r.lasting.marks = {all, all, false, true, true, true, true, true, 0b0011'0111'1111'1010};
        r.lasting.stone[1] = r.lasting.blownAway[2] = r.lasting.confused[3] = true;
    });
    r.then(90, ChaosStrike{3});
    r.then(0, [&r] { r.lasting = {}; });
});

}  // namespace
