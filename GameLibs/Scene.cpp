#include "GameLibs/Scene.h"

#include "GameLibs/GameData/GameData.h"
#include "engine/Log.h"

using namespace engine;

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
}
