#pragma once

#include <map>
#include <string>
#include <vector>

#include "GameLibs/GameData/SettingRows.h"
#include "GameLibs/GameData/TimeWindow.h"

// The server's settings for logging in, for presents between players, and for notices and button
// texts. Each kind is a table, which a function builds from the rows sent, as they apply at the
// current time.

// --- Logging in. A reward has a type: 1 gold, 2 stones, 3 medals, 4 or 8 an item, 5 a title, 6 a
// monster, 7 an avatar; and a value: the amount of money, or the id.

// The reward of a cell of the stamp card.
struct _RoginStampData
{
    int type = 0;
    int value = 0;
    bool operator==(const _RoginStampData&) const = default;
};
std::vector<_RoginStampData> createDataStampBonus(const SettingRows& rows, std::time_t now);

// The reward for a number of log-in days.
struct Bonusdata
{
    int day = 0;
    int type = 0;
    int value = 0;
    bool operator==(const Bonusdata&) const = default;
};

// The rewards for logging in on consecutive days.
struct ConLoginSetting
{
    std::vector<Bonusdata> days;
    int loopDays = 0;  // the day from which the rewards repeat
    int lastDay = 0;

    // The reward day for `loginDays` days in a row: after the last day, the later days repeat.
    int dayOf(int loginDays) const;
    bool operator==(const ConLoginSetting&) const = default;
};
ConLoginSetting createDataConLogin(const SettingRows& rows, std::time_t now);

// A period with rewards for the total of log-in days within it.
struct TotalLoginBonusData
{
    TimeWindow window;
    std::vector<Bonusdata> bonuses;
    bool operator==(const TotalLoginBonusData&) const = default;
};
std::vector<TotalLoginBonusData> createDataTotalLogin(const SettingRows& rows, std::time_t now);
// The number, from 1, of the first period in `all` that has a reward due and is not in `shown`; 0
// when there is none. `loginDays` holds the player's log-in days by the number of the period.
unsigned findTotalLogin(const std::vector<TotalLoginBonusData>& all,
                        const std::map<unsigned, int>& loginDays,
                        const std::vector<unsigned>& shown, std::time_t now);

// A prize of the log-in slot.
struct SlotSettingData
{
    int type = 0;
    int value = 0;
    int number = 0;
    bool operator==(const SlotSettingData&) const = default;
};
// The prizes, keyed by the highest number of days in a row to which they apply.
using SlotSetting = std::map<int, std::vector<SlotSettingData>>;
SlotSetting createSlotSetting(const SettingRows& rows, std::time_t now);

// --- Presents

// The messages that a player can attach to a present.
std::vector<std::string> createDataPresentMessage(const SettingRows& rows, std::time_t now);

// The presents that a player can send.
struct PresentSetting
{
    std::vector<std::string> items;  // "kind:id:count"
    int quantityBonus = 0;           // added to each present's count
    int sendLimit = 1;               // presents to the same friend
    bool operator==(const PresentSetting&) const = default;
};
PresentSetting createDataPresent(const SettingRows& rows, std::time_t now);

// --- Notices and button texts

// The server's switch for optional entries: the serial code, sharing and the restricted help
// topics.
bool createDataView(const SettingRows& rows, std::time_t now);

// Notices from after this time count as new.
std::time_t createDataInfoNotice(const SettingRows& rows, std::time_t now);

// A text that appears over a button.
struct IconFontData
{
    TimeWindow window;
    std::string text;
    int subId = 0;  // the summon, for the summon button's texts
    bool operator==(const IconFontData&) const = default;
};
// The texts, indexed by the kind of button.
using IconFontSetting = std::vector<std::vector<IconFontData>>;
IconFontSetting createDataIconFont(const SettingRows& rows, std::time_t now);
