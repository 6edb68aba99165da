#include <gtest/gtest.h>

#include "Classes/Land/Directions.h"
#include "Classes/Land/OrganizeRules.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "tests/Classes/Land/ListGame.h"

namespace {

bool isFooterOn()
{
    return !GameData::getInstance().isFooterLocked();
}

void lockFourthSlots(ListGame& game)
{
    for (const std::size_t column : {1, 2}) {
        game.record.set("parties", {0, 4}, column, -1);
    }
}

}  // namespace

TEST(PartyTest, SlotsAreFilledAndEmptiedByHand)
{
    ListGame game;
    lockFourthSlots(game);
    game.record.set("quests", {0, 101}, standin::quest::kIsFinished, 1);  // the favourite leader's
    game.start(place::kEditParty);
    game.tap(game.partySlot(3));
    game.hold(game.partySlot(3, true));
    game.shot("party-locked");
    ASSERT_EQ(game.place(), place::kEditParty);

    game.tap(game.partySlot(0));
    EXPECT_EQ(game.sees("removeMonsterButton.png"), 0);  // a party needs its leader
    EXPECT_TRUE(game.nodes("monstersQuestCompSine.png").at(0)->hasActions()) << "uncovers the lock";
    game.tap(game.slot(3));  // stands in the sub row
    EXPECT_EQ(game.sees("決定"), 0);
    game.hold(game.slot(8));
    game.back();
    game.tap(game.slot(8));  // monster 9, of the second party
    game.tap("決定");
    game.waitFor(place::kEditParty);
    game.step(10);
    EXPECT_EQ(game.member(1), 9);
    EXPECT_EQ(game.record.number("user_chara", chara::kLeader), 9);

    game.tap(game.partySlot(0, true));
    game.tap("removeMonsterButton.png");
    game.waitFor(place::kEditParty);
    EXPECT_EQ(game.member(1, true), 0);
    EXPECT_EQ(game.record.number("user_chara", chara::kLeader), 9);

    game.hold(game.partySlot(1));
    EXPECT_EQ(game.user().land.selectedUniqueId, 2u);
    game.back();
    EXPECT_EQ(game.place(), place::kEditParty);
    game.expectSameAfterRestart();
}

TEST(PartyTest, ThePartyIsSwitchedByTheListOrTheNumber)
{
    ListGame game;
    game.start(place::kEditParty);
    game.tap("listButton.png");
    game.pick("5");
    game.settle();
    EXPECT_TRUE(isFooterOn());
    EXPECT_EQ(game.record.number("user_chara", chara::kParty), 4);
    EXPECT_EQ(game.record.number("user_chara", chara::kLeader), 0);
    game.tap("5/5");
    game.settle();
    EXPECT_EQ(game.sees("1/5"), 1);
    EXPECT_EQ(game.record.number("user_chara", chara::kLeader), 1);
}

TEST(PartyTest, OnlyAVisitFromThePartyCheckReturnsThere)
{
    ListGame game;
    game.start();
    bool& partyChange = game.user().adventure.adventureData.partyChange;
    partyChange = true;
    game.goTo(place::kEditParty);
    game.goTo(place::kHome);
    game.goTo(place::kEditParty);
    game.back();
    EXPECT_EQ(game.place(), place::kMonsterMenu);

    game.goTo(place::kHome);
    partyChange = true;
    game.goTo(place::kEditParty);
    game.hold(game.partySlot(1));
    game.tapWeapon();
    game.back();
    game.back();
    EXPECT_EQ(GameData::getInstance().requested, place::kStartCheck);
}

TEST(PartyTest, AutomaticOrganisationReachesTheServerThroughARefusal)
{
    ListGame game;
    lockFourthSlots(game);
    game.record.set("user_chara", chara::kLeader, 3);  // not the strongest
    game.server.spoil("/user_monster/remove_all_equipment.php",
                      {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    game.start(place::kEditParty);
    const auto strongest = computeStrongestParty(game.user(), OrganizeMode::Attack);
    game.tap("おまかせ");
    game.tap("攻撃を優先する");
    game.tap("もう一度");
    game.waitUntil([&game] {
        EXPECT_FALSE(isFooterOn());
        return game.reads("完了しました");
    });
    game.tap("戻る");
    game.waitFor(place::kEditParty);
    EXPECT_TRUE(isFooterOn());
    game.waitFor("monsterNum.png");

    for (std::size_t i = 0; i < 6; ++i) {
        EXPECT_EQ(game.member(static_cast<int>(i % 3) + 1, i >= 3), strongest[i]) << i;
        EXPECT_NE(game.monster(strongest[i], ListGame::kGuard), 0) << i;
    }
    EXPECT_EQ(game.member(4), -1);
    EXPECT_EQ(game.member(4, true), -1);
    EXPECT_EQ(game.record.number("user_chara", chara::kLeader), strongest[0]);
    EXPECT_EQ(game.monster(strongest[0], ListGame::kWeapon), 2);
    EXPECT_EQ(game.monster(14, ListGame::kWeapon), 0);
    game.expectSameAfterRestart();
}

TEST(PartyTest, EveryMarchEndsWithAnyNumberOfMembersOrWhenSkipped)
{
    ListGame game;
    game.start(place::kHaveItemType);  // its stage is empty
    ViewAnime& stage = *ViewAnime::getInstance();
    for (int members = 4; members >= 0; --members) {
        if (members < 4) game.user().parties.setPartyMonsterStatus(members, 0);
        for (const int pattern : {0, 1, 2}) {
            for (const bool skips : {false, true}) {
                SCOPED_TRACE(testing::Message() << members << " members, pattern " << pattern);
                stage.removeCharacter(kEverybody);
                const auto march = BaseDirection::create(stage, pattern);
                if (skips) march->skip();
                game.waitUntil([&march] { return march->proc(), march->checkEnded(); },
                               skips ? 1 : 300);
                for (const Character* const walker : stage.characters()) {
                    EXPECT_LE(std::abs(walker->position().x), 160);
                }
            }
        }
    }
}

TEST(PartyTest, StrongestEquipmentStopsAtAGapAndItsSceneCanBeSkipped)
{
    ListGame game;
    game.record.set("parties", {0, 2}, standin::partySlot::kMain, 0);
    game.start(place::kSelectEquip);
    game.tap("最強装備");
    game.tap("決定");
    game.settle();
    game.step(20);
    EXPECT_FALSE(isFooterOn());
    game.tap(engine::Vec{32, 260});  // on a monster
    EXPECT_TRUE(game.reads("変更しました"));
    game.tap("戻る");
    game.step(10);
    EXPECT_TRUE(isFooterOn());
    EXPECT_EQ(game.monster(1, ListGame::kWeapon), 2);
    EXPECT_EQ(game.monster(3, ListGame::kWeapon), 0);
    EXPECT_EQ(game.monster(5, ListGame::kWeapon), 3);
    game.tap(game.slot(0));
    EXPECT_EQ(game.place(), place::kMonsterDetail);
    game.expectSameAfterRestart();
}

TEST(PartyTest, ASecondFingerOpensNoQuestionOverTheNextScreen)
{
    ListGame game;
    game.start(place::kEditParty);
    const engine::Vec fingers[] = {game.partySlot(1), game.find("おまかせ")};
    for (const int finger : {0, 1}) {
        engine::director().fingerDown(finger, fingers[finger]);
    }
    game.step();
    for (const int finger : {0, 1}) {
        engine::director().fingerUp(finger, fingers[finger]);
    }
    game.waitFor(place::kSelectParty);
    EXPECT_TRUE(CommonPopUp::getInstance().isClosed());
}
