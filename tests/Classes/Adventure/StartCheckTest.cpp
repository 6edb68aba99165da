#include <gtest/gtest.h>

#include "Classes/Adventure/Departure/StartRules.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Adventure/DepartingGame.h"

namespace {

constexpr const char* kOrganize = "パーティ編成";

void setRow(const _PartyData::Row& row, bool isSub)
{
    for (int i = 0; i < _PartyData::kPlaces; ++i) {
        DepartingGame::user().parties.setPartyMonsterStatus(i, row[static_cast<std::size_t>(i)],
                                                            isSub);
    }
}

std::size_t charactersOnStage()
{
    return ViewAnime::getInstance()->characters().size();
}

}  // namespace

TEST(StartCheckTest, TheFirstObstacleCounts)
{
    using enum StartVerdict::Obstacle;
    constexpr _PartyData::Row kFull{1, 2, 3, 4};
    const struct
    {
        unsigned dungeon;
        _PartyData::Row main;
        _PartyData::Row sub;
        int lesson;
        StartVerdict::Obstacle obstacle;
        bool useSubParty;
    } cases[] = {
        {DepartingGame::kCorridor, kFull, {}, 7, None, false},
        {DepartingGame::kCorridor, {1, 2, 3, kLockedSlot}, {}, 7, None, false},
        {DepartingGame::kCorridor, {1, 0, 3, 4}, {}, 7, EmptyMainSlot, false},
        {DepartingGame::kCorridor, {1, 0, 0, 0}, {}, 2, None, false},
        {DepartingGame::kThrones, kFull, {5, 6, 7, kLockedSlot}, 7, None, true},
        {DepartingGame::kThrones, kFull, {5, 6, 0, 8}, 7, EmptySubSlot, true},
        {DepartingGame::kThrones, {1, 0, 3, 4}, {5, 0, 0, 0}, 7, EmptyMainSlot, true},
        {DepartingGame::kThrones, {1, 0, 3, 4}, {0, 6, 7, 8}, 7, NoSubLeader, false},
        {10111, {1, 0, 0, 0}, {}, 2, MemberRestricted, false},
    };
    DepartingGame game;
    game.toStartCheck(game.kCorridor);
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        game.setDungeon(one.dungeon);
        game.user().tutorial.tutorialNum = one.lesson;
        setRow(one.main, false);
        setRow(one.sub, true);
        const StartVerdict verdict = checkStart(game.user(), game.now());
        EXPECT_EQ(verdict.obstacle, one.obstacle);
        EXPECT_EQ(verdict.useSubParty, one.useSubParty);
    }
}

TEST(StartCheckTest, TheBoostCountsGuestAndOnlyAFightingSubParty)
{
    DepartingGame game;
    game.start();
    setRow({1, 0, 0, kLockedSlot}, false);  // monster 105
    setRow({2, 0, 0, 0}, true);             // monster 166
    game.run().guestData.leader.monsterId = 101;
    EventAdventureData event;
    event.boosts = {{105, 1}, {166, 10}, {101, 100}};

    game.setDungeon(game.kThrones);
    EXPECT_EQ(eventBoost(game.user(), event), 101);
    event.secondRowBoosts = true;
    EXPECT_EQ(eventBoost(game.user(), event), 111);
    game.setDungeon(game.kCorridor);
    EXPECT_EQ(eventBoost(game.user(), event), 101);
}

TEST(StartCheckTest, AnotherPartyChangesPanelAndBoost)
{
    for (const bool tall : {false, true}) {
        DepartingGame game({.tall = tall});
        const std::string height = tall ? "-tall" : "";
        game.toStartCheck(10021);  // the leader of party 1 brings 2
        game.step(40);
        game.shot("check" + height);
        EXPECT_EQ(game.nearest("2", "+").y, game.find("+").y);
        game.tap("listButton.png");
        game.step(10);
        game.shot("check-list" + height);
        game.tap(game.find("partyStatusList.png", 1));
        game.step(40);
        EXPECT_EQ(game.user().parties.data().selected, 1);
        EXPECT_EQ(game.nearest("0", "+").y, game.find("+").y);
        EXPECT_EQ(game.sees("partyBg.png"), 1);

        game.tap("returnButton.png");
        game.waitFor(place::kGuestList);
        EXPECT_EQ(game.sees("eventBoostFrame.png"), 0);
    }
}

TEST(StartCheckTest, WithoutASubLeaderThePartyLeavesAlone)
{
    for (const bool tall : {false, true}) {
        DepartingGame game({.tall = tall});
        const std::string height = tall ? "-tall" : "";
        game.record.set("user_chara", chara::kParty, 2);
        game.toStartCheck(game.kThrones);
        game.step(40);
        game.shot("check-two" + height);
        game.tap("partyStatusButton.png");
        game.step(15);
        game.shot("check-status" + height);
        game.tap("閉じる");
        game.settle();

        game.tap(game.kLeave);
        game.step(15);
        game.shot("check-no-sub-leader" + height);
        game.tap(game.kLeave);
        game.skipWalk();
        game.waitForBattle();
        EXPECT_FALSE(game.run().useSubParty);
        EXPECT_FALSE(game.savedFile("26.dat"));
        EXPECT_EQ(game.nodes("battleButtonArdy.png").size(), 1u);
    }
}

TEST(StartCheckTest, EmptySlotsOfBothPartiesAreAskedAboutInTurn)
{
    DepartingGame game;
    game.record.set("parties", {0, 2}, standin::partySlot::kMain, 0);
    game.record.set("parties", {0, 2}, standin::partySlot::kSub, 0);
    game.toStartCheck(game.kThrones);
    game.tap(game.kLeave);
    game.tap("キャンセル");
    game.settle();
    EXPECT_EQ(game.user().me.actionPoints, game.record.actionPoints());

    game.tap(game.kLeave);
    game.step(15);
    game.shot("check-empty-slot");
    game.tap("次へ");
    game.step(15);
    game.shot("check-empty-sub-slot");
    game.tap(game.kLeave);
    game.skipWalk();
    game.waitForBattle();
    EXPECT_TRUE(game.savedFile("26.dat"));
    EXPECT_EQ(game.sent("/setting/setting.php", "ini_no"), "0");
}

TEST(StartCheckTest, TheDungeonAloneDecidesWhetherSubSlotsAreAskedAbout)
{
    constexpr int kTwoParties = 12;  // column of an area
    DepartingGame game;
    game.world.set("master/0", {0, 1005}, kTwoParties, 0);
    game.toStartCheck(game.kThrones);
    setRow({1, 0, 3, 4}, false);
    setRow({5, 0, 0, 0}, true);
    game.tap(game.kLeave);
    game.tap("次へ");
    game.tap(game.kLeave);
    game.skipWalk();
    EXPECT_FALSE(game.run().useSubParty);
}

TEST(StartCheckTest, TheLandsPartyScreensLeadBack)
{
    DepartingGame game;
    game.toStartCheck(game.kThrones);
    const auto comeBack = [&] {
        while (game.place() != place::kStartCheck) {
            game.tap("returnButton.png");
            game.settle();
        }
        EXPECT_EQ(charactersOnStage(), 6u) << "hero, four members and guest";
        EXPECT_FALSE(game.run().partyChange);
    };
    const engine::Vec subLeader = game.find("partySubPartyRibbon.png") + engine::Vec{-8, -35};

    game.tap(subLeader);
    game.waitFor(place::kSelectParty);
    EXPECT_TRUE(game.user().land.partySecondRow);
    comeBack();
    game.hold(subLeader);
    game.waitFor(place::kMonsterDetail);
    EXPECT_EQ(game.user().land.selectedUniqueId, 5u);
    comeBack();
}

TEST(StartCheckTest, RefusedMembersAreShownAndCanBeExchanged)
{
    DepartingGame game;
    game.world.set("master/0", {0, 1005}, 11, 99);  // the least level
    game.toGuestList(game.kThrones);
    game.waitFor("cellGuestList.png");
    game.settle();
    game.takeFirstGuest();
    game.tap(game.kLeave);
    game.step(15);
    game.shot("check-restricted");
    EXPECT_TRUE(game.sees("ほか 4 体")) << game.texts();
    game.tap(kOrganize);
    game.waitFor(place::kEditParty);
    game.tap("returnButton.png");
    game.waitFor(place::kStartCheck);
    EXPECT_EQ(game.asked(game.kEntry), 0);
}

TEST(StartCheckTest, AQuestWantsOneOfItsMonsters)
{
    for (const std::string wanted : {"221_222", "221_222_223_224_225_229",
                                     "101_102_103_121_122_123_141_142_143_161_162_163_221"}) {
        DepartingGame game;
        game.world.set("master/15", {0, 10}, 5, wanted);
        game.toStartCheckOfQuest(221, "つめとぎの庭");
        game.tap(game.kLeave);
        game.step(15);
        game.shot("check-quest-" + std::to_string(wanted.size()));
        EXPECT_EQ(game.sees("popupBg2.png"), wanted.size() > 7 ? 1 : 0);
        game.tap("戻る");
        game.settle();
        EXPECT_EQ(game.place(), place::kStartCheck);
    }
}

TEST(StartCheckTest, AnAreaWhoseTimeIsUpSendsThePlayerBack)
{
    DepartingGame game;
    game.record.add("effects", {0, 1, "key", "{ITEM_EFFECT_TYPE_AREA_OPEN}", 1004, "{now+10m}"});
    game.toStartCheck(10041);
    game.skipTime(660);
    game.tap(game.kLeave);
    game.step(15);
    game.shot("check-time-up");
    game.tap("戻る");
    game.waitFor(place::kDungeonSelect);
    EXPECT_EQ(game.asked(game.kEntry), 0);
}

TEST(StartCheckTest, AMemberWhomTheOperatorHasTakenBackLeavesAGap)
{
    DepartingGame game;
    game.record.remove("monsters", {1, 1});  // the leader
    game.record.remove("monsters", {1, 5});  // the second party's
    game.toStartCheck(game.kCorridor);
    for (const char* const party : {"1", "2"}) {
        game.tap("listButton.png");
        game.tap(party);
        game.tap(game.kLeave);
        game.waitUntil([&game] { return game.reads("空きがあります"); });
        game.tap("キャンセル");
    }
}

TEST(StartCheckTest, ADoubleTapOnAGuestDoesntDepart)
{
    DepartingGame game;
    game.toStartCheck(game.kCorridor);
    const engine::Vec leave = game.find(game.kLeave);
    game.tap("returnButton.png");
    game.waitFor(place::kGuestList);
    game.step(10);
    game.doubleTap(leave);
    EXPECT_EQ(game.place(), place::kStartCheck);
    EXPECT_TRUE(game.sees("returnButton.png"));
}
