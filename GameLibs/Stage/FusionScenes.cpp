#include "GameLibs/Stage/FusionScenes.h"

#include <algorithm>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

enum Tags {
    kNameTag = 52,
    kCountTag = 60,
    kCountTextTag = 62,
    kLightTag = 101,
    kFirstCirclingTag = 300
};
enum Layers {
    kFarSoulZ = 5,
    kFarMaterialZ = 1,
    kNearZ = 10,
    kLightZ = 15,
    kCountZ = 84,
    kTopZ = 1000
};

// The lower a thing stands on the circle, the nearer and larger it is.
constexpr float kNearBelowY = 22;
constexpr float kScaleAtMiddle = 1.3f;
constexpr float kPointsPerScale = 85;

constexpr Vec kNamePlace{0, 50};
constexpr float kNameWidth = 164;  // up to the skip button
constexpr Vec kCountStart{320, -59};
constexpr float kCountSlide = 110;  // points to the left, beyond the frame's own width

void place(Node& node, Vec at, int farZ, bool rescale)
{
    node.setPosition(at);
    node.setZ(at.y > kNearBelowY ? farZ : kNearZ);
    if (rescale) node.setScale(kScaleAtMiddle - at.y / kPointsPerScale);
}

void add(CharacterStage& stage, const Ref<Sprite>& sprite, std::size_t index, Vec at, int farZ)
{
    stage.add(sprite, 0, kFirstCirclingTag + static_cast<int>(index));
    if (sprite) place(*sprite, at, farZ, true);
}

void rotate(CharacterStage& stage, const std::vector<Vec>& places, Vec shift, int farZ,
            bool rescale, const std::vector<int>& skipped)
{
    for (int i = 0; i < static_cast<int>(places.size()); ++i) {
        Node* const sprite = stage.child(kFirstCirclingTag + i);
        const bool isSkipped = std::find(skipped.begin(), skipped.end(), i) != skipped.end();
        if (sprite && !isSkipped) {
            place(*sprite, places[static_cast<std::size_t>(i)] + shift, farZ, rescale);
        }
    }
}

Action pulse(float seconds, float factor)
{
    return repeatForever(sequence(scaleBy(seconds, factor), scaleBy(seconds, 1 / factor)));
}

}  // namespace

// --- The circle

void setSoulSprite(CharacterStage& stage, const std::vector<Vec>& places)
{
    for (std::size_t i = 0; i < places.size(); ++i) {
        const Ref<Sprite> soul = createPicture("soul.png");
        add(stage, soul, i, places[i], kFarSoulZ);
        soul->run(pulse(0.5f, 1.35f));
    }
}

void setMaterialSprite(CharacterStage& stage, const std::vector<Vec>& places,
                       const std::vector<unsigned>& itemIds)
{
    for (std::size_t i = 0; i < std::min(places.size(), itemIds.size()); ++i) {
        const _ItemData& item = MasterData::getInstance().items.find(itemIds[i]);
        add(stage, createItemImage(item), i, places[i], kFarMaterialZ);
    }
}

void rotateSoul(CharacterStage& stage, const std::vector<Vec>& places, Vec shift, bool rescale)
{
    rotate(stage, places, shift, kFarSoulZ, rescale, {});
}

void rotateMaterial(CharacterStage& stage, const std::vector<Vec>& places, Vec shift, bool rescale,
                    const std::vector<int>& skipped)
{
    rotate(stage, places, shift, kFarMaterialZ, rescale, skipped);
}

void setScale(CharacterStage& stage, float scale, int count)
{
    for (int i = 0; i < count; ++i) {
        if (Node* const sprite = stage.child(kFirstCirclingTag + i)) sprite->setScale(scale);
    }
}

void setScaleMaterial(CharacterStage& stage, float step, int index)
{
    Node* const sprite = stage.child(kFirstCirclingTag + index);
    if (sprite) sprite->setScale(std::max(0.0f, sprite->scaleX() - step));
}

void removeSoul(CharacterStage& stage, int count)
{
    for (int i = 0; i < count; ++i) {
        stage.remove(kFirstCirclingTag + i);
    }
}

// --- The light

void setMagicSquareActive(CharacterStage& stage, bool active)
{
    if (!active) return stage.remove(kLightTag);
    if (stage.child(kLightTag)) return;
    const Ref<Sprite> light = createPicture("magicSquareLight.png");
    light->setOpacity(0);
    light->run(fadeTo(0.4f, 180));
    light->run(pulse(1, 1.1f));
    stage.add(light, kLightZ, kLightTag);
}

void setMagicLight(CharacterStage& stage)
{
    if (Node* const light = stage.child(kLightTag)) {
        light->run(together(fadeTo(0.5f, 0), scaleTo(0.5f, 1.5f)));
    }
    const Ref<Sprite> absorbed = createPicture("absorbLight.png");
    absorbed->run(sequence(scaleTo(0.5f, 1.5f), fadeTo(1.5f, 0), removeSelf()));
    stage.add(absorbed, kTopZ);
}

// --- Texts

void setMonsterName(CharacterStage& stage, unsigned monsterId)
{
    const auto name = createNameLabel(MasterData::getInstance().monsters.find(monsterId));
    name->setPosition(kNamePlace);
    LayoutUtility::fitWidth(*name, kNameWidth);
    const float scale = name->scaleX();
    name->setScale(1.75f * scale);
    name->run(scaleTo(0.3f, scale));
    stage.add(name, kTopZ, kNameTag);
}

void setMonsterNumFrame(CharacterStage& stage, unsigned count, unsigned maximum, bool updateOnly)
{
    using CPPMyStd::createNumberWithComma;
    const std::string text = createNumberWithComma(count) + "/" + createNumberWithComma(maximum);
    Node* const shown = stage.child(kCountTag);
    if (updateOnly && shown) {
        auto* const numbers = shown->child<ExLabel>(kCountTextTag);
        if (numbers && count != 0 && maximum != 0) numbers->setString(text);
        return;
    }
    const Ref<Sprite> frame = createPicture("monsterNum.png");
    const auto [width, height] = frame->size();
    ExLabel* const caption = frame->add(ExLabel::create(generalText("MonsterNum"), whiteText(11)));
    caption->setAnchor(0, 0.5f);
    caption->setPosition(width * 0.05f, height / 2);
    ExLabel* const numbers =
        frame->add(ExLabel::createSmallNumberString(text, whiteText(11)), 0, kCountTextTag);
    numbers->setAnchor(1, 0.5f);
    numbers->setPosition(width * 0.95f, height / 2);
    frame->setPosition(kCountStart);
    frame->run(moveBy(0.5f, {-width - kCountSlide, 0}));
    stage.remove(kCountTag);
    stage.add(frame, kCountZ, kCountTag);
}

void setMonsterNumFrame(CharacterStage& stage, bool updateOnly)
{
    const UserData& user = UserData::getInstance();
    setMonsterNumFrame(stage, static_cast<unsigned>(user.monsters.records().size()),
                       static_cast<unsigned>(user.extensionValue(ExtensionKind::MonsterBox)),
                       updateOnly);
}

Node* monsterNumFrame(const CharacterStage& stage)
{
    return stage.child(kCountTag);
}

void removeMonsterNumFrame(CharacterStage& stage)
{
    stage.remove(kCountTag);
}

void removeMonsterName(CharacterStage& stage)
{
    stage.remove(kNameTag);
}
