#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/Call.h"
#include "engine/Node.h"

namespace engine {

// A button of a menu. It fades, is tinted and moves together with its children.
class MenuItem : public Node
{
public:
    // The button's pictures at rest, under the finger and while disabled; `normal` stands in for a
    // missing one. Pictures keep their position, scale and tint; one without a position is centred.
    struct Look
    {
        Ref<Node> normal;
        Ref<Node> pressed = nullptr;
        Ref<Node> disabled = nullptr;
    };

    // From one, two or three pictures by name, in that order:
    //
    //     menu->add(MenuItem::create({"ok.png", "okPop.png"}, {this, [this] { accept(); }}));
    static Ref<MenuItem> create(std::initializer_list<std::string> pictures, Call<> press);

    explicit MenuItem(Look look, Call<> press = {});

    void setPress(Call<> press) { _press = std::move(press); }
    void setEnabled(bool enabled);
    bool isEnabled() const { return _enabled; }

    // Replaces the present look. The button takes the size of the picture at rest.
    void setLook(Look look);
    const Look& look() const { return _looks[_index]; }

    // A button with several looks is a switch: each press shows the next look before the press
    // call runs, so index() is already the new one there.
    void addLook(Look look);
    int index() const { return _index; }
    void setIndex(int index);

private:
    friend class Menu;

    void place(const Look& look);
    void update();
    void setPressed(bool pressed);
    void press();

    std::vector<Look> _looks;
    Call<> _press;
    int _index = 0;
    bool _enabled = true;
    bool _pressed = false;
};

// Holds buttons and handles their touches: a button fires when the finger is lifted on it. Their
// positions count from the menu's position.
class Menu : public Layer
{
public:
    explicit Menu(int priority = priority::kMenu);

    void setEnabled(bool enabled);
    bool isEnabled() const { return _enabled; }

    // Puts the buttons one below the other, or side by side, with their middle at the menu's
    // position.
    void layOutColumn(float spacing) { layOut(spacing, {0, -1}); }
    void layOutRow(float spacing) { layOut(spacing, {1, 0}); }

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;

protected:
    void onExit() override { letGo(); }

private:
    std::vector<MenuItem*> items() const;
    void layOut(float spacing, Vec way);
    bool reaches(const MenuItem& item, Vec point) const;
    void letGo();

    Weak<MenuItem> _held;
    int _finger = 0;  // the finger on _held
    bool _enabled = true;
};

}  // namespace engine
