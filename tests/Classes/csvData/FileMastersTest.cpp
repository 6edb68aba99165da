#include "Classes/csvData/DialogMaster.h"

#include <gtest/gtest.h>

#include "Classes/csvData/EffectMaster.h"
#include "Classes/csvData/HelpMaster.h"
#include "Classes/csvData/MotionMaster.h"
#include "engine/Files.h"
#include "tests/engine/TempFolder.h"

namespace files = engine::files;

namespace {

// Resources that the test writes down.
class FileMastersTest : public testing::Test
{
protected:
    void SetUp() override { files::setResourceFolders({folder}); }
    void TearDown() override { files::setResourceFolders({}); }

    const TempFolder folder;
};

}  // namespace

TEST_F(FileMastersTest, TalksAreReadByTheListOfTheirKind)
{
    files::write(folder + "dialogHeroIDList.txt", "3\n0\n05\n7\n");
    files::write(folder + "dialogHero3.txt", "1\t4\t2\tWho#nis there?\n2\t1\t0\tMe.\t6\n");
    files::write(folder + "dialogHero05.txt", "1\t2\n");
    DialogMaster dialogues;
    dialogues.createBossDialog();
    dialogues.createBossDialog();  // once more changes nothing

    EXPECT_EQ(dialogues.records(DialogMaster::Hero).size(), 3u);
    const DialogMaster::Talk& talk = dialogues.find(DialogMaster::Hero, 3);
    ASSERT_EQ(talk.size(), 2u);
    EXPECT_EQ(talk[0].speaker, 4);
    EXPECT_EQ(talk[0].display, 2);
    EXPECT_EQ(talk[0].text, "Who\nis there?");
    EXPECT_EQ(talk[1].expression, 6);
    EXPECT_EQ(dialogues.find(DialogMaster::Hero, 5).size(), 1u);
    EXPECT_TRUE(dialogues.find(DialogMaster::Hero, 7).empty());  // listed, but not there
    EXPECT_TRUE(dialogues.find(DialogMaster::Boss, 3).empty());
}

TEST_F(FileMastersTest, AHelpPageHasATitleAndLines)
{
    files::write(folder + "help1.txt", "1\nUnions\nfirst\n\nthird");
    const auto page = HelpMaster::makeData("help1.txt");
    ASSERT_TRUE(page);
    EXPECT_TRUE(page->restricted);
    EXPECT_EQ(page->title, "Unions");
    EXPECT_EQ(page->body, (std::vector<std::string>{"first", "", "third"}));
    EXPECT_FALSE(HelpMaster::makeData("help2.txt"));

    EXPECT_EQ(HelpMaster::load("help1.txt")->title, "Unions");
    files::write(folder + "help1.txt", "1\nAllies");
    EXPECT_EQ(HelpMaster::load("help1.txt")->title, "Unions");
    HelpMaster::release("help1.txt");
    EXPECT_EQ(HelpMaster::load("help1.txt")->title, "Allies");
}

TEST_F(FileMastersTest, CharactersOfKind2ShareTheTablesOfKind0)
{
    files::write(folder + "motionType0_init.txt", "241\t100\n");
    files::write(folder + "motionType2_init.txt", "60\t40\n");
    files::write(folder + "motion0_0.txt", "stand\n0\t0\n");
    files::write(folder + "motion0_2.txt", "run\n1\t3");  // without a file, 1 doesn't count
    files::write(folder + "sacMotionLabel0.txt", "0\tstand\n\n22\tclaw\n");
    files::write(folder + "sacMotionParts0.txt", "Head\tface\thead%d.png\t1\t1\n");
    files::write(folder + "sacMotionEffect0.txt", "8\tLeft_Right\n");
    MotionMaster motions;
    motions.create();

    const CharacterKind& kind = motions.find(0);
    EXPECT_EQ(kind.animation, "Character.sam");
    EXPECT_EQ(kind.size, (engine::Size{120.5f, 50}));
    ASSERT_EQ(kind.motions.size(), 2u);
    EXPECT_EQ(kind.motion(1).next, 1);
    EXPECT_EQ(kind.motion(1).repeats, 3);
    EXPECT_EQ(kind.motion(7).repeats, 0);
    EXPECT_EQ(kind.labels, (std::map<int, std::string>{{0, "stand"}, {22, "claw"}}));
    EXPECT_EQ(kind.parts.at("Head").sprite, "face");
    EXPECT_TRUE(kind.parts.at("Head").isNumbered);
    EXPECT_EQ(kind.effects.at(8), (std::vector<std::string>{"Left", "Right"}));

    EXPECT_EQ(motions.find(2).size, (engine::Size{30, 20}));
    EXPECT_EQ(motions.find(2).labels, kind.labels);
    EXPECT_TRUE(motions.find(2).motions.empty());
    EXPECT_TRUE(motions.find(3).labels.empty());
    EXPECT_EQ(motions.find(5).animation, "Fernand.sam");
    EXPECT_EQ(&motions.find(9), &kind);
}

TEST_F(FileMastersTest, AnEmptyLineOfEffectsCountsToo)
{
    files::write(folder + "effectFrameList.txt", "\nblast\t4_x\t101_60\t3_2\t6_6\t9_0\n");
    EffectMaster effects;
    effects.create();
    EXPECT_TRUE(effects.find(0).changes.empty());
    EXPECT_TRUE(effects.find(99).changes.empty());
    const EffectData& blast = effects.find(1);
    EXPECT_EQ(blast.columns, 4);
    EXPECT_EQ(blast.cellSize, (engine::Size{50, 30}));
    ASSERT_EQ(blast.changes.size(), 3u);
    EXPECT_EQ(blast.changes[1].frame, 6);
    EXPECT_EQ(blast.changes[1].cell, 6);
}
