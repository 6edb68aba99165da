#include <gtest/gtest.h>

#include <map>
#include <set>

#include "standin/server/Player.h"
#include "standin/server/Server.h"

using standin::cut;
using standin::Row;
using standin::Table;

namespace {

// The world of the game as we play it, with a veteran in it.
class WorldTest : public testing::Test
{
protected:
    WorldTest() { veteran.read(data.table("players/veteran", 0)); }

    Table table(const std::string& name)
    {
        if (name.starts_with("player/")) return veteran.table(name.substr(7));
        return data.table(name, 0);
    }
    std::set<std::string> column(const std::string& name, std::size_t number)
    {
        std::set<std::string> values;
        for (const Row& row : table(name)) {
            if (row.size() > number) values.insert(row[number]);
        }
        return values;
    }
    std::set<std::string> ids(const std::string& name)
    {
        if (!known.contains(name)) known[name] = column(name, name.starts_with("player/") ? 1 : 0);
        return known[name];
    }

    const standin::Data data{standin::Server::Options().data};
    standin::Player veteran;
    std::map<std::string, std::set<std::string>> known;
};

// What is no reference: nothing, or "any".
bool isNone(const std::string& id)
{
    return id.empty() || id == "0" || id == "-1";
}

}  // namespace

TEST_F(WorldTest, EveryReferenceLeadsSomewhere)
{
    const struct
    {
        const char* from;
        std::size_t column;
        const char* to;
        const char* joints = "";  // outer and inner separator of a list
        std::size_t piece = 0;    // of the inner one
    } references[] = {
        {"master/0", 4, "master/4"},
        {"master/0", 5, "master/4", ":"},
        {"master/0", 7, "events/current"},
        {"master/1", 5, "master/6", "_:"},
        {"master/1", 7, "master/6"},
        {"master/2", 2, "master/2"},
        {"master/2", 7, "master/8"},
        {"master/3", 4, "master/0"},
        {"master/3", 5, "master/0"},
        {"master/3", 6, "master/0", ":"},
        {"master/4", 0, "stages"},
        {"master/4", 1, "master/0"},
        {"master/4", 19, "master/4"},
        {"master/4", 20, "master/2", "_:"},
        {"master/4", 21, "master/2"},
        {"master/5", 10, "master/2", "_:", 1},
        {"master/6", 14, "master/1", "_"},
        {"master/6", 18, "master/14"},
        {"master/8", 11, "master/8"},
        {"master/10", 8, "master/11"},
        {"master/13", 1, "master/2"},
        {"master/13", 2, "master/2"},
        {"master/13", 3, "master/6", "_:"},
        {"master/13", 4, "master/6", "_:"},
        {"master/13", 5, "master/6", "_:"},
        {"master/13", 6, "master/6", "_:"},
        {"master/13", 7, "master/6", "_:"},
        {"master/15", 1, "master/2"},
        {"master/15", 4, "master/4", ":"},
        {"master/17", 1, "master/6"},
        {"stages", 0, "master/4"},
        {"stages", 1, "master/2", ":"},
        {"stages", 2, "master/2"},
        {"events/current", 0, "master/0"},
        {"events/all", 0, "master/0", "_$", 1},
        {"settings/1", 3, "master/1", ".:"},
        {"settings/5", 2, "master/2", "_"},
        {"settings/5", 5, "master/0"},
        {"settings/11", 1, "master/0"},
        {"settings/11", 3, "master/2"},
        {"settings/12", 3, "master/0"},
    };
    for (const auto& [from, number, to, joints, piece] : references) {
        const std::string separators = joints;
        for (const std::string& value : column(from, number)) {
            const Row parts = separators.empty() ? Row{value} : cut(value, separators[0]);
            for (const std::string& part : parts) {
                const Row pieces = separators.size() < 2 ? Row{part} : cut(part, separators[1]);
                const std::string id = piece < pieces.size() ? pieces[piece] : "";
                EXPECT_TRUE(isNone(id) || ids(to).contains(id))
                    << from << " " << number << ": there is no " << id << " in " << to;
            }
        }
    }
}
