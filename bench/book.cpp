// The cost of the picture book's list with 1,000 monsters in the master, each a group of
// its own: the slowest frame of opening, sorting and scrolling, as a part of a frame's time and as
// a ratio to the same with the stand-in's 13 groups. Counted is the main thread's processor
// time, with its drawing calls: a single slowest frame by the clock only shows the machine's load.
#include <algorithm>
#include <cstdio>

#include "app/ThreadTime.h"
#include "bench/Bench.h"
#include "tests/Classes/PictureBook/BookGame.h"

using namespace engine;

namespace {

// Repeats the monsters that the veteran has met under new ids, and marks those as met too.
void addMonsters(BookGame& game, std::size_t count)
{
    constexpr std::size_t kFirstId = 5000;
    const standin::Table seen = game.record.rows("monsters_seen");
    game.world.change("master/2", [&](standin::Table& monsters) {
        for (std::size_t i = 0; i < count; ++i) {
            auto monster = *std::ranges::find_if(
                monsters, [&](const auto& row) { return row[0] == seen[i % seen.size()][0]; });
            monster[0] = monster[2] = std::to_string(kFirstId + i);
            monsters.push_back(monster);
        }
    });
    for (std::size_t i = 0; i < count; ++i) {
        game.record.add("monsters_seen", {kFirstId + i});
    }
}

double slowestFrame(Screen& screen, std::size_t monsters)
{
    BookGame game;
    addMonsters(game, monsters);
    game.openBook();

    double slowest = 0;
    const auto frame = [&](const auto& finger) {
        const double start = app::threadMilliseconds();
        finger();
        director().step();
        director().draw(screen.canvas);
        slowest = std::max(slowest, app::threadMilliseconds() - start);
        screen.finish();
    };
    const auto drag = [&](Vec from, Vec step, int frames) {
        frame([&] { director().fingerDown(0, from); });
        for (int i = 0; i < frames; ++i) {
            frame([&] { director().fingerMoved(0, from = from + step); });
        }
        frame([&] { director().fingerUp(0, from); });
        for (int i = 0; i < kStepsPerSecond; ++i) {
            frame([] {});
        }
    };
    frame([] {});
    slowest = 0;  // the first picture hands all textures to a new canvas

    for (const char* caption : {"heading1.png", "sortballoon1.png", "種族の逆の順"}) {
        drag(game.find(caption), {}, 0);
    }
    for (int fling = 0; fling < 10; ++fling) {
        drag({160, 70}, {0, 40}, 5);
    }
    return slowest;
}

}  // namespace

int main()
{
    Screen screen;
    // A new canvas is slow to draw the curtain and the menu for the first time, with any list.
    std::printf("first visit on a new canvas, book of 13: %.1f ms\n", slowestFrame(screen, 0));
    const double large = slowestFrame(screen, 1000);
    const double small = slowestFrame(screen, 0);
    std::printf(
        "book of 1,000: the slowest frame takes %.0f %% of a frame, %.2f times a book of 13 "
        "(%.1f ms, %.1f ms)\n",
        large / kFrame * 100, large / small, large, small);
}
