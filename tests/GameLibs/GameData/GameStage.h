#pragma once

#include "tests/GameLibs/ServerStage.h"

// A test in the running game, which has loaded these numbers: "NAME@number,…".
class GameStage : public ServerStage
{
protected:
    explicit GameStage(std::string defines = "") : _defines(std::move(defines)) {}

    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines(_defines);
        asked();
        above.situation.phase = Situation::Playing;  // what fails waits for Retry
    }

private:
    const std::string _defines;
};
