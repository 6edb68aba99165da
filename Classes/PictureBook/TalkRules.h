#pragma once

#include <map>
#include <set>
#include <vector>

#include "Classes/csvData/DialogMaster.h"
#include "GameLibs/GameData/Place.h"
#include "GameLibs/UserData/Records/TutorialData.h"

// Which of the application's talks and story scenes the picture book lists, and which are open.

using TalkRecords = std::map<unsigned, DialogMaster::Talk>;

// --- Tutorial and levels

// The two talks with which the game begins, and then the others by id.
std::vector<unsigned> listTutorialTalks(const TalkRecords& talks);
bool isTutorialTalkOpen(unsigned id, const TutorialData& tutorial);
// A talk that no level brings is always open.
bool isLevelUpTalkOpen(unsigned id, int level);

// --- The story's talks, by continent and by the number of an area within it, both from 1

// The dungeons whose clear opens each area; none on a continent that the book doesn't know.
std::vector<unsigned> areaFirstDungeons(int continent);

struct StoryTalk
{
    DialogMaster::Kind kind;
    unsigned dungeon;
    bool operator==(const StoryTalk&) const = default;
};
// By dungeon, a boss's talk before the clear's. The list ends where either table does.
std::vector<StoryTalk> listStoryTalks(const TalkRecords& bossTalks, const TalkRecords& clearTalks,
                                      int continent, int area);

// --- Movies

struct Movie
{
    Place scene;
    unsigned area = 0;  // whose clear opens it; 0: always open
    int chapter = 0;    // 2 to 4: the player must also have reached this chapter's opening
};
const std::vector<Movie>& allMovies();
bool checkOpen(const Movie& movie, const std::set<unsigned>& clearedAreas,
               const std::set<int>& reachedChapters);
