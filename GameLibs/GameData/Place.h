#pragma once

// A screen of the game: the number of its area, and its number within that area.
struct Place
{
    int scene = 0;
    int subScreen = 0;
    bool operator==(const Place&) const = default;
};

// The areas, as values of Place::scene.
namespace area {

inline constexpr int kTitle = -2;
inline constexpr int kOpening = -1;
inline constexpr int kStartup = 0;  // before the root layer exists
inline constexpr int kAdventure = 1;
inline constexpr int kWorkshop = 2;
inline constexpr int kLand = 3;
inline constexpr int kMarket = 4;
inline constexpr int kStatus = 5;
inline constexpr int kPictureBook = 6;
inline constexpr int kHome = 7;

}  // namespace area
