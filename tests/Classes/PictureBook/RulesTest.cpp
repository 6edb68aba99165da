#include <gtest/gtest.h>

#include "Classes/PictureBook/BookRules.h"
#include "Classes/PictureBook/EventGallery.h"
#include "Classes/PictureBook/TalkRules.h"
#include "GameLibs/UserData/Records/TutorialData.h"

namespace {

using Ids = std::vector<unsigned>;

// Each monster stands for a group of its own, except 11.
MonsterRecords createMonsters()
{
    MonsterRecords monsters;
    for (const auto& [id, type] : std::map<unsigned, int>{
             {10, 2}, {11, 1002}, {20, 1}, {30, 6}, {40, 1}, {50, 7}, {60, 1001}}) {
        monsters[id].group = id / 10 * 10;
        monsters[id].kind = 2;
        monsters[id].type = type;
    }
    return monsters;
}

TalkRecords talksOf(const Ids& ids)
{
    TalkRecords talks;
    for (const unsigned id : ids) {
        talks[id] = {};
    }
    return talks;
}

}  // namespace

TEST(BookRulesTest, GroupsAreFilteredAndOrdered)
{
    const struct
    {
        GroupOrder order;
        unsigned hidden;
        Ids listed;
    } cases[] = {
        {GroupOrder::RegisteredFirst, 0, {40, 10, 20, 30}},
        {GroupOrder::Ascending, 0, {20, 40, 10, 30}},
        {GroupOrder::Descending, 0, {50, 30, 10, 20, 40}},
        {GroupOrder::RegisteredFirst, 0b10, {10, 30}},
        {GroupOrder::Ascending, 0b1111110, {}},
    };
    for (const auto& [order, hidden, listed] : cases) {
        std::vector<MonsterGroup> groups = filterGroups(createMonsters(), {10, 40}, hidden);
        sortGroups(groups, order);
        Ids ids;
        for (const MonsterGroup& group : groups) {
            ids.push_back(group.id);
        }
        EXPECT_EQ(ids, listed);
    }
}

TEST(BookRulesTest, OneTribesQuestsComeFirst)
{
    const Ids quests{10, 20, 30, 40, 60};
    EXPECT_EQ(orderQuests(quests, createMonsters(), 1), (Ids{20, 40, 10, 30}));
    EXPECT_EQ(orderQuests(quests, createMonsters(), 6), (Ids{30, 20, 40, 10}));
}

TEST(BookRulesTest, QuestProgress)
{
    const struct
    {
        unsigned difficulties;  // of two stages each
        int cap;
        unsigned current;
        unsigned cleared;
        bool allCleared;
        QuestProgress progress;
    } cases[] = {
        {3, 0, 0, 0, false, {false, 0, 3, false}},  // not released
        {3, 0, 1, 0, false, {false, 0, 3, true}},  {3, 0, 2, 1, false, {false, 1, 3, true}},
        {3, 0, 2, 2, false, {false, 2, 3, false}}, {3, 0, 4, 0, true, {true, 0, 0, false}},
        {2, 0, 2, 2, true, {false, 2, 2, false}},  {3, 1, 2, 0, false, {false, 1, 1, false}},
        {3, 2, 3, 0, false, {false, 2, 2, true}},  {2, 0, 3, 0, true, {false, 2, 2, false}},
    };
    for (const auto& each : cases) {
        MonstersQuestMaster::Difficulties difficulties;
        for (unsigned i = 1; i <= each.difficulties; ++i) {
            difficulties[i].dungeons = {1, 2};
        }
        difficulties[1].maxDifficulty = each.cap;
        EXPECT_EQ(findQuestProgress(difficulties, {each.current, each.allCleared},
                                    {{each.current, {.cleared = each.cleared}}}),
                  each.progress)
            << &each - cases;
    }
}

TEST(BookRulesTest, AQuestsTalkNeedsItsStageEnteredOrCleared)
{
    const UserMonstersQuest::Stages stages{{1, {.cleared = 1, .entries = 2}}};
    const std::tuple<int, int, int, bool> cases[] = {
        {1, 1, 2, true},  {1, 1, 3, false}, {2, 1, 1, true}, {3, 1, 1, true},
        {3, 1, 2, false}, {4, 1, 1, false}, {1, 2, 1, false}};
    for (const auto& [type, difficulty, stage, isOpen] : cases) {
        const _DialogSubData talk{
            .type = type, .title = "", .difficulty = difficulty, .stage = stage};
        EXPECT_EQ(isQuestTalkOpen(talk, stages), isOpen) << type << difficulty << stage;
    }
}

TEST(TalkRulesTest, TutorialAndLevels)
{
    EXPECT_EQ(listTutorialTalks(talksOf({1, 1002, 2001})), (Ids{1001, 1002, 1, 2001}));
    TutorialData tutorial;
    tutorial.tutorialNum = 6;
    tutorial.tutorialFlg = 0b1010;
    for (const auto& [id, isOpen] : std::map<unsigned, bool>{
             {5, true}, {6, false}, {101, false}, {102, true}, {103, false}, {2001, true}}) {
        EXPECT_EQ(isTutorialTalkOpen(id, tutorial), isOpen) << id;
    }
    const std::tuple<unsigned, int, bool> levels[] = {{1, 4, false}, {1, 5, true}, {7, 39, false},
                                                      {7, 40, true}, {8, 1, true}, {11, 1, true}};
    for (const auto& [id, level, isOpen] : levels) {
        EXPECT_EQ(isLevelUpTalkOpen(id, level), isOpen) << id << " at " << level;
    }
}

TEST(TalkRulesTest, AnAreasTalksAreMerged)
{
    using Talks = std::vector<StoryTalk>;
    constexpr auto kBoss = DialogMaster::Boss;
    constexpr auto kClear = DialogMaster::DungeonClear;
    const TalkRecords boss = talksOf({20, 101, 125, 150});
    const TalkRecords clear = talksOf({1, 20, 125});
    EXPECT_EQ(listStoryTalks(boss, clear, 1, 1), (Talks{{kClear, 1}, {kBoss, 20}, {kClear, 20}}));
    // The clears end before boss 150.
    EXPECT_EQ(listStoryTalks(boss, clear, 1, 2),
              (Talks{{kBoss, 101}, {kBoss, 125}, {kClear, 125}}));
    for (const auto& [continent, area] : {std::pair{1, 3}, {1, 0}, {2, 6}, {5, 1}}) {
        EXPECT_EQ(listStoryTalks(boss, clear, continent, area), Talks());
    }
}

TEST(TalkRulesTest, MoviesOpenWithAreasAndChapters)
{
    const struct
    {
        std::set<unsigned> areas;
        std::set<int> chapters;
        std::vector<int> open;
    } cases[] = {{{}, {2, 3, 4}, {100}},
                 {{25}, {}, {100, 200}},
                 {{25, 40}, {2}, {100, 200, 201, 206}},
                 {{40, 66, 82}, {3, 4}, {100, 206, 301, 307, 401, 406}}};
    for (const auto& each : cases) {
        std::vector<int> open;
        for (const Movie& movie : allMovies()) {
            if (checkOpen(movie, each.areas, each.chapters)) open.push_back(movie.scene.subScreen);
        }
        EXPECT_EQ(open, each.open);
    }
}

// Event 1 is plain, with the dungeon 10. Event 2 is a series: dungeon 20 has talk 8, dungeon 21
// talk 9, and its stage counts a third step that it doesn't list.
class EventGalleryTest : public testing::Test
{
protected:
    EventGalleryTest()
    {
        events[1].eventAreaIds = {1};
        events[2].eventAreaIds = {2};
        events[2].seriesStages[1] = {3, {20, 21}, {8, 9}};
        areas[1].dungeons = {10};
        areas[2].dungeons = {20};
        areas[2].seriesParent = 2;
    }

    std::map<unsigned, EventAdventureData> events;
    std::map<unsigned, _AreaData> areas;
    std::map<unsigned, int> states;
    const std::vector<_RareCharaList> rare{{100, 1, 0}, {200, 1, 1}, {100, 9, 0}};
    std::set<unsigned> met{100};
    std::set<std::pair<unsigned, int>> lines;
    const EventGallery gallery{
        events, areas, states,
        rare,   met,   [this](unsigned talk, int scene) {
                                   return lines.contains({talk, scene}); }};
};

TEST_F(EventGalleryTest, MenuAndListOpenByTheirOwnRules)
{
    const struct
    {
        std::set<std::pair<unsigned, int>> lines;
        std::map<unsigned, int> states;
        bool menu, plain, series;
    } cases[] = {
        {{}, {{10, 3}, {20, 3}}, false, false, false},
        {{{1, 1}}, {{10, 1}}, false, false, false},
        {{{1, 1}}, {{10, 2}}, true, true, false},
        {{{1, 3}}, {{10, 2}}, false, false, false},
        {{{1, 2}}, {{10, 3}}, true, true, false},
        {{{1, 4}}, {{10, 2}}, true, false, false},  // a hero opens the menu alone
        {{{1, 4}}, {{10, 1}}, false, false, false},
        {{{1, 5}}, {{10, 3}}, false, false, false},
        {{{8, 1}},
         {{20, 2}},
         false,
         false,
         true},  // the menu needs the scene in an event's own talk
        {{{8, 1}, {1, 1}}, {{20, 2}}, true, false, true},
        {{{9, 3}, {1, 3}}, {{21, 3}}, true, false, true},
        {{{9, 4}, {1, 4}}, {{20, 2}}, true, false, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        lines = each.lines;
        states = each.states;
        EXPECT_EQ(gallery.eventButtonCheck(), each.menu);
        EXPECT_EQ(gallery.openCheck(1), each.plain);
        EXPECT_EQ(gallery.openCheck(2), each.series);
    }
}

TEST_F(EventGalleryTest, ScenesOpenOneByOne)
{
    using Rows = std::vector<EventGallery::Row>;
    lines = {{1, 1}, {1, 2}, {1, 4}, {1, 5}, {8, 1}, {8, 2}, {9, 3}, {9, 4}};
    states = {{10, 2}, {20, 2}, {21, 3}};
    EXPECT_EQ(gallery.listScenes(1),
              (Rows{{1, 1, true}, {1, 2, false}, {1, 4, true}, {1, 5, false}}));
    EXPECT_EQ(gallery.listScenes(2),
              (Rows{{8, 1, true}, {8, 2, false}, {9, 3, true}, {9, 4, false}}));

    events[2].seriesStages[1].talks = {8, 8};
    EXPECT_EQ(gallery.listScenes(2), (Rows{{8, 1, true}, {8, 2, true}}));
}
