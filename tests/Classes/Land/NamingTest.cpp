#include <gtest/gtest.h>

#include "Classes/Land/NameRules.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Land/ListGame.h"

namespace {

void enterName(WholeGame& game, const std::string& name)
{
    game.tap("inputAreaName.png");
    game.erase(12);
    game.type(name);
    game.tap("決定");
}

}  // namespace

TEST(NamingTest, TheFormNamesItsFirstError)
{
    const struct
    {
        const char* name;
        std::optional<std::string_view> password;
        std::string_view error;
    } forms[] = {
        {"あいうえおか", "aZ09", ""},
        {"abcdef", "12345678", ""},
        {"あいうえおかき", "", "OverWordCount"},
        {"", "a-", "NotInput"},
        {"a", "", "NotInput"},
        {"a", "a-c", "PassOver"},
        {"a", "123456789", "PassOver"},
        {"a", "ab d", "PassInappropriate"},
        {"a", "あい", "PassInappropriate"},
        {"a", std::nullopt, ""},
    };
    for (const auto& [name, password, error] : forms) {
        EXPECT_EQ(findInputError(name, password), error) << name << " " << password.value_or("-");
    }
}

TEST(NamingTest, ANewPlayerIsNamedSkipsTheTutorialAndCollectsTheFirstStamp)
{
    ListGame game({.player = "new"});
    game.start();
    game.waitFor(place::kInputName);
    game.tap("skipButton.png");
    game.waitFor("アーディ");
    game.step(45);
    game.shot("name-form");
    enterName(game, "abcdefg");
    game.waitFor("名前は6文字までです");
    game.shot("name-message");
    EXPECT_EQ(game.asked("/check/name_check.php"), 0);
    game.tap("戻る");
    enterName(game, "a@b");
    game.tap("戻る");  // the server has refused it
    enterName(game, "a&b");
    game.waitFor("この名前でよろしいですか？");
    game.settle();
    game.shot("name-check");
    game.tap("決定");
    game.waitFor("skipButton.png");
    EXPECT_EQ(game.record.text("user_chara", chara::kName), "a&b");
    EXPECT_GE(game.record.number("user_setting", setting::kPassword), 1000);
    EXPECT_EQ(game.user().settings.password, game.record.text("user_setting", setting::kPassword));
    EXPECT_EQ(game.javaCalls("reportLTV1").size(), 1u);
    EXPECT_EQ(game.javaCalls("openURL").size(), 1u);

    game.start();
    EXPECT_TRUE(game.reads("ごあんない")) << game.texts();
    game.tap("skipButton.png");
    game.step(60);
    game.shot("name-purpose");
    game.tap("次へ");
    game.step(10);
    game.shot("name-skip");
    game.server.spoil("/tutorial/tutorial_main.php",
                      {.refusal = {"PARAM_ERROR", {"busy"}}, .times = 1});
    game.tap("とばす");
    game.tap(generalText("Retry"));
    for (int card = 0; card < 3; ++card) {
        game.tap("次へ");
    }
    game.tap("閉じる");
    game.waitFor(place::kTutorialEnd);
    game.step(60);
    game.shot("tutorial-end");
    for (int press = 0; press < 4; ++press) {
        game.tap("次へ");
    }
    game.tap("閉じる");
    game.waitFor(place::kStamp);
    for (int press = 0; press < 3; ++press) {
        game.tap("次へ");
    }
    game.tap("閉じる");
    game.waitFor(place::kHome);

    const UserData& user = UserData::getInstance();
    EXPECT_EQ(game.record.number("user_data", userData::kTutorialStep), 7);
    EXPECT_EQ(game.record.text("user_data", userData::kSeenLessons), "111");
    EXPECT_EQ(game.record.number("user_data", userData::kStampKind), 0);
    EXPECT_EQ(game.record.stones(), 14);
    EXPECT_EQ(user.me.stones(), 14);
    EXPECT_EQ(game.record.gold(), 4000);
    EXPECT_EQ(user.me.gold, 4000);
    EXPECT_EQ(user.items.getItemNum(200101), game.record.items(200101));
    EXPECT_TRUE(game.record.has("titles", {standin::kKey, 1}));
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
    game.expectSameAfterRestart();
}

TEST(NamingTest, WatchingTheTutorialLeadsHome)
{
    WholeGame game({.player = "new", .tall = true});
    game.saveFile("name.txt", "ノワール");
    game.start();
    game.tap("skipButton.png");
    game.tap("次へ");
    game.tap(generalText("WatchTutorial"));
    game.waitFor(place::kHome);
    EXPECT_EQ(game.record.number("user_data", userData::kTutorialStep), 1);
    EXPECT_EQ(UserData::getInstance().me.stones(), 5);
}

TEST(NamingTest, RenamingSurvivesAShortReplyAndARefusedUpdate)
{
    WholeGame game({.tall = true});
    game.start(place::kChangeName);
    game.step(30);
    game.shot("name-change-tall");
    game.leaveFor(10);
    HttpConnection::getInstance().showDownloadError(503);
    game.waitFor(generalText("Retry"));
    game.step(10);
    game.shot("name-change-error");
    game.tap(generalText("Retry"));
    EXPECT_TRUE(GameData::getInstance().isFooterLocked());
    game.tap("inputAreaName.png");
    game.erase(12);
    game.tap("決定");
    EXPECT_TRUE(game.sees("inputAreaName.png"));

    game.server.spoil("/check/name_check.php", {.body = "1", .times = 1});
    game.server.spoil("/user_chara/update.php", {.refusal = {"WORD_NG_ERROR"}, .times = 1});
    enterName(game, "ブラン");
    game.tap(generalText("Retry"));
    game.waitFor("この名前でよろしいですか？");
    game.tap("決定");
    game.waitFor(popupText("InaccurateCharacter"));
    EXPECT_EQ(UserData::getInstance().me.name, "ノワール");

    game.tap("戻る");
    enterName(game, "ブラン");
    game.waitFor("この名前でよろしいですか？");
    game.tap("決定");
    game.waitFor(place::kStatusView);
    EXPECT_TRUE(game.sees("ブラン"));
    EXPECT_EQ(game.record.text("user_chara", chara::kName), "ブラン");
    EXPECT_EQ(game.record.text("user_setting", setting::kPassword), "maou1234");
}
