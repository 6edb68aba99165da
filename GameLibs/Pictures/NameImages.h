#pragma once

#include <string>

#include "Classes/MasterData/AvatarData.h"
#include "Classes/MasterData/ItemData.h"
#include "Classes/MasterData/SkillData.h"
#include "Classes/MasterData/UrSkillData.h"
#include "GameLibs/Widgets/PictureFamily.h"

// Names and explanations that are drawn as pictures: the application's own, or else the downloaded
// one. Without either, and for a record that the table lacks, each function returns null. No screen
// shows them.

inline engine::Ref<engine::Sprite> createSkillNameImage(const _SkillData& skill)
{
    return createPicture({"skillName", "image/character/skill/name/"}, skill.id);
}
inline engine::Ref<engine::Sprite> createSkillInfoImage(const _SkillData& skill)
{
    return createPicture({"skillInfo", "image/character/skill/info/"}, skill.id);
}
// The name for the monster's details, or a short one.
inline engine::Ref<engine::Sprite> createSkillNameImage(const _UrSkillData& skill, bool detail)
{
    return createPicture(
        {"", detail ? "image/character/spnamedatail/" : "image/character/shortspname/"}, skill.id);
}
inline engine::Ref<engine::Sprite> createSkillInfoImage(const _UrSkillData& skill)
{
    return createPicture({"", "image/character/spdatail/"}, skill.id);
}

inline engine::Ref<engine::Sprite> createAvatarName(const _AvatarData& avatar)
{
    return createPicture({"", "image/character/avatar/buttonAvatar"}, avatar.id);
}
inline engine::Ref<engine::Sprite> createAvatarSkillName(const _AvatarData& avatar)
{
    return createPicture({"", "image/character/avatar/skillAvatar"}, avatar.skillId);
}
inline engine::Ref<engine::Sprite> createItemName(const _ItemData& item)
{
    return createPicture({"buttonItem", "image/UI/button/item/"}, item.id);
}

// --- Headlines, by the number of what they name

inline constexpr PictureFamily kMonsterHeadline{"headlineMonsterName",
                                                "image/UI/headline/monsterName/"};
inline constexpr PictureFamily kItemHeadline{"headlineItemName", "image/UI/headline/itemName/"};
inline constexpr PictureFamily kAvatarHeadline{"", "image/character/avatar/headlineAvatar"};

inline engine::Ref<engine::Sprite> createHeadline(unsigned monster)
{
    return createPicture(kMonsterHeadline, monster);
}
// The picture's name, for an animation; "" without one.
inline std::string createHeadlinePath(const PictureFamily& headline, unsigned number)
{
    const auto picture = findPicture(headline, number);
    return picture ? picture->name() : "";
}
