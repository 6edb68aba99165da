// Popups that an error covers: the player comes back to the game, the server is busy, and Retry
// brings the popup back as it was. Each way to make a popup is played here; VELNOR_INTERRUPTIONS=1
// covers the popups of all other tests too.

#include <gtest/gtest.h>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Battle/PlayedRun.h"

namespace {

class InterruptionTest : public testing::Test
{
protected:
    void answer(std::initializer_list<const char*> buttons)
    {
        game.interruptPopups();
        for (const char* const button : buttons) {
            game.tap(button);
        }
    }

    PlayedRun game;
};

}  // namespace

TEST_F(InterruptionTest, AQuestionAndItsNotice)
{
    game.start(place::kSpecialItemBuy);
    answer({"元気のしずく", "購入する", "閉じる"});
    game.settle();
    EXPECT_EQ(game.asked("/shop/purchase.php"), 1);
}

TEST_F(InterruptionTest, ANoticeThatIsTheOnlyWayOn)
{
    game.start(place::kEditParty);
    answer({"おまかせ", "攻撃を優先する", "戻る"});
    game.waitFor(place::kEditParty);
    game.waitFor("monsterNum.png");

    game.goTo(place::kSelectEquip);
    answer({"最強装備", "決定"});
    game.settle();
    game.step(20);
    game.tap(engine::Vec{32, 260});  // skips the scene
    answer({"戻る"});
    game.settle();
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
}

TEST_F(InterruptionTest, LettersThatAreReceivedOnce)
{
    game.start(place::kMailList);
    const std::size_t letters = game.record.rows("mails").size();
    answer({"きょうのログインスタンプ", "受け取る", "閉じる"});
    game.waitFor(place::kMailList);
    EXPECT_EQ(game.sees("きょうのログインスタンプ"), 0);
    EXPECT_EQ(game.record.rows("mails").size(), letters - 1);
    answer({"mailAllButton.png", "閉じる"});
    game.settle();
    game.expectServersBooks();
}

TEST_F(InterruptionTest, ASlotsPrize)
{
    game.start(place::kMaterialSlot);
    game.waitFor("slotStart.png");
    game.step(15);
    game.tap(engine::Vec{160, 240});
    answer({"戻る"});
    game.waitFor(place::kUnionYellIndex);
}

TEST_F(InterruptionTest, PagesThatBringAPrizeOnce)
{
    game.record.set("user_data", userData::kMissions, "101");
    game.start(place::kHome);
    UserData::getInstance().land.newSpecial = 3;
    game.goTo(place::kSpecial);
    answer({"iconChangeSpecialItem.png", "決定", "次へ", "次へ", "閉じる"});
    game.settle();
    game.expectServersBooks();
}

TEST_F(InterruptionTest, ATextBox)
{
    game.record.set("user_setting", setting::kPassword, "maou");
    game.start(place::kStatusView);
    answer({"パスワード変更", "maou"});
    game.erase();  // the error that comes now ends the typing
    game.tap(game.find("決定"));
    EXPECT_EQ(game.asked("/user_setting/update.php"), 0) << "too short";
    answer({"mao"});
    game.type("s");
    answer({"決定", "戻る"});
    EXPECT_EQ(game.record.text("user_setting", setting::kPassword), "maos");
}

TEST_F(InterruptionTest, AButtonThatItsScreenPolls)
{
    game.start(place::kStatusMenu);
    game.tap(generalText("GameTitle"));
    game.waitFor(generalText("Cancel"));
    answer({generalText("GameTitle").c_str()});
    game.waitFor("t_Logo.png");
}

TEST_F(InterruptionTest, TheStoresListOfStones)
{
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
    game.record.remove("items", {standin::kKey, PlayedRun::kFeather});
    game.start();
    game.enter(1);
    game.fall();
    answer({generalText("BuyStone").c_str(), "buttonBuyStone0.png"});
    game.stepUntil(PlayedRun::State::BattleMain);
}

TEST_F(InterruptionTest, GivingUpABattle)
{
    game.start();
    game.enter(1);
    game.stepUntil(PlayedRun::State::BattleMain);
    game.interruptPopups();
    game.retire();
}
