#include "GameLibs/UserData/OtherPlayers.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/ToInt.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr std::size_t kNamePiece = 1;
// How many pieces of a record describe the leader, and its weapon or its guard.
constexpr std::size_t kLeaderPieces = 8;
constexpr std::size_t kEquipmentPieces = 7;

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

bool isNumberOrEmpty(std::string_view piece)
{
    return piece.find_first_not_of(" -0123456789") == std::string_view::npos;
}

}  // namespace

PlayerRow::PlayerRow(const Row& record) : Row(record)
{
    while (!isNumberOrEmpty(text(kNamePiece + 1))) {
        const auto rest = _pieces.begin() + kNamePiece + 1;
        _pieces[kNamePiece] = {_pieces[kNamePiece].data(), rest->data() + rest->size()};
        _pieces.erase(rest);
    }
}

_GuestUserData readPlayer(const Row& record, std::size_t leader)
{
    const std::size_t weapon = leader + kLeaderPieces;
    const std::size_t guard = weapon + kEquipmentPieces;
    return {
        .ownId = record.id(0),
        .name = std::string(record.text(kNamePiece)),
        .level = record.number(3),
        .titleId = record.id(4),
        .leader = {.monsterId = record.id(leader),
                   .level = record.number(leader + 1),
                   .exp = record.number(leader + 2),
                   .plus = record.number(leader + 3),
                   .skillId = record.id(leader + 4),
                   .weaponId = record.id(leader + 5),
                   .guardId = record.id(leader + 6),
                   .styleId = record.id(leader + 7)},
        .atkWeapon = readEquipment(record, weapon),
        .defWeapon = readEquipment(record, guard),
        .monstersQuestStep = record.number(guard + kEquipmentPieces),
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
    return "&lv_min=" + std::to_string(std::max(toInt(1.0 * level - range), 1)) + "&lv_max=" +
           std::to_string(std::min(toInt(1.0 * level + range), defineLimit("USER_CHARA_LV_MAX")));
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
        const int restSeconds = define("GUEST_REMAIN_TIME");
        std::erase_if(players, [=](const _GuestUserData& player) {
            return player.guestTime + restSeconds - *now >= 1;
        });
    }
    return players;
}
