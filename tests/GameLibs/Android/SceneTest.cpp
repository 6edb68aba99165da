#include "GameLibs/Scene.h"

#include "GameLibs/GameData/GameData.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

using Diary = std::vector<std::string>;

// Goes to the next screen when told to.
class Page : public SubScene
{
public:
    Page(int number, Diary& diary) : next(number), _name(std::to_string(number)), _diary(diary) {}
    ~Page() override { _diary.push_back(_name + " is gone"); }

    void init() override { _diary.push_back(_name + " begins"); }
    int proc() override { return next; }
    void leave() override { _diary.push_back(_name + " leaves"); }

    int next;

private:
    const std::string _name;
    Diary& _diary;
};

class Book : public Scene
{
public:
    Page* page() const { return static_cast<Page*>(screen()); }

    Diary diary;

private:
    Ref<SubScene> createSubScene(int number) override
    {
        if (number > 9) return nullptr;
        const std::string before = page() ? " after " + std::to_string(this->number()) : "";
        diary.push_back(std::to_string(number) + before);
        return make<Page>(number, diary);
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
    EXPECT_EQ(std::exchange(book->diary, {}), (Diary{"1", "1 begins"}));

    book->page()->next = 4;
    book->proc();
    EXPECT_EQ(std::exchange(book->diary, {}),
              (Diary{"4 after 1", "1 leaves", "4 begins", "1 is gone"}));
    EXPECT_TRUE(book->page()->isRunning() && book->page()->baseLayer().isRunning());
    EXPECT_EQ(game.requested.subScreen, 4);

    game.requestScene({2, 0});
    book->page()->next = 5;
    book->proc();
    EXPECT_EQ(game.requested, (GameData::Place{2, 0}));

    book->page()->next = 10;  // nothing has that number
    book->proc();
    book->proc();
    EXPECT_FALSE(book->page());
    GameData::delInstance();
}
