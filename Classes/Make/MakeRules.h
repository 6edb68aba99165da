#pragma once

#include <cstdint>
#include <ctime>
#include <map>
#include <optional>
#include <set>
#include <span>
#include <vector>

#include "Classes/MasterData/BlendData.h"
#include "GameLibs/UserData/Records/UserMakeData.h"

class UserData;

// The workshop's rules. "Weapon" stands for guards too, as in UserWeapon.

// --- Slots

enum class SlotState { Locked, Empty, Making, Finished };

SlotState slotState(const _MakeSlotData& slot, std::time_t now);
// The seconds until the slot is finished, never below 0.
std::time_t timeLeft(const _MakeSlotData& slot, std::time_t now);
// The seconds that a recipe takes. `speed` is in percent, and above 0.
std::time_t makingTime(const _BlendData& recipe, int speed);

// --- A recipe's materials

struct MaterialStock
{
    int held = 0;
    bool isMissing = false;
};
MaterialStock materialStock(const UserData& user, const _MaterialData& material);

// Why the recipe's page refuses to start it; of several reasons the last in this list.
enum class MakeObstacle { None, Materials, Gold, Stock };
MakeObstacle findObstacle(const UserData& user, const _BlendData& recipe);
// False for a recipe that the list greys. Weapons among the materials don't count: they are picked
// later.
bool isMakeable(const UserData& user, const _BlendData& recipe);
// The weapons that a recipe uses up: item id to count.
std::map<unsigned, int> requiredWeapons(const UserData& user, const _BlendData& recipe);
// The unique id of the first monster that has the weapon equipped; 0: none.
unsigned wearerOf(const UserData& user, unsigned weaponId);

// The weapons that the player has picked as a recipe's material.
class MaterialPicks
{
public:
    explicit MaterialPicks(std::map<unsigned, int> required = {}) : _missing(std::move(required)) {}

    // Picks a free weapon, unless its item has enough picks, or releases a picked one.
    void toggle(unsigned weaponId, unsigned itemId);
    bool isPicked(unsigned weaponId) const { return _picked.contains(weaponId); }
    bool needsMore(unsigned itemId) const;
    bool isComplete() const;
    const std::set<unsigned>& weaponIds() const { return _picked; }

private:
    std::map<unsigned, int> _missing;  // by item id
    std::set<unsigned> _picked;
};

// --- The power that a product inherits from the weapons that it is made of

struct WeaponPower
{
    int attack = 0;
    int defence = 0;

    bool operator==(const WeaponPower&) const = default;
};
struct UsedWeapon
{
    WeaponPower power;
    int plus = 0;
};
WeaponPower inheritedBonus(std::span<const UsedWeapon> weapons, int productKind);

// --- Refining

int refinePrice(int rarity, int plus);
// The chance in percent of the step from `plus`, which may exceed 100; none where `rates` has no
// entry. `packFactor` is 0 without a pack, and not in thousandths like a pack's other rates.
std::optional<int> refineRate(std::span<const int> rates, int plus, int packFactor);
bool refineSucceeds(int rate, unsigned random);

// --- Selling

inline constexpr std::size_t kMostSoldWeapons = 10;

// Appends the weapon to the picks while there is room, or takes it out again.
void toggleSalePick(std::vector<unsigned>& picks, unsigned weaponId);

struct SoldItem
{
    int price = 0;  // of one piece
    int rarity = 0;
    int count = 1;
};
std::int64_t saleTotal(std::span<const SoldItem> items);
// True when the player is to be warned before the sale.
bool isRareSale(std::span<const SoldItem> items);
