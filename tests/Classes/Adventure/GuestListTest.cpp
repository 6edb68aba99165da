#include <gtest/gtest.h>

#include "Classes/Adventure/Departure/GuestRules.h"
#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Adventure/DepartingGame.h"
#include "tests/Classes/NewMonster.h"

namespace {

constexpr const char* kSearch = "/user_friend/select_others_all.php";
constexpr const char* kRow = "cellGuestList.png";
constexpr unsigned kNormalOnly = 10111;  // no known player's leader is of normal rarity

}  // namespace

TEST(GuestListTest, RestedAlliesComeFirstAndTheAreaFilters)
{
    DepartingGame game;
    game.world.set("master/8", {0, 53}, 11, 11);  // the skill of ラグナ's leader, as a guest
    game.start();
    const UserData& user = game.user();

    const Guests all = drawGuests(user, {}, game.now());
    const auto has = [&](unsigned id) {
        return std::ranges::count(all, id, &_GuestUserData::ownId);
    };
    EXPECT_TRUE(std::ranges::is_partitioned(all, &_GuestUserData::friendFlag));
    EXPECT_FALSE(all.back().friendFlag);
    EXPECT_EQ(all.front().leader.skillId, 11u);
    EXPECT_EQ(has(20000667), 0) << "helped two hours ago";
    EXPECT_EQ(has(20000556), 0) << "hasn't logged in for days";

    const Guests undead = drawGuests(user, user.master.areas.find(1010), game.now());
    EXPECT_FALSE(undead.empty());
    for (const _GuestUserData& guest : undead) {
        EXPECT_EQ(user.master.monsters.find(guest.leader.monsterId).tribe(), 1);
    }

    const std::pair<std::time_t, const char*> logins[] = {{-5, "00分前"},
                                                          {3599, "59分前"},
                                                          {3600, "01時間前"},
                                                          {259199, "71時間前"},
                                                          {259200, "3日以上前"}};
    for (const auto& [seconds, text] : logins) {
        EXPECT_EQ(lastLoginText(seconds), text);
    }
}

TEST(GuestListTest, ALongPressShowsTheLeaderAndTheListKeepsItsPlace)
{
    for (const bool tall : {false, true}) {
        DepartingGame game({.tall = tall});
        const std::string height = tall ? "-tall" : "";
        game.toGuestList(game.kCorridor);
        game.step(30);
        game.shot("guests" + height);
        game.scrollTo("シトラス");
        game.step(60);
        const float before = game.find("シトラス").y;
        game.hold("シトラス");
        game.waitFor(place::kGuestStatus);
        game.shot("guest-status" + height);
        EXPECT_EQ(game.run().guestData.name, "シトラス");
        game.drag({160, 100}, {160, 280});
        game.step(30);
        game.shot("guest-status-end" + height);

        game.tap("returnButton.png");
        game.waitFor(place::kGuestList);
        EXPECT_NEAR(game.find("シトラス").y, before, 1);
        EXPECT_EQ(game.sees("nameFrame.png"), 0);
        game.tap("returnButton.png");
        game.waitFor(place::kDungeonSelect);
    }
}

// With more strangers than the list takes, each new list has others.
TEST(GuestListTest, ALookAtAStrangerLeavesTheListAsItIs)
{
    DepartingGame game;
    std::vector<std::string> names;
    game.world.change("others", [&](standin::Table& others) {
        standin::Row stranger = others[24];  // about as strong as the player
        for (int number = 1; number <= 40; ++number) {
            stranger[standin::other::kId] = std::to_string(30000000 + number);
            stranger[standin::other::kName] = names.emplace_back("旅人" + std::to_string(number));
            others.push_back(stranger);
        }
    });
    const auto inSight = [&] {
        std::vector<std::string> seen = names;
        std::erase_if(seen, [&](const std::string& name) { return game.sees(name) == 0; });
        return seen;
    };
    game.toGuestList(game.kCorridor);
    while (inSight().size() < 2) {
        game.drag({160, 100}, {160, 220});
    }
    game.step(60);
    const std::vector<std::string> before = inSight();

    game.hold(engine::Vec{160, 150});
    game.waitFor(place::kGuestStatus);
    game.tap("returnButton.png");
    game.waitFor(place::kGuestList);
    EXPECT_EQ(inSight(), before);
}

TEST(GuestListTest, TheServerSearchesWhenNoKnownPlayerFits)
{
    DepartingGame game;
    game.world.set("others", {0, 20000852}, standin::other::kLeader,
                   "101:5:0:0:11:0");  // an ally who has been away
    game.start();
    game.setDungeon(kNormalOnly);
    game.server.spoil(kSearch, {.cut = true, .times = 1});
    GameData::getInstance().requestScene(place::kGuestList);
    game.tap("もう一度");
    game.waitFor("どんぐり");
    game.settle();
    game.shot("guests-found");
    EXPECT_EQ(game.sees(kRow), 1);
    EXPECT_EQ(game.sent(kSearch, "lv_min") + " " + game.sent(kSearch, "lv_max") + " " +
                  game.sent(kSearch, "area_id"),
              "75 95 1011");
    game.takeFirstGuest();
    EXPECT_EQ(game.run().guestData.leader.monsterId, 101u);
    EXPECT_FALSE(game.run().guestData.friendFlag);
}

TEST(GuestListTest, AFoundLeaderThatIsNewerThanTheLaunchIsShown)
{
    DepartingGame game;
    game.start();
    addNewMonster(game, 101, 9101);
    game.world.set("others", {0, 20000852}, standin::other::kLeader, "9101:5:0:0:11:0");
    game.setDungeon(kNormalOnly);
    GameData::getInstance().requestScene(place::kGuestList);
    game.waitFor("どんぐり");
    EXPECT_TRUE(game.sees("image/character/icon/101.png"));
}

// Each entry into a dungeon loads the allies anew, but not the monsters and their skills.
TEST(GuestListTest, AnAllysLeaderThatIsNewerThanTheLaunchIsShown)
{
    DepartingGame game;
    game.start();
    addNewMonster(game, 101, 9101);
    game.world.add("master/8", {9011, 0, "おつきみ", 1, 1, "1.1", 1, 0, 0, "", 0, 9011});
    game.world.change("others", [](standin::Table& others) {
        for (standin::Row& other : others) {
            other[standin::other::kLeader] = "9101:5:0:0:9011:0";
        }
    });
    game.user().unions.select();
    game.waitUntil([&game] { return game.user().unions.checkSelect(); });
    game.setDungeon(game.kCorridor);
    game.goTo(place::kGuestList);
    EXPECT_TRUE(game.sees("image/character/icon/101.png"));
    EXPECT_TRUE(game.sees("おつきみ"));
}

TEST(GuestListTest, TheStewardComesWhenNobodyElseDoes)
{
    DepartingGame game;
    game.toGuestList(kNormalOnly);
    game.waitFor(kRow);
    game.settle();
    game.shot("guests-steward");
    game.hold(game.find(kRow));
    EXPECT_EQ(game.place(), place::kGuestList) << "the steward has no status";
    game.takeFirstGuest();
    game.shot("check-steward");
    EXPECT_TRUE(game.run().guestData.isSteward());
    EXPECT_EQ(game.run().guestData.ownId, 0u);
}
