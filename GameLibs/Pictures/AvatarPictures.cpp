#include "GameLibs/Pictures/AvatarPictures.h"

#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

Ref<Sprite> createAvatarIcon(unsigned avatarId)
{
    if (avatarId == 0) return nullptr;
    const Ref<Sprite> icon =
        avatarId != kUsualAvatar ? createPicture(kAvatarIcon, avatarId) : nullptr;
    return icon ? icon : createPicture("characterIcon1.png");
}

Ref<ExLabel> createNameLabel(const _AvatarData& avatar)
{
    return ExLabel::create(avatar.name, purpleText(18));
}
