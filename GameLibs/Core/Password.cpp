#include "GameLibs/Core/Password.h"

#include <algorithm>

namespace {

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}

}  // namespace

bool isNumeric(std::string_view text)
{
    return std::ranges::all_of(text, isDigit);
}

bool isAlphanumeric(std::string_view text)
{
    return std::ranges::all_of(text, [](char c) {
        return isDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    });
}

bool isValidPassword(std::string_view text)
{
    return text.size() >= kShortestPassword && text.size() <= kLongestPassword &&
           isAlphanumeric(text);
}
