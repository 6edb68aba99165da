#include "Classes/Startup/CharacterIntroduction.h"

#include "engine/Files.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/Read.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

// Three characters are introduced, and one of them has nothing to say.
class CharacterIntroductionTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        files::setResourceFolders({folder});
        write("List", "1\tHero\n2\n3\tMute\n101\tBones\n141\tImp\n");
        write("1", "Sleeps long.\n");
        write("101", "Eats bones.");
        write("141", "Ties shoes.");
        write("ALL", "Wake them!");
    }
    void TearDown() override
    {
        Stage::TearDown();
        forgetGame();
        files::setResourceFolders({});
    }

    void write(const std::string& key, const std::string& text)
    {
        files::write(folder + "CharacterIntroduction" + (key == "List" ? "" : "_") + key + ".txt",
                     text);
    }

    CharacterIntroduction* open()
    {
        auto* const introduction = scene->add(make<CharacterIntroduction>());
        introduction->switchCharacterIntroductionStart();
        steps(kChange);
        return introduction;
    }

    // Returns the name on the headline; "" when the text below belongs to another slide.
    std::string introduced() const
    {
        constexpr std::pair<const char*, const char*> kSlides[] = {
            {"Hero", "Sleeps long."},
            {"Bones", "Eats bones."},
            {"Imp", "Ties shoes."},
            {"よあけのとばり", "Wake them!"}};
        for (const auto& [name, text] : kSlides) {
            if (find(*scene, name)) return find(*scene, text) ? name : "";
        }
        return "";
    }

    static void press(Vec from, Vec to, int held = 1)
    {
        director().fingerDown(0, from);
        steps(held);
        director().fingerMoved(0, to);
        director().fingerUp(0, to);
        steps(kChange);
    }

    static constexpr int kChange = 60;  // steps
    static constexpr Vec kStage{160, 400};
    static constexpr Vec kBelow{160, 100};

    const TempFolder folder;
};

}  // namespace

TEST_F(CharacterIntroductionTest, GoesOnByItselfAndWithAFinger)
{
    open();
    EXPECT_EQ(introduced(), "Hero");
    steps(kStepsPerSecond * 10 + kChange);
    EXPECT_EQ(introduced(), "Bones");
    press(kBelow, kBelow);
    EXPECT_EQ(introduced(), "Imp");
    press(kStage, kStage);
    EXPECT_EQ(introduced(), "Hero");
    press(kStage, kStage + Vec{30, 0});
    EXPECT_EQ(introduced(), "Imp");
    press(kStage, kStage - Vec{30, 0});
    EXPECT_EQ(introduced(), "Hero");
    press(kStage, kBelow - Vec{-30, 0});  // a swipe that leaves the stage counts as a tap
    EXPECT_EQ(introduced(), "Bones");
}

TEST_F(CharacterIntroductionTest, ALongPressCallsAll)
{
    open();
    press(kStage, kStage - Vec{30, 0}, 12);
    EXPECT_EQ(introduced(), "よあけのとばり");
    press(kBelow, kBelow);
    EXPECT_EQ(introduced(), "よあけのとばり");
    steps(kStepsPerSecond * 8 - 2 * kChange);
    EXPECT_EQ(introduced(), "Bones");
}

TEST_F(CharacterIntroductionTest, NeedsSomebodyToIntroduce)
{
    write("List", "3\tMute\n");
    auto* const introduction = open();
    press(kStage, kStage, 12);
    EXPECT_EQ(introduced(), "");
    introduction->callFuncViewAnimeEnd();
    steps(kChange);
}
