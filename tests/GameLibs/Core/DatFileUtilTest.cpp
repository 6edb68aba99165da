#include "GameLibs/Core/DatFileUtil.h"

#include <gtest/gtest.h>

#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Files.h"
#include "tests/engine/TempFolder.h"

namespace {

class DatFileUtilTest : public testing::Test
{
protected:
    void SetUp() override { engine::files::setWritableFolder(folder); }

    const TempFolder folder;
};

}  // namespace

TEST_F(DatFileUtilTest, TellsMissingFilesFromEmptyOnes)
{
    EXPECT_EQ(CPPMyStd::getFileSize("1.dat"), -2);
    EXPECT_FALSE(CPPMyStd::readFile("1.dat"));
    EXPECT_TRUE(CPPMyStd::deleteFile("1.dat"));
    EXPECT_TRUE(CPPMyStd::writeFile("1.dat", ""));
    EXPECT_EQ(CPPMyStd::getFileSize("1.dat"), 0);
    EXPECT_TRUE(CPPMyStd::appendFile("1.dat", "a"));
    EXPECT_TRUE(CPPMyStd::appendFile("1.dat", "b"));
    EXPECT_EQ(CPPMyStd::readFile("1.dat"), "ab");
    EXPECT_FALSE(CPPMyStd::deleteFile("1.dat"));
}

TEST_F(DatFileUtilTest, RemembersTheFirstLaunch)
{
    const auto read = [] {
        const auto [firstLaunch, opening] = DatFileUtil::readStartupData();
        return std::pair(firstLaunch, opening);
    };
    EXPECT_EQ(read(), std::pair(1u, 1u));
    CPPMyStd::writeFile("6.dat", std::string(4, '\0'));  // cut short
    EXPECT_EQ(read(), std::pair(1u, 1u));
    DatFileUtil::writeStartupData({0, 1});
    EXPECT_EQ(CPPMyStd::readFile("6.dat"), std::string("\0\0\0\0\1\0\0\0", 8));
    EXPECT_EQ(read(), std::pair(0u, 1u));
}

TEST_F(DatFileUtilTest, KeepsEachRecordInItsFile)
{
    EXPECT_EQ(DatFileUtil::readEpisode3StartupData(), 0u);
    DatFileUtil::writeEpisode2StartupData(1);
    DatFileUtil::writeEpisode3StartupData(2);
    DatFileUtil::writeEpisode4StartupData(3);
    DatFileUtil::writeLastRegist({4});
    DatFileUtil::writeAppliedList(5);
    EXPECT_EQ(DatFileUtil::readEpisode2StartupData(), 1u);
    EXPECT_EQ(DatFileUtil::readEpisode3StartupData(), 2u);
    EXPECT_EQ(DatFileUtil::readEpisode4StartupData(), 3u);
    EXPECT_EQ(DatFileUtil::readLastRegist().newestMail, 4u);
    EXPECT_EQ(DatFileUtil::readAppliedList(), 5);
    const std::pair<const char*, int> sizes[] = {
        {"10.dat", 4}, {"30.dat", 4}, {"37.dat", 4}, {"7.dat", 8}, {"8.dat", 4}};
    for (const auto& [name, size] : sizes) {
        EXPECT_EQ(CPPMyStd::getFileSize(name), size) << name;
    }
}

TEST_F(DatFileUtilTest, ForgetsWorkshopTimesThatHavePassed)
{
    DatFileUtil::writeMakeNotify({{"make0", 1000}, {"make1", 1001}, {"make2", 5'000'000'000}});
    EXPECT_EQ(CPPMyStd::readFile("9.dat"), "make0#t1000#nmake1#t1001#nmake2#t5000000000#n");
    CPPMyStd::appendFile("9.dat", "broken#n");
    const auto list = DatFileUtil::readMakeNotify(1000);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].key, "make1");
    EXPECT_EQ(list[1].time, 5'000'000'000);
    DatFileUtil::writeMakeNotify({});
    EXPECT_TRUE(DatFileUtil::readMakeNotify(0).empty());
}
