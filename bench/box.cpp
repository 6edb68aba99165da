// The cost of the monster box with 450 monsters: opening, sorting and filtering as parts of a
// frame, and a frame of scrolling as a ratio to the same with 30 monsters. All with drawing.
#include <cstdio>

#include "Classes/Land/MonsterOrder.h"
#include "GameLibs/GameData/Places.h"
#include "bench/Bench.h"
#include "tests/Classes/Land/ListGame.h"

using namespace engine;

namespace {

// Milliseconds.
struct Costs
{
    double open = 0;
    double sort = 0;
    double filter = 0;
    double scroll = 0;
};

// Repeats the veteran's monsters at other levels until there are `count`.
void fillBox(ListGame& game, std::size_t count)
{
    game.record.change("monsters", [count](standin::Table& monsters) {
        const std::size_t kinds = monsters.size();
        for (std::size_t i = kinds; i < count; ++i) {
            auto monster = monsters[i % kinds];
            monster[1] = std::to_string(i + 1);
            monster[3] = std::to_string(1 + i % 19);
            monsters.push_back(monster);
        }
        monsters.resize(count);
    });
    game.record.set("user_chara", 8, 2);  // room for 30: no empty slots, which cost less
}

Costs measure(Screen& screen, std::size_t monsters)
{
    ListGame game;
    fillBox(game, monsters);
    game.start(place::kMonsterMenu);
    game.user().land.view(ListKind::Box).sort = kSortTotal;
    const auto frame = [&] {
        director().step();
        screen.draw();
    };
    // The frame in which the finger lifts.
    const auto press = [&](Vec point) {
        game.step(10);
        director().fingerDown(0, point);
        frame();
        return milliseconds(1, [&] {
            director().fingerUp(0, point);
            frame();
        });
    };

    Costs costs;
    game.scrollTo("iconMonsterBox.png");
    game.step(30);
    costs.open = press(game.find("iconMonsterBox.png"));
    game.tap("sortballoon1.png");
    costs.sort = press(game.find("攻撃の高い順"));

    // The mean, since only some of the frames build a new row.
    constexpr int kFrames = 400;
    constexpr float kSpeed = 16;
    RowList& list = game.list();
    float way = kSpeed;
    costs.scroll = milliseconds(1,
                                [&] {
                                    for (int i = 0; i < kFrames; ++i) {
                                        const float next = list.offset() + way;
                                        if (next > list.maxOffset() || next < list.minOffset())
                                            way = -way;
                                        list.setOffset(list.offset() + way);
                                        frame();
                                    }
                                }) /
                   kFrames;

    game.tap("sortballoon1.png");
    game.tap("絞り込み");
    game.tap("pictureType1.png");
    costs.filter = press({30, 28});  // the return button
    return costs;
}

}  // namespace

int main()
{
    Screen screen;
    const Costs large = measure(screen, 450);  // first, so that no picture is cached yet
    const Costs small = measure(screen, 30);
    std::printf("box of 450: open %.0f %%, sort %.0f %%, filter %.0f %% of a frame\n",
                large.open / kFrame * 100, large.sort / kFrame * 100, large.filter / kFrame * 100);
    std::printf("scrolling: %.2f times a box of 30 (%.2f ms, %.2f ms)\n",
                large.scroll / small.scroll, large.scroll, small.scroll);
}
