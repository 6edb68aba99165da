#include <gtest/gtest.h>

#include "Classes/Land/MonsterOrder.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Land/ListGame.h"

// The box, the details, the equipment list and the sale. In the veteran's box, monster n has the
// position n - 1.

namespace {

constexpr char kSell[] = "/user_monster/sell.php";

int salePosition(unsigned uniqueId)
{
    const auto list = SelectUtil::sortMonster(ListGame::user(), {}, PartyScope::All);
    return static_cast<int>(std::ranges::find(list, uniqueId) - list.begin());
}

}  // namespace

TEST(MonsterListTest, EquipmentChangesHandsAndTheBoxKeepsItsOffset)
{
    ListGame game;
    game.start(place::kMonsterMenu);
    game.openFromMenu("MonsterBox");
    const engine::Vec monster = game.slot(22);
    const float offset = game.list().offset();
    game.hold(monster);
    ASSERT_EQ(game.place(), place::kMonsterDetail);
    game.tapWeapon();
    EXPECT_EQ(game.sees("buttonRemoveEquip.png"), 0);

    game.tap("山わりの斧");  // not for ghosts
    EXPECT_EQ(game.sees("装備する"), 0);
    game.tap("閉じる");
    game.tap("月光の剣");
    game.tap("装備する");
    game.waitFor(place::kMonsterDetail);
    game.step(10);
    game.back();
    EXPECT_EQ(game.place(), place::kMonsterList);
    EXPECT_EQ(game.list().offset(), offset);
    EXPECT_EQ(game.monster(23, ListGame::kWeapon), 1);
    EXPECT_EQ(game.monster(1, ListGame::kWeapon), 0);

    game.hold(monster);
    game.tapWeapon();
    game.tap("buttonRemoveEquip.png");
    game.settle();
    EXPECT_EQ(game.monster(23, ListGame::kWeapon), 0);
    game.tapGuard();
    game.tap("仮面の守り");
    game.tap("装備する");
    game.settle();
    EXPECT_EQ(game.monster(23, ListGame::kGuard), 21);
    game.back();
    game.back();
    EXPECT_EQ(game.place(), place::kMonsterMenu);
    EXPECT_EQ(game.sees("nameFrame.png"), 0);
    EXPECT_EQ(game.sees("monsterNum.png"), 1);
    game.openFromMenu("MonsterBox");
    EXPECT_EQ(game.list().offset(), offset);
    game.expectSameAfterRestart();
}

TEST(MonsterListTest, ABoxThatHasEmptiedOpensAtItsMonsters)
{
    ListGame game;
    game.start(place::kMonsterMenu);
    game.openFromMenu("MonsterBox");
    game.slot(59);  // scrolls down
    game.back();
    game.record.change("monsters", [](standin::Table& rows) { rows.resize(30); });
    game.user().monsters.select();
    game.waitUntil([&] { return game.user().monsters.checkSelect(); });
    game.openFromMenu("MonsterBox");
    EXPECT_EQ(game.list().depth() + game.list().size().height, 6 * RowList::kRowHeight);
}

// The box keeps its place, see above.
TEST(MonsterListTest, TheWayBackToTheMenuForgetsAListsPlace)
{
    ListGame game;
    game.start(place::kMonsterMenu);
    for (const auto& [key, list] : {std::pair{"EquipmentChange", place::kSelectEquip},
                                    std::pair{"StyleChange", place::kSelectStyle}}) {
        game.openFromMenu(key);
        game.waitFor(list);
        game.slot(22);  // scrolls down
        game.step(20);  // the curtain opens
        game.back();
        game.waitFor(place::kMonsterMenu);
        game.step(20);
        game.openFromMenu(key);
        game.waitFor(list);
        EXPECT_EQ(game.list().depth(), 0) << key;
        game.step(20);
        game.back();
        game.waitFor(place::kMonsterMenu);
        game.step(20);
    }
}

TEST(MonsterListTest, ANewWeaponLeavesTheEquipmentAtItsTop)
{
    ListGame game;
    game.start(place::kMonsterList);
    game.hold(game.slot(22));
    game.tapWeapon();
    game.back();
    constexpr int kSword = 10006, kKind = _ItemData::Weapon;
    game.record.add("weapons", {0, 999, kSword, kKind, 0, 0, 0, 0, 0, 0});
    ListGame::user().weapons.select();
    game.waitUntil([] { return ListGame::user().weapons.checkSelect(); });
    game.tapWeapon();
    EXPECT_EQ(game.list().offset(), game.list().minOffset());
}

TEST(MonsterListTest, ThePopupTogglesTheFavouriteAndLeadsToTheDetails)
{
    ListGame game;
    game.start(place::kMonsterList);
    game.tap(game.slot(40));
    game.server.spoil("/user_monster/favorite.php", {.status = 500, .times = 1});
    game.tap("お気に入りにする");
    game.tap("もう一度");
    game.settle();
    game.step(10);
    EXPECT_EQ(game.monster(41, ListGame::kFavorite), 1);
    EXPECT_EQ(game.sees("lockSmall.png"), 1);
    game.tap(game.slot(40));
    game.tap("お気に入りから外す");
    game.settle();
    game.step(10);
    EXPECT_EQ(game.monster(41, ListGame::kFavorite), 0);

    game.tap(game.slot(60));  // empty
    game.hold(game.slot(60));
    EXPECT_EQ(game.sees("monsterDetailButton.png"), 0);
    game.tap(game.slot(40));
    game.step(15);
    game.tap("monsterDetailButton.png");
    game.waitFor(place::kMonsterDetail);
    EXPECT_EQ(game.user().land.selectedUniqueId, 41u);
}

TEST(MonsterListTest, TheSortMenuShieldsTheScreenAndChangesTheList)
{
    ListGame game;
    game.start(place::kMonsterList);
    game.tap("sortballoon1.png");
    EXPECT_TRUE(GameData::getInstance().isFooterLocked());
    game.pick("合成の多い順");
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
    EXPECT_EQ(game.sees("+44"), 1);

    game.tap("sortballoon1.png");
    game.tap("絞り込み");
    game.hold(engine::Vec{160, 120});  // on the frame, above a monster
    game.tap("すべて隠す");
    game.tap("pictureType6.png");
    game.back();
    EXPECT_EQ(game.place(), place::kMonsterList);
    EXPECT_EQ(game.sees("+0"), 2);  // the two humans
    game.shot("box-filtered");
    game.tap(game.slot(2));
    EXPECT_EQ(game.sees("monsterDetailButton.png"), 0);
}

TEST(MonsterListTest, TheSortMenuIsSilentAndStaysOpenForTheCurrentOrder)
{
    ListGame game;
    game.start(place::kSelectBase);
    const auto sounds = [&game] { return game.heard(sound::kPress) + game.heard(sound::kCancel); };
    const int before = sounds();
    game.tap("sortballoon1.png");
    game.tap(generalText("SortNumber1"));
    game.shot("sort-orders");
    game.tap(generalText("Filter"));
    EXPECT_EQ(game.sees("pictureType6.png"), 0);  // humans are no base of a fusion
    game.tap(generalText("AllClose"));
    EXPECT_EQ(game.sees("battleButtonMask.png"), 5);
    game.tap(generalText("AllOpen"));
    game.tap("pictureType2.png");
    game.shot("sort-filter");
    game.back();
    EXPECT_EQ(game.user().land.view(ListKind::FusionBase).hidden, 0b1000100);
    EXPECT_EQ(sounds(), before);
}

TEST(MonsterListTest, EveryMonsterOfAnOverfullBoxIsShown)
{
    ListGame game;
    game.record.set("user_chara", chara::kMonsterBox, 1);  // room for 20
    game.record.remove("monsters", {ListGame::kNumber, 60});
    game.start(place::kMonsterList);
    game.hold(game.slot(58), 5);
    EXPECT_EQ(game.sees("characterIconMaskRed.png"), 1);
    EXPECT_EQ(game.sees("monsterDetailButton.png"), 1);
}

TEST(SellMonsterTest, PicksSurviveTheDetailsAndARefusedSalePaysOnce)
{
    ListGame game;
    game.server.spoil(kSell, {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    game.start(place::kSellMonster);
    const _UserBaseData before = game.user().me;
    game.tap(game.slot(salePosition(30)));
    game.hold(game.slot(salePosition(31)));
    game.back();
    game.tap(game.slot(salePosition(25)));
    EXPECT_EQ(game.sees("8,704"), 1);

    game.tap("OK");
    game.tap("決定");
    game.tap("売る");  // 25 is rare enough for the warning
    game.waitFor("もう一度");
    EXPECT_EQ(game.user().me.gold, before.gold);
    game.tap("もう一度");
    game.waitFor("58/210");
    EXPECT_EQ(game.sent(kSell, "ids"), "30,25");
    EXPECT_EQ(game.user().me.gold, before.gold + 8704);
    EXPECT_EQ(game.user().me.souls, before.souls + 13);
    EXPECT_TRUE(game.user().land.sale.empty());

    game.start();
    EXPECT_EQ(game.user().me.gold, before.gold + 8704);
    EXPECT_EQ(game.user().me.souls, before.souls + 13);
    EXPECT_EQ(game.user().monsters.records().size(), 58u);
}

// The filter shortens an overfull box until the screen is built again.
TEST(SellMonsterTest, TheDetailsOfTheFirstMonsterLeadBackToTheTop)
{
    ListGame game;
    game.record.set("user_chara", chara::kMonsterBox, 1);  // room for 20
    game.start(place::kSellMonster);
    game.tap("sortballoon1.png");
    game.tap("絞り込み");
    game.tap("pictureType1.png");
    game.back();
    game.hold(game.slot(0));
    game.waitFor(place::kMonsterDetail);
    game.back();
    game.waitFor(place::kSellMonster);
    EXPECT_EQ(game.list().offset(), game.list().minOffset());
}

TEST(SellMonsterTest, OnlyTenFreeMonstersCanBePicked)
{
    ListGame game;
    game.record.set("monsters", {ListGame::kNumber, 40}, ListGame::kFavorite, 1);
    game.start(place::kSellMonster);
    const std::vector<unsigned>& picks = game.user().land.sale;
    for (const unsigned uniqueId : {24, 40, 41, 42, 43, 44, 45, 46, 47, 48, 49, 50, 51, 42, 52}) {
        game.tap(game.slot(salePosition(uniqueId)));
    }
    EXPECT_EQ(picks, (std::vector<unsigned>{41, 43, 44, 45, 46, 47, 48, 49, 50, 52}));

    // Left through the details and the footer, the picks wait; but one has become a favourite.
    game.hold(game.slot(salePosition(41)));
    game.goTo(place::kHome);
    game.user().monsters.favoriteUserMonster(41, true);
    game.goTo(place::kSellMonster);
    EXPECT_EQ(picks.size(), 9u);

    game.tap("sortballoon1.png");
    game.back();
    EXPECT_TRUE(picks.empty());
    game.tap("OK");
    EXPECT_EQ(game.sees("決定"), 0);
}

TEST(SellMonsterTest, ADueStampFollowsTheSale)
{
    ListGame game;
    game.start(place::kSellMonster);
    game.record.set("user_data", userData::kStampKind, 1);
    game.tap(game.slot(salePosition(42)));
    game.tap("OK");
    game.tap("決定");
    game.waitFor(place::kStamp);
    EXPECT_EQ(game.asked("/csv/csv_broadcast.php"), 1);  // the launch has loaded the day's world
}
