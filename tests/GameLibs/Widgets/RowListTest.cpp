#include "GameLibs/Widgets/RowList.h"

#include "GameLibs/Widgets/LongPress.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

using Diary = std::vector<std::string>;

constexpr Rect kSpace{0, 0, 320, 192};
constexpr int kHoldFrames = 10;

class RowListTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        usePictures(paths::kResources);
    }

    // Five entries in two columns; entry 1 is disabled.
    RowList* addList()
    {
        const auto note = [this](const char* event) {
            return [this, event](std::size_t index) {
                diary.push_back(event + std::to_string(index));
            };
        };
        return scene->add(
            RowList::create(scene.get(), {.count = [] { return 5; },
                                          .create = [](std::size_t) { return make<Node>(); },
                                          .chosen = note("tap "),
                                          .isEnabled = [](std::size_t index) { return index != 1; },
                                          .held = note("hold "),
                                          .holdFrames = kHoldFrames,
                                          .columns = 2,
                                          .space = kSpace}));
    }

    Diary diary;
};

}  // namespace

TEST_F(RowListTest, CountsFromTheTopAndSkipsEmptyAndDisabledPlaces)
{
    addList();
    for (const float y : {160.f, 96.f, 32.f}) {
        tap({80, y});
        tap({240, y});
    }
    EXPECT_EQ(diary, (Diary{"tap 0", "tap 2", "tap 3", "tap 4"}));
}

// Five columns may be parts of one row, whose first entry draws it whole.
TEST_F(RowListTest, OnlyTwoColumnsShrinkBesideAScrollBar)
{
    for (const int columns : {2, 5}) {
        std::vector<Ref<Node>> entries;
        const auto create = [&](std::size_t index) -> Ref<Node> {
            if (index % 2 == 1) return nullptr;
            entries.push_back(make<Node>());
            entries.back()->setSize(160, 64);
            return entries.back();
        };
        scene->add(RowList::create(
            scene.get(),
            {.count = [] { return 20; }, .create = create, .columns = columns, .space = kSpace}));
        ASSERT_FALSE(entries.empty());
        EXPECT_FLOAT_EQ(entries.front()->scaleX(), columns == 2 ? 0.95f : 1) << columns;
    }
}

TEST_F(RowListTest, ALongPressIsNoTap)
{
    addList();
    for (const int frames : {kHoldFrames - 1, 3 * kHoldFrames}) {
        director().fingerDown(0, {80, 96});
        steps(frames);
        director().fingerUp(0, {80, 96});
        steps(2 * kHoldFrames);
    }
    EXPECT_EQ(diary, (Diary{"tap 2", "hold 2"}));
}

// By a second finger on a button, or when a countdown ends.
TEST_F(RowListTest, AListThatIsFilledAnewEndsTheLongPress)
{
    RowList* const list = addList();
    director().fingerDown(0, {80, 96});
    list->reload();
    director().fingerUp(0, {80, 96});
    steps(2 * kHoldFrames);
    EXPECT_EQ(diary, Diary());
}

TEST_F(RowListTest, AFingerThatSlipsMakesNeitherTapNorLongPress)
{
    LongPress* const press = scene->add(
        make<LongPress>(kHoldFrames, Call<>{scene.get(), [this] { diary.push_back("hold"); }}));
    press->begin({0, 0});
    press->move({0, 19});
    EXPECT_TRUE(press->end());
    press->begin({0, 0});
    press->move({12, 16});
    steps(2 * kHoldFrames);
    EXPECT_FALSE(press->end());
    EXPECT_TRUE(diary.empty());
}

TEST_F(RowListTest, AsksNothingOfAScreenThatHasGone)
{
    Ref<RowList> list;
    {
        const auto screen = make<Node>();
        const auto ask = [this](std::size_t) {
            diary.push_back("asked");
            return make<Node>();
        };
        list = RowList::create(screen.get(), {.count = [] { return 10; },
                                              .create = ask,
                                              .chosen = [ask](std::size_t index) { ask(index); },
                                              .space = kSpace});
    }
    diary.clear();
    scene->add(list);
    tap({80, 96});
    list->setOffset(0);
    list->reload();
    EXPECT_EQ(diary, Diary());
}
