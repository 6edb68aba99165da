#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScrollArrow.h"
#include "GameLibs/Widgets/ScrollBar.h"
#include "engine/Files.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

constexpr Rect kSpace{10, 50, 300, 200};

// A screen whose rows, 50 points high, hold three things side by side.
class Screen : public Layer
{
public:
    explicit Screen(int rows) : rows(rows)
    {
        list = add(RowList::create(this, {.count = [this] { return 3 * this->rows; },
                                          .create = [](std::size_t) { return make<Node>(); },
                                          .chosen = [this](std::size_t index) { touched = index; },
                                          .columns = 3,
                                          .rowHeight = 50,
                                          .space = kSpace,
                                          .align = RowList::Align::Top}));
    }

    int rows;
    RowList* list;
    std::size_t touched = 0;
};

class ListTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        usePictures(paths::kResources);
    }
    Screen* screen(int rows) { return scene->add(make<Screen>(rows)); }
};

// Where the bar is seen, from its lower to its upper end.
std::pair<float, float> barOf(const ScrollView& list)
{
    for (const Ref<Node>& child : list.children()) {
        if (!dynamic_cast<ScrollBar*>(child.get()) || !child->isVisible()) continue;
        float low = kSpace.height;
        float high = 0;
        for (const Ref<Node>& part : child->children()) {
            const Rect box = part->toParent().box({0, 0, part->size().width, part->size().height});
            low = std::min(low, box.y);
            high = std::max(high, box.y + box.height);
        }
        return {low, high};
    }
    return {0, 0};
}

}  // namespace

TEST_F(ListTest, TellsWhichPartOfARowWasTouched)
{
    Screen* const shown = screen(2);
    const std::pair<float, std::size_t> places[] = {{1, 0},   {50, 0},  {150, 1},
                                                    {200, 2}, {250, 2}, {300, 2}};
    for (const auto& [x, part] : places) {
        const Vec place{kSpace.x + x, kSpace.y + 125};
        director().fingerDown(0, place);
        const Node* const cell = shown->list->cell(0);
        for (std::size_t i = 0; i < 3; ++i) {
            EXPECT_EQ(cell->children()[i]->scaleX() > 1, i == part) << x;
        }
        director().fingerUp(0, place);
        EXPECT_EQ(shown->touched, 3 + part) << x;
        EXPECT_EQ(cell->children()[part]->scaleX(), 1);
    }
}

TEST_F(ListTest, StandsAtTheTopOfItsSpaceOrFillsIt)
{
    const struct
    {
        int before;
        int rows;
        float y;
        float height;
        float offset;
    } cases[] = {
        {2, 2, 150, 100, 0},    {2, 4, 50, 200, 0},
        {2, 10, 50, 200, -300},  // from its first row on
        {10, 9, 50, 200, -250},  // stays where the player was, as far as there are rows
        {10, 1, 200, 50, 0},    {0, 10, 50, 200, -300},
    };
    for (const auto& [before, rows, y, height, offset] : cases) {
        Screen* const shown = screen(before);
        shown->rows = rows;
        shown->list->reload();
        steps(1);
        EXPECT_EQ(shown->list->position(), (Vec{10, y})) << before << " " << rows;
        EXPECT_EQ(shown->list->size(), (Size{300, height})) << before << " " << rows;
        EXPECT_EQ(shown->list->offset(), offset) << before << " " << rows;
        EXPECT_TRUE(shown->list->cell(rows - 1)) << before << " " << rows;
    }
}

TEST_F(ListTest, ScrollsAsFarAsThereAreRows)
{
    RowList& list = *screen(10)->list;
    for (const auto& [depth, offset] : {std::pair{180.0f, -120.0f}, {-600, -300}, {340, 0}}) {
        list.setDepth(depth);
        EXPECT_EQ(list.offset(), offset) << depth;
    }
}

TEST_F(ListTest, ABarShowsWhereTheListIs)
{
    EXPECT_EQ(barOf(*screen(4)->list), std::pair(0.0f, 0.0f));

    RowList& list = *screen(10)->list;
    steps(1);
    const auto [low, high] = barOf(list);
    EXPECT_FLOAT_EQ(high, 200);
    const float length = high - low;
    EXPECT_GT(length, 50);
    EXPECT_LT(length, 100);

    list.setOffset(0);
    steps(1);
    EXPECT_FLOAT_EQ(barOf(list).first, 0);
    EXPECT_FLOAT_EQ(barOf(list).second, length);

    // Pulled beyond its end.
    const Vec place{100, 100};
    for (const float pull : {30.0f, 400.0f}) {
        director().fingerDown(0, place);
        director().fingerMoved(0, place + Vec{0, pull});
        steps(1);
        const auto [bottom, top] = barOf(list);
        EXPECT_FLOAT_EQ(bottom, 0);
        EXPECT_LT(top, length);
        EXPECT_GE(top, 0);
        director().fingerUp(0, place + Vec{0, pull});
        steps(60);
    }
}

TEST_F(ListTest, AnArrowPointsToEachEndThatIsOutOfSight)
{
    const auto arrows = [this](const ScrollView& list) {
        ScrollArrow* const shown = scene->add(ScrollArrow::create(list));
        shown->startArrowAction(1);
        return std::pair(shown->children()[0]->isVisible(), shown->children()[1]->isVisible());
    };
    EXPECT_EQ(arrows(*screen(4)->list), std::pair(false, false));
    RowList& list = *screen(10)->list;
    EXPECT_EQ(arrows(list), std::pair(false, true));
    list.setOffset(-100);
    EXPECT_EQ(arrows(list), std::pair(true, true));
    list.setOffset(0);
    EXPECT_EQ(arrows(list), std::pair(true, false));
}
