#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "standin/server/Belongings.h"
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
    // The ids that a reference may name: "master/0", or "master/0 6" for another column than the
    // first, or "master/0 5 :" for one that holds lists.
    const std::set<std::string>& ids(const std::string& target)
    {
        const Row parts = cut(target, ' ');
        if (known.contains(target)) return known[target];
        for (const std::string& value :
             column(parts[0], parts.size() > 1 ? std::stoul(parts[1]) : 0)) {
            const Row values = parts.size() > 2 ? cut(value, parts[2][0]) : Row{value};
            known[target].insert(values.begin(), values.end());
        }
        return known[target];
    }
    void expectThing(const std::string& where, const std::string& kind, const std::string& id)
    {
        const std::map<std::string, std::string> tables{{"ITEM", "master/6"},
                                                        {"WEAPON", "master/6"},
                                                        {"MONSTER", "master/2"},
                                                        {"TITLE", "master/9"},
                                                        {"AVATAR", "master/10"}};
        const std::string name = standin::kindName(kind, data);
        EXPECT_NE(name, "") << where << ": " << kind << " " << id;
        const auto found = tables.find(name);
        EXPECT_TRUE(found == tables.end() || ids(found->second).contains(id))
            << where << ": there is no " << name << " " << id;
    }
    // In the application, or among what the game downloads.
    void expectPicture(const std::string& where, const std::string& name)
    {
        const std::filesystem::path folder = std::filesystem::path(paths::kResources) / "hd";
        const char* const places[] = {"", "update", "download", "download/monsters.zip",
                                      "download/dungeons.zip"};
        const bool exists = std::ranges::any_of(places, [&](const char* place) {
            return std::filesystem::exists(folder / place / name);
        });
        EXPECT_TRUE(exists) << where << ": there is no picture " << name;
    }

    const standin::Data data{standin::Server::Options().data};
    standin::Player veteran;
    std::map<std::string, std::set<std::string>> known;
};

// True for the values that refer to no row: none, or "any".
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
        {"master/1", 0, "master/6 14 _"},  // nobody finds a recipe that no item reveals
        {"master/1", 5, "master/6", "_:"},
        {"master/1", 7, "master/6"},
        {"master/2", 2, "master/2"},
        {"master/2", 7, "master/8"},
        {"master/3", 4, "master/0"},
        {"master/3", 5, "master/0"},
        {"master/3", 6, "master/0", ":"},
        {"master/4", 0, "stages"},
        {"master/4", 1, "master/0"},
        {"master/4", 19, "master/0 5 :"},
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
        {"summons", 2, "master/2", "_:"},
        {"summon-pages", 2, "master/2", ";"},
        {"campaigns", 0, "pages 1"},
        {"stages", 0, "master/4"},
        {"stages", 1, "master/2", ":"},
        {"stages", 2, "master/2"},
        {"events/current", 0, "master/0"},
        {"events/current", 0, "events/all 0 _"},
        {"events/all", 0, "master/0", "_$", 1},
        {"settings/1", 3, "master/1", ".:"},
        {"settings/5", 2, "master/2", "_"},
        {"settings/5", 5, "master/0"},
        {"settings/7", 6, "summons 1"},
        {"settings/11", 1, "master/0"},
        {"settings/11", 3, "master/2"},
        {"settings/12", 3, "master/0"},
        {"others", 4, "master/9"},
        {"others", 6, "master/2", "_:"},
        {"others", 6, "master/8", "_:", 4},
        {"others", 7, "master/6", "_:"},
        {"others", 8, "master/6", "_:"},
        {"player/monsters", 2, "master/2"},
        {"player/monsters", 6, "master/8"},
        {"player/monsters", 7, "player/weapons 1"},
        {"player/monsters", 8, "player/weapons 1"},
        {"player/monsters", 10, "player/monsters_seen"},
        {"player/monsters_seen", 0, "master/2"},
        {"player/weapons", 2, "master/6"},
        {"player/weapons_seen", 0, "master/6"},
        {"player/items", 1, "master/6"},
        {"player/parties", 1, "player/monsters 1"},
        {"player/parties", 2, "player/monsters 1"},
        {"player/workshop", 2, "master/1"},
        {"player/dungeons", 1, "master/4"},
        {"player/event_dungeons", 1, "master/4"},
        {"player/entries", 0, "master/0"},
        {"player/rankings", 0, "master/0 6"},
        {"player/series", 1, "master/0"},
        {"player/quests", 0, "master/15 1"},
        {"player/quest_stages", 0, "master/15 1"},
        {"player/presents", 2, "others"},
        {"player/titles", 1, "master/9"},
        {"player/avatars", 0, "master/10"},
        {"player/heroes", 0, "master/2"},
        {"player/allies", 0, "others"},
        {"player/applied", 0, "others"},
        {"player/applicants", 0, "others"},
        {"player/purchases", 0, "master/17"},
        {"player/trades", 0, "soul-shop"},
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

TEST_F(WorldTest, EveryGiftExists)
{
    // Columns like "8:200101:1_1:500:0"; "0" is none.
    const std::pair<const char*, std::size_t> lists[] = {
        {"master/0", 15},     {"master/15", 6},    {"master/17", 2},    {"master/17", 10},
        {"settings/9", 1},    {"settings/16", 1},  {"settings/24", 1},  {"others", 10},
        {"player/wishes", 1}, {"book-rewards", 1}, {"serial-codes", 2},
    };
    for (const auto& [name, number] : lists) {
        for (const std::string& value : column(name, number)) {
            if (value.find(' ') != value.npos) continue;  // other rows have a date there
            for (const std::string& piece : cut(value, '_')) {
                const Row thing = cut(piece, ':');
                if (thing.size() > 1 && !isNone(thing[0])) expectThing(name, thing[0], thing[1]);
            }
        }
    }
    // Kind and id in columns of their own.
    std::vector<std::pair<std::string, std::size_t>> pairs{
        {"soul-shop", 2},   {"summon-trades", 1}, {"settings/6", 1},
        {"settings/10", 1}, {"player/mails", 4},  {"player/presents", 4},
    };
    for (const std::string& ranking : column("master/0", 6)) {
        if (!isNone(ranking)) pairs.emplace_back("events/trades/" + ranking, 0);
    }
    for (const auto& [name, number] : pairs) {
        const std::size_t id = name == "soul-shop" ? 8 : number + 1;
        for (const Row& row : table(name)) {
            if (row.size() > id && row[number] != "0") expectThing(name, row[number], row[id]);
        }
    }
    // Any number of prizes in a row.
    constexpr std::size_t kFirstPrize = 6, kPrizeSize = 9;
    for (const Row& period : table("settings/20")) {
        for (std::size_t kind = kFirstPrize; kind + 1 < period.size(); kind += kPrizeSize) {
            expectThing("settings/20", period[kind], period[kind + 1]);
        }
    }
}

// The catalogue shows pages only.
TEST_F(WorldTest, EverySummonWithGuestsHasAPage)
{
    for (const std::string& slot : column("settings/7", 6)) {
        const std::string key = data.define("GACHA_TYPE_REAL_COLLABO") + "_" + slot;
        EXPECT_TRUE(ids("summon-pages").contains(key)) << "there is no page for " << key;
    }
}

// Otherwise the game shows a button, and finds nothing behind it.
TEST_F(WorldTest, EveryRankingHasWhatItOffers)
{
    constexpr std::size_t kRanking = 6, kTrade = 7, kSummon = 11;
    std::map<std::string, std::string> rankings;  // by their areas
    for (const Row& area : table("master/0")) {
        if (!isNone(area[kRanking])) rankings[area[0]] = area[kRanking];
    }
    for (const Row& event : table("events/current")) {
        if (!rankings.contains(event[0])) continue;
        const std::string ranking = rankings[event[0]];
        EXPECT_TRUE(event[kTrade] == "0" || !table("events/trades/" + ranking).empty())
            << "there is no trade " << ranking;
        EXPECT_TRUE(event[kSummon] == "0" || ids("events/summons").contains(ranking))
            << "there is no summon " << ranking;
    }
}

// Without one, the picture book can't play the talk again.
TEST_F(WorldTest, EveryTalkHasATitle)
{
    std::set<std::string> titles;
    for (const Row& row : table("master/12")) {
        titles.insert(row[0] + " " + row[1] + " " + row[5] + row[6] + " " + row[7]);
    }
    for (const bool ofQuest : {false, true}) {
        const std::string folder = ofQuest ? "quests/talks/" : "events/talks/";
        for (const auto& file :
             std::filesystem::directory_iterator(standin::Server::Options().data / folder)) {
            const std::string name = file.path().stem();
            const std::string id = name.substr(0, name.find('-'));
            for (const Row& line : table(folder + name)) {
                const std::string title =
                    ofQuest ? line[2] + " " + id + " 01 " + line[0] + "_" + line[1]
                            : line[0] + " " + id + " 10 0_0";
                EXPECT_TRUE(titles.contains(title)) << "there is no title " << title;
            }
        }
    }
    // Those that come with the application. The game knows only what their lists name.
    const char* const kinds[] = {"Boss", "DungeonClear", "Hero", "LevelUp", "Special", "Tutorial"};
    for (std::size_t kind = 0; kind < std::size(kinds); ++kind) {
        const std::string stem = std::string(paths::kResources) + "/dialog" + kinds[kind];
        for (const Row& listed :
             standin::readTable(standin::readFile(stem + "IDList.txt").value())) {
            const std::string title = std::to_string(kind) + " " + listed[0] + " 00 0_0";
            EXPECT_TRUE(titles.erase(title)) << "there is no title " << title;
            EXPECT_TRUE(std::filesystem::exists(stem + listed[0] + ".txt")) << title;
        }
    }
    for (const std::string& title : titles) {
        EXPECT_FALSE(title.ends_with(" 00 0_0")) << title << " is in no list";
    }
}

// Without them the game shows an empty icon, the hero's body, or no banner at all.
TEST_F(WorldTest, EveryPictureIsThere)
{
    const struct
    {
        const char* from;
        std::size_t column;
        const char* name;  // with "*" for the column's value, without its folder
    } pictures[] = {
        {"master/0", 6, "image/ranking_event/item/icon/*.png"},
        {"master/0", 6, "image/ranking_event/reward/*_1.png"},
        {"master/2", 3, "image/character/icon/*.png"},
        {"master/2", 3, "image/character/character/*/head.png"},
        {"master/4", 2, "image/animation/dungeon/*_1.png"},
        {"master/6", 2, "itemIcon*.png"},
        {"banners", 0, "contents_banner_download/image/*"},
        {"campaigns", 1, "campaign/*"},
        {"summon-pages", 1, "campaign/*"},
        {"summon-pages", 2, "image/gacha/pickup_*.png"},
        {"settings/7", 5, "image/collaboGacha/*"},
    };
    for (const auto& [from, number, name] : pictures) {
        for (const std::string& values : column(from, number)) {
            for (const std::string& value : cut(values, ';')) {
                if (isNone(value) || value == "{not_banner}") continue;
                std::string picture = name;
                picture.replace(picture.find('*'), 1, std::filesystem::path(value).filename());
                expectPicture(from, picture);
            }
        }
    }
    constexpr std::size_t kPicture = 2, kKind = 3;
    for (const Row& item : table("master/6")) {
        if (item[kKind] == "2")
            expectPicture("master/6", "image/character/weapon/" + item[kPicture] + ".png");
    }
}

// The game would know only one of the two.
TEST_F(WorldTest, NoIdIsGivenTwice)
{
    for (int number = 0; number <= 17; ++number) {
        if (number == 12) continue;  // a talk is found by its kind and id
        std::set<std::string> ids;
        for (const Row& row : table("master/" + std::to_string(number))) {
            EXPECT_TRUE(ids.insert(row[0]).second)
                << "master/" << number << ": " << row[0] << " is given twice";
        }
    }
}

// A tab too few shifts everything behind it.
TEST_F(WorldTest, RowsAreWhole)
{
    for (int number = 0; number <= 17; ++number) {
        if (number == 2) continue;  // what enemies carry takes columns of its own
        const Table rows = table("master/" + std::to_string(number));
        for (const Row& row : rows) {
            EXPECT_EQ(row.size(), rows[0].size()) << "master/" << number << ": " << row[0];
        }
    }
    // A column that says how many groups of columns follow; the game reads no more.
    const struct
    {
        const char* name;
        std::size_t count;
        std::size_t groupSize;
    } lists[] = {{"settings/0", 1, 3}, {"settings/20", 4, 9}, {"settings/23", 1, 3}};
    for (const auto& [name, count, groupSize] : lists) {
        for (const Row& row : table(name)) {
            if (row.size() > count)
                EXPECT_EQ(row.size(), count + 1 + std::stoul(row[count]) * groupSize)
                    << name << ": " << row[0];
        }
    }
}
