#include "Classes/PictureBook/TalkRules.h"

#include <algorithm>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "engine/Log.h"

namespace {

constexpr unsigned kFirstTalks[] = {1001, 1002};
constexpr unsigned kMarketTalk = 6;  // the tutorial's last lesson
// The talks of the side lessons, in the order of their bits in TutorialData::tutorialFlg.
constexpr unsigned kFlaggedTalks[] = {101, 102, 103, 2001};

// By continent.
const std::map<int, std::vector<unsigned>> areaFirstDungeonTable{
    {1, {1, 101, 201, 302, 401, 501}},
    {2, {601, 701, 801, 901, 1001}},
    {3, {1101, 1201, 1301, 1401, 1501, 1601}},
    {4, {1701, 1801, 1901, 2001, 2101}},
};
// Area k has the dungeons from entry k - 1 up to, and without, entry k.
const std::map<int, std::vector<unsigned>> areaDungeonRangeTable{
    {1, {1, 101, 201, 302, 401, 501, 536}},
    {2, {600, 701, 801, 901, 1001, 1026}},
    {3, {1100, 1201, 1301, 1401, 1501, 1601, 1620}},
    {4, {1700, 1801, 1901, 2001, 2101, 2126}},
};

}  // namespace

// --- Tutorial and levels

std::vector<unsigned> listTutorialTalks(const TalkRecords& talks)
{
    std::vector<unsigned> ids(std::begin(kFirstTalks), std::end(kFirstTalks));
    for (const auto& [id, lines] : talks) {
        if (std::ranges::count(kFirstTalks, id) == 0) ids.push_back(id);
    }
    return ids;
}

bool isTutorialTalkOpen(unsigned id, const TutorialData& tutorial)
{
    if (id == kMarketTalk) return tutorial.isDone();
    for (std::size_t bit = 0; bit < std::size(kFlaggedTalks); ++bit) {
        if (id == kFlaggedTalks[bit]) return tutorial.tutorialFlg[bit];
    }
    return true;
}

bool isLevelUpTalkOpen(unsigned id, int level)
{
    return id == 0 || id > DialogMaster::kLevels.size() || level >= DialogMaster::kLevels[id - 1];
}

// --- The story's talks

std::vector<unsigned> areaFirstDungeons(int continent)
{
    return valueAt(areaFirstDungeonTable, continent);
}

std::vector<StoryTalk> listStoryTalks(const TalkRecords& bossTalks, const TalkRecords& clearTalks,
                                      int continent, int area)
{
    const std::vector<unsigned>& bounds = valueAt(areaDungeonRangeTable, continent);
    if (area < 1 || area >= std::ssize(bounds)) return {};
    const unsigned first = bounds[static_cast<std::size_t>(area - 1)];
    const unsigned end = bounds[static_cast<std::size_t>(area)];

    std::vector<StoryTalk> talks;
    auto boss = bossTalks.lower_bound(first);
    auto clear = clearTalks.lower_bound(first);
    while (boss != bossTalks.end() && clear != clearTalks.end()) {
        const unsigned dungeon = std::min(boss->first, clear->first);
        if (dungeon >= end) break;
        if (boss->first == dungeon) {
            talks.push_back({DialogMaster::Boss, dungeon});
            engine::log("ボス入れた：%d", dungeon);
            ++boss;
        }
        if (clear->first == dungeon) {
            talks.push_back({DialogMaster::DungeonClear, dungeon});
            engine::log("クリア入れた：%d", dungeon);
            ++clear;
        }
    }
    engine::log("抜けた");
    return talks;
}

// --- Movies

const std::vector<Movie>& allMovies()
{
    using namespace place;
    // clang-format off
    static const std::vector<Movie> movies{
        {kOpeningPage}, {kEpisode1, 3}, {kEpisode2, 7}, {kEpisode3, 11}, {kEpisode4, 16},
        {kEpisode5, 19}, {kEpilogue, 25},

        {kOpening2, 25, 2}, {kEpisode2of2, 28}, {kEpisode2of3, 31}, {kEpisode2of4, 34},
        {kEpisode2of5, 37}, {kEpilogue2, 40},

        {kOpening3, 40, 3}, {kEpisode3of2, 43}, {kEpisode3of3, 47}, {kEpisode3of4, 51},
        {kEpisode3of5, 56}, {kEpisode3of6, 62}, {kEpilogue3, 66},

        {kOpening4, 66, 4}, {kEpisode4of2, 69}, {kEpisode4of3, 72}, {kEpisode4of4, 75},
        {kEpisode4of5, 78}, {kEpilogue4, 82},
    };
    // clang-format on
    return movies;
}

bool checkOpen(const Movie& movie, const std::set<unsigned>& clearedAreas,
               const std::set<int>& reachedChapters)
{
    return (movie.area == 0 || clearedAreas.contains(movie.area)) &&
           (movie.chapter == 0 || reachedChapters.contains(movie.chapter));
}
