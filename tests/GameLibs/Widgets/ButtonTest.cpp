#include "GameLibs/Widgets/AnimationButton.h"
#include "GameLibs/Widgets/FlickSlide.h"
#include "engine/Files.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class ButtonTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        usePictures(paths::kResources);
    }

    static void drag(Vec from, std::initializer_list<Vec> way)
    {
        director().fingerDown(0, from);
        for (const Vec place : way) {
            director().fingerMoved(0, place);
        }
        director().fingerUp(0, std::data(way)[way.size() - 1]);
    }
};

class SlideTest : public ButtonTest
{
protected:
    static constexpr Vec kMiddle{160, 240};

    FlickSlide* slide(int pages, int page = 0)
    {
        const std::vector<std::string> names(static_cast<std::size_t>(pages), "cellBg.png");
        FlickSlide* const slide = scene->add(FlickSlide::create("", names, page));
        slide->setPosition(kMiddle);
        width = Texture::load("cellBg.png")->size().width;
        const auto note = [this](const char* event) {
            return Call<int>(scene.get(), [this, event](int page) {
                notes += event + std::to_string(page) + " ";
            });
        };
        slide->onFlickMoveBegin(note("begin"));
        slide->onFlickMoveEnded(note("end"));
        slide->onFlickChanged(note("page"));
        return slide;
    }
    // Drags by a part of the page's width and lets it settle.
    std::string dragged(float part)
    {
        notes.clear();
        drag(kMiddle, {kMiddle + Vec{part * width, 0}});
        steps(10);
        return notes;
    }

    float width = 0;
    std::string notes;
};

}  // namespace

// --- Buttons that move

TEST_F(ButtonTest, AMovingButtonFiresWhereItWasPressed)
{
    int presses = 0;
    AnimationButton* const button =
        scene->add(make<AnimationButton>(Call<>(scene.get(), [&presses] { ++presses; })));
    button->setPosition(100, 100);
    const auto picture = Sprite::create("iconSoul.png");
    button->addAnimatonItem(0, picture, moveBy(1, {30, 0}));
    const float edge = picture->size().width / 2;

    steps(1);
    const Vec inside{100 + edge - 0.5f, 100};
    const Vec outside{101 + edge, 100};
    director().fingerDown(0, inside);
    const float held = picture->position().x;
    EXPECT_GT(held, 0);
    steps(3);
    EXPECT_EQ(picture->position().x, held);
    director().fingerUp(0, inside);
    EXPECT_EQ(presses, 1);
    steps(1);
    EXPECT_GT(picture->position().x, held);

    drag(inside, {outside, inside});
    EXPECT_EQ(presses, 1);

    button->setDisable();
    drag(inside, {inside});
    EXPECT_EQ(presses, 1);
    button->setLocked(true);
    button->setEnable();
    drag(inside, {inside});
    EXPECT_EQ(presses, 1);
    button->setLocked(false);
    button->setEnable();
    drag(inside, {inside});
    EXPECT_EQ(presses, 2);
}

TEST_F(ButtonTest, ASecondFingerNeitherPressesNorLetsGo)
{
    int presses = 0;
    AnimationButton* const button =
        scene->add(make<AnimationButton>(Call<>(scene.get(), [&presses] { ++presses; })));
    button->setPosition(100, 100);
    button->addAnimatonItem(0, Sprite::create("iconSoul.png"));
    constexpr Vec kInside{100, 100};
    constexpr Vec kOutside{300, 300};

    director().fingerDown(0, kInside);
    director().fingerDown(1, kInside);
    director().fingerMoved(1, kOutside);
    director().fingerUp(1, kOutside);
    EXPECT_EQ(presses, 0);
    director().fingerUp(0, kInside);
    EXPECT_EQ(presses, 1);

    // The first finger slides off, and is lifted while another one presses.
    director().fingerDown(0, kInside);
    director().fingerMoved(0, kOutside);
    director().fingerDown(1, kInside);
    director().fingerUp(0, kOutside);
    EXPECT_EQ(presses, 1);
    director().fingerUp(1, kInside);
    EXPECT_EQ(presses, 2);
}

// --- Pages

TEST_F(SlideTest, ALongDragTurnsThePage)
{
    const struct
    {
        int pages;
        int page;
        float part;
        std::string notes;
    } cases[] = {
        {5, 0, -0.31f, "begin0 page1 end1 "},
        {5, 4, -0.5f, "begin4 page0 end0 "},
        {5, 0, 0.5f, "begin0 page4 end4 "},
        {5, 2, 0.3f, "begin2 end2 "},
        {5, 2, 0.01f, "end2 "},
        {5, 2, 0, ""},
        {1, 0, -0.5f, "begin0 page0 end0 "},
    };
    for (const auto& [pages, page, part, expected] : cases) {
        FlickSlide* const shown = slide(pages, page);
        EXPECT_EQ(dragged(part), expected) << pages << " " << page << " " << part;
        EXPECT_FALSE(shown->isMoving());
        shown->removeFromParent();
    }
    EXPECT_FALSE(FlickSlide::create("", {}));
}

TEST_F(SlideTest, APageThatSettlesTakesNoTouch)
{
    FlickSlide* const shown = slide(5);
    drag(kMiddle, {{kMiddle.x - width / 2, kMiddle.y}});
    steps(1);
    drag(kMiddle, {{kMiddle.x - width / 2, kMiddle.y}});
    steps(10);
    EXPECT_EQ(shown->page(), 1);

    // The phone takes the game away in the middle of a drag.
    director().fingerDown(0, kMiddle);
    director().fingerMoved(0, kMiddle + Vec{width / 2, 0});
    director().pause();
    director().resume();
    steps(10);
    EXPECT_EQ(shown->page(), 0);
    EXPECT_FALSE(shown->isMoving());
}
