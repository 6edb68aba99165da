#include "Classes/Land/NameRules.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"

namespace {

constexpr int kLongestName = 6;               // characters
constexpr std::size_t kShortestPassword = 4;  // bytes
constexpr std::size_t kLongestPassword = 8;

bool isLetterOrDigit(char c)
{
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

}  // namespace

std::string_view findInputError(std::string_view name, std::optional<std::string_view> password)
{
    if (CPPMyStd::wordCount(name) > kLongestName) return "OverWordCount";
    if (name.empty()) return "NotInput";
    if (!password) return "";
    if (password->empty()) return "NotInput";
    if (password->size() < kShortestPassword || password->size() > kLongestPassword)
        return "PassOver";
    return std::ranges::all_of(*password, isLetterOrDigit) ? "" : "PassInappropriate";
}
