#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "tests/Classes/Adventure/AdventureGame.h"

// The lists of continents, areas and event areas, and their host's redirects.

namespace {

constexpr unsigned kKey = 200301;  // opens area 1004
constexpr char kOpenScript[] = "/user_adventure_result/use_open_item.php";

}  // namespace

TEST(AreaListsTest, TheGuestRewardIsPaidOnceEvenAfterACutLineAndAFullBoxFollowsIt)
{
    AdventureGame game;
    game.record.set("user_data", userData::kGuestReward, 800);
    game.record.set("user_chara", chara::kMonsterBox, 1);
    const long gold = game.record.gold();
    game.start(place::kContinentSelect);
    game.server.spoil("/user_data/update.php", {.status = 500});
    game.tap("閉じる");
    game.waitFor("もう一度");
    game.server.heal("/user_data/update.php");
    game.tap("もう一度");
    game.waitFor("BOXを広げる");
    EXPECT_EQ(game.user().me.gold, gold + 800);
    EXPECT_EQ(game.record.gold(), gold + 800);
    EXPECT_EQ(game.record.number("user_data", userData::kGuestReward), 0);

    game.tap("売る");
    game.waitFor(place::kSellMonster);
}

TEST(AreaListsTest, AGuestRewardThatHasGrownMeanwhileIsPaidWhole)
{
    AdventureGame game;
    game.record.set("user_data", userData::kGuestReward, 800);
    const long gold = game.record.gold();
    game.start();
    game.record.set("user_data", userData::kGuestReward, 2300);
    game.goTo(place::kContinentSelect);
    game.tap("閉じる");
    game.settle();
    EXPECT_EQ(game.record.gold(), gold + 2300);
    EXPECT_EQ(game.user().me.gold, gold + 2300);
}

TEST(AreaListsTest, TheGuestRewardFillsTheGoldToItsLimit)
{
    constexpr int kMost = 2147483647;
    AdventureGame game;
    game.world.set("define", "USER_DATA_GAME_MONEY_MAX", kMost);
    game.record.set("user_data", userData::kGold, kMost - 100);
    game.record.set("user_data", userData::kGuestReward, 800);
    game.start(place::kContinentSelect);
    game.tap("閉じる");
    game.settle();
    EXPECT_EQ(game.user().me.gold, kMost);
    EXPECT_EQ(game.record.gold(), kMost);
}

TEST(AreaListsTest, ANewAreaIsAnnouncedOnceAndBeforeTheGuestReward)
{
    AdventureGame game;
    game.start(place::kContinentSelect);
    game.user().adventure.adventureData.areaFinalClearFlag = true;
    game.user().me.guestReward = 70;
    game.choose("草の海");
    EXPECT_TRUE(game.reads("新しいエリア"));
    game.tap("閉じる");
    game.waitFor("70");
    EXPECT_FALSE(game.user().adventure.adventureData.areaFinalClearFlag);
}

TEST(AreaListsTest, TheFirstLessonBringsItsGoldOnce)
{
    AdventureGame game({.player = "new"});
    game.record.set("user_data", userData::kTutorialStep, 1);
    game.saveFile("6.dat", std::string(8, '\0'));
    game.saveFile("name.txt", "ノワール");
    const long gold = game.record.gold();
    game.start(place::kContinentSelect);
    for (const char* button : {"skipButton.png", "次へ", "閉じる", "次へ"}) {
        game.tap(button);
    }
    game.waitUntil([&] { return game.sees("大陸をえらぶ") > 0; });
    EXPECT_EQ(game.user().me.gold, gold + 3000);
    EXPECT_EQ(game.record.gold(), gold + 3000);
    EXPECT_FALSE(game.sees("sh_event.png"));
    game.tap(game.find("はじまりの大地"));  // before the curtain opens again
    game.waitFor(place::kAreaSelect);
    game.waitUntil([] { return ViewAnime::getInstance()->curtain() == Curtain::Open; });

    game.start(place::kContinentSelect);
    EXPECT_FALSE(game.sees("skipButton.png"));
    EXPECT_EQ(game.record.gold(), gold + 3000);
}

TEST(AreaListsTest, AChapterOpensAtTheFirstChoiceOfItsArea)
{
    AdventureGame game;
    game.start(place::kContinentSelect);
    game.choose("草の海");
    game.tap("かざぐるまの村");
    EXPECT_EQ(game.place(), place::kOpening2);
    EXPECT_TRUE(game.savedFile("10.dat"));

    game.startAtArea("草の海", "かざぐるまの村");
    EXPECT_EQ(game.place(), place::kDungeonSelect);
}

TEST(AreaListsTest, AKeyOpensItsAreaForAnHour)
{
    AdventureGame game;
    game.start(place::kContinentSelect);
    game.tap("sh_extra.png");
    game.tap("黄金の蔵");
    game.tap("キャンセル");
    EXPECT_EQ(game.asked(kOpenScript), 0);

    game.tap("黄金の蔵");
    game.tap("使う");
    game.waitFor("金貨の小部屋");
    EXPECT_EQ(game.user().items.getItemNum(kKey), 1);
    EXPECT_EQ(game.record.items(kKey), 1);

    game.goBack();
    game.skipTime(20 * 60);
    game.waitFor("39");
    game.skipTime(40 * 60);
    game.waitUntilGone("cellBg10.png");
    game.tap("黄金の蔵");
    game.tap("使う");
    game.waitFor("金貨の小部屋");
    game.settle();
    EXPECT_EQ(game.place(), place::kDungeonSelect);
    EXPECT_EQ(game.record.items(kKey), 0);
}

TEST(AreaListsTest, EachOfSeveralCostsHasItsLineAndIsPaid)
{
    for (const bool tall : {false, true}) {
        AdventureGame game({.tall = tall});
        const std::string size = tall ? "-tall" : "";
        game.record.set("items", {standin::kKey, 1601}, 2, 19);
        game.start(place::kEventAreaSelect);
        game.tap("sh_extra.png");
        game.choose("湯けむり横丁");
        game.step(10);
        game.shot("area-costs-short" + size);
        EXPECT_TRUE(game.reads("19 / 20\n") && game.reads("\n青い火の粉")) << game.texts();
        game.tap("閉じる");

        game.user().items.setItemData(1601, 10);
        game.record.set("items", {standin::kKey, 1601}, 2, 29);
        const long gold = game.record.gold();
        game.tap("湯けむり横丁");
        game.step(10);
        game.shot("area-costs" + size);
        EXPECT_TRUE(game.reads("72時間"));
        game.tap("使う");
        game.waitFor("のぼせ坂");
        EXPECT_EQ(game.record.items(1601), 9);
        EXPECT_EQ(game.user().items.getItemNum(1601), 9);
        EXPECT_EQ(game.user().me.gold, gold - 3000);
    }
}

TEST(AreaListsTest, AnAreaCanCostStones)
{
    AdventureGame game;
    constexpr std::size_t kCostColumn = 15;
    game.world.set("master/00-areas", {0, 1014}, kCostColumn,
                   "{USER_MAIL_DISTRIBUTION_TYPE_REAL_MONEY}:2:0");
    game.start(place::kEventAreaSelect);
    game.tap("sh_extra.png");
    game.choose("湯けむり横丁");
    EXPECT_TRUE(game.reads("魔王石　370 / 2")) << game.texts();
    game.server.spoil(kOpenScript, {.cut = true, .times = 1});
    game.tap("使う");
    game.tap("もう一度");
    game.waitFor("のぼせ坂");
    EXPECT_EQ(game.user().me.stones(), 368);
    EXPECT_EQ(game.record.stones(), 368);
}

TEST(AreaListsTest, AnAreaThatCostsGoldForEachRunNeedsAllOfIt)
{
    AdventureGame game;
    game.record.set("user_data", userData::kGold, 4999);
    game.world.set("master/0", {0, 1005}, 8, 9);  // entries a day
    game.record.add("entries", {1005, 2, "2015-08-01"});
    game.start(place::kEventAreaSelect);
    game.tap("sh_extra.png");
    game.scrollTo("ふたりの玉座");
    EXPECT_TRUE(game.sees("7")) << "of 9 entries, 2 are used";
    game.choose("ふたりの玉座");
    EXPECT_TRUE(game.reads("4999 / 5000"));
    game.tap("閉じる");

    game.user().me.gold = 5000;
    game.tap("ふたりの玉座");
    game.tap("次へ");
    game.waitFor("玉座の階段");
    EXPECT_EQ(game.asked(kOpenScript), 0);

    // As after a run that has taken the gold.
    game.user().me.gold = 4999;
    game.goTo(place::kHome);
    GameData::getInstance().requestScene(place::kDungeonSelect);
    game.waitFor(place::kEventAreaSelect);
}

TEST(AreaListsTest, EventsThatCannotBePlayedAreNotListed)
{
    AdventureGame game({.clock = "2015-08-01 14:00:00"});  // between the market's hours
    game.record.set("series", {standin::kKey, 1001}, standin::series::kClears, "1:2_2:2");
    game.record.add("series", {0, 1008, "1:2", "1:2"});
    game.start(place::kEventAreaSelect);
    EXPECT_FALSE(game.sees("収穫祭"));
    EXPECT_FALSE(game.sees("影の市場"));

    game.choose("終わらない稽古");
    EXPECT_TRUE(game.sees("夜の立ち合い"));
    EXPECT_TRUE(game.sees("clear.png"));
}

TEST(AreaListsTest, AListKeepsItsPlaceForTheNextVisit)
{
    AdventureGame game;
    game.startAtEvent("めぐる庭");
    game.goBack();
    EXPECT_TRUE(game.sees("めぐる庭"));
    EXPECT_FALSE(game.sees("収穫祭"));
}

TEST(AreaListsTest, AnEventThatHasBegunSinceTheLastVisitHidesNoOther)
{
    AdventureGame game({.clock = "2015-08-01 14:00:00"});
    game.start(place::kEventAreaSelect);
    EXPECT_TRUE(game.sees("収穫祭"));
    EXPECT_FALSE(game.sees("影の市場"));
    game.goTo(place::kHome);
    game.skipTime(5 * 3600 + 600);  // the market opens at 19:00
    game.goTo(place::kEventAreaSelect);
    EXPECT_TRUE(game.sees("影の市場"));
    EXPECT_TRUE(game.sees("収穫祭")) << game.texts();
}

TEST(AreaListsTest, EventsBeginAndEndDuringPlayWithoutAskingTheServer)
{
    constexpr const char* kNext = "月見の宴";
    constexpr const char* kLast = "収穫祭";
    AdventureGame game;
    game.world.set("events/current", {0, 1006}, 1, "{now+1h}");
    game.world.set("events/current", {0, 1001}, 2, "{now+1h}");
    game.record.clear("event_dungeons");  // none has been open yet
    game.start(place::kEventAreaSelect);
    EXPECT_FALSE(game.sees(kNext));
    EXPECT_TRUE(game.sees(kLast));
    game.goTo(place::kHome);
    game.skipTime(3601);
    const std::size_t asked = game.server.requests().size();
    game.goTo(place::kEventAreaSelect);
    EXPECT_FALSE(game.sees(kLast));
    game.choose(kNext);
    game.scrollTo("new.png");
    EXPECT_EQ(game.server.requests().size(), asked);
}

TEST(AreaListsTest, EventsAndExtraAreasKeepTheirOwnPlaces)
{
    AdventureGame game;
    game.start(place::kEventAreaSelect);
    game.scrollTo("めぐる庭");
    game.tap("sh_extra.png");
    game.choose("骨たちの夜会");
    game.goBack();
    EXPECT_TRUE(game.sees("黄金の蔵"));  // the first one

    game.goTo(place::kHome);
    game.tap("sh_event.png");
    game.waitFor(place::kEventAreaSelect);
    EXPECT_TRUE(game.sees("めぐる庭"));
}

TEST(AreaListsTest, ARestrictionRefusesMembersInTheOrderOfTheirSlots)
{
    AdventureGame game;
    game.start(place::kContinentSelect);
    game.user().adventure.adventureData.guestData = {.ownId = 7,
                                                     .leader = {.monsterId = 141, .level = 9}};
    // The party: 105, 166, 265 and 185; its second row: 104, 164, 284 and 224.
    const struct
    {
        const char* kind;
        int value;
        bool withSubParty;
        std::vector<unsigned> refused;
    } cases[] = {
        {"CHARA_TYPE", 2, false, {105, 265, 185}}, {"RARITY", 5, true, {104, 164, 284, 224, 141}},
        {"LEVEL", 60, false, {265, 141}},          {"MEMBER_NUM", 2, false, {265, 185}},
        {"MEMBER_NUM", 5, true, {284, 185, 224}},  {"RARITY", 0, false, {}},
    };
    for (const auto& [kind, value, withSubParty, expected] : cases) {
        const _AreaData area{.restrictionKind = define(std::string("MEMBER_RESTRICT_TYPE_") + kind),
                             .restriction = value};
        std::vector<unsigned> refused;
        for (const RestrictData& member : checkMemberRestrict(game.user(), area, withSubParty)) {
            refused.push_back(member.monsterId);
        }
        EXPECT_EQ(refused, expected) << kind << " " << value;
    }
}

TEST(AreaListsTest, APanelMissionAndAStampComeBeforeTheNextList)
{
    AdventureGame game;
    game.start(place::kContinentSelect);
    GameData::getInstance().panelMissionAchieved = true;
    game.tap("草の海");
    game.waitFor(place::kPanelMission);

    game.start(place::kContinentSelect);
    game.user().me.loginStamp = 1;
    game.tap("草の海");
    game.waitFor(place::kStamp);
}

TEST(AreaListsTest, TheMinutesOfAnOpenAreaComeWithItsLastHour)
{
    AdventureGame game;
    game.world.clear("events/current");
    game.world.add("events/current", {1003, "{now-1d}", "{now+1d}", "1_{now-1h}_{now+2h}", 1, 0});
    game.start(place::kEventAreaSelect);
    EXPECT_FALSE(game.sees("guerrillaLimitTime.png"));
    game.skipTime(3600 + 60);
    game.step();
    EXPECT_TRUE(game.sees("guerrillaLimitTime.png"));
}
