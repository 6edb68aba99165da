#pragma once

#include <map>
#include <string>
#include <vector>

#include "GameLibs/GameData/SettingRows.h"
#include "GameLibs/GameData/TimeWindow.h"

// What the server sets for logging in, for presents between players, and for what is shown where.
// Each kind is a table, which a function makes from the rows that were sent, as they count now.

// --- Logging in. A reward has a type: 1 gold, 2 stones, 3 medals, 4 or 8 an item, 5 a title, 6 a
// monster, 7 an avatar; and a value: the amount of money, or the id.

// The reward of a cell of the stamp card.
struct _RoginStampData
{
    int type = 0;
    int value = 0;
    int number = 0;
    bool operator==(const _RoginStampData&) const = default;
};
std::vector<_RoginStampData> createDataStampBonus(const SettingRows& rows, std::time_t now);

// What logging in day after day brings.
struct _ConLoginData
{
    int day = 0;
    int type = 0;
    int value = 0;
    std::string text;
    bool operator==(const _ConLoginData&) const = default;
};
struct ConLoginSetting
{
    std::vector<_ConLoginData> days;
    int loopDays = 0;
    int lastDay = 0;

    // Which day's reward it is after so many days in a row: after the last day the later ones come
    // again and again.
    int dayOf(int loginDays) const;
    bool operator==(const ConLoginSetting&) const = default;
};
ConLoginSetting createDataConLogin(const SettingRows& rows, std::time_t now);

// What logging in so often during a while brings.
struct Bonusdata
{
    int day = 0;
    int type = 0;
    int value = 0;
    std::string text;
    std::string text2;
    int numbers[4] = {};
    bool operator==(const Bonusdata&) const = default;
};
struct TotalLoginBonusData
{
    std::string name;
    TimeWindow window;
    std::vector<Bonusdata> bonuses;
    bool operator==(const TotalLoginBonusData&) const = default;
};
std::vector<TotalLoginBonusData> createDataTotalLogin(const SettingRows& rows, std::time_t now);
// The first that is due and not among those already shown, counted from 1; 0 when there is none.
// `loginDays`: how often the player has logged in, for each.
unsigned findTotalLogin(const std::vector<TotalLoginBonusData>& all,
                        const std::map<unsigned, int>& loginDays,
                        const std::vector<unsigned>& shown, std::time_t now);

// What the log-in slot can pay.
struct SlotSettingData
{
    int type = 0;
    int value = 0;
    int number = 0;
    bool operator==(const SlotSettingData&) const = default;
};
// By the number of days in a row up to which it is so.
using SlotSetting = std::map<int, std::vector<SlotSettingData>>;
SlotSetting createSlotSetting(const SettingRows& rows, std::time_t now);

// --- Presents

// What players can write on one.
std::vector<std::string> createDataPresentMessage(const SettingRows& rows, std::time_t now);

struct PresentSetting
{
    std::vector<std::string> items;  // "kind:id:count"
    int quantityBonus = 0;           // so many more of each
    int sendLimit = 1;               // to the same friend
    bool operator==(const PresentSetting&) const = default;
};
PresentSetting createDataPresent(const SettingRows& rows, std::time_t now);

// --- What is shown

struct ViewSetting
{
    bool view = false;
    bool sub = false;
    bool operator==(const ViewSetting&) const = default;
};
ViewSetting createDataView(const SettingRows& rows, std::time_t now);

// Notices from after this time count as new.
std::time_t createDataInfoNotice(const SettingRows& rows, std::time_t now);

// A text that appears over a button.
struct IconFontData
{
    TimeWindow window;
    std::string text;
    int subId = 0;
    bool operator==(const IconFontData&) const = default;
};
// By the kind of button.
using IconFontSetting = std::vector<std::vector<IconFontData>>;
IconFontSetting createDataIconFont(const SettingRows& rows, std::time_t now);
