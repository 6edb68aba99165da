#pragma once

#include "GameLibs/Widgets/PictureFamily.h"

// Where the game's numbered pictures lie.

// --- Monsters, by their image. Busts have poses: "_1" and so on.
inline constexpr PictureFamily kMonsterPicture{"", "image/character/icon/"};
inline constexpr PictureFamily kMonsterBust{"characterBust", "image/character/bust/"};
inline constexpr PictureFamily kMonsterHeadline{"headlineMonsterName",
                                                "image/UI/headline/monsterName/"};
// By the monster's id, or the number that an enemy's action names.
inline constexpr PictureFamily kCutIn{"image/character/cutin/", "image/character/cutin/"};

// --- Items, by their image. Some pictures are also a switch: "On" and "Off".
inline constexpr PictureFamily kItemPicture{"itemIcon", "image/item/icon/"};
inline constexpr PictureFamily kItemName{"buttonItem", "image/UI/button/item/"};
inline constexpr PictureFamily kItemHeadline{"headlineItemName", "image/UI/headline/itemName/"};
inline constexpr PictureFamily kWeaponInHand{"weapon", "image/character/weapon/"};
inline constexpr PictureFamily kRankingItem{"", "image/ranking_event/item/icon/"};

// --- Skills and ultimate skills, by their id
inline constexpr PictureFamily kSkillName{"skillName", "image/character/skill/name/"};
inline constexpr PictureFamily kSkillInfo{"skillInfo", "image/character/skill/info/"};
inline constexpr PictureFamily kUrSkillName{"", "image/character/shortspname/"};
inline constexpr PictureFamily kUrSkillNameDetail{"", "image/character/spnamedatail/"};
inline constexpr PictureFamily kUrSkillInfo{"", "image/character/spdatail/"};

// --- Avatars, by their id; what they throw by its own
inline constexpr PictureFamily kAvatarIcon{"", "image/character/avatar/iconAvatar"};
inline constexpr PictureFamily kAvatarName{"", "image/character/avatar/buttonAvatar"};
inline constexpr PictureFamily kAvatarHeadline{"", "image/character/avatar/headlineAvatar"};
inline constexpr PictureFamily kAvatarSkill{"", "image/character/avatar/skillAvatar"};
