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
    }
    void TearDown() override
    {
        GameData::delInstance();
        ServerStage::TearDown();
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
