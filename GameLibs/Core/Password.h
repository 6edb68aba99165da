#pragma once

#include <cstddef>
#include <string_view>

// The password with which a player takes the account to another device.

inline constexpr std::size_t kShortestPassword = 4;
inline constexpr std::size_t kLongestPassword = 8;

bool isValidPassword(std::string_view text);
