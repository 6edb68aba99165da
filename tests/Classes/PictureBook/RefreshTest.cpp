#include "GameLibs/GameData/Places.h"
#include "tests/Classes/PictureBook/BookGame.h"

namespace {

constexpr char kTalks[] = "/event_adventure/dialog.php";
const std::vector<std::string> kSteps{"/user_monster_get_log/select.php",
                                      "/user_weapon_get_log/select.php",
                                      BookGame::kCount,
                                      "/event_adventure/all_list.php",
                                      kTalks,
                                      "/user_mail/select.php"};

}  // namespace

TEST(BookRefreshTest, RewardsAreAnnouncedAndMailedOnce)
{
    BookGame game;
    game.start(place::kLandMenu);
    const std::size_t mails = game.record.rows("mails").size();
    game.takeAsked();
    game.tap("iconPictureBook.png");
    for (const char* milestone : {"30", "40", "50"}) {
        game.waitFor(milestone);
        game.look(std::string("reward-") + milestone);
        game.tap("戻る");
    }
    game.waitUntilGone("戻る");
    std::vector<std::string> asked = game.takeAsked();
    asked.erase(std::unique(asked.begin(), asked.end()), asked.end());
    EXPECT_EQ(asked, kSteps);
    EXPECT_EQ(game.record.rows("mails").size(), mails + 3);
    EXPECT_EQ(UserData::getInstance().mail.records().size(), mails + 3);

    game.goBack(place::kLandMenu);
    game.open("iconPictureBook.png", place::kBookMainList);
    EXPECT_FALSE(game.sees("戻る"));
    EXPECT_EQ(std::ranges::count(game.takeAsked(), kTalks), 0);
    EXPECT_EQ(game.record.rows("mails").size(), mails + 3);
}

TEST(BookRefreshTest, EveryKindOfRewardHasItsPrize)
{
    const std::pair<const char*, const char*> prizes[] = {{"1@3000", "3,000"},
                                                          {"2@5", "buttonBuyStone0.png"},
                                                          {"5@4002", "たましいの友"},
                                                          {"4@10406", "流星"},
                                                          {"7@3", "衣装"},
                                                          {"9@30", "ソウル"}};
    std::string reply = "1,9,0";  // announces more than it has
    for (const auto& prize : prizes) {
        reply += std::string(",10@") + prize.first;
    }
    BookGame game;
    game.server.spoil(BookGame::kCount, {.body = reply});
    game.start(place::kLandMenu);
    game.tap("iconPictureBook.png");
    game.waitFor("戻る");
    for (const auto& [reward, shown] : prizes) {
        game.look(std::string("prize-") + reward[0]);
        const bool isIcon = reward[0] == '4';
        EXPECT_TRUE(game.sees(isIcon ? "itemIconBase.png" : shown) || game.reads(shown)) << reward;
        game.tap("戻る");
    }
    game.waitUntilGone("戻る");
}

TEST(BookRefreshTest, EveryStepHasAWayOnAfterABadReply)
{
    const standin::Trouble troubles[] = {{.refusal = {"PARAM_ERROR"}, .times = 1},
                                         {.body = "<html>@@,_$", .times = 1},
                                         {.body = "1", .times = 1},
                                         {.body = "1,5,x,@@,$_:", .times = 1}};
    for (const standin::Trouble& trouble : troubles) {
        BookGame game;
        game.world.clear("book-rewards");
        game.start(place::kLandMenu);
        for (const std::string& path : kSteps) {
            // A spoilt list of events may name no talk to ask for.
            if (path != "/event_adventure/all_list.php" || trouble.body.value_or("")[0] != '1')
                game.server.spoil(path, trouble);
        }
        game.tap("iconPictureBook.png");
        const auto hasArrived = [&] { return game.sees("heading1.png") > 0; };
        for (std::size_t retries = 0; retries <= kSteps.size() && !hasArrived(); ++retries) {
            game.waitUntil([&] { return hasArrived() || game.sees("もう一度"); });
            if (hasArrived()) break;
            game.tap("もう一度");
            game.step(2);
        }
        EXPECT_TRUE(hasArrived()) << game.texts();
    }
}
