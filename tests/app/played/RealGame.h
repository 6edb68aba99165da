#pragma once

#include <gtest/gtest.h>

#include <csignal>
#include <source_location>
#include <string>
#include <vector>

#include "tests/Classes/TestBed.h"

// The application as Java starts it, headless: for tests that need the Java part, a real kill or a
// process of its own. Screens are tested faster with WholeGame. Between two runs the phone keeps
// the game's files; TestBed has the server and its record of the player.
//
//     record.set("user_data", userData::kGold, 4999);
//     play(startAt(place::kHome) + "tap MenuMail.png\n" + reach(place::kMailList));
//     EXPECT_TRUE(sees("4,999"));
class RealGame : public testing::Test, public TestBed
{
protected:
    explicit RealGame(const Start& start = {}) : TestBed(start) {}
    ~RealGame() override;

    // Lines for play(). A shot is taken only when VELNOR_SHOTS names a folder.
    static std::string startAt(Place place) { return "start\ngo " + words(place) + "\n"; }
    static std::string reach(Place place) { return "reach " + words(place) + "\n"; }
    static std::string shot(const std::string& name);

    // Starts the game, plays the taps (app/Taps.h explains the lines) and ends the game. The test
    // fails when a line waits in vain.
    void play(const std::string& taps,
              std::source_location caller = std::source_location::current());
    // Starts the game, and kills it as soon as it has requested `path`. SIGTERM lets it end.
    void playUntilKilled(const std::string& path, int signal = SIGKILL);

    // How many visible texts or pictures had this caption at the end of the last run.
    int sees(const std::string& caption) const;
    // How often the last run printed the text.
    int said(const std::string& text) const;

private:
    int start(const std::vector<std::string>& options, const std::string& killedAt = "",
              int signal = SIGKILL);

    std::string _tree;
    std::string _console;
};
