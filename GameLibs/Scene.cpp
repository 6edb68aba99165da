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
    const Ref<SubScene> next = createSubScene(number);
    Scene::leave();
    show(next, number);
}

void Scene::leave()
{
    if (_screen) _screen->leave();
}

void Scene::show(Ref<SubScene> screen, int number)
{
    if (!screen) log("There is no screen %d", number);
    _number = number;
    GameData& game = GameData::getInstance();
    if (game.requestsOpen) game.requested.subScreen = number;

    if (screen) {
        screen->sceneInit(number, _screen.get());
        screen->init();
    }
    _front->removeAll();
    _back->removeAll();
    _screen = std::move(screen);
    if (!_screen) return;
    _back->add(_screen);
    _front->add(Ref<Layer>(&_screen->baseLayer()));
}
