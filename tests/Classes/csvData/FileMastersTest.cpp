#include "Classes/csvData/DialogMaster.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Classes/csvData/HelpMaster.h"
#include "engine/Files.h"

namespace files = engine::files;

namespace {

// Resources that the test writes down.
class FileMastersTest : public testing::Test
{
protected:
    void SetUp() override
    {
        files::makeFolder(folder);
        files::setResourceFolders({folder});
    }
    void TearDown() override
    {
        files::setResourceFolders({});
        std::filesystem::remove_all(folder);
    }

    const std::string folder = testing::TempDir() + "resources" + std::to_string(getpid()) + "/";
};

}  // namespace

TEST_F(FileMastersTest, TalksAreReadByTheListOfTheirKind)
{
    files::write(folder + "dialogHeroIDList.txt", "3\n0\n05\n7\n");
    files::write(folder + "dialogHero3.txt", "1\t4\t2\tWho#nis there?\n2\t1\t0\tMe.\t6\n");
    files::write(folder + "dialogHero05.txt", "1\t2\n");
    DialogMaster dialogues;
    dialogues.load();
    dialogues.load();  // once more changes nothing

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
    const auto page = HelpMaster::load("help1.txt");
    ASSERT_TRUE(page);
    EXPECT_TRUE(page->restricted);
    EXPECT_EQ(page->title, "Unions");
    EXPECT_EQ(page->body, (std::vector<std::string>{"first", "", "third"}));
    EXPECT_FALSE(HelpMaster::load("help2.txt"));
}
