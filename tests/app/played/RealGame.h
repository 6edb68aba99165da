#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <vector>

#include "standin/server/Server.h"

// The application as Java starts it, headless, on a phone of its own. Between two runs the phone
// keeps what the game has saved. The server goes wrong as a test wants, see Server::spoil().
//
//     play("tap t_TouchStart.png\nwait footerBg.png");
//     EXPECT_TRUE(sees("冒険"));
class RealGame : public testing::Test
{
protected:
    RealGame();
    ~RealGame() override;

    // Starts the game, does what the player does (app/Taps.h has the lines) and ends it. The test
    // fails when the game doesn't let the player do that.
    void play(const std::string& taps);
    // The phone kills the game as soon as it has asked the server for that.
    void playUntilKilled(const std::string& path);

    // How often the last run showed that in the end: a text or a picture that isn't hidden.
    int sees(const std::string& caption) const;
    // How often the last run said that on the console.
    int said(const std::string& text) const;
    // How often the server was asked for that, in all runs.
    int asked(const std::string& path) const;

    standin::Server server;
    const std::filesystem::path phone;  // its folder

private:
    int start(const std::vector<std::string>& options, const std::string& killedAt);

    std::string _tree;
    std::string _console;
};
