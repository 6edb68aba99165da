#pragma once

#include "tests/GameLibs/ServerStage.h"

// A test in the running game, which knows the server's numbers.
class GameStage : public ServerStage
{
protected:
    explicit GameStage(std::string defines = "") : _defines(std::move(defines)) {}

    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines(_defines);
        above.situation.scene = 5;
        asked();
    }

private:
    const std::string _defines;
};
