#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/UserData/GuestUserData.h"

class UserData;

// What lists of other players leave out. It is asked for player by player; each check is made once
// a frame, and true when the whole list is complete.
class PlayerDetails
{
public:
    explicit PlayerDetails(const UserData& user) : _user(user) {}

    using Players = std::vector<_GuestUserData>;

    // The presents that they wish for.
    void getPresentData(const Players& players);
    bool checkPresentData(Players& players);

    // Their leading monsters, where the list didn't know them, and what these carry. Who has no
    // such monster any more leaves the list.
    void getMonsterData(const Players& players);
    bool checkMonsterData(Players& players);

private:
    void ask(const std::string& path, const std::string& kind, std::uint32_t ownId,
             const std::string& fields = {});
    template <class Parse>
    bool check(const std::string& kind, std::uint32_t ownId, Parse parse);
    void readLeader(_GuestUserData& player, const Reply& reply);
    void readEquipment(_GuestUserData& player, const Reply& reply) const;

    const UserData& _user;
    std::map<std::string, Exchange> _asked;  // and not answered yet, by tag
};
