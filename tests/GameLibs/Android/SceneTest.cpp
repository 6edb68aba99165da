#include "GameLibs/Scene.h"

#include "GameLibs/GameData/GameData.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

using Diary = std::vector<std::string>;
Diary diary;

constexpr Place screenNo(int number)
{
    return {area::kLand, number};
}

// A screen with a list, which notes its life in the diary.
struct Sheet : SubScene
{
    explicit Sheet(int& visits) { ++visits; }
    ~Sheet() override { note("is gone"); }

    void init() override
    {
        note("begins after " + std::to_string(cameFrom().subScreen));
        list = add(make<ScrollView>(Size{320, 100}));
        list->setContentSize({320, 500});
        list->setOffset(list->minOffset());
        scrollTakeOver(list);
    }
    void leave() override { note("leaves"); }
    void note(const std::string& event)
    {
        diary.push_back(std::to_string(ownPlace().subScreen) + " " + event);
    }

    ScrollView* list = nullptr;
    using SubScene::dialogEndFade;
    using SubScene::openScreen;
    using SubScene::returnScene;
};

// An area with the screens 0 to 5.
struct Catalogue : Scene
{
    static ScreenTable screens()
    {
        ScreenTable rows;
        for (int number = 0; number <= 5; ++number) {
            rows.push_back({screenNo(number), createScreen<Sheet, Catalogue>});
        }
        return rows;
    }

    Catalogue() : Scene(screens()) {}
    Sheet& page() const { return static_cast<Sheet&>(*screen()); }

    int visit = 0;  // counts the screens made
};

class SceneTest : public Stage
{
protected:
    void TearDown() override
    {
        Stage::TearDown();
        forgetGame();
    }
};

}  // namespace

TEST_F(SceneTest, TheOldScreenLeavesBeforeTheNewOneBegins)
{
    GameData& game = GameData::getInstance();
    diary.clear();
    const auto catalogue = make<Catalogue>();
    catalogue->create(screenNo(1));
    scene->add(catalogue);
    catalogue->proc();
    EXPECT_EQ(std::exchange(diary, {}), (Diary{"1 begins after 1"}));

    catalogue->page().openScreen(screenNo(4));
    catalogue->proc();
    EXPECT_EQ(std::exchange(diary, {}), (Diary{"1 leaves", "4 begins after 1", "1 is gone"}));
    EXPECT_EQ(catalogue->visit, 2);
    EXPECT_TRUE(catalogue->page().isRunning() && catalogue->page().baseLayer().isRunning());
    EXPECT_EQ(game.requested.subScreen, 4);

    game.requestScene({area::kWorkshop, 0});
    catalogue->page().openScreen(screenNo(5));
    catalogue->proc();
    EXPECT_EQ(game.requested, (Place{area::kWorkshop, 0}));
}

TEST_F(SceneTest, StaysWhereNoScreenHasTheNumber)
{
    const auto catalogue = make<Catalogue>();
    catalogue->create(screenNo(1));
    scene->add(catalogue);
    const Sheet& list = catalogue->page();
    catalogue->page().openScreen(screenNo(10));
    catalogue->proc();
    EXPECT_TRUE(&catalogue->page() == &list && list.isRunning());
    catalogue->page().openScreen(screenNo(2));
    catalogue->proc();
    EXPECT_EQ(catalogue->shownPlace(), screenNo(2));
}

TEST_F(SceneTest, AListIsAsItWasLeftForDetails)
{
    constexpr float kTop = -400;
    const auto catalogue = make<Catalogue>();
    catalogue->create(screenNo(1));
    scene->add(catalogue);
    EXPECT_EQ(catalogue->page().list->offset(), kTop);
    catalogue->page().list->setOffset(-120);
    catalogue->page().openScreen(screenNo(2));
    catalogue->page().openScreen(screenNo(3));  // too late
    catalogue->proc();
    EXPECT_EQ(catalogue->shownPlace(), screenNo(2));
    EXPECT_EQ(catalogue->page().list->offset(), kTop);
    catalogue->page().returnScene(screenNo(1));
    catalogue->proc();
    EXPECT_EQ(catalogue->page().list->offset(), -120);

    // A list that was left by the return button begins at its top again.
    catalogue->page().returnScene(screenNo(0));
    catalogue->proc();
    catalogue->page().openScreen(screenNo(1));
    catalogue->proc();
    EXPECT_EQ(catalogue->page().list->offset(), kTop);
}

TEST_F(SceneTest, ATalkEndsBehindCurtainAndDarkness)
{
    ViewAnime* const stage = scene->add(make<ViewAnime>());
    const auto catalogue = make<Catalogue>();
    catalogue->create(screenNo(1));
    scene->add(catalogue);
    const Layer& above = catalogue->page().baseLayer();
    int changes = 0;
    catalogue->page().dialogEndFade([&] {
        ++changes;
        EXPECT_EQ(stage->curtain(), Curtain::Closed);
        EXPECT_EQ(above.children()[0]->opacity(), 255);
    });
    for (int frame = 0; frame < 70; ++frame) {
        steps(1);
        stage->proc();
    }
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(stage->curtain(), Curtain::Open);
    EXPECT_TRUE(above.children().empty());
}
