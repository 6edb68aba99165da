#include "tests/GameLibs/Android/Areas.h"

#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "engine/Director.h"

using namespace engine;

namespace {

// Writes an event into the diary, with the state of the stage.
void note(const std::string& text)
{
    const ViewAnime* const stage = ViewAnime::getInstance();
    const char* const seen = !stage                                ? ", no stage"
                             : stage->curtain() == Curtain::Closed ? ", curtain closed"
                                                                   : "";
    areas.diary.push_back(text + seen);
}

class TestScreen : public SubScene
{
public:
    void init() override {}
};

ScreenTable screensOf(int area)
{
    ScreenTable rows;
    for (int number = 0; number <= place::kEpilogue4.subScreen; ++number) {
        rows.push_back({{area, number}, createScreen<TestScreen>});
    }
    return rows;
}

class TestScene : public Scene
{
public:
    TestScene(int area, std::string name) : Scene(screensOf(area)), _name(std::move(name)) {}

    void create(Place first) override
    {
        note(_name + " opens at " + std::to_string(first.subScreen));
        Scene::create(first);
    }
    void leave() override
    {
        note(_name + " leaves");
        Scene::leave();
    }

private:
    const std::string _name;
};

}  // namespace

Ref<Scene> createNextScene(int number)
{
    const bool exists = number == -1 || (number >= 1 && number <= 7);
    return exists ? make<TestScene>(number, std::to_string(number)) : nullptr;
}

Ref<Scene> createLoadingScene(Place place)
{
    if (place.scene != areas.loadsFirst) return nullptr;
    areas.loadsFirst.reset();
    return make<TestScene>(areaOf(place).scene, "loading");
}

void transitionTitle()
{
    areas.diary.push_back("title");
    director().replace(make<Layer>());
}

Ref<Node> createLoadingScreen(Call<> done)
{
    areas.loaded = std::move(done);
    return make<Layer>();
}
