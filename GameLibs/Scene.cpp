#include "GameLibs/Scene.h"

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "engine/Log.h"
#include "engine/Texture.h"

using namespace engine;

namespace {

// The adventure's lists, its battle and the results: they need much memory.
constexpr GameData::Place kLargeScreens[] = {{1, 1}, {1, 2},  {1, 7}, GameData::kBattle,
                                             {1, 9}, {1, 10}, {1, 11}};

}  // namespace

Scene::Scene() : _back(add(make<Layer>())), _front(add(make<Layer>()))
{
}

void Scene::create(int subScreen)
{
    show(createSubScene(subScreen), subScreen);
}

void Scene::proc()
{
    if (!_screen) return;
    const int next = _screen->proc();
    if (next != _number) changeSubScene(next);
}

void Scene::changeSubScene(int number)
{
    show(createSubScene(number), number);
}

void Scene::leave()
{
    if (_screen) _screen->leave();
}

void Scene::show(Ref<SubScene> screen, int number)
{
    if (!screen) {
        log("There is no screen %d", number);
        if (_screen) _screen->stay();
        return;
    }
    Scene::leave();
    _number = number;
    GameData& game = GameData::getInstance();
    if (game.requestsOpen) game.requested.subScreen = number;

    screen->sceneInit(number, _screen.get());
    screen->init();
    _front->removeAll();
    _back->removeAll();
    _screen = std::move(screen);
    _back->add(_screen);
    _front->add(Ref<Layer>(&_screen->baseLayer()));
    if (std::ranges::count(kLargeScreens, game.requested) > 0) Texture::freeUnused();
}
