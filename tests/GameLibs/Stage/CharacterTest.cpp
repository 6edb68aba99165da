#include <cmath>
#include <set>

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Stage/Formation.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/ServerStage.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

constexpr unsigned kSkeleton = 101;
constexpr unsigned kDragon = 102;

// A stage in a game with few monsters, whose motions last 100 frames.
class CharacterTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines("MONSTER_TYPE_UNDEAD@1,MONSTER_TYPE_DEVIL@2");
        files::setResourceFolders({resources});
        write("motionType0_init.txt", "240\t200");
        write("Character.sam", "section short 4\nsection long 100\nsection throw 20\n");
        write("Dragon.sam", "section short 4\n");
        write("sacMotionLabel0.txt",
              "0\tlong\n1\tlong\n2\tlong\n3\tshort\n4\tshort\n5\tshort\n"
              "6\tshort\n8\tthrow\n22\tlong\n23\tshort\n32\tshort\n35\tlong\n");
        write("sacMotionLabel1.txt", "0\tshort\n4\tshort\n7\tshort\n");
        for (int i = 0; i < 7; ++i) {
            write("motion0_" + std::to_string(i) + ".txt", i == Motion::Strike ? "\n0\t1" : "");
        }
        write("effectFrameList.txt", "\n\n-\t2\t20_40\t2_2\t3_3\t5_0\n");
        const std::string picture =
            files::read(std::string(paths::kResources) + "/hd/badge.png").value_or("");
        write("throwItem2.png", picture);
        files::makeFolder(folder + "image/effect");
        files::write(folder + "image/effect/effect2.png", picture);

        MasterData& master = MasterData::getInstance();
        master.motions.create();
        master.effects.create();
        master.monsters.take(
            "1\tHero\t1\t1\t0\t1\t0\n101\tBones\t101\t101\t0\t2\t1\n"
            "102\tFire\t102\t102\t1\t3\t2\n");
        stage = scene->add(make<CharacterStage>());
        stage->setPosition(160, 361);
    }
    void TearDown() override
    {
        ServerStage::TearDown();
        forgetGame();
        files::setResourceFolders({});
    }

    void write(const std::string& name, const std::string& text) const
    {
        files::write(resources + name, text);
    }
    Character* add(unsigned id, int slot = 1, Vec at = {}, int z = 0)
    {
        return stage->addCharacter({.id = id, .slot = slot, .at = at, .z = z});
    }
    template <class T>
    std::vector<T*> all() const
    {
        std::vector<T*> found;
        for (const Ref<Node>& child : stage->children()) {
            if (auto* const wanted = dynamic_cast<T*>(child.get())) found.push_back(wanted);
        }
        return found;
    }

    const TempFolder resources;
    CharacterStage* stage = nullptr;
};

}  // namespace

TEST_F(CharacterTest, AfterAMotionComesWhatWasAsked)
{
    struct Case
    {
        unsigned id;
        int motion;
        int next;
        int then;
    };
    const Case cases[] = {
        {kSkeleton, Motion::Cheer, Motion::Walk, Motion::Walk},
        {kSkeleton, Motion::FallForward, Motion::Walk, Motion::FallForward},
        {kSkeleton, Motion::FallBack, Motion::Walk, Motion::FallBack},
        {kSkeleton, Motion::Strike, Motion::Walk, Motion::Stand},  // set by "motion0_6.txt"
        {kDragon, 4, 0, 0},
        {kDragon, 7, 0, 7},
    };
    for (const Case& c : cases) {
        Character* const character = add(c.id);
        character->changeMotion(c.motion, false, c.next);
        steps(4);
        EXPECT_EQ(character->motion(), c.then) << c.id << " after " << c.motion;
        steps(20);
        EXPECT_EQ(character->motion(), c.then) << c.id << " after " << c.motion;
    }
}

TEST_F(CharacterTest, BattlesCountTheMarksOfAnAttack)
{
    Character* const character = add(kSkeleton);
    for (const int motion : {22, 35}) {  // both motions share a section, whose marks count once
        character->changeMotion(motion);
        std::string news;
        for (int frame = 0; frame < 99; ++frame) {
            int count = 0;
            if (character->getActionState(count)) {
                news += std::to_string(frame) + ":" + std::to_string(count) + " ";
            }
            EXPECT_EQ(character->hasHit, frame >= 43) << frame;
            steps(1);
        }
        EXPECT_EQ(news, "0:0 43:1 89:2 91:3 ");
    }
}

TEST_F(CharacterTest, AttacksStepAsideAndBack)
{
    Character* const character = add(kSkeleton, 1, {10, 0});
    character->changeMotion(23);
    steps(3);
    EXPECT_FLOAT_EQ(character->position().x, -10);
    steps(5);  // the motion has ended
    EXPECT_FLOAT_EQ(character->position().x, 0);

    for (const bool left : {false, true}) {
        character->setPosition(0, 0);
        character->setDirection(left);
        character->changeMotion(Motion::Lunge);
        steps(3);
        EXPECT_FLOAT_EQ(character->position().x, left ? 90 : -90);
    }
}

TEST_F(CharacterTest, LooksWhereItWasToldToLast)
{
    Character* const character = add(kSkeleton);
    character->turn(true);
    steps(2);
    character->setDirection(false);
    steps(10);
    EXPECT_EQ(character->children().front()->turned(), 0);
}

TEST_F(CharacterTest, WalksAboutWithinTheStage)
{
    Character* const character = add(kSkeleton, 1, {-140, 0});
    character->runRandAction();
    std::set<int> motions;
    for (int i = 0; i < 10000; ++i) {
        const float before = character->position().x;
        const bool looksLeft = character->facesLeft();
        steps(1);
        const float way = character->position().x - before;
        motions.insert(character->motion());
        ASSERT_TRUE(way == 0 || looksLeft == (way < 0));
        ASSERT_LE(std::abs(character->position().x + character->size().width / 2), 130);
    }
    EXPECT_EQ(motions, (std::set<int>{Motion::Stand, Motion::Walk, Motion::Run, Motion::Cheer}));

    character->stopAction();
    const Vec place = character->position();
    steps(200);
    EXPECT_EQ(character->position(), place);
}

TEST_F(CharacterTest, AThrownDrinkSplashesWhenTheBattleSaysSo)
{
    using Landed = CharacterStage::Landed;
    Character* const character = add(kSkeleton);
    character->setThrowItem({Character::Drink, {0, 0}, {60, 0}, 40, 0.2f}, 1);
    character->changeMotion(Motion::Throw);
    steps(8);
    EXPECT_TRUE(all<Sprite>().empty());
    steps(2);
    EXPECT_EQ(all<Sprite>().size(), 1u);  // the drink flies
    steps(6);
    EXPECT_TRUE(all<Sprite>().empty());
    EXPECT_EQ(character->drinkStarted, 1);
    EXPECT_EQ(stage->landed(Character::Drink), Landed::Yes);

    std::set<Effect*> splashes;
    const auto splash = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            stage->splashItems();
            for (Effect* const effect : all<Effect>()) {
                splashes.insert(effect);
                EXPECT_LE(std::abs(effect->position().y), 10);
            }
        }
    };
    splash(30);
    EXPECT_TRUE(splashes.empty());
    stage->setLanded(Character::Drink, Landed::TakesEffect);
    splash(60);
    EXPECT_EQ(splashes.size(), 4u);
    EXPECT_EQ(stage->landed(Character::Drink), Landed::No);
}

TEST_F(CharacterTest, AFlipBookTurnsItsPagesAndGoes)
{
    stage->addEffect(2, {}, 0);
    std::string cells;
    for (int frame = 0; frame < 5; ++frame) {
        ASSERT_EQ(all<Effect>().size(), 1u);
        const Rect part = all<Effect>().front()->part();
        cells += std::to_string(static_cast<int>(part.x)) + "," +
                 std::to_string(static_cast<int>(part.y)) + " ";
        steps(1);
    }
    EXPECT_EQ(cells, "0,0 0,0 10,0 0,20 0,20 ");
    EXPECT_TRUE(all<Effect>().empty());

    stage->addEffect(0, {}, 0);  // an empty line
    stage->addEffect(7, {}, 0);  // no line
    stage->addEffectSac(34, {}, 0);
    EXPECT_TRUE(stage->children().empty());
}

TEST_F(CharacterTest, AGroupOfSlotsSelectsItsCharacters)
{
    const int slots[] = {0, 1, 5, 6, 2001};
    for (const int slot : slots) {
        add(kSkeleton, slot);
    }
    const std::pair<int, std::string> cases[] = {
        {kEverybody, "0 1 5 6 2001 "},
        {kOwnSide, "0 1 5 "},
        {kOwnMonsters, "1 5 "},
        {kEnemySide, "6 2001 "},
        {5, "5 "},
        {7, ""},
    };
    for (const auto& [order, reached] : cases) {
        stage->setCharaMotion(kEverybody, Motion::Stand);
        stage->setCharaMotion(order, Motion::Walk);
        std::string moved;
        for (const int slot : slots) {
            if (stage->getCharaData(slot)->motion() == Motion::Walk) {
                moved += std::to_string(slot) + " ";
            }
        }
        EXPECT_EQ(moved, reached) << order;
    }

    Character* const first = stage->getCharaData(1);
    stage->moveCharacter(1, 2);
    EXPECT_EQ(stage->getCharaData(2), first);
    EXPECT_EQ(stage->getCharaData(1), nullptr);
    stage->removeCharacter(kOwnMonsters);
    EXPECT_EQ(stage->characters().size(), 3u);
    EXPECT_EQ(stage->children().size(), 3u);
}

TEST_F(CharacterTest, ALowerCharacterCoversTheOthers)
{
    Character* const back = add(kSkeleton, 1, {0, 30}, 9);
    Character* const front = add(kSkeleton, 2, {0, -10}, 4);
    Character* const middle = add(kSkeleton, 3, {0, 10}, 6);
    for (int i = 0; i < 3; ++i) {
        stage->sortCharaZOrder();
    }
    EXPECT_LT(back->z(), middle->z());
    EXPECT_LT(middle->z(), front->z());
    back->setPosition(0, -100);
    stage->sortCharaZOrder();
    EXPECT_GT(back->z(), front->z());
}

TEST_F(CharacterTest, OwnMonstersAppearOnceEach)
{
    UserData& user = UserData::getInstance();
    for (const int owned : {3, 10}) {
        std::string reply = "1," + std::to_string(owned) + ",0";
        for (int i = 1; i <= owned; ++i) {
            const std::string id = std::to_string(i);
            reply += ",0@" + id + "@" + std::to_string(100 + i) + "@1@0@0@0@0@0@0@0@0";
        }
        setReply("/user_monster/select.php", reply);
        user.monsters.select();
        ASSERT_TRUE(stepUntil([&] { return user.monsters.checkSelect(); }));

        randomHaveCharaAdd(*stage, true);
        const int shown = std::min(owned, 4);
        const std::vector<Character*> all = stage->characters();
        ASSERT_EQ(all.size(), static_cast<std::size_t>(shown + 1));
        for (int i = 0; i <= shown; ++i) {
            const Vec place = getCharaBasePosition(shown + 1, i);
            EXPECT_EQ(all[static_cast<std::size_t>(i)]->position(), (place + Vec{0, -55})) << i;
        }
    }
}
