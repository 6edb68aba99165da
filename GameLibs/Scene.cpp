#include "GameLibs/Scene.h"

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "engine/Log.h"
#include "engine/Texture.h"

using namespace engine;

namespace {

// These screens need so much memory that unused textures are freed when they open.
constexpr Place kLargeScreens[] = {place::kAreaSelect,          place::kEventAreaSelect,
                                   place::kDungeonEntry,        place::kBattle,
                                   place::kBattleResultMonster, place::kBattleResultTreasure,
                                   place::kBattleResultBonus};

}  // namespace

Scene::Scene(ScreenTable screens)
    : _screens(std::move(screens)), _back(add(make<Layer>())), _front(add(make<Layer>()))
{
}

void Scene::create(Place first)
{
    show(first);
}

void Scene::proc()
{
    if (!_screen) return;
    _screen->proc();
    _screen->followCurtain();
    if (_screen->next() != _place) changeSubScene(_screen->next());
}

void Scene::changeSubScene(Place next)
{
    show(next);
}

void Scene::leave()
{
    if (!_screen) return;
    _screen->leave();
    _screen->left();
}

void Scene::show(Place next)
{
    const auto row = std::ranges::find(_screens, next, &ScreenRow::place);
    if (row == _screens.end()) {
        warn("There is no screen %d", next.subScreen);
        if (_screen) _screen->stay();
        return;
    }
    Ref<SubScene> screen = row->create(*this);
    Scene::leave();
    _place = next;
    GameData& game = GameData::getInstance();
    if (game.requestsOpen()) game.requested.subScreen = next.subScreen;
    game.settings.updateCampaigns(game.getSystemTime());

    // A talk tidies the stage as it goes, which must not touch what the next screen puts there.
    _front->removeAll();
    _back->removeAll();
    screen->sceneInit(next, _screen.get());
    screen->init();
    _screen = std::move(screen);
    _back->add(_screen);
    _front->add(Ref<Layer>(&_screen->baseLayer()));
    if (std::ranges::count(kLargeScreens, next) > 0) Texture::freeUnused();
}
