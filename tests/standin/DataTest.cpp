#include "standin/server/Data.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "standin/server/Server.h"

namespace fs = std::filesystem;

// The tables of the game as we play it: nothing in them may break an answer.
TEST(DataTest, CanBeSent)
{
    const fs::path folder = standin::Server::Options().data;
    const standin::Data data(folder);
    const std::string defines = *standin::readFile(folder / "define.txt");
    const std::regex name("\\{([A-Z0-9_]+)\\}");
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const fs::path file = entry.path().lexically_relative(folder);
        const std::string text = *standin::readFile(entry.path());
        for (std::sregex_iterator it(text.begin(), text.end(), name), end; it != end; ++it) {
            EXPECT_NE(defines.find("\n" + (*it)[1].str() + "\t"), defines.npos)
                << file << ": " << it->str();
        }
        for (const standin::Row& row : data.table(file.parent_path() / file.stem(), 0)) {
            for (const std::string& column : row) {
                EXPECT_EQ(column.find_first_of(",@"), column.npos) << file << ": " << column;
            }
        }
    }
}

TEST(DataTest, HasEverySetting)
{
    const standin::Data data(standin::Server::Options().data);
    for (int kind = 0; kind <= 24; ++kind) {
        EXPECT_EQ(data.table("settings/" + std::to_string(kind), 0).empty(), kind == 19) << kind;
    }
}
