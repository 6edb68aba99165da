#pragma once

#include <cstddef>
#include <ctime>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "GameLibs/GameData/SettlementData.h"
#include "GameLibs/UserData/Records/EventRanking.h"

// The rules of the status area's screens.

// --- Serial codes

// The sentence for an expiry that begins with "YYYYMMDDhhmm"; "" for any other text.
std::string createExpiryText(std::string_view digits);

// --- Packs

struct PackEffect
{
    std::string key;  // with "1" and "2" appended: the general texts before and after the value
    std::string value;
    bool operator==(const PackEffect&) const = default;
};
std::vector<PackEffect> listPackEffects(const AppPackData& pack);
// "2015/08/01 12:00", in the device's time.
std::string createAppPackDateTime(std::time_t time);

// --- Notices

// One speech balloon of a notice that is told as a dialogue.
struct NoticeSpeech
{
    unsigned characterId = 0;  // 0: nobody
    bool isOnRight = false;
    std::string text;
    bool operator==(const NoticeSpeech&) const = default;
};
// Reads "character:side:text". An entry with fewer parts is all text.
NoticeSpeech readNoticeSpeech(const std::string& entry);

// Splits a text at its line breaks, and pads it with empty lines up to `least`.
std::vector<std::string> splitLines(const std::string& text, std::string_view lineBreak,
                                    std::size_t least = 0);

// --- Rankings

inline constexpr std::size_t kRankingPageRows = 30;

// The page, from 0, that the player's row stands on; the first for a player who isn't listed.
std::size_t findRankingPage(std::span<const EventRanking> rows, std::uint32_t ownId);
