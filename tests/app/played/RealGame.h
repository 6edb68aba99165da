#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "tests/Classes/TestBed.h"

// The application as Java starts it, headless: for what needs the Java part, a real kill or a
// process of its own. Screens are tested faster with WholeGame. Between two runs the phone keeps
// what the game has saved; TestBed has the server and its record of the player.
//
//     record.set("user_data", 3, 4999);  // gold
//     play(startAt(place::kHome) + "tap MenuMail.png\n" + reach(place::kMailList));
//     EXPECT_TRUE(sees("とどいたもの"));
class RealGame : public testing::Test, public TestBed
{
protected:
    explicit RealGame(const Start& start = {}) : TestBed(start) {}
    ~RealGame() override;

    // Lines for play(). A shot is taken only when VELNOR_SHOTS names a folder.
    static std::string startAt(Place place) { return "start\ngo " + words(place) + "\n"; }
    static std::string reach(Place place) { return "reach " + words(place) + "\n"; }
    static std::string shot(const std::string& name);

    // Starts the game, does what the player does (app/Taps.h has the lines) and ends it. The test
    // fails when the game doesn't let the player do that.
    void play(const std::string& taps);
    // The phone kills the game as soon as it has asked the server for that.
    void playUntilKilled(const std::string& path);

    // How often the last run showed that in the end: a text or a picture that isn't hidden.
    int sees(const std::string& caption) const;
    // How often the last run said that on the console.
    int said(const std::string& text) const;

private:
    int start(const std::vector<std::string>& options, const std::string& killedAt);

    std::string _tree;
    std::string _console;
};
