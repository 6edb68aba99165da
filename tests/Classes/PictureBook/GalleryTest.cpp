#include "GameLibs/GameData/Places.h"
#include "tests/Classes/PictureBook/BookGame.h"

namespace {

// Taps through the replay, or ends it by its mark.
void finishReplay(BookGame& game, Place list, bool toItsEnd = false)
{
    EXPECT_TRUE(BookGame::stage().characters().empty());
    do {
        game.tap(toItsEnd ? "次へ" : "end2.png");
    } while (BookGame::stage().curtain() == Curtain::Open);
    game.arrive(list);
    EXPECT_FALSE(game.sees("次へ"));
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
}

}  // namespace

class BookGalleryTest : public testing::TestWithParam<bool>
{
protected:
    void openGallery()
    {
        game.openBook();
        game.open("会話", place::kBookDialogList);
    }

    BookGame game{{.tall = GetParam()}};
};
INSTANTIATE_TEST_SUITE_P(BothHeights, BookGalleryTest, testing::Bool());

TEST_P(BookGalleryTest, TheStorysTalksAreReplayed)
{
    openGallery();
    game.look("gallery");
    game.open("ストーリー", place::kBookContinentSelect);
    game.look("continents");
    game.open("はじまりの大地", place::kBookAreaSelect);
    game.look("areas");
    game.open("はじまりの洞くつ", place::kBookStoryDialogList);
    game.look("story");
    EXPECT_EQ(game.sees("cellBg.png"), 3);
    for (const char* title : {"はじめての冒険", "はりきり勇者"}) {
        game.open(title, place::kBookDialogPlay);
        game.look("replay");
        EXPECT_TRUE(game.sees("landBg1_1.png"));
        finishReplay(game, place::kBookStoryDialogList, title == std::string("はじめての冒険"));
        EXPECT_EQ(BookGame::stage().characters().size(), 4u);
    }
}

TEST_P(BookGalleryTest, EachListGetsItsReplayBack)
{
    const struct
    {
        const char* category;
        const char* talk;
        const char* background;
        Place list;
    } ways[] = {{"チュートリアル", "工房", "landBg101_1.png", place::kBookTutorialDialogList},
                {"その他", "大陸じゅうの評判", "landBg100_1.png", place::kBookOtherDialogList},
                {"勇者", "ガルドの一騎打ち", "landBg1_1.png", place::kBookHeroDialogList}};
    openGallery();
    for (const auto& [category, talk, background, list] : ways) {
        if (list == place::kBookHeroDialogList)
            game.open("ストーリー", place::kBookContinentSelect);
        game.open(category, list);
        game.look("talks-" + std::to_string(list.subScreen));
        game.open(talk, place::kBookDialogPlay);
        EXPECT_TRUE(game.sees(background));
        finishReplay(game, list);
        EXPECT_TRUE(game.sees(talk));
        game.goBack(place::kBookDialogList);
    }
}

TEST_P(BookGalleryTest, AnEventsListComesBackAfterAStagesTalk)
{
    openGallery();
    game.open("イベント", place::kBookEventList);
    game.look("events");
    EXPECT_FALSE(game.sees("黄金の蔵"));
    game.open("収穫祭", place::kBookEventDialogList);
    game.look("series");
    game.open("納屋のもの音", place::kBookDialogPlay);
    finishReplay(game, place::kBookEventDialogList);
    EXPECT_TRUE(game.sees("納屋のもの音"));
    EXPECT_FALSE(game.sees("納屋のもの音・おわり"));
    game.goBack(place::kBookEventList);

    game.open("影の市場", place::kBookEventDialogList);
    game.open("影の市場・勇者", place::kBookDialogPlay);
    EXPECT_TRUE(game.sees("はりきり勇者ピコ"));
}

TEST_P(BookGalleryTest, AQuestsTalkPlaysAfterRetry)
{
    openGallery();
    game.open("魔物クエスト", place::kBookMonstersQuestList);
    game.look("quest-list");
    game.open("ほねっこ", place::kBookMonstersQuest);
    game.scrollTo("みちなかば 1・おわり");
    game.look("quest-talks");
    const engine::Vec row = game.find("みちなかば 1・おわり");
    game.server.spoil("/monsters_quest/dialog.php", {.status = 500, .times = 1});
    game.tap("みちなかば 1・おわり");
    game.tap("もう一度");
    game.waitFor("通ってよし。");
    finishReplay(game, place::kBookMonstersQuest);
    EXPECT_EQ(game.find("みちなかば 1・おわり"), row);
    EXPECT_EQ(BookGame::stage().characters().size(), 5u);

    game.goBack(place::kBookMonstersQuestList);
    game.open("ほねっこ", place::kBookMonstersQuest);
    EXPECT_TRUE(game.sees("ことはじめ 1"));
}

TEST_P(BookGalleryTest, AMovieReturnsToTheList)
{
    game.openBook();
    game.open("ムービー", place::kBookMovie);
    game.look("movies");
    game.scrollTo("第二章 その二　赤い糸を追って");
    EXPECT_FALSE(game.sees("第二章　草の海のお針子"));
    game.pick("第一章 むすび　星空の宴");
    game.waitFor(place::kEpilogue);
    EXPECT_TRUE(GameData::getInstance().storyReplay);
    game.step(40);
    game.look("movie");
    game.tap("skipButton.png");
    game.arrive(place::kBookMovie);
    game.look("movies-again");
    EXPECT_FALSE(GameData::getInstance().storyReplay);
    EXPECT_EQ(BookGame::stage().characters().size(), 4u);
    game.goBack(place::kBookMainList);
}
