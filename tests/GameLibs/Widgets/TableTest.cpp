#include "GameLibs/Widgets/ExTableView.h"

#include <string>
#include <vector>

#include "tests/engine/Stage.h"

using namespace engine;

namespace {

// Rows of 300 x 50 points, in a window 220 points high.
class Table : public ExTableView
{
public:
    explicit Table(int rows) : ExTableView({10, 100, 300, 220}, 50, 1, 1), rows(rows) {}

    int numberOfCellsInTableView() override { return rows; }
    Ref<Node> tableCellAtIndex(int) override { return make<Node>(); }
    void tableCellTouchBegan(int index) override { note("b" + std::to_string(index)); }
    void tableCellUnhighlight() override { note("-"); }
    void tableCellTouched() override { note("t"); }

    void note(const std::string& event)
    {
        notes += event + " ";
        if (reloads) reload();
    }

    int rows;
    std::string notes;
    bool reloads = false;  // at every event
};

class TableTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        usePictures(paths::kResources);
    }
    Table* addTable(int rows)
    {
        Table* const table = scene->add(make<Table>(rows));
        table->reload();
        return table;
    }

    static std::vector<int> inSight(const ExTableView& table)
    {
        std::vector<int> indices;
        for (int i = 0; i < 100; ++i) {
            if (table.cell(i)) indices.push_back(i);
        }
        return indices;
    }
    // Puts a finger down and moves it by this much in each step.
    static void pull(std::initializer_list<float> ways, Vec place = {100, 200})
    {
        director().fingerDown(0, place);
        for (const float way : ways) {
            place.y += way;
            director().fingerMoved(0, place);
            steps(1);
        }
        director().fingerUp(0, place);
    }
};

}  // namespace

TEST_F(TableTest, OpensAtItsTopAndCountsFromTheBottom)
{
    const struct
    {
        int rows;
        float minimum;
        std::vector<int> top;
        std::vector<int> bottom;
    } cases[] = {
        {10, -280, {5, 6, 7, 8, 9}, {0, 1, 2, 3, 4}},
        {2, 0, {0, 1}, {0, 1}},
        {0, 0, {}, {}},
    };
    for (const auto& [rows, minimum, top, bottom] : cases) {
        Table* table = addTable(rows);
        EXPECT_EQ(table->offset(), minimum);
        EXPECT_EQ(table->minOffset(), minimum);
        EXPECT_EQ(table->maxOffset(), 0);
        EXPECT_EQ(inSight(*table), top);
        table->setOffset(0);
        EXPECT_EQ(inSight(*table), bottom);
    }
    Table* table = addTable(10);
    EXPECT_EQ(table->cell(9)->toWindow({0, 50}), (Vec{10, 320}));
    EXPECT_EQ(table->indexAt({5, 120}), 2);
    EXPECT_EQ(table->indexAt({5, -1}), -1);
    EXPECT_EQ(table->indexAt({5, 501}), -1);
    EXPECT_EQ(table->indexAt({301, 120}), -1);
}

TEST_F(TableTest, AReloadKeepsTheDistanceFromTheTop)
{
    const struct
    {
        const char* name;
        int before;
        float depth;
        int after;
        float kept;
    } cases[] = {
        {"a row less", 10, 130, 9, 130},
        {"a row more", 10, 130, 11, 130},
        {"too few rows", 10, 280, 6, 80},
        {"rows that fit", 10, 130, 2, 0},
    };
    for (const auto& [name, before, depth, after, kept] : cases) {
        Table* table = addTable(before);
        table->setDepth(depth);
        table->rows = after;
        table->reload();
        EXPECT_EQ(table->depth(), kept) << name;
        EXPECT_FALSE(inSight(*table).empty()) << name;
    }
}

TEST_F(TableTest, FreesTheCellsThatGoOutOfSight)
{
    Table* table = addTable(50);
    const Weak<Node> top = table->cell(49);
    for (float offset = table->offset(); offset < 0; offset += 10) {
        table->setOffset(offset);
    }
    EXPECT_LE(table->content()->children().size(), 6u);
    EXPECT_FALSE(top);
}

TEST_F(TableTest, TellsWhatTheFingerDoesToACell)
{
    Table* table = addTable(10);
    const auto happened = [table] { return std::exchange(table->notes, {}); };
    tap({100, 310});
    EXPECT_EQ(happened(), "b9 - t ");
    tap({100, 325});  // above the table
    EXPECT_EQ(happened(), "");

    pull({3, 3}, {100, 210});
    EXPECT_EQ(happened(), "b7 - t ");
    pull({3, 16}, {100, 210});  // the table moves, but the finger hasn't slipped yet
    EXPECT_EQ(happened(), "b7 - t ");
    table->setOffset(table->minOffset());
    pull({3, 17}, {100, 210});
    EXPECT_EQ(happened(), "b7 - ");
    EXPECT_TRUE(table->hasMoved());
    table->setOffset(table->minOffset());

    director().fingerDown(0, {100, 210});
    director().fingerDown(1, {100, 260});
    EXPECT_EQ(table->fingers(), 2);
    director().fingerUp(0, {100, 210});
    director().fingerUp(1, {100, 260});
    EXPECT_EQ(happened(), "b7 - ");

    director().fingerDown(0, {100, 210});
    table->reload();
    EXPECT_EQ(happened(), "b7 - ");
    director().fingerUp(0, {100, 210});
    EXPECT_EQ(happened(), "");

    director().fingerDown(0, {100, 210});
    table->setTakesTouches(false);
    director().fingerUp(0, {100, 210});
    tap({100, 210});
    EXPECT_EQ(happened(), "b7 - ");
    table->setTakesTouches(true);
    table->setVisible(false);
    tap({100, 210});
    EXPECT_EQ(happened(), "");
    EXPECT_EQ(table->fingers(), 0);
}

TEST_F(TableTest, MayBeFilledAnewByWhatATouchDoes)
{
    Table* table = addTable(10);
    table->reloads = true;
    tap({100, 210});
    EXPECT_EQ(std::exchange(table->notes, {}), "b7 - ");
    table->rows = 0;
    tap({100, 210});
    steps(1);
    EXPECT_EQ(inSight(*table), std::vector<int>());
    tap({100, 210});
    EXPECT_EQ(table->notes, "b7 - ");
}

TEST_F(TableTest, FollowsTheFingerAndGlidesOn)
{
    Table* table = addTable(50);
    const float top = table->offset();
    pull({30, 30, 0, 0, 0, 0, 0, 0, 0, 0});  // the finger rests before it lifts
    steps(60);
    EXPECT_NEAR(table->offset(), top + 52, 1);

    table->setOffset(top);
    pull({30, 30, 30});
    const float letGo = table->offset();
    steps(1);
    const float first = table->offset() - letGo;
    EXPECT_NEAR(first, 26, 3);
    steps(1);
    EXPECT_LT(table->offset() - letGo - first, first);
    steps(120);
    EXPECT_GT(table->offset(), letGo + 200);
    EXPECT_EQ(table->offset(), std::round(table->offset()));

    pull({30, 30, 30});
    steps(2);
    director().fingerDown(0, {100, 200});  // stops the glide
    const float stopped = table->offset();
    steps(10);
    EXPECT_EQ(table->offset(), stopped);
}

TEST_F(TableTest, ASecondFingerTakesOverWithoutAJump)
{
    Table* table = addTable(50);
    const float top = table->offset();
    director().fingerDown(0, {100, 200});
    director().fingerDown(1, {100, 150});
    director().fingerMoved(1, {100, 250});  // the first finger holds the list
    EXPECT_EQ(table->offset(), top);
    director().fingerUp(0, {100, 200});
    director().fingerMoved(1, {100, 260});
    EXPECT_EQ(table->offset(), top + 10);
}

TEST_F(TableTest, ComesBackFromBeyondItsEnds)
{
    Table* table = addTable(10);
    for (const bool bounces : {true, false}) {
        table->setBounces(bounces);
        table->setOffset(table->minOffset());
        director().fingerDown(0, {100, 200});
        director().fingerMoved(0, {100, 150});
        EXPECT_EQ(table->offset(), bounces ? -280 - 42 : -280);
        steps(10);
        director().fingerUp(0, {100, 150});
        steps(30);
        EXPECT_EQ(table->offset(), -280);

        pull({60, 60, 60});
        float highest = -280;
        for (int i = 0; i < 60; ++i) {
            steps(1);
            highest = std::max(highest, table->offset());
        }
        EXPECT_EQ(highest > 0, bounces);
        EXPECT_LT(highest, 60);
        EXPECT_EQ(table->offset(), 0);
    }
    table = addTable(4);  // fits
    pull({-60, -60});
    steps(30);
    EXPECT_EQ(table->offset(), 0);
}
