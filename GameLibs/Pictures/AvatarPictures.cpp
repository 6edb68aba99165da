#include "GameLibs/Pictures/AvatarPictures.h"

#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr unsigned kUsualAvatar = 1;

}  // namespace

Ref<Sprite> createAvatarIcon(unsigned avatarId)
{
    return avatarId == kUsualAvatar ? createPicture("characterIcon1.png")
                                    : createPicture(kAvatarIcon, avatarId);
}

Ref<ExLabel> createNameLabel(const _AvatarData& avatar)
{
    return ExLabel::create(avatar.name, purpleText(18));
}
