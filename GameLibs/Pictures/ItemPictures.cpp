#include "GameLibs/Pictures/ItemPictures.h"

#include <sstream>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/Families.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"

using namespace engine;

namespace {

constexpr char kIconBase[] = "itemIconBase.png";
constexpr float kPushedScale = 0.9f;
constexpr Color kPushedColor{230, 230, 230};
constexpr float kTribeGap = 5;
constexpr Color kDimmedText{156, 30, 120};
constexpr Color kDimmedOutline{200, 200, 200};

// Short captions get the wide colon, so that all captions of a block are equally wide.
constexpr char kColon[] = "：";
constexpr char kWideColon[] = "　　：";

}  // namespace

// --- Pictures

Ref<Sprite> createItemIcon(const _ItemData& item)
{
    const int frame = item.id == 0 ? 1 : item.rarity;
    return createFramed(createItemImage(item), kIconBase,
                        "itemIconFrame" + std::to_string(frame) + ".png");
}

Ref<Sprite> createItemImage(const _ItemData& item)
{
    return createPicture(kItemPicture, item.image);
}

Ref<Sprite> createRankingEventItemIcon(unsigned rankingId)
{
    if (rankingId == 0) return nullptr;
    return createFramed(createPicture(kRankingItem, rankingId), kIconBase, "itemIconFrame3.png");
}

Ref<MenuItem> createItemOnOffButton(const _ItemData& item, Call<> press)
{
    MenuItem::Look looks[2];
    for (int i = 0; i < 2; ++i) {
        const std::string variant = i == 0 ? "Off" : "On";
        const Ref<Sprite> pushed = createPicture(kItemPicture, item.image, variant);
        if (!pushed) return nullptr;
        pushed->setScale(kPushedScale);
        pushed->setColor(kPushedColor);
        looks[i] = {createPicture(kItemPicture, item.image, variant), pushed};
    }
    const auto button = make<MenuItem>(looks[0], std::move(press));
    button->addLook(looks[1]);
    return button;
}

// --- Texts

Ref<ExLabel> createItemNameLabel(const _ItemData& item)
{
    return ExLabel::create(item.name, purpleText(18));
}

std::string createPlusNumStr(int plus)
{
    return plus > 0 ? "+ " + CPPMyStd::createNumberWithComma(plus) : "";
}

std::string createNumStr(std::int64_t count)
{
    return count < 0 ? "" : CPPMyStd::createNumberWithComma(count) + generalText("NumUnit");
}

void createTribeLimit(Node& panel, const _ItemData& item, Vec place, const TextStyle& style,
                      Vec anchor)
{
    for (int tribe = 1; tribe <= define("MONSTER_TYPE_MAX"); ++tribe) {
        ExLabel* const name = addLabel(panel, getMonsterTypeName(tribe), style, place, anchor);
        place.x += (1 - anchor.x) * name->size().width + kTribeGap;
        anchor.x = 0;  // names differ in width, so each further one starts behind the last
        if (!item.isFor(tribe)) name->setColor(kDimmedText, kDimmedOutline);
    }
}

Stats createItemDetail(Node& panel, Vec place, const _ItemData& item, int attack, int defence,
                       float spacing, Rarity rarity)
{
    Stats stats;
    const auto add = [&](const char* key, const char* colon, const auto& value, float lines = 1) {
        ExLabel* const label = addStat(panel, place, generalText(key) + colon, value);
        place.y -= lines * statHeight() + spacing;
        return label;
    };
    if (rarity == Rarity::Shown && item.rarity != 0) {
        // Rows of stars reach over their line, so the block begins higher.
        const bool hasRows = item.rarity > kStarsPerRow;
        const float lines = hasRows ? 1 + 0.5f * static_cast<float>(item.rarity / kStarsPerRow) : 1;
        if (hasRows) place.y += (lines - 0.5f) * statHeight();
        stats.rarity = add("Rarity", kWideColon, createRarityStar(item.rarity), lines);
    }
    if (!item.hasPower()) return stats;
    stats.attack = add("Atk", kWideColon, attack);
    stats.defence = add("Def", kWideColon, defence);
    add("IncreaseGause", kColon, item.gaugeIncrease);
    std::ostringstream speed;
    speed << item.gaugeSpeed;
    add("GaugeSpeed", kColon, speed.str());
    return stats;
}
