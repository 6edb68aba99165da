#include "GameLibs/UserData/OtherPlayers.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// Pieces of a leader, and of each of the two things it carries.
constexpr std::size_t kLeader = 8;
constexpr std::size_t kEquipment = 7;

_UserWeaponData readEquipment(const Row& record, std::size_t first)
{
    return {
        .itemId = record.id(first),
        .plus = record.number(first + 1),
        .type = record.number(first + 2),
        .attack = record.number(first + 3),
        .defence = record.number(first + 4),
        .attackBonus = record.number(first + 5),
        .defenceBonus = record.number(first + 6),
    };
}

}  // namespace

_GuestUserData readPlayer(const Row& record, std::size_t leader)
{
    const std::size_t weapon = leader + kLeader;
    const std::size_t guard = weapon + kEquipment;
    return {
        .ownId = record.id(0),
        .name = std::string(record.text(1)),
        .level = record.number(3),
        .titleId = record.id(4),
        .leaderMonsterId = record.id(leader),
        .leaderLevel = record.number(leader + 1),
        .leaderExp = record.number(leader + 2),
        .leaderPlus = record.number(leader + 3),
        .leaderSkillId = record.id(leader + 4),
        .leaderAtkWeaponId = record.id(leader + 5),
        .leaderDefWeaponId = record.id(leader + 6),
        .leaderTime = record.id(leader + 7),
        .atkWeapon = readEquipment(record, weapon),
        .defWeapon = readEquipment(record, guard),
        .monstersQuestStep = record.number(guard + kEquipment),
    };
}

void readLeaderEquipment(_GuestUserData& player, const std::vector<Row>& records,
                         const UserWeapon& weapons)
{
    for (const Row& record : records) {
        const _UserWeaponData piece = weapons.readRecord(record);
        if (piece.type == _ItemData::Weapon) player.atkWeapon = piece;
        if (piece.type == _ItemData::Guard) player.defWeapon = piece;
    }
}

std::string levelSpanFields(int level)
{
    const int range = define("OTHERS_UNION_SEARCH_LV");
    return "&lv_min=" + std::to_string(std::max(level - range, 1)) +
           "&lv_max=" + std::to_string(std::min(level + range, define("USER_CHARA_LV_MAX")));
}

std::vector<_GuestUserData> getRandGuestData(std::vector<_GuestUserData> players, std::size_t most,
                                             std::optional<std::time_t> now)
{
    if (players.size() > most) {
        for (std::size_t i = 0; i < most; ++i) {
            const int last = static_cast<int>(players.size()) - 1;
            std::swap(players[i], players[CPPMyStd::randInt(static_cast<int>(i), last)]);
        }
        players.resize(most);
    }
    if (now) {
        const int rest = define("GUEST_REMAIN_TIME");
        std::erase_if(players, [=](const _GuestUserData& player) {
            return player.guestTime + rest - *now >= 1;
        });
    }
    return players;
}
