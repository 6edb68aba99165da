#include "Classes/Land/NameRules.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Password.h"

namespace {

constexpr int kLongestName = 6;  // characters

}  // namespace

std::string_view findInputError(std::string_view name, std::optional<std::string_view> password)
{
    if (CPPMyStd::wordCount(name) > kLongestName) return "OverWordCount";
    if (name.empty()) return "NotInput";
    if (!password) return "";
    if (password->empty()) return "NotInput";
    if (password->size() < kShortestPassword || password->size() > kLongestPassword)
        return "PassOver";
    return CPPMyStd::isAlphanumeric(*password) ? "" : "PassInappropriate";
}
