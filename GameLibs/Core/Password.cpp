#include "GameLibs/Core/Password.h"

#include "GameLibs/Core/CPPMyStd.h"

bool isValidPassword(std::string_view text)
{
    return text.size() >= kShortestPassword && text.size() <= kLongestPassword &&
           CPPMyStd::isAlphanumeric(text);
}
