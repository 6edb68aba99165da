#include "Classes/Status/Union/StatusUtil.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserUnion.h"

namespace StatusUtil {

namespace {

// Also the index of a skill's value for that stat.
enum Stat : std::size_t { Attack, Defence };
// Sub-kinds of skills.
constexpr int kPlain = 1;
constexpr int kForWeapon = 1;
constexpr int kForGuard = 2;

int computeWeapon(Stat stat, const MasterData& master, _UserWeaponData weapon)
{
    if (weapon.itemId == 0) return 0;
    weapon.attackBonus = weapon.defenceBonus = 0;
    return stat == Attack ? getAtk(master.items, weapon) : getDef(master.items, weapon);
}

int computeMonster(Stat stat, const MasterData& master, const _GuestUserData& player)
{
    const _UserMonsterData& leader = player.leader;
    const _CharacterData& monster = master.monsters.find(leader.monsterId);
    const _SkillData& skill = master.skills.find(leader.skillId);
    const float value = skill.values[stat];
    const auto skillIs = [&](int effect, int subKind) {
        return value != 0 && skill.effect == effect && skill.subKind() == subKind;
    };
    const auto carried = [&](const _UserWeaponData& piece, int subKind) {
        const bool isRaised = piece.itemId != 0 && skillIs(_SkillData::Equipment, subKind);
        return computeWeapon(stat, master, piece) + (isRaised ? static_cast<int>(value) : 0);
    };

    int own = (stat == Attack ? getMonsterAtk : getMonsterDef)(monster, leader.level, leader.plus);
    const float raised = static_cast<float>(own) * value;
    if (skillIs(_SkillData::Itself, kPlain)) own = static_cast<int>(std::ceil(raised));
    if (skillIs(_SkillData::Tribe, monster.tribe()) || skillIs(_SkillData::Everybody, kPlain))
        own = static_cast<int>(raised);
    return std::max(
        own + carried(player.atkWeapon, kForWeapon) + carried(player.defWeapon, kForGuard), 1);
}

bool unionSortFuncWithLv(const UnionData& a, const UnionData& b)
{
    return a.userData.leader.level > b.userData.leader.level;
}

bool unionSortFuncWithTime(const UnionData& a, const UnionData& b)
{
    return a.lastLoginDay < b.lastLoginDay;
}

bool unionSortFuncWithAtk(const UnionData& a, const UnionData& b)
{
    return a.atk > b.atk;
}

bool unionSortFuncWithDef(const UnionData& a, const UnionData& b)
{
    return a.def > b.def;
}

// In the order of SortKind.
constexpr std::array kSortFuncs{unionSortFuncWithLv, unionSortFuncWithTime, unionSortFuncWithAtk,
                                unionSortFuncWithDef};

}  // namespace

UnionData createUnionData(const MasterData& master, const _GuestUserData& player,
                          UnionData::Type type)
{
    return {type, player, computeMonsterAtk(master, player), computeMonsterDef(master, player)};
}

int daysSince(std::time_t login, std::time_t now)
{
    return static_cast<int>(
        std::min<std::time_t>((now - login) / kSecondsPerDay, UnionData::kUnknownDays));
}

int computeWeaponAtk(const MasterData& master, const _UserWeaponData& weapon)
{
    return computeWeapon(Attack, master, weapon);
}

int computeWeaponDef(const MasterData& master, const _UserWeaponData& weapon)
{
    return computeWeapon(Defence, master, weapon);
}

int computeMonsterAtk(const MasterData& master, const _GuestUserData& player)
{
    return computeMonster(Attack, master, player);
}

int computeMonsterDef(const MasterData& master, const _GuestUserData& player)
{
    return computeMonster(Defence, master, player);
}

void sortUnionData(std::span<UnionData> rows, SortKind kind)
{
    std::ranges::stable_sort(rows, kSortFuncs[static_cast<std::size_t>(kind)]);
    std::ranges::stable_sort(rows, {}, &UnionData::unionType);
}

const char* checkSearchID(std::string_view typed, std::uint32_t ownId, const UserUnion& unions)
{
    if (typed.empty()) return "IDSearchEmpty";
    if (!CPPMyStd::isNumeric(typed)) return "IDSearchHalfWidth";

    std::uint32_t id = 0;  // stays 0 for a number beyond 32 bits
    std::from_chars(typed.data(), typed.data() + typed.size(), id);
    const auto isAmong = [id](const UserUnion::Players& players) {
        return std::ranges::count(players, id, &_GuestUserData::ownId) > 0;
    };
    if (id == 0) return "IDSearchNotExist";
    if (id == ownId) return "IDSearchOwnID";
    if (isAmong(unions.friends())) return "IDSearchAlreadyAlly";
    if (isAmong(unions.applyList())) return "IDSearchAlreadySend";
    if (isAmong(unions.appliedList())) return "IDSearchAlreadyInvite";
    return nullptr;
}

}  // namespace StatusUtil
