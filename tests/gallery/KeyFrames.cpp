#include "Gallery.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Files.h"
#include "engine/KeyFrameNode.h"
#include "engine/Label.h"

using namespace engine;

namespace {

KeyFrameNode* addImp(Layer& scene, Vec place, const char* section, const char* caption)
{
    KeyFrameNode* const imp = scene.add(make<KeyFrameNode>());
    imp->Init(files::find("Imp.sam").value_or(""));
    imp->PlaySection(section, true);
    imp->setPosition(place);
    imp->setScale(0.5f);  // animations count in pixels
    scene.add(make<Label>(caption, kGameFont, 11))->setPosition(place - Vec{0, 20});
    return imp;
}

// Every section of one animation. Below, a node's own flip, picture and opacity.
const Entry kKeyFrames("keyframes", [](Layer& scene) {
    scene.add(make<ColorLayer>(Color{100, 130, 95}, 255));
    addImp(scene, {80, 350}, "idle", "idle");
    addImp(scene, {230, 350}, "walk", "walk");
    addImp(scene, {80, 210}, "attack", "attack");
    addImp(scene, {240, 210}, "down", "down");
    addImp(scene, {60, 70}, "walk", "mirrored")->setFlipX(true);
    addImp(scene, {155, 70}, "idle", "other picture")->replaceSprite("Fork", "iconSoul.png");
    addImp(scene, {255, 70}, "idle", "faded")->setOpacity(100);
});

}  // namespace
