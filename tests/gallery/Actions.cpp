#include "Gallery.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr Color kBlue{120, 200, 255};

struct Named
{
    const char* name;
    Action action;
};

Sprite* addStone(Node& parent, Vec place)
{
    Sprite* const stone = parent.add(Sprite::create("iconSoul.png"));
    stone->setPosition(place);
    return stone;
}

// A stone that repeats an action, with the action's name below.
void addActing(Node& scene, const Named& named, Vec place)
{
    scene.add(make<Label>(named.name, kGameFont, 11))->setPosition(place - Vec{0, 38});
    addStone(scene, place)->run(repeatForever(named.action));
}

// Four moves from left to right, of equal duration.
const Entry kMoves("moves", [](Layer& scene) {
    const Vec way{220, 0};
    const Named moves[] = {{"moveBy", moveBy(1, way)},
                           {"jumpBy", jumpBy(1, way, 40)},
                           {"jumpBy, down", jumpBy(1, way, -40)},
                           {"curveBy", curveBy(1, {80, 110}, {160, -110}, way)}};
    float y = 420;
    for (const auto& [name, move] : moves) {
        addActing(scene, {name, sequence(move, wait(0.5f), moveBy(0, way * -1))}, {50, y});
        y -= 110;
    }
});

const Entry kLooks("looks", [](Layer& scene) {
    const Named looks[] = {
        {"fadeIn, fadeOut", sequence(fadeIn(1), fadeOut(1))},
        {"fadeTo", sequence(fadeTo(1, 80), fadeTo(1, 255))},
        {"tintTo", sequence(tintTo(1, {90, 90, 255}), tintTo(1, kWhite))},
        {"blink", blink(2, 4)},
        {"scaleTo", sequence(scaleTo(1, 1.6f), scaleTo(1, 1))},
        {"scaleTo x, y", sequence(scaleTo(1, 2, 0.5f), scaleTo(1, 1))},
        {"rotateBy", rotateBy(2, 360)},
        {"turn", sequence(turn(1, 0, 180), turn(1, 180, 360))},
    };
    int place = 0;
    for (const Named& look : looks) {
        const auto column = static_cast<float>(place % 3);
        const auto row = static_cast<float>(place / 3);
        addActing(scene, look, {60 + 100 * column, 400 - 140 * row});
        ++place;
    }
});

// A sprite stands on its middle, a colour layer on its lower left corner; a turned or scaled node
// takes its children along; a child with a negative z lies behind its parent.
const Entry kTree("tree", [](Layer& scene) {
    Node* const plane = scene.add(make<ColorLayer>(Color{110, 80, 160}, 255, Size{200, 200}));
    plane->setPosition(60, 140);
    plane->run(repeatForever(rotateBy(6, 360)));
    addStone(*plane, {0, 0});
    addStone(*plane, {200, 200})->setScale(2);
    Sprite* const middle = addStone(*plane, {100, 100});
    for (const int z : {-1, 1}) {
        Sprite* const child = addStone(*middle, {22 + 30 * static_cast<float>(z), 30});
        child->setZ(z);
        child->setColor(kBlue);
    }
});

// Another scene takes over behind a horizontal flip.
const Entry kFlip("flip", [](Layer& scene) {
    addStone(scene, {160, 240})->setScale(3);
    const auto next = make<ColorLayer>(Color{60, 110, 90}, 255);
    addStone(*next, {160, 240})->run(repeatForever(rotateBy(2, 360)));
    scene.run(sequence(wait(0.2f), call(&scene, [next] { director().replaceWithFlip(next); })));
});

}  // namespace
