#include "Gallery.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

Sprite* addStone(Node& parent, Vec place)
{
    Sprite* const stone = parent.add(Sprite::create("iconStone.png"));
    stone->setPosition(place);
    return stone;
}

// Four ways from the left to the right, in equal time.
const Entry kMoves("moves", [](Layer& scene) {
    const Vec way{240, 0};
    const Action ways[] = {moveBy(1, way), jumpBy(1, way, 40, 3), jumpBy(1, way, -40),
                           curveBy(1, {80, 110}, {160, -110}, way)};
    float y = 420;
    for (const Action& action : ways) {
        addStone(scene, {40, y})->run(repeatForever(sequence(action, wait(0.5f), moveBy(0, way * -1))));
        y -= 110;
    }
});

const Entry kLooks("looks", [](Layer& scene) {
    const Action looks[] = {sequence(fadeIn(1), fadeOut(1)),
                            sequence(fadeTo(1, 80), fadeTo(1, 255)),
                            sequence(tintTo(1, {90, 90, 255}), tintTo(1, kWhite)),
                            sequence(tintBy(1, -200, -100, 0), tintBy(1, 200, 100, 0)),
                            blink(2, 4),
                            sequence(scaleTo(1, 2), scaleTo(1, 1)),
                            sequence(scaleTo(1, 2, 0.5f), scaleTo(1, 1)),
                            rotateBy(2, 360),
                            sequence(turn(1, 0, 180), turn(1, 180, 360))};
    int place = 0;
    for (const Action& look : looks) {
        const Vec at{60.0f + 100.0f * static_cast<float>(place % 3),
                     400.0f - 140.0f * static_cast<float>(place / 3)};
        addStone(scene, at)->run(repeatForever(look));
        ++place;
    }
});

// A sprite stands on its middle, a colour layer on its lower left corner; what is turned and scaled
// takes its children along; children below 0 lie behind their parent.
const Entry kTree("tree", [](Layer& scene) {
    Node* const plane = scene.add(make<ColorLayer>(Color{80, 60, 120}, 255, Size{200, 200}));
    plane->setPosition(60, 140);
    plane->run(repeatForever(rotateBy(6, 360)));
    addStone(*plane, {0, 0});
    addStone(*plane, {200, 200})->setScale(2);
    Sprite* const middle = addStone(*plane, {100, 100});
    for (const int z : {-1, 1}) {
        Sprite* const child = addStone(*middle, {22.0f + 30 * static_cast<float>(z), 30});
        child->setZ(z);
        child->setColor({120, 200, 255});
    }
});

const Entry kFlip("flip", [](Layer& scene) {
    addStone(scene, {160, 240});
    const auto next = make<ColorLayer>(Color{60, 110, 90}, 255);
    addStone(*next, {160, 120})->run(repeatForever(rotateBy(2, 360)));
    scene.run(sequence(wait(0.2f), call(&scene, [next] { director().replaceWithFlip(next); })));
});

}  // namespace
