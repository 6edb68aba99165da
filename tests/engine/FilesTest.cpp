#include "engine/Files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>
#include <zip.h>

#include <csignal>
#include <filesystem>

#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

std::vector<std::string> synced;  // the files and folders that have been waited for

}  // namespace

// Takes the place of the system's function.
extern "C" int fsync(int file)
{
    synced.push_back(std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file)));
    return static_cast<int>(syscall(SYS_fsync, file));
}

namespace {

class FilesTest : public testing::Test
{
protected:
    FilesTest() { files::setWritableFolder(folder); }
    ~FilesTest() override
    {
        files::setResourceFolders({});
        files::setSearchPaths({});
    }

    // An archive with a list, and more files of the same content.
    std::string archive(const std::string& content, int more = 0) const
    {
        const std::string path = folder + "a.zip";
        zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (int i = 0; i <= more; ++i) {
            const std::string name = i == 0 ? "a/list.txt" : "a/" + std::to_string(i);
            zip_file_add(zip, name.c_str(),
                         zip_source_buffer(zip, content.data(), content.size(), 0), 0);
        }
        zip_close(zip);
        return path;
    }

    const TempFolder own;
    const std::string& folder = own;
};

}  // namespace

TEST_F(FilesTest, FindsTheFirstResourceAndNothingOutside)
{
    for (const char* path : {"own/both", "own/hd/sharp", "game/both", "game/hd/both", "game/only",
                             "game/sharp", "game/sub/deep", "secret"}) {
        const std::string full = folder + path;
        ASSERT_TRUE(files::makeFolder(full.substr(0, full.rfind('/'))));
        ASSERT_TRUE(files::write(full, path));
    }
    files::setResourceFolders({folder + "own", folder + "game/"});
    files::setSearchPaths({"hd"});
    EXPECT_EQ(files::readResource("both"), "own/both");
    EXPECT_EQ(files::readResource("sharp"), "own/hd/sharp");
    EXPECT_EQ(files::readResource("only"), "game/only");
    EXPECT_EQ(files::readResource("sub/deep"), "game/sub/deep");
    for (const std::string& name :
         {std::string(), std::string("none"), std::string("sub"), std::string("../secret"),
          std::string("sub/../../secret"), folder + "secret"}) {
        EXPECT_FALSE(files::find(name)) << name;
    }
}

TEST_F(FilesTest, KeepsWholeFiles)
{
    const std::string path = files::writableFolder() + "3.dat";
    const std::string bytes("a\0\r\n\xff", 5);
    EXPECT_FALSE(files::read(path));
    EXPECT_FALSE(files::size(path));
    EXPECT_FALSE(files::remove(path));
    EXPECT_TRUE(files::append(path, bytes));
    EXPECT_TRUE(files::append(path, bytes));
    EXPECT_EQ(files::read(path), bytes + bytes);
    EXPECT_TRUE(files::write(path, ""));
    EXPECT_EQ(files::size(path), 0u);
    EXPECT_TRUE(files::remove(path));
    EXPECT_FALSE(files::write(folder + "none/3.dat", bytes));
    EXPECT_FALSE(files::read(folder));
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(FilesTest, AWriteThatFailsHalfwayLeavesTheOldFile)
{
    const std::string path = folder + "1.dat";
    ASSERT_TRUE(files::write(path, "old"));
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit small{10'000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    const bool written = files::write(path, std::string(100'000, 'n'));
    const bool appended = files::append(path, std::string(100'000, 'n'));
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_FALSE(written);
    EXPECT_FALSE(appended);
    EXPECT_EQ(files::read(path), "old");
}

// A power cut may otherwise leave the new name with nothing in it.
TEST_F(FilesTest, ALastingFileIsOnTheDiskBeforeItGetsItsName)
{
    synced.clear();
    EXPECT_TRUE(files::write(folder + "12.dat", "run"));
    EXPECT_TRUE(synced.empty());
    EXPECT_TRUE(files::write(folder + "3.dat", "id", files::Outlasts::PowerCut));
    EXPECT_EQ(synced, (std::vector{folder + "3.dat.new", folder.substr(0, folder.size() - 1)}));
}

TEST_F(FilesTest, UnpacksOneEntryOfASoundArchive)
{
    const std::string content = "1.png\n2.png\n" + std::string(1000, 'x');
    const std::string path = archive(content);
    EXPECT_EQ(files::Archive(path).read("a/list.txt"), content);
    EXPECT_FALSE(files::Archive(path).read("list.txt"));
    EXPECT_FALSE(files::Archive(folder + "none.zip").read("a/list.txt"));

    std::string broken = *files::read(path);
    broken[broken.find("list.txt") + 12] ^= 0x10;
    files::write(path, broken);
    EXPECT_FALSE(files::Archive(path).read("a/list.txt"));
    files::write(path, broken.substr(0, broken.size() / 2));
    EXPECT_FALSE(files::Archive(path).read("a/list.txt"));

    EXPECT_FALSE(files::Archive(archive(std::string(65 << 20, '\0'))).read("a/list.txt"));
    const std::string half(10 << 20, '\0');  // of what a small archive may hold
    EXPECT_TRUE(files::Archive(archive(half)).read("a/list.txt"));
    EXPECT_FALSE(files::Archive(archive(half, 1)).read("a/list.txt"));
}
