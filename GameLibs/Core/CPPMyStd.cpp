#include "GameLibs/Core/CPPMyStd.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <limits>

#include "GameLibs/Core/SavedFiles.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace files = engine::files;

namespace {

constexpr double kRandomRange = 1u << 31;
constexpr std::string_view kLettersAndDigits =
    "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}

bool isLetterOrDigit(char c)
{
    return isDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

bool isUnreserved(char c)
{
    return isLetterOrDigit(c) || c == '-' || c == '.' || c == '_' || c == '~';
}

std::string pathOf(const std::string& name)
{
    return files::writableFolder() + name;
}

}  // namespace

namespace CPPMyStd {

std::vector<std::string_view> split(std::string_view text, std::string_view separator)
{
    std::vector<std::string_view> pieces;
    // Enough for most rows, as growing would cost more than splitting, and no more than can come.
    pieces.reserve(std::min<std::size_t>(16, text.size() / separator.size() + 1));
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(separator, start)) != text.npos;) {
        pieces.push_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

std::string strReplace(std::string_view text, std::string_view from, std::string_view to)
{
    std::string replaced;
    for (std::size_t at = 0; (at = text.find(from)) != text.npos;) {
        replaced.append(text.substr(0, at)).append(to);
        text.remove_prefix(at + from.size());
    }
    return replaced.append(text);
}

std::string urlEncode(std::string_view text)
{
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string encoded;
    for (const char c : text) {
        if (isUnreserved(c)) {
            encoded += c;
        } else {
            const auto byte = static_cast<unsigned char>(c);
            encoded += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
        }
    }
    return encoded;
}

std::string urlEncodePath(std::string_view path)
{
    constexpr std::string_view kKept = "/?#[]@:!$&'()*+,;=%";
    std::string encoded;
    for (const char& c : path) {
        encoded += kKept.find(c) != kKept.npos ? std::string(1, c) : urlEncode({&c, 1});
    }
    return encoded;
}

std::string createTrwReplaceString(const std::string& key)
{
    return "<##" + key + "##>";
}

int wordCount(std::string_view text)
{
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    int count = 0;
    for (std::size_t i = 0; i < text.size(); ++count) {
        // The first byte of a character begins with as many ones as the character has bytes.
        const auto first = static_cast<unsigned char>(text[i] & 0xfc);
        i += static_cast<std::size_t>(std::max(1, std::countl_one(first)));
    }
    return count;
}

bool isNumeric(std::string_view text)
{
    return std::ranges::all_of(text, isDigit);
}

bool isAlphanumeric(std::string_view text)
{
    return std::ranges::all_of(text, isLetterOrDigit);
}

std::string createNumberWithComma(std::int64_t number)
{
    std::string text = std::to_string(number);
    for (auto at = static_cast<int>(text.size()) - 3; number > 0 && at > 0; at -= 3) {
        text.insert(static_cast<std::size_t>(at), 1, ',');
    }
    return text;
}

std::string int10ToString2(int number)
{
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), std::max(0, number), 2).ptr};
}

int string2ToInt10(std::string_view digits)
{
    int number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number, 2);
    return number;
}

std::string createTimeString(long seconds, int units, bool wideHours)
{
    if (seconds < 0) return {};
    const struct
    {
        int unit;
        long seconds;
        long limit;
    } fields[] = {{kAllHours, kSecondsPerHour, std::numeric_limits<long>::max()},
                  {kHours, kSecondsPerHour, wideHours ? 100 : 60},
                  {kMinutes, kSecondsPerMinute, 60},
                  {kSeconds, 1, 60}};
    std::string text;
    for (const auto& field : fields) {
        if (!(units & field.unit)) continue;
        const long value = seconds / field.seconds % field.limit;
        if (!text.empty()) text += ':';
        if (value < 10) text += '0';
        text += std::to_string(value);
    }
    return text;
}

std::string unixTimeToDate(std::time_t time)
{
    tzset();  // the device's time zone may have changed since the launch
    std::tm local{};
    localtime_r(&time, &local);
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &local)};
}

std::time_t dateToUnixTime(std::string_view date)
{
    std::tm local{};
    const int fields =
        std::sscanf(std::string(date).c_str(), "%4d-%2d-%2d %2d:%2d:%2d", &local.tm_year,
                    &local.tm_mon, &local.tm_mday, &local.tm_hour, &local.tm_min, &local.tm_sec);
    if (fields < 6) return 0;
    local.tm_year -= 1900;
    local.tm_mon -= 1;
    local.tm_isdst = -1;  // mktime works out whether summer time applies
    // A date that isn't set comes as "0000-00-00 00:00:00", or as the first hours of 1970.
    return std::max<std::time_t>(std::mktime(&local), 0);
}

unsigned randInt()
{
    [[maybe_unused]] static const bool seeded = (srand48(engine::gameClock().randomSeed()), true);
    return static_cast<unsigned>(lrand48());
}

int randInt(int lowest, int highest)
{
    const double count = static_cast<double>(highest) - lowest + 1;
    return lowest + static_cast<int>(randInt() * count / kRandomRange);
}

float randFloat()
{
    // Only the 24 bits that a float holds: with more, the highest numbers would round up to 1.
    return static_cast<float>(randInt() >> 7) * 0x1p-24f;
}

std::string createInquiryID(int length)
{
    std::string id;
    for (int i = 0; i < length; ++i) {
        id += kLettersAndDigits[randInt(0, std::ssize(kLettersAndDigits) - 1)];
    }
    return id;
}

engine::Action createScallAuto(engine::Action first, engine::Action second, engine::Action third)
{
    return engine::repeatForever(
        engine::sequence(std::move(first), std::move(second), std::move(third)));
}

int getFileSize(const std::string& name)
{
    const std::string path = pathOf(name);
    engine::log("%s", path.c_str());
    const auto size = files::size(path);
    return size ? static_cast<int>(*size) : -2;
}

std::optional<std::string> readFile(const std::string& name)
{
    const std::string path = pathOf(name);
    engine::log("readFile: %s", path.c_str());
    return files::read(path);
}

bool writeFile(const std::string& name, std::string_view content)
{
    const std::string path = pathOf(name);
    engine::log("writeFile: %s", path.c_str());
    const bool isLasting =
        std::ranges::find(savedFile::kLasting, name) != std::end(savedFile::kLasting);
    return files::write(path, content,
                        isLasting ? files::Outlasts::PowerCut : files::Outlasts::Kill);
}

bool appendFile(const std::string& name, std::string_view content)
{
    const std::string path = pathOf(name);
    engine::log("writeFile: %s", path.c_str());
    return files::append(path, content);
}

bool deleteFile(const std::string& name)
{
    const std::string path = pathOf(name);
    engine::log("deleteFile: %s", path.c_str());
    return !files::remove(path);
}

}  // namespace CPPMyStd
