#include "GameLibs/Core/DefineString.h"

#include <gtest/gtest.h>

#include "engine/Files.h"
#include "tests/engine/TempFolder.h"

TEST(DefineStringTest, ReadsItsTablesOnce)
{
    const TempFolder folder;
    engine::files::setResourceFolders({folder});
    engine::files::write(folder + "def_popup.txt",
                         "Twice\tfirst\tnote\n\nTwice\tsecond\nLines\tone#ntwo\nEmpty\t\nBare");
    const DefineString texts;
    const auto popup = [&](const char* key) {
        return texts.getDefineString(DefineString::DEFINE_FILE_POPUP, key);
    };
    EXPECT_EQ(popup("Twice"), "first");
    EXPECT_EQ(popup("Lines"), "one\ntwo");
    for (const char* key : {"Empty", "Bare", "Missing", "Missing"}) {
        EXPECT_EQ(popup(key), "") << key;
    }
    // A missing file leaves its table empty, and the others in their places.
    EXPECT_EQ(texts.getDefineString(DefineString::DEFINE_FILE_GENERAL, "Twice"), "");
}
