#include "Classes/Land/MonsterOrder.h"

#include <algorithm>
#include <span>

#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"

namespace SelectUtil {

namespace {

// A monster's own power and that of its equipment. Skills are meant not to count for the order,
// though the numbers on the icons include them.
int getSortAtk(const UserData& user, const _UserMonsterData& monster)
{
    const MasterData& master = user.master;
    return getMonsterAtk(master.monsters.find(monster.monsterId), monster.level, monster.plus) +
           getAtk(master.items, user.weapons.find(monster.weaponId)) +
           getAtk(master.items, user.weapons.find(monster.guardId));
}

int getSortDef(const UserData& user, const _UserMonsterData& monster)
{
    const MasterData& master = user.master;
    return getMonsterDef(master.monsters.find(monster.monsterId), monster.level, monster.plus) +
           getDef(master.items, user.weapons.find(monster.weaponId)) +
           getDef(master.items, user.weapons.find(monster.guardId));
}

int sortKey(const UserData& user, const _UserMonsterData& monster, int kind)
{
    switch (kind) {
        case kSortRarity:
            return user.master.monsters.find(monster.monsterId).rarity;
        case kSortLevel:
            return monster.level;
        case kSortAttack:
            return getSortAtk(user, monster);
        case kSortDefence:
            return getSortDef(user, monster);
        case kSortTotal:
            return getSortAtk(user, monster) + getSortDef(user, monster);
        case kSortPlus:
            return monster.plus;
    }
    return 0;
}

void sortMonsterEx(const UserData& user, std::span<unsigned> uniqueIds, int kind)
{
    struct Keyed
    {
        int key;
        unsigned uniqueId;
    };
    std::vector<Keyed> keyed;
    for (const unsigned uniqueId : uniqueIds) {
        keyed.push_back({sortKey(user, user.monsters.find(uniqueId), kind), uniqueId});
    }
    std::ranges::stable_sort(keyed, std::greater{}, &Keyed::key);
    std::ranges::transform(keyed, uniqueIds.begin(), &Keyed::uniqueId);
}

}  // namespace

std::vector<unsigned> sortMonster(const UserData& user, const UserLand::View& view,
                                  PartyScope first)
{
    const auto isShown = [&](unsigned uniqueId) {
        if (!user.monsters.records().contains(uniqueId)) return false;
        const unsigned monsterId = user.monsters.find(uniqueId).monsterId;
        const auto type = static_cast<std::size_t>(user.master.monsters.find(monsterId).tribe());
        return type >= view.hidden.size() || !view.hidden[type];
    };
    std::vector<unsigned> members = partyMembers(user.parties.data(), first);
    std::erase_if(members, std::not_fn(isShown));

    std::vector<unsigned> list = members;
    for (const auto& [uniqueId, monster] : user.monsters.records()) {
        if (isShown(uniqueId) && std::ranges::count(members, uniqueId) == 0)
            list.push_back(uniqueId);
    }
    sortMonsterEx(user, std::span(list).first(members.size()), view.sort);
    sortMonsterEx(user, std::span(list).subspan(members.size()), view.sort);
    return list;
}

}  // namespace SelectUtil
