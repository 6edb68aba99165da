#include "GameLibs/UserData/PlayerDetails.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/UserData/OtherPlayers.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// A request's tag is one of these, followed by the player's id.
constexpr const char* kWishes = "Present";
constexpr const char* kLeader = "Monster";
constexpr const char* kEquipment = "Weapon";

constexpr std::string_view kAccountDeleted = "SERVER_RETURN_CODE_DATA_NONE";

}  // namespace

void PlayerDetails::ask(const std::string& path, const std::string& kind, const Content& content,
                        std::uint32_t ownId, const std::string& fields)
{
    const std::string id = std::to_string(ownId);
    const std::string tag = kind + id;
    Exchange exchange({.path = path, .tag = tag, .reply = content, .handles = {kAccountDeleted}});
    exchange.ask("&where_own_id=" + id + fields);
    _asked.insert_or_assign(tag, std::move(exchange));
}

// A player whose account has been deleted has no details.
template <class Parse>
bool PlayerDetails::check(const std::string& kind, std::uint32_t ownId, Parse parse)
{
    const auto asked = _asked.find(kind + std::to_string(ownId));
    if (asked == _asked.end()) return true;
    const auto read = [&](const Reply& reply) {
        if (isSuccess(reply)) parse(reply);
    };
    if (!asked->second.check(read)) return false;
    _asked.erase(asked);
    return true;
}

// --- Wishes

void PlayerDetails::getPresentData(const Players& players)
{
    for (const _GuestUserData& player : players) {
        ask("/user_present/select.php", kWishes, Content::foundRecord(4), player.ownId);
    }
}

bool PlayerDetails::checkPresentData(Players& players)
{
    return std::ranges::all_of(players, [this](_GuestUserData& player) {
        return check(kWishes, player.ownId, [&](const Reply& reply) {
            engine::log("プレゼントリスト取得 ownID:%u", player.ownId);
            player.presents = readWishes(reply);
        });
    });
}

// --- Leaders

void PlayerDetails::getMonsterData(const Players& players)
{
    for (const _GuestUserData& player : players) {
        if (player.leader.monsterId != 0) continue;
        ask("/user_monster/select.php", kLeader, Content::counted(3, 11, 1), player.ownId,
            "&id=" + std::to_string(player.leaderUniqueId));
    }
}

bool PlayerDetails::checkMonsterData(Players& players)
{
    const bool hasLeaders = std::ranges::all_of(players, [this](_GuestUserData& player) {
        return check(kLeader, player.ownId, [&](const Reply& reply) { readLeader(player, reply); });
    });
    if (!hasLeaders) return false;
    std::erase_if(players, [](const _GuestUserData& p) { return p.leader.monsterId == 0; });
    return std::ranges::all_of(players,
                               [this](_GuestUserData& player) { return checkWeaponData(player); });
}

// The reply has the monster's record, and in its last field the step of the family's quest.
void PlayerDetails::readLeader(_GuestUserData& player, const Reply& reply)
{
    if (reply.number(1) == 0) return;
    player.leader = _user.monsters.readRecord(reply.list(3, "@"));
    player.monstersQuestStep = reply.number(reply.size() - 1);
    engine::log("atkWeaponID:%u defWeaponID:%u", player.leader.weaponId, player.leader.guardId);
    getWeaponData(player);
}

void PlayerDetails::getWeaponData(const _GuestUserData& player)
{
    std::vector<unsigned> equipment = {player.leader.weaponId, player.leader.guardId};
    std::erase(equipment, 0u);
    if (equipment.empty()) return;
    ask("/user_weapon/select.php", kEquipment, Content::counted(3, 10), player.ownId,
        "&ids=" + CPPMyStd::join(equipment));
}

bool PlayerDetails::checkWeaponData(_GuestUserData& player)
{
    return check(kEquipment, player.ownId, [&](const Reply& reply) {
        engine::log("モンスター武器取得 ownID:%u", player.ownId);
        readLeaderEquipment(player, reply.listed(), _user.weapons);
    });
}
