#pragma once

#include "GameLibs/Widgets/PictureFamily.h"

// The names and paths of the game's numbered pictures.

// --- Monsters, by their image. Busts have poses: "_1" and so on.
inline constexpr PictureFamily kMonsterPicture{"", "image/character/icon/"};
inline constexpr PictureFamily kMonsterBust{"characterBust", "image/character/bust/"};
// By the monster's id, or the number that an enemy's action names.
inline constexpr PictureFamily kCutIn{"image/character/cutin/", "image/character/cutin/"};

// --- Items, by their image. Some pictures are also a switch: "On" and "Off".
inline constexpr PictureFamily kItemPicture{"itemIcon", "image/item/icon/"};
inline constexpr PictureFamily kWeaponInHand{"weapon", "image/character/weapon/"};
inline constexpr PictureFamily kRankingItem{"", "image/ranking_event/item/icon/"};

// --- Avatars, by their id
inline constexpr PictureFamily kAvatarIcon{"", "image/character/avatar/iconAvatar"};
