#include "GameLibs/Pictures/GiftPictures.h"

#include <string>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr struct
{
    const char* kind;
    const char* picture;
} kMoney[] = {
    {"GAME_MONEY", "itemIconCoin2.png"},
    {"REAL_MONEY", picture::kStone},
    {"LOGIN_MEDAL", "itemIconCoin1.png"},
    {"SOUL", "iconSoul.png"},
};

}  // namespace

Ref<Sprite> createGiftIcon(const MasterData& master, int kind, int id)
{
    if (kind == 0) return nullptr;
    const auto is = [kind](const std::string& name) { return isRewardKind(kind, name); };
    const auto key = static_cast<unsigned>(id);
    if (is("TITLE")) return createPicture("characterIcon1.png");
    if (is("MONSTER")) return createIcon(master.monsters.find(key));
    if (is("AVATAR")) return createAvatarIcon(key);
    if (is("WEAPON") || is("ITEM")) return createItemIcon(master.items.find(key));
    for (const auto& money : kMoney) {
        if (!is(money.kind)) continue;
        return createFramed(createPicture(money.picture), "itemIconBase.png", "itemIconFrame0.png");
    }
    return nullptr;
}
