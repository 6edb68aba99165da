#pragma once

#include <cstddef>
#include <string_view>

// The password with which a player takes the account to another device.

inline constexpr std::size_t kShortestPassword = 4;
inline constexpr std::size_t kLongestPassword = 8;

// True when every character is an ASCII digit.
bool isNumeric(std::string_view text);
// True when every character is an ASCII letter or digit.
bool isAlphanumeric(std::string_view text);
bool isValidPassword(std::string_view text);
