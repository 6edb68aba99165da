#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "engine/Director.h"
#include "tests/Classes/PictureBook/BookGame.h"

using engine::Vec;

namespace {

constexpr char kEmpty[] = "characterIconEmpty.png";
constexpr char kIcon[] = "iconBase1.png";

void openGroup101(BookGame& game)
{
    game.openBook();
    game.open("heading1.png", place::kBookMonsterTypeList);
    game.tap(game.find(kIcon));
    game.arrive(place::kBookMonsterType);
}

void chooseMember(BookGame& game, std::size_t index)
{
    game.tap(game.find(kIcon, index));
    game.waitUntil([] { return BookGame::stage().characters().size() == 1; });
    game.arrive(place::kBookMonsterType);
}

Vec bodyOf(const Character& monster)
{
    return monster.toWindow({60, 40});
}

// Holds the first monster until it hangs from the finger, and carries it up.
Character& carry(BookGame& game)
{
    Character& monster = *BookGame::stage().getCharaData(1);
    engine::director().fingerDown(0, bodyOf(monster));
    game.step(29);
    EXPECT_NE(monster.motion(), Motion::Lifted);
    game.step(2);
    EXPECT_EQ(monster.motion(), Motion::Lifted);
    engine::director().fingerMoved(0, BookGame::stage().toWindow({60, 65}));
    game.step();
    return monster;
}

}  // namespace

class BookPagesTest : public testing::TestWithParam<bool>
{
protected:
    BookGame game{{.tall = GetParam()}};
};
INSTANTIATE_TEST_SUITE_P(BothHeights, BookPagesTest, testing::Bool());

TEST_P(BookPagesTest, OrderAndFilterOutlastAVisitToAGroup)
{
    game.openBook();
    game.look("main");
    game.open("heading1.png", place::kBookMonsterTypeList);
    game.look("groups");
    const int empty = game.sees(kEmpty);
    EXPECT_GT(empty, 1);
    game.tap(game.find(kEmpty));
    game.step(30);
    EXPECT_EQ(game.place(), place::kBookMonsterTypeList);

    game.tap("sortballoon1.png");
    game.tap("絞り込み");
    game.tap("pictureType6.png");
    game.look("filter");
    game.tap(game.find("returnButton.png"));
    game.tap("sortballoon1.png");
    game.look("sort");
    game.tap("種族の逆の順");
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_EQ(game.sees(kEmpty), empty - 1) << "one is filtered out";
        game.tap(game.find(kIcon));
        game.arrive(place::kBookMonsterType);
        EXPECT_TRUE(game.sees("ねじまき人形"));
        game.goBack(place::kBookMonsterTypeList);
    }
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
}

TEST_P(BookPagesTest, AMemberTakesTheStageFromAFallingMonster)
{
    openGroup101(game);
    game.look("group");
    EXPECT_TRUE(game.sees(kEmpty)) << "a member that the player never had is shown";
    EXPECT_EQ(BookGame::stage().characters().size(), 5u);
    carry(game);
    EXPECT_EQ(BookGame::stage().getCharaData(2)->motion(), Motion::WatchLifted);
    game.look("carried");
    const Vec top = BookGame::stage().toWindow({60, 110});
    engine::director().fingerMoved(0, top);
    engine::director().fingerUp(0, top);
    chooseMember(game, 2);
    game.look("member");
    EXPECT_TRUE(game.sees("骨の騎士"));
    EXPECT_TRUE(game.sees("アンデッド"));
    const int presses = game.heard(sound::kPress);
    game.tap(game.find(kIcon, 2));  // stands there already
    EXPECT_EQ(game.heard(sound::kPress), presses);
    game.goBack(place::kBookMonsterTypeList);
    EXPECT_FALSE(game.sees("アンデッド"));
}

TEST(MonsterPlayTest, AMonsterIsDroppedRubbedAndKnockedOver)
{
    BookGame game;
    openGroup101(game);
    chooseMember(game, 0);
    Character& monster = carry(game);
    const auto [x, height] = monster.position();
    engine::director().fingerUp(0, BookGame::stage().toWindow({60, 65}));
    game.step();
    EXPECT_FLOAT_EQ(monster.position().y, height - 9);
    game.waitUntil([&] { return monster.motion() == Motion::Stand; }, 10);
    EXPECT_FLOAT_EQ(monster.position().x, x);
    EXPECT_GE(monster.position().y, -65);
    EXPECT_LE(monster.position().y, -35);

    const Vec body = bodyOf(monster);
    engine::director().fingerDown(0, body - Vec{60, 0});
    for (int move = 1; move <= 41; ++move) {
        EXPECT_EQ(game.heard(sound::kPetted), 0);
        engine::director().fingerMoved(0, body + Vec{move % 2 == 0 ? 5.0f : -5.0f, 0});
        game.step();
    }
    engine::director().fingerUp(0, body);
    EXPECT_EQ(game.heard(sound::kPetted), 1);
    game.look("hearts");
    EXPECT_TRUE(game.sees("pettingHeart.png"));

    game.tap(body);
    EXPECT_EQ(game.heard(sound::kThump), 0);
    game.tap(body);
    EXPECT_EQ(game.heard(sound::kThump), 1);
    EXPECT_EQ(monster.motion(), Motion::Beaten);

    // Pulled below the stage, it slips from the finger.
    carry(game);
    engine::director().fingerMoved(0, BookGame::stage().toWindow({0, -45}));
    game.step();
    EXPECT_EQ(monster.motion(), Motion::Stand);
    EXPECT_FLOAT_EQ(monster.position().y, -64);
}

TEST_P(BookPagesTest, EachItemListKeepsItsOwnPlace)
{
    game.record.remove("weapons", {2, 10402});              // sold
    game.record.set("items", {standin::kKey, 1002}, 2, 0);  // used up
    game.world.set("master/6", {0, 10001}, 5, "");          // without a name, in the right column
    game.openBook();
    game.open("武器", place::kBookItemList);
    game.step(60);
    game.look("weapons");
    game.tap(game.find("霧切りの剣") + Vec{0, 74});
    EXPECT_EQ(game.place(), place::kBookItemList);
    game.scrollTo("狩人の弓");
    game.step(30);
    const Vec bow = game.find("狩人の弓");
    game.open("狩人の弓", place::kBookItemDetail);
    game.look("weapon");
    game.goBack(place::kBookItemList);
    EXPECT_EQ(game.find("狩人の弓"), bow);

    game.goTo(place::kHome);
    game.goTo(place::kBookMainList);
    game.open("防具", place::kBookItemList);
    EXPECT_TRUE(game.sees("なべのふた"));
    game.open("歯車の盾", place::kBookItemDetail);
    game.goBack(place::kBookItemList);
    game.goBack(place::kBookMainList);
    game.open("武器", place::kBookItemList);
    EXPECT_EQ(game.find("狩人の弓"), bow);
    game.open("鉄門くだき", place::kBookItemDetail);
    game.scrollTo("【説明】");
    game.drag({160, 100}, {160, 250});
    game.look("weapon-end");
    game.goBack(place::kBookItemList);
    game.goBack(place::kBookMainList);

    game.open("素材", place::kBookItemList);
    game.step(60);
    game.look("materials");
    EXPECT_FALSE(game.sees("銀のかけら"));
    game.tap("？？？");
    EXPECT_EQ(game.place(), place::kBookItemList);
    game.open("鉄のかけら", place::kBookItemDetail);
    game.look("material");
}

TEST(BookMainListTest, KindsOfItemsThatThePlayerLacksAreDisabled)
{
    BookGame game;
    game.record.clear("weapons_seen");
    game.record.clear("items");
    game.openBook();
    for (const char* caption : {"武器", "防具", "素材"}) {
        game.tap(game.find(caption));
        EXPECT_EQ(game.place(), place::kBookMainList) << caption;
    }
}

TEST_P(BookPagesTest, HomeLeadsToAQuestAndBack)
{
    game.start(place::kHome);
    game.takeAsked();
    game.open("sh_quest.png", place::kMonstersQuestEntryList);
    game.look("quests");
    EXPECT_EQ(game.takeAsked(), std::vector<std::string>());
    EXPECT_EQ(game.nearest("1", "ほねっこ").y, game.nearest("3", "ほねっこ").y);
    EXPECT_LT(game.nearest("1", "ほねっこ").x, 160);
    EXPECT_EQ(game.sees("clear.png"), 1);
    game.tap("かぼちゃ頭");
    game.settle();
    EXPECT_EQ(game.place(), place::kMonstersQuestEntryList);

    // The knight's quest is of the sixth tribe, and its third difficulty isn't open yet.
    EXPECT_EQ(game.nearest("2", "まいごの騎士").y, game.nearest("/", "まいごの騎士").y);
    game.tap("まいごの騎士");
    game.settle();
    EXPECT_EQ(game.place(), place::kMonstersQuestEntryList);
    for (int tribe = 1; tribe <= 6; ++tribe) {
        game.tap("balloonMonsterType" + std::to_string(tribe) + ".png");
        if (tribe == 4) EXPECT_GT(game.find("ねじまき人形").y, game.find("つばさ竜の子").y);
    }
    EXPECT_TRUE(game.sees("balloonMonsterType1.png"));

    game.open("ほねっこ", place::kMonstersQuestSelect);
    EXPECT_EQ(UserData::getInstance().adventure.adventureData.monstersQuestTribe, 101u);
    game.goBack(place::kMonstersQuestEntryList);
}

TEST_P(BookPagesTest, ANewQuestIsMarkedUntilThePlayerHasLookedAtIt)
{
    const auto marks = [this] {
        return game.sees("alterationSineLight.png") - 1;  // without the footer's
    };
    for (const char* table : {"quests", "quest_stages"}) {
        game.record.remove(table, {0, 161});
    }
    game.start(place::kMonstersQuestEntryList);
    game.look("quests-new");
    EXPECT_EQ(marks(), 1);
    game.tap("balloonMonsterType1.png");
    EXPECT_EQ(marks(), 2) << "on the quest and on its tribe's balloon";

    game.start(place::kMonstersQuestEntryList);
    EXPECT_EQ(marks(), 1);
    game.open("つばさ竜の子", place::kMonstersQuestSelect);
    game.goBack(place::kMonstersQuestEntryList);
    EXPECT_EQ(marks(), 0);
}
