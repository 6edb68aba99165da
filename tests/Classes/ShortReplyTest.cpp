// A success that ends early, which only some proxies and dying servers send, for every script.

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <set>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "standin/server/Scripts.h"
#include "tests/Classes/Battle/PlayedRun.h"

namespace {

constexpr unsigned kEventDungeon = 10021;  // of an event with a ranking

UserData& user()
{
    return UserData::getInstance();
}

// --- Scripts that pay or change something, and reply what the player gets

struct Payment
{
    std::string script;
    std::function<void(PlayedRun&)> pay;
    Place end;  // where the player is then
};

void choose(WholeGame& game, const std::string& row)
{
    game.pick(row);
    game.settle();
}

void goToEvent(PlayedRun& game, Place screen)
{
    game.start();
    PlayedRun::choose(kEventDungeon, false);
    game.goTo(screen);
}

const std::vector<Payment> kPayments = {
    {"/gacha/gacha.php",
     [](PlayedRun& game) {
         game.world.set("summon-rules", "catalogue", 0);
         game.record.set("user_data", userData::kFreeSummons, 0);  // no free summon
         game.start(place::kHome);
         game.tap("footerButton3.png");
         game.waitFor(place::kSummonMonster);
         game.tap("ゴールド召喚");
         game.tap("1回召喚");
     },
     place::kSummonMonster},
    {"/event_gacha/event_gacha.php",
     [](PlayedRun& game) {
         goToEvent(game, place::kEventGacha);
         game.tap("ポイント召喚");
         game.tap("1回召喚");
     },
     place::kEventGacha},
    {"/user_event_ranking/conf_trade.php",
     [](PlayedRun& game) {
         goToEvent(game, place::kEventTrade);
         game.tap("1,500");
         game.tap("交換する");
     },
     place::kEventTrade},
    {"/user_gacha_point/conf_trade.php",
     [](PlayedRun& game) {
         game.start(place::kGachaPointTrade);
         game.tap("小鬼の隊長");
         game.tap("交換する");
     },
     place::kGachaPointTrade},
    {"/user_data/use_heal_actpt_item.php",
     [](PlayedRun& game) {
         game.start(place::kMarketMenu);
         game.tap("行動値回復");
         game.tap("決定");
     },
     place::kMarketMenu},
    {"/user_stone_buy_bonus/update.php",
     [](PlayedRun& game) {
         game.start(place::kStoneBuy);
         game.tap("24個");
         game.step(20);
     },
     place::kStoneBuy},
    {"/shop/purchase.php",
     [](PlayedRun& game) {
         game.start(place::kSpecialItemBuy);
         choose(game, "影の市場の通行証");
         game.tap("購入する");
         game.tap("閉じる");
     },
     place::kSpecialItemBuy},
    {"/user_monster/special_skill_change.php",
     [](PlayedRun& game) {
         game.start(place::kHome);
         user().land.newSpecial = 3;
         game.goTo(place::kSpecial);
         game.tap("iconChangeSpecialItem.png");
         game.tap("決定");
     },
     place::kSpecial},
    {"/user_monster/style_change.php",
     [](PlayedRun& game) {
         game.record.set("user_data", userData::kStyleChangesLeft, 0);
         game.start(place::kHome);
         user().land.selectedUniqueId = 5;
         game.goTo(place::kStyleChange);
         game.tap(game.find("iconBase1.png"));
         game.tap("決定");
         game.waitFor(place::kSelectStyle);
     },
     place::kSelectStyle},
    {"/send_feed/review.php",
     [](PlayedRun& game) {
         game.start(place::kSendFeed);
         game.tap("レビューして魔王石をもらう");
     },
     place::kSendFeed},
    {"/login_slot/slot.php",
     [](PlayedRun& game) {
         game.start(place::kSlot);
         game.waitFor("slotStart.png");
         game.step(15);
         game.tap(engine::Vec{160, 240});
     },
     place::kSlot},
    {"/material_slot/slot.php",
     [](PlayedRun& game) {
         game.start(place::kMaterialSlot);
         game.waitFor("slotStart.png");
         game.step(15);
         game.tap(engine::Vec{160, 240});
     },
     place::kMaterialSlot},
    {"/user_make/consume_material.php",
     [](PlayedRun& game) {
         game.start(place::kSelectMakeSlot);
         for (const char* const row : {"作成できます", "素材", "銀のかけら"}) {
             choose(game, row);
         }
         game.tap("作成");
         game.waitFor(place::kSelectMakeSlot);
     },
     place::kSelectMakeSlot},
    {"/user_make/sell_item_delete.php",
     [](PlayedRun& game) {
         game.start(place::kSelectSellType);
         game.tap("武器");
         choose(game, "谷風の弓");
         game.tap("OK");
         game.tap("売る");
     },
     place::kSelectSellItem},
    {"/user_adventure_result/use_open_item.php",
     [](PlayedRun& game) {
         game.start(place::kContinentSelect);
         game.tap("sh_extra.png");
         game.tap("黄金の蔵");
         game.tap("使う");
         game.waitFor("金貨の小部屋");
     },
     place::kDungeonSelect},
    {"/user_adventure_result/use_actpt.php",
     [](PlayedRun& game) {
         game.start();
         game.enter(1);
     },
     place::kBattle},
    {"/user_adventure_result/clear.php",
     [](PlayedRun& game) {
         game.record.set("dungeons", {standin::kKey, 20}, standin::ownDungeon::kState, 1);
         game.start();
         game.enter(20);
         game.winRun();
         game.waitFor(place::kBattleResultMonster);
     },
     place::kBattleResultMonster},
    {"/user_picture_book/check_count.php",
     [](PlayedRun& game) {
         game.start(place::kLandMenu);
         game.tap("iconPictureBook.png");
         game.waitFor(place::kBookMainList);
     },
     place::kBookMainList},
    {"/user_monsters_quest/release_check.php", [](PlayedRun& game) { game.start(); }, place::kHome},
};

class ShortPaymentTest : public testing::TestWithParam<Payment>
{
};

std::string nameOf(const testing::TestParamInfo<Payment>& info)
{
    std::string name = info.param.script.substr(1, info.param.script.size() - 5);
    std::ranges::replace(name, '/', '_');
    return name;
}

}  // namespace

// The server has acted, so it must not be asked to do it again.
TEST_P(ShortPaymentTest, IsMadeOnceAndReloaded)
{
    const auto& [script, pay, end] = GetParam();
    PlayedRun game;
    game.server.spoil(script, {.shortened = true, .times = 1});
    pay(game);
    game.settle();
    EXPECT_EQ(game.sees(generalText("Retry")), 0);
    EXPECT_EQ(game.asked(script), 1);
    EXPECT_EQ(game.place(), end);
    game.expectServersBooks();
    EXPECT_EQ(user().me.actionPoints, game.record.actionPoints());
    for (const standin::Row& ranking : game.record.rows("rankings")) {
        EXPECT_EQ(
            user().adventure.eventRankingPoints[std::stoul(ranking[standin::ranking::kId])].held,
            std::stoi(ranking[standin::ranking::kHeldPoints]));
    }
}

INSTANTIATE_TEST_SUITE_P(Scripts, ShortPaymentTest, testing::ValuesIn(kPayments), nameOf);

// --- Scripts that only reply what the game shows

namespace {

const std::set<std::string> kReading = {
    "/campaign/campaign.php",
    "/check/name_check.php",
    "/csv/csv.php",
    "/csv/csv_broadcast.php",
    "/csv/master.php",
    "/csv/master_broadcast.php",
    "/define/index.php",
    "/event_adventure/all_list.php",
    "/event_adventure/list.php",
    "/event_gacha/get_event_gacha_data.php",
    "/gacha/get_tradedata.php",
    "/gacha/get_tradelist.php",
    "/gacha/ui_setting.php",
    "/info/info.php",
    "/regist/regist.php",
    "/serial_id/banner_list.php",
    "/settlement/get_app_pack.php",
    "/settlement/get_ini_data.php",
    "/soul_shop/soul_shop_list.php",
    "/soul_shop/user_soul_list.php",
    "/system/time.php",
    "/user_adventure/select.php",
    "/user_adventure_limit/select.php",
    "/user_adventure_result/entry.php",
    "/user_apppack/select.php",
    "/user_avatar/select.php",
    "/user_chara/select.php",
    "/user_data/select.php",
    "/user_event_adventure/select.php",
    "/user_event_ranking/get_ranking_list.php",
    "/user_event_ranking/select.php",
    "/user_event_series/select.php",
    "/user_friend/select_all.php",
    "/user_friend/select_apply_all.php",
    "/user_friend/select_apply_count.php",
    "/user_friend/select_others_all.php",
    "/user_gacha_point/select.php",
    "/user_invite/check.php",
    "/user_invite/get_invite_sentence.php",
    "/user_item/select.php",
    "/user_item_effect/select.php",
    "/user_login_bonus/select.php",
    "/user_mail/select.php",
    "/user_make/select.php",
    "/user_monster/select.php",
    "/user_monster_get_log/select.php",
    "/user_monsters_quest/select.php",
    "/user_party/select.php",
    "/user_present/select.php",
    "/user_present_box/select.php",
    "/user_present_send/select.php",
    "/user_rare_character/select.php",
    "/user_setting/select.php",
    "/user_shop/get_buy_num.php",
    "/user_stone_buy_bonus/select.php",
    "/user_title/select.php",
    "/user_title_progress_make_weapon/select.php",
    "/user_weapon/select.php",
    "/user_weapon_get_log/select.php",
};

// Lists without a count, and settings: a success without rows is whole.
const std::set<std::string> kMayBeEmpty = {
    "/event_adventure/dialog.php",    "/gacha/setting.php",
    "/monsters_quest/dialog.php",     "/setting/setting.php",
    "/setting/setting_broadcast.php", "/user_event_ranking/get_tradelist.php",
};

bool pays(const std::string& script)
{
    return std::ranges::count(kPayments, script, &Payment::script) > 0;
}

// Goes where the game asks for each reading script at least once.
void tourScripts(PlayedRun& game)
{
    game.start();
    for (const Place screen :
         {place::kStatusMenu, place::kSerialCode, place::kUnionMenu, place::kSpecialItemBuy,
          place::kSoulTrade, place::kSummonMonsterLoading, place::kGachaPointTrade, place::kHome}) {
        game.goTo(screen);
    }
    game.goTo(place::kLandMenu);
    game.tap("iconPictureBook.png");
    game.waitFor(place::kBookMainList);
    PlayedRun::choose(kEventDungeon, false);
    game.goTo(place::kEventGacha);
    game.goTo(place::kEventAreaSelect);
    choose(game, "魔王の力くらべ");
    game.tap("ランキング");
    game.waitFor(place::kRanking);

    game.goTo(place::kChangeName);
    game.tap("inputAreaName.png");
    game.erase(12);
    game.type("ブラン");
    game.tap("決定");
    game.waitFor("この名前でよろしいですか？");
    game.goTo(place::kHome);
    game.enter(1);
}

// The request without the flag that a repeated one leaves out.
std::string fieldsOf(const standin::Request& request)
{
    return request.body.substr(0, request.body.find("&common_proc_ignore_flgs"));
}

}  // namespace

TEST(ShortReplyTest, ARequestThatReadsIsAskedAgain)
{
    PlayedRun game;
    for (const std::string& script : kReading) {
        game.server.spoil(script, {.body = "1", .times = 1});
    }
    // Even a player without a party has its empty places.
    game.server.spoil("/user_party/select.php", {.body = "1,0", .times = 1});
    game.pressRetries();
    tourScripts(game);
    for (const std::string& script : kReading) {
        const std::vector<standin::Request> asked = game.server.requests(script);
        ASSERT_FALSE(asked.empty()) << script;
        EXPECT_GT(std::ranges::count(asked, fieldsOf(asked[0]), fieldsOf), 1) << script;
    }
}

TEST(ShortReplyTest, AnAcknowledgementIsWhole)
{
    PlayedRun game;
    for (const auto& [script, run] : standin::scripts()) {
        if (kReading.contains(script) || pays(script)) continue;
        game.server.spoil(script, {.body = kMayBeEmpty.contains(script) ? "1" : "OK"});
    }
    tourScripts(game);  // an error popup would end it
}

// --- The smallest success that a server may send

namespace {

// The other scripts reply with a record that every player has.
const std::map<std::string, std::string> kSmallest = {
    {"/campaign/campaign.php", "1,"},
    {"/contents_banner/get_data.php", "1,0"},
    {"/define/debug.php", "1"},
    {"/event_adventure/all_list.php", "1,0"},
    {"/event_adventure/dialog.php", "1,1"},
    {"/event_adventure/list.php", "1,0"},
    {"/event_gacha/get_event_gacha_data.php", "1,100"},
    {"/gacha/get_tradedata.php", "1,3,2015-01-01 00:00:00,2016-01-01 00:00:00"},
    {"/gacha/get_tradelist.php", "1,0"},
    {"/gacha/setting.php", "1"},
    {"/gacha/ui_setting.php", "1,0"},
    {"/info/info.php", "1,0"},
    {"/serial_id/banner_list.php", "1,0"},
    {"/setting/setting.php", "1"},
    {"/setting/setting_broadcast.php", "1,"},
    {"/settlement/get_app_pack.php", "1,0"},
    {"/settlement/get_ini_data.php", "1,0"},
    {"/soul_shop/soul_shop_list.php", "1,"},
    {"/soul_shop/user_soul_list.php", "1,0"},
    {"/user_adventure/select.php", "1,0"},
    {"/user_adventure_limit/select.php", "1,0"},
    {"/user_apppack/select.php", "1,0"},
    {"/user_avatar/select.php", "1,0"},
    {"/user_event_adventure/select.php", "1,0"},
    {"/user_event_ranking/get_ranking_list.php", "1,0"},
    {"/user_event_ranking/select.php", "1,0"},
    {"/user_event_series/select.php", "1,0"},
    {"/user_friend/select_all.php", "1,0"},
    {"/user_friend/select_apply_all.php", "1,0"},
    {"/user_friend/select_apply_count.php", "1,"},
    {"/user_friend/select_others_all.php", "1,0"},
    {"/user_gacha_point/select.php", "1,"},
    {"/user_invite/check.php", "1,"},
    {"/user_invite/get_invite_sentence.php", "1,"},
    {"/user_item/select.php", "1,0"},
    {"/user_item_effect/select.php", "1,0"},
    {"/user_login_bonus/select.php", "1,0"},
    {"/user_mail/select.php", "1,0"},
    {"/user_make/select.php", "1,1,,0@1@0@0@0@0@0@0"},
    {"/user_monster/select.php", "1,0"},
    {"/user_monster_get_log/select.php", "1,0"},
    {"/user_monsters_quest/release_check.php", "1,"},
    {"/user_monsters_quest/select.php", "1,"},
    {"/user_picture_book/check_count.php", "1,0"},
    {"/user_present/select.php", "1,0"},
    {"/user_present_box/select.php", "1,0"},
    {"/user_present_send/select.php", "1,0"},
    {"/user_rare_character/select.php", "1,0"},
    {"/user_shop/get_buy_num.php", "1,"},
    {"/user_stone_buy_bonus/select.php", "1,"},
    {"/user_title/select.php", "1,0"},
    {"/user_title_progress_make_weapon/select.php", "1,0"},
    {"/user_weapon/select.php", "1,0"},
    {"/user_weapon_get_log/select.php", "1,0"},
};

}  // namespace

// First at a launch, then on the screens that ask for the rest.
TEST(ShortReplyTest, TheSmallestSuccessIsWhole)
{
    PlayedRun game;
    for (const auto& [script, body] : kSmallest) {
        game.server.spoil(script, {.body = body, .times = 1});
    }
    // All that may be empty but the shop, whose offers the tour needs.
    for (const int table : {1, 5, 8, 9, 10, 11, 12, 13, 14, 15, 16}) {
        game.world.clear("master/" + std::to_string(table));
    }
    game.start();
    tourScripts(game);  // an error popup would end it
    for (const auto& [script, body] : kSmallest) {
        EXPECT_FALSE(game.server.requests(script).empty()) << script;
    }
    EXPECT_EQ(game.said("HttpError"), 0);
    EXPECT_EQ(game.said("holds too little"), 0);
}

TEST(ShortReplyTest, ARoundOfSummonPointsHasItsPeriod)
{
    constexpr const char* kRound = "/gacha/get_tradedata.php";
    WholeGame game;
    game.pressRetries();
    game.start();
    const std::pair<const char*, int> cases[] = {{"1,0", 1},
                                                 {"1,3,2015-01-01 00:00:00,2016-01-01 00:00:00", 1},
                                                 {"1,", 2},
                                                 {"1,3", 2},
                                                 {"1,3,2015-01-01 00:00:00", 2}};
    for (const auto& [body, requests] : cases) {
        game.server.spoil(kRound, {.body = body, .times = 1});
        const int before = game.asked(kRound);
        game.goTo(place::kSummonMonsterLoading);
        EXPECT_EQ(game.asked(kRound) - before, requests) << body;
        game.goTo(place::kHome);
    }
}
