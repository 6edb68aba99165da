#include "Gallery.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Label.h"
#include "engine/NineSlice.h"
#include "engine/ProgressBar.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

Label* addText(Node& parent, const std::string& text, float size, Vec place)
{
    Label* const label = parent.add(make<Label>(text, kGameFont, size));
    label->setPosition(place);
    return label;
}

Sprite* addSprite(Node& parent, const char* picture, const char* caption, Vec place)
{
    addText(parent, caption, 11, place - Vec{0, 42});
    Sprite* const sprite = parent.add(Sprite::create(picture));
    sprite->setPosition(place);
    return sprite;
}

// The same picture in all ways that a sprite can show it.
const Entry kSprites("sprites", [](Layer& scene) {
    scene.add(make<ColorLayer>(Color{60, 80, 110}, 255));
    const char* const stone = "iconSoul.png";
    addSprite(scene, stone, "plain", {60, 420});
    addSprite(scene, stone, "flipX", {160, 420})->setFlipX(true);
    addSprite(scene, stone, "flipY", {260, 420})->setFlipY(true);
    addSprite(scene, stone, "scale", {60, 310})->setScale(0.5f, 1.3f);
    addSprite(scene, stone, "rotation", {160, 310})->setRotation(30);
    addSprite(scene, stone, "opacity", {260, 310})->setOpacity(100);
    addSprite(scene, stone, "color", {60, 200})->setColor({255, 120, 120});
    addSprite(scene, stone, "additive", {160, 200})->setAdditive(true);
    Sprite* const part = addSprite(scene, stone, "part", {260, 200});
    part->setPart({0, 0, part->size().width / 2, part->size().height});
});

// One picture as frames of several sizes; where its corners don't fit they shrink.
const Entry kFrames("frames", [](Layer& scene) {
    scene.add(make<ColorLayer>(Color{60, 80, 110}, 255));
    const auto texture = Texture::load("popupBg.png");
    const Size whole = texture->size();
    const Rect middle{20, 20, whole.width - 40, whole.height - 40};
    const std::pair<Vec, Size> frames[] = {
        {{160, 400}, {300, 120}}, {{90, 210}, {140, 220}}, {{240, 270}, {120, 60}},
        {{240, 190}, {60, 60}},   {{240, 130}, {30, 20}},
    };
    for (const auto& [place, size] : frames) {
        scene.add(make<NineSlice>(texture, middle, size))->setPosition(place);
    }
});

const Entry kBars("bars", [](Layer& scene) {
    scene.add(make<ColorLayer>(Color{60, 80, 110}, 255));
    const std::pair<const char*, Edge> bars[] = {{"from the left", Edge::Left},
                                                 {"from the right", Edge::Right},
                                                 {"from the bottom", Edge::Bottom},
                                                 {"from the top", Edge::Top}};
    float y = 420;
    for (const auto& [caption, edge] : bars) {
        addSprite(scene, "loadingGaugeBg.png", caption, {160, y});
        auto* const bar = scene.add(make<ProgressBar>(Texture::load("loadingGauge.png"), edge));
        bar->setPosition(160, y);
        bar->run(repeatForever(sequence(progressTo(0, 0), progressTo(1.5f, 100))));
        y -= 110;
    }
});

// Those with an outline are in "labels".
const Entry kTexts("texts", [](Layer& scene) {
    scene.add(make<ColorLayer>(Color{60, 80, 110}, 255));
    const std::string text =
        "冒険で手に入れた素材（そざい）から、武器をつくることができます。\nGood luck, adventurer!";
    float y = 340;
    for (const Align align : {Align::Left, Align::Center, Align::Right}) {
        const auto label = make<Label>(text, kGameFont, 13, align, Size{240, 0});
        auto* const box = scene.add(make<ColorLayer>(Color{40, 50, 80}, 255, label->size()));
        box->setPosition(40, y - label->size().height / 2);
        scene.add(label)->setPosition(160, y);
        y -= 90;
    }
    addText(scene, "まわる", 16, {160, 70})->run(repeatForever(rotateBy(4, 360)));
});

}  // namespace
