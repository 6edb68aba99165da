#include "GameLibs/Pictures/AvatarPictures.h"

#include "GameLibs/Pictures/Families.h"

using namespace engine;

namespace {

constexpr unsigned kUsualAvatar = 1;

}  // namespace

Ref<Sprite> createAvatarIcon(unsigned avatarId)
{
    return avatarId == kUsualAvatar ? Sprite::create("characterIcon1.png")
                                    : createPicture(kAvatarIcon, avatarId);
}

Ref<ExLabel> createNameLabel(const _AvatarData& avatar)
{
    return ExLabel::create(avatar.name, purpleText(18));
}
