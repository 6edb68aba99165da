#include "GameLibs/GameData/Places.h"
#include "tests/app/played/RealGame.h"

// The summon in the real application, with its web page from the Java part.
class SummonPlayed : public RealGame
{
protected:
    // The start button never stands still, so it is pressed by its place.
    static std::string draw(const std::string& button)
    {
        return "tap " + button + "\nwait 召喚する！\n5 tap 160 361\nwait もう一回\n";
    }
};

TEST_F(SummonPlayed, ReadsTheOddsAndDrawsTheCollaborationTwice)
{
    play(startAt(place::kHome) + "tap footerButton3.png\n" + reach(place::kSummonMonsterCatalog) +
         "5 drag 230 361 90 361 10\nwait お菓子の国召喚\n10 pass\n"
         "tap contentsCheckButton.png\n10 pass\n" +
         shot("summon-odds") + "tap campaignMultiplyCross.png\ntap お菓子の国召喚\n" +
         draw("10回召喚") + "tap もう一回\n" + draw("10回召喚"));
    EXPECT_EQ(said("/gacha/gachaDetail.php?id=5&collabo_slot=1"), 1);
    EXPECT_EQ(record.stones(), 370 - 2 * 34);
    EXPECT_TRUE(sees("302"));
}
