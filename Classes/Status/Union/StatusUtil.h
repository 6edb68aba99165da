#pragma once

#include <ctime>
#include <span>
#include <string_view>

#include "GameLibs/UserData/Records/GuestUserData.h"

class MasterData;
class UserUnion;

// The rules of the union's screens: the power of another player's leader, the order of a list, and
// the check of a typed id.
namespace StatusUtil {

// A row of a union list.
struct UnionData
{
    enum Type { Member, Application };  // candidates and applicants count as members
    static constexpr int kUnknownDays = 999;

    Type unionType = Member;
    _GuestUserData userData;
    int atk = 0;
    int def = 0;
    int lastLoginDay = kUnknownDays;
};
UnionData createUnionData(const MasterData& master, const _GuestUserData& player,
                          UnionData::Type type = UnionData::Member);

// Whole days since a log-in, at most kUnknownDays; negative for a log-in in the future.
int daysSince(std::time_t login, std::time_t now);

// Without inherited bonuses, unlike getAtk() and getDef() of Power.h. 0 for an empty hand.
int computeWeaponAtk(const MasterData& master, const _UserWeaponData& weapon);
int computeWeaponDef(const MasterData& master, const _UserWeaponData& weapon);
// The leader with its equipment and its own skill; at least 1.
int computeMonsterAtk(const MasterData& master, const _GuestUserData& player);
int computeMonsterDef(const MasterData& master, const _GuestUserData& player);

// In the order of the sort button's presses.
enum class SortKind { Lv, Playing, Atk, Def };
// Applications stay behind the members.
void sortUnionData(std::span<UnionData> rows, SortKind kind);

// The key of the general text that says why a typed id can't be searched for; null when it can.
const char* checkSearchID(std::string_view typed, std::uint32_t ownId, const UserUnion& unions);

}  // namespace StatusUtil
