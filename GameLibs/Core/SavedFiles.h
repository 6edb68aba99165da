#pragma once

#include <string_view>

// The files that the game keeps on the device, by what they hold.
namespace savedFile {

// --- The account

inline constexpr char kClientText[] = "1.dat";  // compared with the text in the player's settings
inline constexpr char kOwnId[] = "3.dat";
inline constexpr char kUserAgent[] = "4.dat";
inline constexpr char kName[] = "name.txt";  // the player's name, once it has been chosen
inline constexpr char kExtensions[] = "extension.dat";

// --- Things the player has seen

inline constexpr char kStartup[] = "6.dat";  // first launch and opening
inline constexpr char kNewestMail[] = "7.dat";
inline constexpr char kUnionApplicants[] = "8.dat";
inline constexpr char kChapter2Opened[] = "10.dat";
inline constexpr char kChapter3Opened[] = "30.dat";
inline constexpr char kChapter4Opened[] = "37.dat";
inline constexpr char kNewQuests[] = "25.dat";
inline constexpr char kPanelBoardSeen[] = "31.dat";
inline constexpr char kNewestNotice[] = "34.dat";  // when the newest announced notice was published
inline constexpr char kNoticeMark[] = "35.dat";  // how many notices there were at that announcement
inline constexpr char kSlotSeen[] = "36.dat";

// --- Notifications

inline constexpr char kWorkshopNotices[] = "9.dat";

// --- A run through a dungeon

inline constexpr char kRunDungeon[] = "11.dat";  // exists while a run is in progress
inline constexpr char kRunStagesWon[] = "12.dat";
inline constexpr char kRunCode[] = "13.dat";
inline constexpr char kRunStageBonus[] = "14.dat";
inline constexpr char kRunArea[] = "15.dat";
inline constexpr char kRunGuest[] = "16.dat";
inline constexpr char kRunBackground[] = "17.dat";
inline constexpr char kRunIsEvent[] = "18.dat";
inline constexpr char kRunCondition[] = "19.dat";  // hit points and gauges
inline constexpr char kRunExperience[] = "21.dat";
inline constexpr char kRunBoxes[] = "22.dat";
inline constexpr char kRunButtons[] = "23.dat";
inline constexpr char kRunQuest[] = "24.dat";
inline constexpr char kRunSecondButtons[] = "26.dat";
inline constexpr char kRunTechnical[] = "27.dat";
inline constexpr char kRunEntry[] = "28.dat";    // the player's values before the run
inline constexpr char kRunParties[] = "29.dat";  // kept for the result screens
inline constexpr char kRunEnemyHits[] = "32.dat";
inline constexpr char kRunLastEnemyAction[] = "33.dat";
inline constexpr char kSpeedUp[] = "38.dat";
inline constexpr char kRunVersion[] = "114514.dat";  // the version that saved the run

// Without these the next launch would begin as a new player: they must outlast a power cut.
inline constexpr std::string_view kLasting[] = {kOwnId, kUserAgent, kStartup};

}  // namespace savedFile
