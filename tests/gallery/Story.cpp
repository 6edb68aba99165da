#include <cstdlib>

#include "Classes/Story/StoryScreens.h"
#include "Gallery.h"
#include "GameLibs/Android/SceneSwitch.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Scene.h"
#include "tests/gallery/Stage.h"

using namespace engine;

namespace {

// VELNOR_STORY=306 chooses the scene by its number; without it the opening plays.
const Entry kStory("story", [](Layer& scene) {
    const char* const wanted = std::getenv("VELNOR_STORY");
    const Place place{area::kAdventure, wanted ? std::atoi(wanted) : place::kOpeningPage.subScreen};
    addStage(scene, true).parent()->setPosition(0, SceneSwitch::stageOffset(place));
    GameData::getInstance().storyReplay = true;
    Scene* const host = scene.add(make<Scene>(storyScreens()));
    host->create(place);
    host->schedule(&Scene::proc);
});

}  // namespace
