#include "Gallery.h"
#include "engine/Files.h"
#include "engine/KeyFrameNode.h"

using namespace engine;

namespace {

KeyFrameNode* addImp(Layer& scene, Vec place, const char* section)
{
    KeyFrameNode* const imp = scene.add(make<KeyFrameNode>());
    imp->Init(files::find("Imp.sam").value_or(""), 0, nullptr);
    imp->PlaySection(section, true);
    imp->setPosition(place);
    imp->setScale(0.5f);  // animations count in pixels
    return imp;
}

// Every section of one animation. Below, the same one mirrored, with other pictures, and faded.
const Entry kKeyFrames("keyframes", [](Layer& scene) {
    scene.add(make<ColorLayer>(Color{130, 165, 120}, 255));
    addImp(scene, {80, 330}, "idle");
    addImp(scene, {220, 330}, "walk");
    addImp(scene, {80, 200}, "attack");
    addImp(scene, {240, 200}, "down");

    addImp(scene, {60, 70}, "walk")->setFlipX(true);
    KeyFrameNode* const armed = addImp(scene, {150, 70}, "idle");
    armed->replaceSprite("Fork", "iconStone.png");
    armed->replaceSprite("Body", "iconStone.png");
    addImp(scene, {250, 70}, "idle")->setOpacity(100);
});

}  // namespace
