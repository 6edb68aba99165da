#include "GameLibs/Stage/Effects.h"

#include <algorithm>
#include <iterator>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"
#include "engine/Log.h"

using namespace engine;

// --- Flip-books

namespace {

constexpr unsigned kInApplication = 46;  // the one effect that is not downloaded

std::string sheetName(unsigned id)
{
    return (id == kInApplication ? "effect" : "image/effect/effect") + std::to_string(id) + ".png";
}

}  // namespace

void Effect::loadAhead(unsigned id)
{
    Texture::loadAhead({sheetName(id)});
}

Ref<Effect> Effect::create(unsigned id, Vec at, bool flip)
{
    const EffectData& data = MasterData::getInstance().effects.find(id);
    const Ref<Texture> picture =
        id == kInApplication ? Texture::load(sheetName(id)) : Texture::loadStored(sheetName(id));
    if (data.changes.empty()) logMissing("No frames for effect " + std::to_string(id));
    if (!picture) logMissing("No picture " + sheetName(id));
    if (data.changes.empty() || !picture) return nullptr;
    const auto effect = make<Effect>(picture, data);
    effect->setPosition(at);
    effect->setFlipX(flip);
    return effect;
}

Effect::Effect(Ref<Texture> picture, const EffectData& data)
    : Sprite(std::move(picture)), _data(data)
{
    showCell(0);
    std::vector<Action> turns;
    int frame = 0;
    for (const EffectData::Change& change : _data.changes) {
        turns.push_back(wait(static_cast<float>(change.frame - frame) / kStepsPerSecond));
        turns.push_back(call(this, [this, change] { showCell(change.cell - 1); }));
        frame = change.frame;
    }
    turns.back() = removeSelf();
    run(sequence(std::move(turns)));
}

void Effect::showCell(int cell)
{
    setPart(sheetCell(_data.cellSize, std::max(1, _data.columns), cell));
}

// --- Animations

namespace {

// Sprites whose names differ only in their number: "Star_419x344.png", "Star_419x344_2.png", …
struct Frames
{
    const char* size;
    int count;
};

struct Animation
{
    unsigned firstId;
    unsigned lastId;
    const char* name;  // of its file, and of its only section
    Frames frames[3];
};

constexpr Animation kAnimations[] = {
    {1, 1, "Explosion", {{"360x220", 8}}},
    {15, 17, "Powerup1", {{"360x360", 8}}},
    {18, 32, "Powerup2", {{"360x360", 11}}},
    {33, 33, "Recovery2", {{"92x304", 8}}},
    {35, 35, "Recovery3", {{"454x230", 7}}},
    {36, 36, "Deathblow1", {{"640x454", 3}, {"640x453", 2}, {"640x455", 2}}},
    {37, 37, "Deathblow2", {{"640x454", 8}}},
    {38, 38, "Deathblow3", {{"640x454", 8}}},
    {39, 39, "Poison", {{"372x340", 20}}},
    {40, 40, "Magma", {{"312x125", 14}}},
    {41, 41, "Deathblow6", {{"640x454", 8}}},
    {42, 42, "Deathblow7", {{"640x454", 9}}},
    {52, 52, "Star", {{"419x344", 23}}},
    {53, 53, "Magicsquare", {{"390x210", 16}}},
    {54, 54, "Barrier", {{"300x286", 13}}},
    {55, 55, "Charge", {{"163x163", 5}}},
    {56, 56, "Thunder", {{"291x291", 10}}},
};

std::vector<std::string> spriteNames(const Animation& animation)
{
    std::vector<std::string> names;
    for (const auto& [size, count] : animation.frames) {
        for (int i = 1; i <= count; ++i) {
            const std::string number = i == 1 ? "" : "_" + std::to_string(i);
            names.push_back(std::string(animation.name) + "_" + size + number + ".png");
        }
    }
    return names;
}

const Animation* findAnimation(unsigned id)
{
    const auto animation = std::ranges::find_if(
        kAnimations, [id](const Animation& a) { return id >= a.firstId && id <= a.lastId; });
    return animation != std::end(kAnimations) ? animation : nullptr;
}

std::vector<std::string> picturePaths(unsigned id, std::size_t count)
{
    std::vector<std::string> paths;
    for (std::size_t i = 1; i <= count; ++i) {
        paths.push_back(EffectSac::framePath(id, i));
    }
    return paths;
}

}  // namespace

std::string EffectSac::framePath(unsigned id, std::size_t frame)
{
    return "image/effect/sac_effect/" + std::to_string(id) + "/" + std::to_string(frame) + ".png";
}

void EffectSac::loadAhead(unsigned id)
{
    if (const Animation* const animation = findAnimation(id)) {
        Texture::loadAhead(picturePaths(id, spriteNames(*animation).size()));
    }
}

Ref<EffectSac> EffectSac::create(unsigned id, Vec at, bool flip)
{
    const Animation* const animation = findAnimation(id);
    if (!animation) {
        logMissing("No animation for effect " + std::to_string(id));
        return nullptr;
    }

    const std::string name = animation->name;
    const auto node = make<EffectSac>(name + ".sam");
    if (!node->HasSection(name)) {
        logMissing("No " + name + " in " + name + ".sam");
        return nullptr;
    }
    node->effectImageReplace(id);
    node->setPosition(at);
    node->playEffect(name, flip);
    return node;
}

void EffectSac::effectImageReplace(unsigned id)
{
    const std::vector<std::string> sprites = spriteNames(*findAnimation(id));
    replaceAnimImage(sprites, picturePaths(id, sprites.size()));
}

void EffectSac::playEffect(const std::string& section, bool flip)
{
    setFlipX(flip);
    onSectionEnd({this, [this] { removeFromParent(); }});
    startAnimation(false, {section});
}
