#pragma once

#include <cstddef>

// The tables that several scripts read, and their columns by name. The comments at the top of a
// table's file explain all of its columns.
namespace standin {

// --- The player's numbered columns, see players/veteran.txt

namespace userData {
inline constexpr char kTable[] = "user_data";
inline constexpr char kPaidStones[] = "2";
inline constexpr char kGold[] = "3";
inline constexpr char kGuestReward[] = "4";
inline constexpr char kTutorialStep[] = "5";
inline constexpr char kSeenLessons[] = "6";
inline constexpr char kMaterialSpins[] = "7";
inline constexpr char kFreeSummons[] = "8";
inline constexpr char kMissionDays[] = "9";
inline constexpr char kLoginDays[] = "10";
inline constexpr char kMedals[] = "11";  // a medal is a spin of the log-in slot
inline constexpr char kBeginnerSince[] = "13";
inline constexpr char kStampCell[] = "16";
inline constexpr char kStampDate[] = "17";
inline constexpr char kStampKind[] = "21";
inline constexpr char kDaysInRow[] = "22";
inline constexpr char kFreeStones[] = "23";
inline constexpr char kStyleChangesLeft[] = "24";
inline constexpr char kFreeSkillChangesUsed[] = "25";
inline constexpr char kMissions[] = "26";
inline constexpr char kFreeHealsUsed[] = "27";
inline constexpr char kBeginnerFlags[] = "28";
inline constexpr char kDaysRegistered[] = "29";
inline constexpr char kSouls[] = "31";
}  // namespace userData

namespace chara {
inline constexpr char kTable[] = "user_chara";
inline constexpr char kId[] = "1";
inline constexpr char kName[] = "2";
inline constexpr char kLeader[] = "3";
inline constexpr char kExperience[] = "5";
inline constexpr char kLevel[] = "6";
inline constexpr char kWorkshop[] = "7";  // the first of the five extension levels
inline constexpr char kMonsterBox[] = "8";
inline constexpr char kWorkshopSpeed[] = "9";
inline constexpr char kGauge[] = "10";
inline constexpr char kUnion[] = "11";
inline constexpr char kActionPoints[] = "12";
inline constexpr char kMostActionPoints[] = "13";
inline constexpr char kActionPointsSince[] = "14";
inline constexpr char kThingsSold[] = "15";
inline constexpr char kTitle[] = "16";
inline constexpr char kAvatar[] = "17";
inline constexpr char kParty[] = "18";
}  // namespace chara

namespace setting {
inline constexpr char kTable[] = "user_setting";
inline constexpr char kPassword[] = "2";
inline constexpr char kReviewed[] = "3";
inline constexpr char kMusic[] = "5";
inline constexpr char kEffects[] = "6";
inline constexpr char kNotifiesWorkshop[] = "7";
inline constexpr char kReviewedVersion[] = "11";
// Each 0 or 1: music, effects, three kinds of notifications, and whether read talks come again.
inline constexpr const char* kOptions[] = {kMusic, kEffects, kNotifiesWorkshop, "8", "9", "12"};
}  // namespace setting

// The tables whose rows are such columns.
inline constexpr const char* kColumnTables[] = {userData::kTable, chara::kTable, setting::kTable,
                                                "wishes"};

// --- The player's lists

// In most of them column 0 is unused, and this column identifies a row.
inline constexpr std::size_t kKey = 1;

namespace ownMonster {
enum : std::size_t { kKind = 2, kLevel, kExperience, kPlus, kSkill, kWeapon, kGuard };
enum : std::size_t { kStyle = 10, kFavorite, kColumns };
}  // namespace ownMonster

namespace ownWeapon {
enum : std::size_t { kItem = 2, kKind, kPlus, kColumns = 10 };
}

namespace ownDungeon {
enum : std::size_t { kState = 2 };
}

namespace ally {
enum : std::size_t { kId, kLastGuestDate, kCheered };
}

namespace partySlot {
enum : std::size_t { kNumber, kMain, kSub };
inline constexpr long kPerParty = 4;
}  // namespace partySlot

namespace ranking {
enum : std::size_t { kId, kHeldPoints, kTotalPoints };
}

namespace series {
enum : std::size_t { kClears = 2, kShown };
}

namespace quest {
enum : std::size_t { kGroup, kDifficulty, kIsFinished };
}

namespace questStage {
enum : std::size_t { kGroup, kDifficulty, kCleared, kTried };
}

namespace effect {
enum : std::size_t { kText = 2, kType, kTarget, kUntil };
}

// --- The shared tables. Column 0 is a row's id.

namespace area {
inline constexpr char kTable[] = "master/0";
enum : std::size_t { kRanking = 6, kSeries, kRestriction = 10, kRestrictionValue };
enum : std::size_t { kOpenType = 14, kOpenPrice, kOpenSeconds };
inline constexpr long kFirstEventId = 1000;
}  // namespace area

namespace monsterKind {
inline constexpr char kTable[] = "master/2";
enum : std::size_t { kGroup = 2, kRole = 5, kTribe, kSkill, kRarity, kLastLevel = 14 };
enum : std::size_t { kBoxes = 16, kFirstBox };
inline constexpr long kCollectable = 2;   // a role
inline constexpr long kDarkTribe = 1000;  // added to the tribe of a dark monster
inline constexpr long kUltraRare = 5;
}  // namespace monsterKind

namespace dungeon {
inline constexpr char kTable[] = "master/4";
enum : std::size_t { kArea = 1, kGroup = 6, kCost, kStages };
enum : std::size_t { kNext = 19, kHero = 21, kHasTwoParties = 25 };
}  // namespace dungeon

namespace item {
inline constexpr char kTable[] = "master/6";
enum : std::size_t { kKind = 3, kAttack = 12, kDefence };
enum Kind : long { Material = 1, Weapon, Guard, Special };
}  // namespace item

namespace questPlan {
inline constexpr char kTable[] = "master/15";
enum : std::size_t { kGroup = 1, kDifficulty, kDungeons = 4, kRewards = 6, kCap = 8 };
}  // namespace questPlan

namespace playerLevel {
inline constexpr char kTable[] = "levels/6";
enum : std::size_t { kMoreActionPoints = 1, kMoreMembers };
}  // namespace playerLevel

namespace event {
inline constexpr char kTable[] = "events/current";
enum : std::size_t { kFrom = 1, kUntil, kHours, kKind };
enum : std::size_t { kSeriesMode = 5, kSeriesStages };
enum : std::size_t { kBoosts = 5, kTradeUntil = 9, kSubRowBoosts = 12 };  // of a ranking
}  // namespace event

// The rounds in which summons earn points that can be traded.
namespace pointRound {
inline constexpr char kTable[] = "summon-points";
enum : std::size_t { kEarnedFrom = 1, kTradedFrom = 3, kPointsPerMonster = 5 };
}  // namespace pointRound

namespace pack {
inline constexpr char kTable[] = "packs";
enum : std::size_t { kFrom = 3, kGold = 7, kStonesOff = 16, kGoldOff };
enum : std::size_t { kExperienceRate = 8, kGoldRate, kCostRate, kHeroRate, kTreasureRate };
enum : std::size_t { kBoxLevels = 21, kMonster, kWeapon, kItem = 26, kAvatar, kType = 29, kDays };
}  // namespace pack

// The other players.
namespace other {
inline constexpr char kTable[] = "others";
enum Column : std::size_t {
    kId,
    kName,
    kLogIn,
    kLevel,
    kTitle,
    kExtensions,  // joined by ":", in the order of their columns in "user_chara"
    kLeader,      // monster:level:experience:plus:skill:style
    kWeapon,      // item:plus:more attack:more defence
    kGuard,
    kQuest,
    kWishes,
    kUnionIsFull,
};
}  // namespace other

}  // namespace standin
