#pragma once

#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/ServerStage.h"

// A test in the running game, with these defines loaded: "NAME@number,…".
class GameStage : public ServerStage
{
protected:
    explicit GameStage(std::string defines = "") : _defines(std::move(defines)) {}

    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines(_defines);
        asked();
        above.situation.phase = Situation::Playing;  // a failed request waits for Retry
    }
    void TearDown() override
    {
        forgetGame();
        ServerStage::TearDown();
    }

private:
    const std::string _defines;
};
