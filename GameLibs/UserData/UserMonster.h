#pragma once

#include <map>

#include "GameLibs/UserData/UserMonsterData.h"
#include "GameLibs/UserData/UserTable.h"

// The monsters that the player owns.
class UserMonster : public UserTable
{
public:
    explicit UserMonster(UserData& user)
        : UserTable(user, {.path = "/user_monster/select.php", .tag = "UserMonsterSelect"})
    {
    }

    // By unique id; an empty record for one that the player doesn't own.
    const _UserMonsterData& find(unsigned uniqueId) const { return valueAt(_monsters, uniqueId); }
    const std::map<unsigned, _UserMonsterData>& records() const { return _monsters; }

private:
    void read(const Reply& reply) override;

    std::map<unsigned, _UserMonsterData> _monsters;
};
