#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/GameLibs/ServerStage.h"

// A test of what the player owns, with a server that knows these numbers: "NAME@number,…".
class UserStage : public ServerStage
{
protected:
    explicit UserStage(std::string defines = "") : _defines(std::move(defines)) {}

    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines(_defines);
        asked();
        above.situation.scene = 5;  // in the game, what fails waits for Retry
    }
    void TearDown() override
    {
        GameData::delInstance();
        ServerStage::TearDown();
    }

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
        answer("/user_party/select.php", parties);
        load(user.parties);
    }
    void load(ServerTable& table)
    {
        table.select();
        ASSERT_TRUE(stepUntil([&table] { return table.checkSelect(); }));
    }
    // What the game has told the server since the last look, by path, without who it is.
    std::map<std::string, std::vector<std::string>> told()
    {
        waitForAnswers();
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

private:
    const std::string _defines;
};
