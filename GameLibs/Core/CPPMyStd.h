#pragma once

#include <concepts>
#include <cstdint>
#include <ctime>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Action.h"

inline constexpr long kSecondsPerMinute = 60;
inline constexpr long kSecondsPerHour = 60 * kSecondsPerMinute;
inline constexpr long kSecondsPerDay = 24 * kSecondsPerHour;

// Small helpers that the whole game shares: texts, dates, random numbers and local files.
namespace CPPMyStd {

// --- Texts

// The pieces between separators, empty ones too; always at least one. The pieces point into the
// text, which must outlive them.
std::vector<std::string_view> split(std::string_view text, std::string_view separator);
template <std::same_as<std::string> Temporary>
void split(Temporary&&, std::string_view) = delete;
// Joins numbers with commas: "3,5,8".
template <class Numbers>
std::string join(const Numbers& numbers)
{
    std::string list;
    for (const auto number : numbers) {
        list += (list.empty() ? "" : ",") + std::to_string(number);
    }
    return list;
}

std::string strReplace(std::string_view text, std::string_view from, std::string_view to);
// Encodes a value for a request to the server.
std::string urlEncode(std::string_view text);
// Encodes only the bytes that no address may hold, such as blanks; "/", "?", "&" and "%" stay.
std::string urlEncodePath(std::string_view path);
// The placeholder for `key` in a text; the key of the player's name is "USER_NAME".
std::string createTrwReplaceString(const std::string& key);
// The length of a text in characters, not bytes.
int wordCount(std::string_view text);
// True when every character is an ASCII digit.
bool isNumeric(std::string_view text);
// True when every character is an ASCII letter or digit.
bool isAlphanumeric(std::string_view text);

// --- Numbers

// 1234567 as "1,234,567".
std::string createNumberWithComma(std::int64_t number);
// Small sets of flags travel as base-2 digits: 11 as "1011".
std::string int10ToString2(int number);
int string2ToInt10(std::string_view digits);

// --- Time

enum TimeUnits { kSeconds = 1, kMinutes = 2, kHours = 4, kAllHours = 8 };
// Formats `seconds` as "01:02:05", showing only the TimeUnits in `units`. kHours wraps at 60, or at
// 100 with `wideHours`; kAllHours never wraps.
std::string createTimeString(long seconds, int units, bool wideHours = false);
// "YYYY-MM-DD hh:mm:ss" in the device's time, and back; 0 when the text is no such date.
std::string unixTimeToDate(std::time_t time);
std::time_t dateToUnixTime(std::string_view date);

// --- Random numbers, all from one generator

// A random number below 2^31.
unsigned randInt();
// A random number from `lowest` to `highest`, both included.
int randInt(int lowest, int highest);
// A random number in [0, 1).
float randFloat();
// Returns `length` random letters and digits.
std::string createInquiryID(int length);

// --- Movement

// Repeats the three actions in order for ever, for a button that pulses.
engine::Action createScallAuto(engine::Action first, engine::Action second, engine::Action third);

// --- Files in the writable folder, by name

// The size in bytes; -2 when the file is missing. The game takes an empty file for a missing one.
int getFileSize(const std::string& name);
std::optional<std::string> readFile(const std::string& name);
bool writeFile(const std::string& name, std::string_view content);
bool appendFile(const std::string& name, std::string_view content);
// Returns true on failure: the file was missing, or couldn't be deleted.
bool deleteFile(const std::string& name);

// Reads a record byte for byte. The record is unchanged when the file is missing or too short.
template <class Record>
    requires std::is_trivially_copyable_v<Record>
bool readRecord(const std::string& name, Record& record)
{
    const auto content = readFile(name);
    if (!content || content->size() < sizeof record) return false;
    content->copy(reinterpret_cast<char*>(&record), sizeof record);
    return true;
}
template <class Record>
    requires std::is_trivially_copyable_v<Record>
bool writeRecord(const std::string& name, const Record& record)
{
    return writeFile(name, {reinterpret_cast<const char*>(&record), sizeof record});
}

}  // namespace CPPMyStd
