#pragma once

#include <cstdint>
#include <ctime>
#include <string>
#include <vector>

// The few things that the game remembers on the device, each in a numbered file of its own. A file
// that has never been written reads as on the first launch. The write functions return true on
// success.
namespace DatFileUtil {

struct StartupData
{
    std::uint32_t firstLaunch = 1;  // 1 until the maker's logo has been shown once
    std::uint32_t opening = 1;      // 1 until the opening story has begun
};
StartupData readStartupData();
bool writeStartupData(const StartupData& data);

// True while a run through a dungeon is in progress, or was broken off by a kill.
bool isAdventureRunning();

// 1 once the player has reached the opening of that chapter.
std::uint32_t readEpisode2StartupData();
std::uint32_t readEpisode3StartupData();
std::uint32_t readEpisode4StartupData();
bool writeEpisode2StartupData(std::uint32_t reached);
bool writeEpisode3StartupData(std::uint32_t reached);
bool writeEpisode4StartupData(std::uint32_t reached);

struct LastRegistData
{
    std::uint32_t newestMail = 0;  // the Unix time of the newest mail that the player has seen
    std::uint32_t unused = 0;
};
LastRegistData readLastRegist();
bool writeLastRegist(const LastRegistData& data);

// How many players had applied for the union when the player last looked.
int readAppliedList();
bool writeAppliedList(int count);

// True once the player has seen the board of the panel missions.
bool isPanelBoardKnown();
bool writePanelBoardKnown();

// The time at which an item of the workshop will be ready, with the key of its notification.
struct MakeNotifyData
{
    std::string key;
    std::time_t time = 0;
};
// Returns only the notifications that are due after `now`.
std::vector<MakeNotifyData> readMakeNotify(std::time_t now);
bool writeMakeNotify(const std::vector<MakeNotifyData>& list);

}  // namespace DatFileUtil
