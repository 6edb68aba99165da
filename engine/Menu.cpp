#include "engine/Menu.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/Sprite.h"

namespace engine {

namespace {

constexpr int kPictureZ = -1;  // below what is put on the button
constexpr Vec kMiddle{0.5f, 0.5f};

std::array<Ref<Node>, 3> picturesOf(const MenuItem::Look& look)
{
    return {look.normal, look.pressed, look.disabled};
}

}  // namespace

// --- Buttons

Ref<MenuItem> MenuItem::create(std::initializer_list<std::string> pictures, Call<> press)
{
    std::vector<Ref<Node>> sprites;
    for (const std::string& name : pictures) {
        sprites.push_back(Sprite::create(name));
    }
    sprites.resize(3);
    return make<MenuItem>(Look{sprites[0], sprites[1], sprites[2]}, std::move(press));
}

MenuItem::MenuItem(Look look, Call<> press) : _press(std::move(press))
{
    setAnchor(kMiddle);
    setTintsChildren(true);
    addLook(std::move(look));
}

void MenuItem::addLook(Look look)
{
    place(look);
    _looks.push_back(std::move(look));
    update();
}

void MenuItem::setLook(Look look)
{
    for (const Ref<Node>& old : picturesOf(_looks[_index])) {
        remove(old.get());
    }
    place(look);
    _looks[_index] = std::move(look);
    update();
}

void MenuItem::place(const Look& look)
{
    const Size size = look.normal ? look.normal->size() : Size{};
    for (const Ref<Node>& picture : picturesOf(look)) {
        if (!picture) continue;
        if (picture->position() == Vec{} && picture->anchor() == kMiddle) {
            picture->setPosition(size.width / 2, size.height / 2);
        }
        add(picture, kPictureZ);
    }
}

// Shows the one picture that fits the button's state.
void MenuItem::update()
{
    const Look& now = _looks[_index];
    const Ref<Node>& special = !_enabled ? now.disabled : _pressed ? now.pressed : nullptr;
    const Ref<Node>& shown = special ? special : now.normal;
    for (const Look& look : _looks) {
        for (const Ref<Node>& picture : picturesOf(look)) {
            if (picture) picture->setVisible(picture == shown);
        }
    }
    if (now.normal) setSize(now.normal->size());
}

void MenuItem::setEnabled(bool enabled)
{
    if (enabled == _enabled) return;
    _enabled = enabled;
    update();
}

void MenuItem::setPressed(bool pressed)
{
    if (pressed == _pressed) return;
    _pressed = pressed;
    update();
}

void MenuItem::setIndex(int index)
{
    if (index < 0 || index >= static_cast<int>(_looks.size())) return;
    _index = index;
    update();
}

void MenuItem::press()
{
    setIndex((_index + 1) % static_cast<int>(_looks.size()));
    _press();
}

// --- The menu

Menu::Menu(int priority)
{
    setTintsChildren(true);
    receiveTouches(priority, true);
}

void Menu::setEnabled(bool enabled)
{
    _enabled = enabled;
    if (!enabled) letGo();
}

// From top to bottom or from left to right: in the order of adding.
std::vector<MenuItem*> Menu::items() const
{
    std::vector<MenuItem*> items;
    for (const Ref<Node>& child : children()) {
        if (auto* item = dynamic_cast<MenuItem*>(child.get())) items.push_back(item);
    }
    return items;
}

void Menu::layOut(float spacing, Vec way)
{
    const auto box = [](const MenuItem* item) {
        return Vec{item->size().width * item->scaleX(), item->size().height * item->scaleY()};
    };
    const auto extent = [&](const MenuItem* item) {
        return std::abs(box(item).x * way.x + box(item).y * way.y);
    };
    float length = -spacing;
    for (const MenuItem* item : items()) {
        length += extent(item) + spacing;
    }
    float done = -length / 2;
    for (MenuItem* item : items()) {
        const Vec fromMiddle = item->anchor() - kMiddle;
        item->setPosition(way * (done + extent(item) / 2) +
                          Vec{fromMiddle.x * box(item).x, fromMiddle.y * box(item).y});
        done += extent(item) + spacing;
    }
}

bool Menu::reaches(const MenuItem& item, Vec point) const
{
    return _enabled && item.isEnabled() && item.parent() == this && item.isShown() &&
           item.holds(point);
}

// A second finger is taken as well, so that nothing behind the button feels it, and ignored.
bool Menu::touchBegan(const Touch& touch)
{
    const std::vector<MenuItem*> items = this->items();
    const auto touched = std::find_if(items.rbegin(), items.rend(), [&](const MenuItem* item) {
        return reaches(*item, touch.position);
    });
    if (touched == items.rend()) return false;
    if (!_held) {
        _held = *touched;
        _finger = touch.finger;
        _held->setPressed(true);
    }
    return true;
}

void Menu::touchMoved(const Touch& touch)
{
    if (_held && touch.finger == _finger) _held->setPressed(reaches(*_held.get(), touch.position));
}

void Menu::touchEnded(const Touch& touch)
{
    const Ref<MenuItem> item = _held.lock();
    if (!item || touch.finger != _finger) return;
    const bool fires = reaches(*item, touch.position);
    letGo();
    if (fires) item->press();
}

void Menu::touchCancelled(const Touch& touch)
{
    if (touch.finger == _finger) letGo();
}

void Menu::letGo()
{
    if (_held) _held->setPressed(false);
    _held = nullptr;
}

}  // namespace engine
