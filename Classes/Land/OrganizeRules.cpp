#include "Classes/Land/OrganizeRules.h"

#include <algorithm>
#include <tuple>

#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr std::size_t kPartySize = 2 * _PartyData::kPlaces;

// A monster or a piece of equipment in a ranking. The lesser factor is the weaker one.
struct SortFactor
{
    int power;
    int rarity = 0;
    int plus = 0;
    unsigned id;  // in the master table
    unsigned uid;

    bool operator<(const SortFactor& other) const
    {
        return std::tie(power, rarity, plus, other.id) <
               std::tie(other.power, other.rarity, other.plus, id);
    }
};

// The unique ids, the strongest first; equal ones stay in their order.
std::vector<unsigned> ranked(std::vector<SortFactor> factors)
{
    std::stable_sort(factors.rbegin(), factors.rend());
    std::vector<unsigned> uniqueIds;
    for (const SortFactor& factor : factors) {
        uniqueIds.push_back(factor.uid);
    }
    return uniqueIds;
}

// The same, but of equal ones the later comes first.
std::vector<unsigned> rankedLaterFirst(std::vector<SortFactor> factors)
{
    std::ranges::reverse(factors);
    return ranked(std::move(factors));
}

// Takes the first piece that the type may carry off the list; 0 when there is none.
unsigned takeBest(std::vector<unsigned>& pieces, const UserData& user, int type)
{
    const auto best = std::ranges::find_if(pieces, [&](unsigned piece) {
        return user.master.items.find(user.weapons.find(piece).itemId).isFor(type);
    });
    if (best == pieces.end()) return 0;
    const unsigned piece = *best;
    pieces.erase(best);
    return piece;
}

}  // namespace

std::vector<unsigned> computeStrongestParty(const UserData& user, OrganizeMode mode)
{
    constexpr MonsterPowerQuery kBare{.equipment = false};
    std::vector<SortFactor> monsters;
    for (const auto& [uid, monster] : user.monsters.records()) {
        monsters.push_back({.power = mode == OrganizeMode::Attack ? getAtk(user, uid, kBare)
                                                                  : getDef(user, uid, kBare),
                            .rarity = user.master.monsters.find(monster.monsterId).rarity,
                            .plus = monster.plus,
                            .id = monster.monsterId,
                            .uid = uid});
    }
    std::vector<unsigned> best = rankedLaterFirst(std::move(monsters));
    best.resize(std::min(best.size(), kPartySize));
    return best;
}

_PartyData fillSelectedParty(_PartyData parties, const std::vector<unsigned>& ranking)
{
    auto next = ranking.begin();
    for (auto* const rows : {&parties.main, &parties.sub}) {
        for (unsigned& slot : (*rows)[static_cast<std::size_t>(parties.selected)]) {
            if (slot != kLockedSlot) slot = next == ranking.end() ? 0 : *next++;
        }
    }
    return parties;
}

EquipmentRanking computeStrongestEquip(const UserData& user)
{
    const ItemMaster& items = user.master.items;
    std::vector<SortFactor> weapons;
    std::vector<SortFactor> guards;
    for (const auto& [uid, piece] : user.weapons.records()) {
        if (piece.type == _ItemData::Weapon)
            weapons.push_back({.power = getAtk(items, piece), .id = piece.itemId, .uid = uid});
        if (piece.type == _ItemData::Guard)
            guards.push_back({.power = getDef(items, piece), .id = piece.itemId, .uid = uid});
    }
    // All of them: the strongest ones may be for other tribes only.
    return {rankedLaterFirst(std::move(weapons)), rankedLaterFirst(std::move(guards))};
}

EquipmentRanking rankByTotalPower(const UserData& user)
{
    const ItemMaster& items = user.master.items;
    std::vector<SortFactor> weapons;
    std::vector<SortFactor> guards;
    for (const auto& [uid, piece] : user.weapons.records()) {
        (items.find(piece.itemId).kind == _ItemData::Weapon ? weapons : guards)
            .push_back({.power = getAtk(items, piece) + getDef(items, piece),
                        .id = piece.itemId,
                        .uid = uid});
    }
    return {ranked(std::move(weapons)), ranked(std::move(guards))};
}

std::vector<unsigned> membersBeforeGap(const _PartyData& parties)
{
    std::vector<unsigned> members;
    for (const bool isSub : {false, true}) {
        for (const unsigned slot : parties.row(isSub)) {
            if (memberIn(slot) == 0) break;
            members.push_back(memberIn(slot));
        }
    }
    return members;
}

std::vector<UserMonster::Equipment> handOut(const UserData& user,
                                            const std::vector<unsigned>& members,
                                            EquipmentRanking ranking)
{
    std::vector<UserMonster::Equipment> equipment;
    for (const unsigned member : members) {
        const int type = user.master.monsters.find(user.monsters.find(member).monsterId).type;
        equipment.push_back(
            {member, takeBest(ranking.weapons, user, type), takeBest(ranking.guards, user, type)});
    }
    return equipment;
}
