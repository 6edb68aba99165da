#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/GameLibs/GameData/GameStage.h"

// A test of the player's tables.
class UserStage : public GameStage
{
protected:
    using GameStage::GameStage;

    // The player has one party, with a second row.
    void selectParty(const _PartyData::Row& row, const _PartyData::Row& second = {})
    {
        std::string parties = "1,20,,0";
        for (const _PartyData::Row& places : {row, second}) {
            for (std::size_t i = 0; i < 20; ++i) {
                parties += ",0@0@" + std::to_string(i < places.size() ? places[i] : 0);
            }
            parties += ",20";
        }
        setReply("/user_party/select.php", parties);
        load(user.parties);
    }
    void load(ServerTable& table)
    {
        table.select();
        ASSERT_TRUE(stepUntil([&table] { return table.checkSelect(); }));
    }
    // The fields of the requests since the last call, by path, without the player's id.
    std::map<std::string, std::vector<std::string>> told()
    {
        waitForReplies();
        std::map<std::string, std::vector<std::string>> bodies;
        for (const Asked& request : asked()) {
            const std::size_t fields = request.body.find("os_type=2") + 9;
            bodies[request.path].push_back(request.body.substr(fields));
        }
        return bodies;
    }
    std::vector<std::string> told(const std::string& path) { return told()[path]; }

    MasterData master;
    UserData user{master};
};
