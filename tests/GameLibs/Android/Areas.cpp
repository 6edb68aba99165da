#include "tests/GameLibs/Android/Areas.h"

#include "GameLibs/PopUps/ServerNotices.h"
#include "GameLibs/Stage/ViewAnime.h"

using namespace engine;

namespace {

// Tells which stage it sees when it comes and goes.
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
    explicit TestScreen(int number) : _number(number) {}
    void init() override {}
    int proc() override { return _number; }

private:
    const int _number;
};

class TestScene : public Scene
{
public:
    explicit TestScene(std::string name) : _name(std::move(name)) {}

    void create(int subScreen) override
    {
        note(_name + " opens at " + std::to_string(subScreen));
        Scene::create(subScreen);
    }
    void leave() override
    {
        note(_name + " leaves");
        Scene::leave();
    }

private:
    Ref<SubScene> createSubScene(int number) override { return make<TestScreen>(number); }

    const std::string _name;
};

}  // namespace

Ref<Scene> createNextScene(int number)
{
    const bool exists = number == -1 || (number >= 1 && number <= 7);
    return exists ? make<TestScene>(std::to_string(number)) : nullptr;
}

Ref<Scene> createLoadingScene(GameData::Place place)
{
    if (place.scene != areas.loadsFirst) return nullptr;
    areas.loadsFirst.reset();
    return make<TestScene>("loading");
}

bool isBuilt(GameData::Place)
{
    return areas.isBuilt;
}

Ref<Node> createTitle()
{
    areas.diary.push_back("title");
    return make<Layer>();
}

Ref<Node> createLoadingScreen(Call<> done)
{
    areas.loaded = std::move(done);
    return make<Layer>();
}

Ref<Node> createMainteScene(const std::string&)
{
    return make<Layer>();
}

Ref<Node> createPrisonScene()
{
    return make<Layer>();
}
