#include "GameLibs/Scene.h"

#include "GameLibs/GameData/GameData.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

using Diary = std::vector<std::string>;
Diary diary;

// Goes to the next screen when told to.
class Page : public SubScene
{
public:
    explicit Page(int number) : next(number), _name(std::to_string(number)) {}
    ~Page() override { diary.push_back(_name + " is gone"); }

    void init() override { diary.push_back(_name + " begins"); }
    int proc() override { return next; }
    void leave() override { diary.push_back(_name + " leaves"); }

    int next;

private:
    const std::string _name;
};

class Book : public Scene
{
public:
    Page* page() const { return static_cast<Page*>(screen()); }

private:
    Ref<SubScene> createSubScene(int number) override
    {
        const std::string before = page() ? " after " + std::to_string(this->number()) : "";
        diary.push_back(std::to_string(number) + before);
        return make<Page>(number);
    }
};

// Screen 1 is a list, which opens details as screen 2.
class Catalogue : public Scene
{
public:
    struct List : SubScene
    {
        void init() override
        {
            list = add(make<ScrollView>(Size{320, 100}));
            list->setContentSize({320, 500});
            list->setOffset(list->minOffset());
            scrollTakeOver(list);
        }
        ScrollView* list = nullptr;
        using SubScene::dialogEndFade;
        using SubScene::openScreen;
        using SubScene::returnScene;
    };

    List& list() const { return static_cast<List&>(*screen()); }

private:
    Ref<SubScene> createSubScene(int number) override
    {
        return number < 10 ? make<List>() : nullptr;
    }
};

}  // namespace

using SceneTest = Stage;

TEST_F(SceneTest, AScreenTakesOverBeforeTheOldOneLeaves)
{
    GameData& game = GameData::getInstance();
    const auto book = make<Book>();
    book->create(1);
    scene->add(book);
    book->proc();
    EXPECT_EQ(std::exchange(diary, {}), (Diary{"1", "1 begins"}));

    book->page()->next = 4;
    book->proc();
    EXPECT_EQ(std::exchange(diary, {}), (Diary{"4 after 1", "1 leaves", "4 begins", "1 is gone"}));
    EXPECT_TRUE(book->page()->isRunning() && book->page()->baseLayer().isRunning());
    EXPECT_EQ(game.requested.subScreen, 4);

    game.requestScene({2, 0});
    book->page()->next = 5;
    book->proc();
    EXPECT_EQ(game.requested, (GameData::Place{2, 0}));
    GameData::delInstance();
}

TEST_F(SceneTest, StaysWhereNoScreenHasTheNumber)
{
    const auto catalogue = make<Catalogue>();
    catalogue->create(1);
    scene->add(catalogue);
    const Catalogue::List& list = catalogue->list();
    catalogue->list().openScreen(10);
    catalogue->proc();
    EXPECT_TRUE(&catalogue->list() == &list && list.isRunning());
    catalogue->list().openScreen(2);
    catalogue->proc();
    EXPECT_EQ(catalogue->number(), 2);
    GameData::delInstance();
}

TEST_F(SceneTest, AListIsAsItWasLeftForDetails)
{
    constexpr float kTop = -400;
    const auto catalogue = make<Catalogue>();
    catalogue->create(1);
    scene->add(catalogue);
    EXPECT_EQ(catalogue->list().list->offset(), kTop);
    catalogue->list().list->setOffset(-120);
    catalogue->list().openScreen(2);
    catalogue->list().openScreen(3);  // too late
    catalogue->proc();
    EXPECT_EQ(catalogue->number(), 2);
    EXPECT_EQ(catalogue->list().list->offset(), kTop);
    catalogue->list().returnScene(1);
    catalogue->proc();
    EXPECT_EQ(catalogue->list().list->offset(), -120);

    // Left for good, it begins at its top again.
    catalogue->list().returnScene(0);
    catalogue->proc();
    catalogue->list().openScreen(1);
    catalogue->proc();
    EXPECT_EQ(catalogue->list().list->offset(), kTop);
    GameData::delInstance();
}

TEST_F(SceneTest, ATalkEndsBehindCurtainAndDarkness)
{
    ViewAnime* const stage = scene->add(make<ViewAnime>());
    const auto catalogue = make<Catalogue>();
    catalogue->create(1);
    scene->add(catalogue);
    const Layer& above = catalogue->list().baseLayer();
    int changes = 0;
    catalogue->list().dialogEndFade([&] {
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
    GameData::delInstance();
}
