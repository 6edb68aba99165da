#include "GameLibs/Pictures/LoginRewards.h"

#include <algorithm>
#include <iterator>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

enum Type { Gold = 1, Stones, Medals, ItemPicture, Title, Monster, Avatar, Item };

// A larger amount is shown as a larger heap. Each number is the highest amount for one heap.
constexpr int kGoldHeaps[] = {301, 701, 1501, 5001};
constexpr int kStoneHeaps[] = {5, 10, 30, 70, 90};

template <std::size_t count>
int heapOf(const int (&most)[count], int amount)
{
    return static_cast<int>(std::ranges::lower_bound(most, amount) - std::begin(most));
}

Ref<Sprite> createHeap(const char* picture, int heap)
{
    return createPicture(picture + std::to_string(heap) + ".png");
}

std::string amountOf(const char* name, int amount, const char* unit)
{
    return generalText(name) + "　" + std::to_string(amount) + generalText(unit);
}

}  // namespace

Ref<Sprite> LoginRewards::createIcon(int type, int value, const MasterData& master)
{
    const auto id = static_cast<unsigned>(value);
    switch (type) {
        case Gold:
            return createHeap("itemIconCoin", 1 + heapOf(kGoldHeaps, value));
        case Stones:
            return createHeap("buttonBuyStone", heapOf(kStoneHeaps, value));
        case ItemPicture:
            return createItemImage(master.items.find(id));
        case Monster:
            return ::createIcon(master.monsters.find(id));
        case Avatar:
            return createAvatarIcon(id);
        case Item:
            return createItemIcon(master.items.find(id));
    }
    return nullptr;
}

std::string LoginRewards::createNameSimple(int type, int value, const MasterData& master)
{
    const std::string name = createName(type, value, master);
    if (type != Monster && type != Avatar) return name;
    return generalText(type == Monster ? "Monster" : "Avatar") + "「" + name + "」";
}

std::string LoginRewards::createName(int type, int value, const MasterData& master)
{
    const auto id = static_cast<unsigned>(value);
    switch (type) {
        case Gold:
            return std::to_string(value) + generalText("G");
        case Stones:
            return amountOf("Stone", value, "NumUnit");
        case Medals:
            return amountOf("SpecialMedal", value, "Sheets");
        case ItemPicture:
        case Item:
            return master.items.find(id).name;
        case Title:
            return master.titles.find(id).name;
        case Monster:
            return master.monsters.find(id).name;
        case Avatar:
            return master.avatars.find(id).name;
    }
    return {};
}
