#include "Classes/Battle/Show/BattleShow.h"

#include <gtest/gtest.h>

#include <array>
#include <optional>

#include "GameLibs/Stage/Formation.h"
#include "tests/Classes/WholeGame.h"

using battle::Animation;
using battle::BossKind;
using engine::Vec;
namespace event = battle::event;

namespace {

constexpr unsigned kOneOfEachTribe[] = {105, 143, 185, 225, 265};
constexpr unsigned kVillager = 100001;
constexpr unsigned kDragon = 100201;
constexpr int kFirstEnemy = battle::kFirstEnemySlot;

// A show on the home screen's stage, without a battle's rules.
class BattleShowTest : public testing::Test
{
protected:
    void SetUp() override
    {
        game.start();
        stage = ViewAnime::getInstance();
        stage->clear();
        stage->resetBg({.id = 1, .kind = Background::Battle, .tallStage = true});
        show.emplace(*stage, *stage->parent());
    }

    void cast(int members, const std::vector<unsigned>& enemies, BossKind kind = BossKind::None)
    {
        stage->removeCharacter(kEverybody);
        stage->addCharacter({.id = Cast::kHero, .slot = 0, .at = {-180, 5}});
        for (int i = 0; i < members; ++i) {
            stage->addCharacter({.id = kOneOfEachTribe[i],
                                 .slot = i + 1 == members ? battle::kGuest : i + 1,
                                 .at = getCharaBasePosition(members, i, Spread::Wide)});
        }
        battle::Stage opponents{.bossKind = kind};
        for (const unsigned id : enemies) {
            opponents.enemies.push_back({.monsterId = id});
        }
        show->troupe.addEnemies(opponents);
    }
    void beginFight()
    {
        framesOf({Animation::EnemyBattleStart});
        step();
        show->scenes.play(Animation::BattleMain);
        step();
    }

    void step(int frames = 1)
    {
        for (int i = 0; i < frames; ++i) {
            game.step();
            show->step();
            const battle::Signals signals = show->gatherSignals();
            for (std::size_t member = 0; member < hits.size(); ++member) {
                hits[member] += signals.hasHit[member] + signals.drinkLanded[member];
            }
            show->follow(lasting);
        }
    }
    // 0: the scene doesn't end.
    int framesOf(const battle::Cue& cue)
    {
        show->scenes.play(cue);
        for (int frames = 1; frames <= 100; ++frames) {
            step();
            if (show->scenes.isDone()) return frames;
        }
        return 0;
    }
    Vec placeOf(int slot) const { return stage->getCharaData(slot)->position(); }

    WholeGame game;
    ViewAnime* stage = nullptr;
    std::optional<BattleShow> show;
    BattleShow::Lasting lasting;
    std::array<int, battle::kMembers> hits{};  // attacks and drinks that have landed
};

}  // namespace

TEST_F(BattleShowTest, ScenesEndAfterTheirFramesAndWaitWhileTheStageIsPaused)
{
    cast(5, {kVillager});
    const std::pair<battle::Cue, int> cases[] = {
        {{Animation::Entry}, 34},
        {{Animation::BattleRestart}, 20},
        {{Animation::BattleMain}, 0},
        {{Animation::HitRepeatedlyAction}, 0},
        {{Animation::GameOver}, 60},
        {{Animation::BossInit}, 45},
        {{.scene = Animation::BossSpecial, .attacker = kFirstEnemy, .specialType = 1}, 20},
        {{.scene = Animation::BossSpecial, .attacker = kFirstEnemy, .specialType = 6}, 70},
    };
    for (const auto& [cue, frames] : cases) {
        EXPECT_EQ(framesOf(cue), frames) << static_cast<int>(cue.scene);
    }

    cast(5, {kDragon}, BossKind::Dragon);
    EXPECT_EQ(framesOf({Animation::BattleRestart}), 15);
    stage->pauseViewAnime();
    EXPECT_EQ(framesOf({Animation::BattleWin}), 0);
}

TEST_F(BattleShowTest, TheLargerSideIsStackedOnTheLinesOfTheSmaller)
{
    cast(3, {kVillager});
    framesOf({Animation::EnemyBattleStart});
    step();
    EXPECT_EQ(placeOf(kFirstEnemy), (Vec{-40, -45}));
    EXPECT_EQ(placeOf(1), (Vec{-80, -55}));
    EXPECT_EQ(placeOf(2), (Vec{-115, -45}));
    EXPECT_EQ(placeOf(battle::kGuest), (Vec{-150, -35}));

    // A stack spars and resumes as one, and keeps its heights on the way to the next stage.
    show->scenes.play(Animation::BattleMain);
    step(45);
    EXPECT_NEAR(placeOf(2).x, placeOf(1).x - 35, 0.01f);
    EXPECT_EQ(placeOf(2).y, placeOf(1).y + 10);
    framesOf({Animation::BattleRestart});
    step();
    EXPECT_NEAR(placeOf(2).x, placeOf(1).x - 35, 0.01f);
    stage->charaStopAction(kEverybody);
    framesOf({Animation::StageInit});
    EXPECT_FLOAT_EQ(placeOf(1).y, -55);

    // The formations end at five.
    cast(2, std::vector(7, kVillager));
    framesOf({Animation::EnemyBattleStart});
    step();
    EXPECT_EQ(placeOf(1), (Vec{-80, -60}));
    EXPECT_EQ(placeOf(kFirstEnemy + 6), placeOf(kFirstEnemy + 4));
}

TEST_F(BattleShowTest, AStrikingMemberStepsOutBeforeTheOthersOnItsLine)
{
    cast(5, {kVillager});
    beginFight();
    const float home = placeOf(3).y;
    for (int blow = 0; blow < 2; ++blow) {
        show->perform(event::Attack{3});
        step(12);
        for (const int other : {1, 2, 4, battle::kGuest}) {
            EXPECT_LT(placeOf(3).y, placeOf(other).y);
            EXPECT_GT(stage->getCharaData(3)->z(), stage->getCharaData(other)->z());
        }
        EXPECT_GE(placeOf(3).y, placeOf(1).y - 5);  // a second blow steps no farther
    }
    step(150);
    EXPECT_EQ(placeOf(3).y, home);
}

// The rules have taken the gauge already, and deal the damage only at the signal.
TEST_F(BattleShowTest, NothingThatIsShownMeanwhileSwallowsAnAttackOrADrink)
{
    for (const auto& [enemy, kind] :
         {std::pair{kVillager, BossKind::None}, {kDragon, BossKind::Dragon}}) {
        cast(5, {enemy}, kind);
        beginFight();
        for (int round = 0; round < 8; ++round) {
            hits = {};
            for (int member = 0; member < battle::kMembers; ++member) {
                const bool drinks = member == 0 || (member + round) % 3 == 0;
                drinks ? show->perform(event::DrinkThrown{member})
                       : show->perform(event::Attack{member});
                step(round % 3);
            }
            lasting.beatStopped = round % 2 == 0;
            show->perform(event::Fired{round % battle::kMembers});
            show->perform(event::AllStand{});
            show->perform(event::GetReady{true});
            show->perform(event::HeroCheers{});
            show->perform(event::Present{{battle::Side::Enemy, 206, 0, kFirstEnemy}});
            step(90);
            lasting.beatStopped = false;
            EXPECT_EQ(hits, (std::array{1, 1, 1, 1, 1, 1})) << enemy << " in round " << round;
            step(7 * round);
        }
    }
}

TEST_F(BattleShowTest, TheEnemyFlinchesFromAnAttackButNotFromAConfusedMember)
{
    cast(1, {kVillager});
    beginFight();
    const auto enemyFallsWithin = [this](int frames) {
        bool falls = false;
        for (int i = 0; i < frames; ++i) {
            step();
            falls |= stage->getCharaData(kFirstEnemy)->motion() == Motion::FallBack;
        }
        return falls;
    };
    show->perform(event::ChaosStrike{battle::kGuest});
    EXPECT_FALSE(enemyFallsWithin(55));
    stage->getCharaData(battle::kGuest)->setDirection(false);
    show->perform(event::Attack{battle::kGuest});
    EXPECT_TRUE(enemyFallsWithin(55));
}

TEST_F(BattleShowTest, AMemberChangeBringsTheOtherPartyAndHandsBackToTheFight)
{
    cast(5, {kVillager, kVillager});
    beginFight();
    lasting.stone[1] = true;
    step();

    lasting.stone[1] = false;
    lasting.blownAway[3] = true;
    show->scenes.newcomers = {{.id = 167, .slot = 1}, {.id = 206, .slot = 3}};
    ASSERT_GT(framesOf({.scene = Animation::MemberChange, .skipped = lasting.blownAway}), 30);
    EXPECT_EQ(stage->characters().size(), 6u);  // hero, two newcomers, guest, two enemies
    EXPECT_EQ(placeOf(1).x, -80);
    EXPECT_EQ(placeOf(3).x, -300);

    // The battle may look later, once the life gauges have changed places too.
    step(20);
    EXPECT_TRUE(show->scenes.isDone());
    EXPECT_EQ(show->scenes.current(), Animation::BattleMain);

    lasting.blownAway[3] = false;
    step(90);
    EXPECT_GT(placeOf(3).x, -120);
}

TEST_F(BattleShowTest, AilmentsFillTheirRowWithoutGaps)
{
    using enum battle::Ailment;
    for (const battle::Ailment ailment : {Stone, Palsy, Blind, Chaos}) {
        lasting.marks.ailments.set(static_cast<std::size_t>(ailment));
    }
    step(10);
    EXPECT_EQ(game.nodes("iconChaos.png").at(0)->position(), (Vec{-80, -95}));

    lasting.marks.ailments.reset(static_cast<std::size_t>(Stone));
    step();
    EXPECT_EQ(game.sees("iconStone.png"), 0);
    EXPECT_EQ(game.nodes("iconPalsy.png").at(0)->position(), (Vec{-140, -95}));
    EXPECT_EQ(game.nodes("iconChaos.png").at(0)->position(), (Vec{-110, -95}));
}

TEST_F(BattleShowTest, EachPresentationThatTheRulesWaitForShowsSomethingAndLeavesNothing)
{
    cast(5, {kVillager});
    const auto nodes = [this] {
        return stage->children().size() + stage->parent()->children().size();
    };
    const std::size_t before = nodes();
    for (int kind = battle::Presentation::kChargedBlow; kind < 300; ++kind) {
        if (!battle::timesOf(kind).known) continue;
        for (const auto& [side, user] :
             {std::pair{battle::Side::Party, 1}, {battle::Side::Enemy, kFirstEnemy}}) {
            if (kind == battle::Presentation::kChargedBlow && side == battle::Side::Party) continue;
            show->perform(event::AllStand{});
            show->perform(event::Present{{side, kind, 0, user}});
            bool shows = stage->getCharaData(user)->motion() == Motion::Lunge;
            for (int frame = 0; frame < 120; ++frame) {
                step();
                shows |= nodes() > before;
            }
            EXPECT_TRUE(shows) << kind << " by " << user;
            EXPECT_EQ(nodes(), before) << kind << " by " << user;
        }
    }
}

TEST_F(BattleShowTest, ACutInGoesOnWithoutItsPortrait)
{
    show->perform(event::UltraCutIn{3, 99999, 27});
    EXPECT_FALSE(show->gatherSignals().cutInInPlace);
    step(7);
    EXPECT_TRUE(show->gatherSignals().cutInInPlace);
    EXPECT_TRUE(game.reads("世界の終わりの息"));
    show->perform(event::CutInEnds{event::CutInEnds::Ultra});
    step(7);
    EXPECT_EQ(game.sees("lineage3.png"), 0);
    EXPECT_EQ(game.takeMissing(),
              std::vector<std::string>{"No picture image/character/cutin/99999.png"});
}
