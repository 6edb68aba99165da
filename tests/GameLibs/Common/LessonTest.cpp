#include "GameLibs/Common/Lesson.h"

#include "tests/GameLibs/PopUps/PopUpStage.h"
#include "tests/GameLibs/Read.h"

using namespace engine;

namespace {

class LessonTest : public PopUpStage
{
protected:
    // Skips the talk and closes the topic's only page.
    void readUpToTheCards(std::vector<LessonCard> cards)
    {
        MasterData::getInstance().loadFiles();
        lesson = scene->add(make<Lesson>(Lesson::Plan{.topic = Topic::Specials,
                                                      .cards = std::move(cards),
                                                      .report = [this] { ++reports; },
                                                      .isReported = [this] { return replied; },
                                                      .finish = [this] { ++finishes; }}));
        steps(1);
        tap(kSkip);
        EXPECT_EQ(reports, 0);
        pressWhenOpen(0);
        EXPECT_EQ(reports, 1);
    }
    void expectWaitForTheServer()
    {
        steps(2 * kStepsPerSecond);
        EXPECT_TRUE(popup.hasProgress());
        EXPECT_EQ(finishes, 0);
        replied = true;
        EXPECT_TRUE(stepUntil([this] { return isClosed(); }));
        tap(kNext);
        steps(2 * kStepsPerSecond);
        EXPECT_EQ(reports, 1);
        EXPECT_EQ(finishes, 1);
    }
    bool reads(const std::string& text) { return read(*lesson).find(text) != std::string::npos; }

    static constexpr Vec kSkip{300, 280};
    static constexpr Vec kNext{160, 80};  // below a card

    Lesson* lesson = nullptr;
    int reports = 0;
    int finishes = 0;
    bool replied = false;
};

}  // namespace

TEST_F(LessonTest, ShowsEachCardUntilAPressAndFinishesOnce)
{
    readUpToTheCards({{LessonCard::Gold, 3000}, {LessonCard::Stones, 5}});
    ASSERT_TRUE(stepUntil([this] { return isClosed(); }));
    EXPECT_TRUE(reads("×3,000"));
    tap(kNext);
    EXPECT_TRUE(reads("×5") && !reads("×3,000"));
    EXPECT_FALSE(popup.hasProgress());
    tap(kNext);
    expectWaitForTheServer();
}

TEST_F(LessonTest, WithoutACardWaitsRightAfterThePages)
{
    readUpToTheCards({});
    expectWaitForTheServer();
}
