// The cost of a step and of drawing for twelve monsters that walk about, as parts of a frame.
#include <cstdio>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Stage/CharacterStage.h"
#include "bench/Bench.h"
#include "engine/Files.h"
#include "standin/Paths.h"

using namespace engine;

namespace {

constexpr int kTimes = 300;
constexpr unsigned kMonsters[] = {101, 105, 123, 143, 167, 182, 204, 221, 244, 263, 284, 323};

void print(const char* name, double time)
{
    std::printf("characters: %s %.3f ms, %.2f %% of a frame\n", name, time, time / kFrame * 100);
}

}  // namespace

int main()
{
    files::setResourceFolders({paths::kResources});
    files::setSearchPaths({"hd"});
    files::setWritableFolder(std::string(paths::kResources) + "/hd/download/monsters.zip/");
    display().setContentScale(2);
    std::string rows;
    for (const unsigned id : kMonsters) {
        const std::string number = std::to_string(id);
        rows += number + "\tmonster\t" + number + "\t" + number + "\n";
    }
    MasterData::getInstance().monsters.take(rows);
    MasterData::getInstance().motions.create();

    Screen screen;
    const Ref<Node> scene = startScene();
    CharacterStage* const stage = scene->add(make<CharacterStage>());
    stage->setPosition(160, 240);
    for (int i = 0; i < 12; ++i) {
        const float x = -220 + 20 * static_cast<float>(i);
        stage->addCharacter({.id = kMonsters[i], .slot = i, .at = {x, 0}})->runRandAction();
    }

    print("step", milliseconds(kTimes, [&] {
              director().step();
              stage->sortCharaZOrder();
              stage->splashItems();
          }));
    print("drawing", milliseconds(kTimes, [&] { screen.draw(); }));
    director().reset();
}
