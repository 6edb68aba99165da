// The share of a frame that a step of the game takes, without and with drawing: at home, with
// twelve characters on the stage.
#include <cstdio>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "bench/Bench.h"
#include "engine/Director.h"
#include "tests/Classes/WholeGame.h"

using namespace engine;

namespace {

constexpr int kSteps = 300;

void addCharacters(int count)
{
    constexpr unsigned kFirstMonster = 101;
    constexpr int kFirstSlot = 20;
    ViewAnime& stage = *ViewAnime::getInstance();
    stage.removeCharacter(kEverybody);
    auto monster = MasterData::getInstance().monsters.records().lower_bound(kFirstMonster);
    for (int i = 0; i < count; ++i, ++monster) {
        const float x = static_cast<float>(i) * 24 - 130;
        stage.addCharacter({monster->first, kFirstSlot + i, {x, 0}});
        stage.setCharaMotion(kFirstSlot + i, Motion::Walk, true);
    }
}

}  // namespace

int main()
{
    Screen screen;
    WholeGame game;
    game.start();
    addCharacters(12);

    const double step = milliseconds(kSteps, [] { director().step(); });
    const double frame = milliseconds(kSteps, [&] {
        director().step();
        screen.draw();
    });
    std::printf("game: %.3f %% of a frame, %.1f %% with drawing (%.4f ms, %.3f ms)\n",
                step / kFrame * 100, frame / kFrame * 100, step, frame);
}
