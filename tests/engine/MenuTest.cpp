#include "engine/Menu.h"

#include <string>

#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class MenuTest : public Stage
{
protected:
    static Ref<Node> picture(float width = 100, float height = 40)
    {
        const auto node = make<Node>();
        node->setSize(width, height);
        node->setAnchor(0.5f, 0.5f);
        return node;
    }
    MenuItem* button(const std::string& name, Vec place)
    {
        const auto item = make<MenuItem>(MenuItem::Look{picture(), picture(), picture()},
                                         Call<>(scene.get(), [this, name] { pressed += name; }));
        item->setPosition(place);
        return menu->add(item);
    }
    // Presses at the first place and lets go at the last.
    std::string slide(std::initializer_list<Vec> way)
    {
        pressed.clear();
        director().fingerDown(0, *way.begin());
        for (const Vec place : way) {
            director().fingerMoved(0, place);
        }
        director().fingerUp(0, *(way.end() - 1));
        return pressed;
    }

    Menu* menu = scene->add(make<Menu>());
    std::string pressed;
};

}  // namespace

TEST_F(MenuTest, FiresWhenLetGoInside)
{
    MenuItem* a = button("a", {100, 100});
    button("b", {100, 200});
    EXPECT_EQ(slide({{100, 100}}), "a");
    EXPECT_EQ(slide({{149, 81}}), "a");
    EXPECT_EQ(slide({{100, 100}, {100, 200}}), "");
    EXPECT_EQ(slide({{100, 100}, {100, 200}, {100, 100}}), "a");
    EXPECT_EQ(slide({{10, 10}, {100, 100}}), "");

    a->setPosition(250, 300);
    a->setScale(2);
    EXPECT_EQ(slide({{100, 100}}), "");
    EXPECT_EQ(slide({{160, 339}}), "a");
    // Where items overlap, the topmost one is pressed.
    button("c", {250, 300});
    EXPECT_EQ(slide({{250, 300}}), "c");
}

TEST_F(MenuTest, TakesNothingWhileHiddenOrDisabled)
{
    MenuItem* item = button("a", {100, 100});
    struct Behind : Node
    {
        bool touchBegan(const Touch&) override { return ++touches > 0; }
        int touches = 0;
    };
    Behind* behind = scene->add(make<Behind>());
    behind->receiveTouches(0, true);

    const auto reaches = [&] {
        behind->touches = 0;
        const std::string fired = slide({{100, 100}});
        return fired + (behind->touches > 0 ? "behind" : "");
    };
    EXPECT_EQ(reaches(), "a");
    item->setEnabled(false);
    EXPECT_EQ(reaches(), "behind");
    item->setEnabled(true);
    menu->setEnabled(false);
    EXPECT_EQ(reaches(), "behind");
    menu->setEnabled(true);
    scene->setVisible(false);
    EXPECT_EQ(reaches(), "behind");
    scene->setVisible(true);
    EXPECT_EQ(reaches(), "a");
}

TEST_F(MenuTest, ShowsThePictureOfItsState)
{
    MenuItem* item = button("a", {100, 100});
    const MenuItem::Look look = item->look();
    const auto shown = [&] {
        std::string shown;
        if (look.normal->isVisible()) shown += "normal";
        if (look.pressed->isVisible()) shown += "pressed";
        if (look.disabled->isVisible()) shown += "disabled";
        return shown;
    };
    EXPECT_EQ(shown(), "normal");
    director().fingerDown(0, {100, 100});
    EXPECT_EQ(shown(), "pressed");
    director().fingerMoved(0, {100, 300});
    EXPECT_EQ(shown(), "normal");
    director().fingerMoved(0, {100, 100});
    director().pause();
    EXPECT_EQ(shown(), "normal");
    EXPECT_EQ(pressed, "");
    director().resume();
    item->setEnabled(false);
    EXPECT_EQ(shown(), "disabled");

    item->setLook({picture(60, 60)});
    EXPECT_EQ(item->size(), (Size{60, 60}));
    EXPECT_TRUE(item->look().normal->isVisible());
    EXPECT_EQ(item->look().normal->position(), (Vec{30, 30}));
    EXPECT_EQ(item->children().size(), 1u);
}

TEST_F(MenuTest, ASwitchGoesOnBeforeItTells)
{
    MenuItem* item = menu->add(make<MenuItem>(MenuItem::Look{picture()}));
    item->addLook({picture()});
    item->setPress({scene.get(), [&] { pressed += std::to_string(item->index()); }});
    EXPECT_EQ(item->index(), 0);
    EXPECT_EQ(slide({{0, 0}}), "1");
    EXPECT_EQ(slide({{0, 0}}), "0");
    item->setIndex(1);
    EXPECT_FALSE(item->children()[0]->isVisible());
    EXPECT_TRUE(item->children()[1]->isVisible());
}

TEST_F(MenuTest, APressMayRemoveTheMenu)
{
    MenuItem* item = button("", {100, 100});
    const Weak<Menu> gone = menu;
    item->setPress({scene.get(), [&] { menu->removeFromParent(); }});
    slide({{100, 100}});
    EXPECT_FALSE(gone);
}

TEST_F(MenuTest, LaysOutAroundItsPosition)
{
    MenuItem* a = button("a", {});
    MenuItem* b = button("b", {});
    MenuItem* c = button("c", {});
    b->setAnchor(0.5f, 0);
    c->setScale(0.5f);
    menu->layOutColumn(10);
    EXPECT_EQ(a->position(), (Vec{0, 40}));
    EXPECT_EQ(b->position(), (Vec{0, -30}));
    EXPECT_EQ(c->position(), (Vec{0, -50}));
    menu->layOutRow(10);
    EXPECT_EQ(a->position(), (Vec{-85, 0}));
    EXPECT_EQ(b->position(), (Vec{25, -20}));
    EXPECT_EQ(c->position(), (Vec{110, 0}));
}
