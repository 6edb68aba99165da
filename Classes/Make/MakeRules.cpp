#include "Classes/Make/MakeRules.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr int kPercent = 100;
constexpr int kPlusWithoutBonus = 5;  // each plus above it hands down a share of the weapon's power
constexpr double kInheritedShare = 0.05;
constexpr int kRefineGoldPerStar = 500;
constexpr int kHighestCommonRarity = 2;

bool isWeapon(const UserData& user, unsigned itemId)
{
    const int kind = user.master.items.find(itemId).kind;
    return kind == _ItemData::Weapon || kind == _ItemData::Guard;
}

bool wouldOverflow(const UserData& user, const _BlendData& recipe)
{
    return !user.master.items.find(recipe.productId).hasPower() &&
           user.items.checkItemOver(recipe.productId, recipe.productCount);
}

int inheritedShare(int power, int plus)
{
    const double steps = plus - kPlusWithoutBonus;
    return static_cast<int>(std::ceil(power * steps * kInheritedShare));
}

int averageRoundedUp(int sum, int count)
{
    return static_cast<int>(std::ceil(static_cast<double>(sum) / count));
}

}  // namespace

// --- Slots

SlotState slotState(const _MakeSlotData& slot, std::time_t now)
{
    if (slot.recipeId < 0) return SlotState::Locked;
    if (slot.recipeId == 0) return SlotState::Empty;
    return slot.finish > now ? SlotState::Making : SlotState::Finished;
}

std::time_t timeLeft(const _MakeSlotData& slot, std::time_t now)
{
    return std::max<std::time_t>(slot.finish - now, 0);
}

std::time_t makingTime(const _BlendData& recipe, int speed)
{
    return static_cast<std::time_t>(std::int64_t{recipe.seconds} * kPercent / speed);
}

// --- A recipe's materials

MaterialStock materialStock(const UserData& user, const _MaterialData& material)
{
    const int held = isWeapon(user, material.itemId)
                         ? user.weapons.getWeaponHaveNum(material.itemId)
                         : user.items.getItemNum(material.itemId);
    return {held, held < material.count};
}

MakeObstacle findObstacle(const UserData& user, const _BlendData& recipe)
{
    if (wouldOverflow(user, recipe)) return MakeObstacle::Stock;
    if (user.me.gold < recipe.price) return MakeObstacle::Gold;
    const bool lacksMaterial = std::ranges::any_of(
        recipe.materials,
        [&user](const _MaterialData& material) { return materialStock(user, material).isMissing; });
    return lacksMaterial ? MakeObstacle::Materials : MakeObstacle::None;
}

bool isMakeable(const UserData& user, const _BlendData& recipe)
{
    return user.me.gold >= recipe.price && !wouldOverflow(user, recipe) &&
           std::ranges::all_of(recipe.materials, [&user](const _MaterialData& material) {
               return isWeapon(user, material.itemId) || !materialStock(user, material).isMissing;
           });
}

std::map<unsigned, int> requiredWeapons(const UserData& user, const _BlendData& recipe)
{
    std::map<unsigned, int> required;
    for (const auto& [itemId, count] : recipe.materials) {
        if (isWeapon(user, itemId)) required[itemId] += count;
    }
    return required;
}

unsigned wearerOf(const UserData& user, unsigned weaponId)
{
    for (const auto& [uniqueId, monster] : user.monsters.records()) {
        if (monster.weaponId == weaponId || monster.guardId == weaponId) return uniqueId;
    }
    return 0;
}

void MaterialPicks::toggle(unsigned weaponId, unsigned itemId)
{
    if (_picked.erase(weaponId) > 0) {
        ++_missing[itemId];
    } else if (needsMore(itemId)) {
        _picked.insert(weaponId);
        --_missing[itemId];
    }
}

bool MaterialPicks::needsMore(unsigned itemId) const
{
    return valueAt(_missing, itemId) > 0;
}

bool MaterialPicks::isComplete() const
{
    return std::ranges::none_of(_missing, [](const auto& item) { return item.second > 0; });
}

// --- Inheritance

WeaponPower inheritedBonus(std::span<const UsedWeapon> weapons, int productKind)
{
    WeaponPower sum;
    int counted = 0;
    for (const auto& [power, plus] : weapons) {
        if (plus <= kPlusWithoutBonus) continue;
        sum.attack += inheritedShare(power.attack, plus);
        sum.defence += inheritedShare(power.defence, plus);
        ++counted;
    }
    if (counted <= 1 || productKind == _ItemData::Material) return sum;
    return {averageRoundedUp(sum.attack, counted), averageRoundedUp(sum.defence, counted)};
}

// --- Refining

int refinePrice(int rarity, int plus)
{
    return rarity * kRefineGoldPerStar * (plus + 1);
}

std::optional<int> refineRate(std::span<const int> rates, int plus, int packFactor)
{
    if (plus < 0 || plus >= std::ssize(rates)) return std::nullopt;
    const int rate = rates[static_cast<std::size_t>(plus)];
    return packFactor == 0 ? rate : rate * packFactor;
}

bool refineSucceeds(int rate, unsigned random)
{
    return rate > static_cast<int>(random % kPercent);
}

// --- Selling

void toggleSalePick(std::vector<unsigned>& picks, unsigned weaponId)
{
    if (std::erase(picks, weaponId) == 0 && picks.size() < kMostSoldWeapons)
        picks.push_back(weaponId);
}

std::int64_t saleTotal(std::span<const SoldItem> items)
{
    std::int64_t total = 0;
    for (const SoldItem& item : items) {
        total += std::int64_t{item.price} * item.count;
    }
    return total;
}

bool isRareSale(std::span<const SoldItem> items)
{
    return std::ranges::any_of(
        items, [](const SoldItem& item) { return item.rarity > kHighestCommonRarity; });
}
