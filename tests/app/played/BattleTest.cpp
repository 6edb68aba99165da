#include <random>

#include "GameLibs/GameData/Places.h"
#include "tests/app/played/RealGame.h"

// A run in the real application, from the list of events to its end, with fingers that land
// anywhere below the stage and a phone that is put away now and then. VELNOR_RUNS says how many are
// played.

namespace {

constexpr char kTapHourglass[] = "1 tap 26 410\n";  // the button never stands still

int runs()
{
    const char* const wanted = std::getenv("VELNOR_RUNS");
    return wanted ? std::atoi(wanted) : 1;
}

// The popups' buttons lie below the stage too, so that the fingers also retire, revive and give up.
std::string randomFingers(int seed)
{
    constexpr int kFrames = 12000;
    std::mt19937 random(seed);
    const auto upTo = [&](int most) { return static_cast<int>(random() % (most + 1)); };
    std::string taps;
    for (int frame = 1; frame < kFrames; frame += 3 + upTo(10)) {
        const std::string at = std::to_string(frame) + " ";
        if (upTo(149) == 0) {
            taps += at + "pause\n" + at + "resume\n";
            continue;
        }
        const int held = upTo(5) == 0 ? 1 + upTo(100) : 1;
        taps += at + "hold " + std::to_string(upTo(319)) + " " + std::to_string(60 + upTo(190)) +
                " " + std::to_string(held) + "\n";
        frame += held;
    }
    return taps;
}

class BattlePlayed : public RealGame, public testing::WithParamInterface<int>
{
protected:
    BattlePlayed() : RealGame({.seed = GetParam()}) {}
};

TEST_P(BattlePlayed, RandomFingersBringARunToItsEnd)
{
    const bool hourglass = GetParam() % 2 == 0;
    play(startAt(place::kEventAreaSelect) +
         "tap sh_extra.png\nsettle\ntap ふたりの玉座\ntap 次へ\nsettle\ntap 玉座の階段\n" +
         reach(place::kGuestList) + "settle\ntap cellGuestList.png\n" + reach(place::kStartCheck) +
         "settle\n" + (hourglass ? kTapHourglass : "") + "tap 出発する\n" + reach(place::kBattle) +
         randomFingers(GetParam()));
    EXPECT_GE(asked("/data_mining/aggregate_member_change.php"), 1);
    const std::string items = server.requests("/user_item_effect/insert.php").at(0).body;
    EXPECT_EQ(items.find("200102") != items.npos, hourglass);
}

INSTANTIATE_TEST_SUITE_P(, BattlePlayed, testing::Range(0, runs()));

}  // namespace
