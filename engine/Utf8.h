#pragma once

#include <algorithm>
#include <string_view>

namespace engine {

// Whether a byte of a UTF-8 text is the first of its character.
inline bool beginsCharacter(char byte)
{
    return (byte & 0xc0) != 0x80;
}

inline int countCharacters(std::string_view text)
{
    return static_cast<int>(std::ranges::count_if(text, beginsCharacter));
}

}  // namespace engine
