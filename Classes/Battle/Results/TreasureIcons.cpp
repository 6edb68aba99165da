#include "Classes/Battle/Results/TreasureIcons.h"

#include <algorithm>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/Rules/RunRules.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kLeastGoldOfTier[] = {1, 301, 701, 1501, 5001};
constexpr char kBase[] = "itemIconBase.png";
constexpr float kGoldInset = 8;  // from the icon's right edge
constexpr float kCountY = 10;

Ref<Sprite> createEmptyIcon()
{
    return createFramed(nullptr, kBase, "itemIconFrame1.png");
}

Ref<Sprite> createCoinIcon(int gold)
{
    if (coinTier(gold) == 0) return createEmptyIcon();
    const std::string ending = std::to_string(coinTier(gold)) + ".png";
    const Ref<Sprite> icon = createFramed(createPicture("itemIconCoin" + ending), kBase,
                                          ("itemIconFrame" + ending).c_str());
    addNumber(*icon, gold, yellowText(11), {icon->size().width - kGoldInset, icon->size().height},
              pivot::kRight);
    return icon;
}

Ref<Sprite> createMonsterIcon(const _CharacterData& monster, int plus)
{
    const Ref<Sprite> icon = createIcon(monster);
    if (plus < 1) return icon;
    ExLabel* const sign = addLabel(*icon, "+", yellowText(11), {}, pivot::kRight);
    sign->setPosition(icon->size().width / 2, sign->size().height / 2);
    addNumber(*icon, plus, yellowText(11), sign->position(), pivot::kLeft);
    return icon;
}

Ref<Sprite> withCount(Ref<Sprite> icon, int count)
{
    if (!icon) icon = createEmptyIcon();
    addNumber(*icon, count, yellowText(11), {icon->size().width, kCountY}, pivot::kRight);
    return icon;
}

}  // namespace

int coinTier(int gold)
{
    return static_cast<int>(
        std::ranges::count_if(kLeastGoldOfTier, [gold](int least) { return gold >= least; }));
}

Ref<Sprite> createTreasureIcon(const MasterData& master, const GetTreasureData& box)
{
    const auto id = static_cast<unsigned>(box.contentId);
    switch (box.kind) {
        case treasure::kStones:
            return withCount(
                createFramed(createPicture(picture::kStone), kBase, "itemIconFrame5.png"),
                box.amount);
        case treasure::kGold:
            return createCoinIcon(box.amount);
        case treasure::kItem:
            return createItemIcon(master.items.find(id));
        case treasure::kMonster:
            return createMonsterIcon(master.monsters.find(id), box.amount);
        case treasure::kEventItem:
            return withCount(createRankingEventItemIcon(id), box.amount);
        default:
            return createEmptyIcon();
    }
}

std::string treasureName(const MasterData& master, const GetTreasureData& box)
{
    const auto id = static_cast<unsigned>(box.contentId);
    switch (box.kind) {
        case treasure::kStones:
            return "魔王石";
        case treasure::kGold:
            return "ゴールド";
        case treasure::kItem:
            return master.items.find(id).name;
        case treasure::kMonster:
            return master.monsters.find(id).name;
        case treasure::kEventItem:
            return generalText("EventItem");
        default:
            return "";
    }
}
