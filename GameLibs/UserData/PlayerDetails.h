#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/UserData/Records/GuestUserData.h"

class UserData;

// The details that lists of other players leave out, requested player by player. Poll each check
// once a frame: true when the whole list is complete.
class PlayerDetails
{
public:
    explicit PlayerDetails(const UserData& user) : _user(user) {}

    using Players = std::vector<_GuestUserData>;

    // Requests the presents that the players wish for.
    void getPresentData(const Players& players);
    bool checkPresentData(Players& players);

    // Requests the players' leading monsters, where the list lacks them, and their equipment. A
    // player who no longer owns that monster is removed from the list.
    void getMonsterData(const Players& players);
    bool checkMonsterData(Players& players);

private:
    void ask(const std::string& path, const std::string& kind, const Content& content,
             std::uint32_t ownId, const std::string& fields = {});
    template <class Parse>
    bool check(const std::string& kind, std::uint32_t ownId, Parse parse);
    void readLeader(_GuestUserData& player, const Reply& reply);
    void getWeaponData(const _GuestUserData& player);
    bool checkWeaponData(_GuestUserData& player);

    const UserData& _user;
    std::map<std::string, Exchange> _asked;  // requests awaiting a reply, by tag
};
