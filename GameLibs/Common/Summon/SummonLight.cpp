/*
 * Creates the pictures of a summon's light once and hands out cues that bring them on, move them
 * and fade them. rise() strings the small acts into the whole effect, and the same acts can be
 * placed one by one on another timing. The lambdas capture Refs to the pictures, not the object
 * itself. Frames in a list count from its own start, so whoever adds it to a timeline chooses the
 * offset.
 */
#include "GameLibs/Common/Summon/SummonLight.h"

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Indexed by SummonLight::Hue, so both must keep the same order. The names are also parts of
// picture names.
constexpr const char* kHueNames[] = {"Blue", "Yellow", "Red", "Rainbow"};

constexpr int kCircleZ = 2;
constexpr float kCircleDelaySeconds = 1;

constexpr Size kPillarCell{121, 138};
constexpr int kCellsInRow = 4;

struct Sparkle
{
    Vec offset;  // from the circle
    float smallScale;
    float largeScale;
    Vec firstMove;
    Vec secondMove;
};
// clang-format off
constexpr Sparkle kSparkles[] = {
    {{-50, -20}, 1.0f, 2.0f, {-30, 40}, {-10, 40}},
    {{  0,   0}, 0.5f, 0.8f, { 20, 50}, {-10, 40}},
    {{ 40,   0}, 1.5f, 2.5f, {  0, 30}, { 10, 20}},
    {{-20,  -5}, 0.5f, 0.8f, {-10, 40}, { 10, 40}},
    {{ 30,   0}, 0.5f, 0.8f, { 20, 20}, {-10, 30}},
    {{ 30,   0}, 1.0f, 2.0f, {  0, 30}, {  0, 20}},
    {{-50,   0}, 0.5f, 0.8f, {-10, 40}, { 20, 30}},
    {{ 40,   5}, 0.5f, 0.8f, {-10, 40}, {  0, 50}},
    {{-10,   0}, 0.5f, 0.8f, { 10, 30}, {  0, 40}},
    {{ 20,  -5}, 1.0f, 2.0f, {-10, 20}, {  0, 30}},
    {{ 40,   5}, 0.5f, 0.8f, {  0, 20}, {  0, 10}},
};
// clang-format on

Rect pillarCell(int cell)
{
    return sheetCell(kPillarCell, kCellsInRow, cell);
}

// The node ends visible but at opacity 0, so it can flare again. The whole takes twice the seconds
// given.
void flare(Node& node, float seconds)
{
    node.setOpacity(0);
    node.setVisible(true);
    node.run(sequence(fadeIn(seconds), fadeOut(seconds)));
}

// Three actions run side by side. Light and movement last 1 second, the scaling 1.2, so the last
// growth ends unseen. The moves are relative: the first sparkle starts at (-50, -20) from the
// circle and ends at (-90, 60).
void drift(Node& node, const Sparkle& sparkle)
{
    node.setScale(sparkle.smallScale);
    flare(node, 0.5f);
    node.run(sequence(scaleTo(0.4f, sparkle.largeScale), scaleTo(0.4f, sparkle.smallScale),
                      scaleTo(0.4f, sparkle.largeScale)));
    node.run(sequence(moveBy(0.5f, sparkle.firstMove), moveBy(0.5f, sparkle.secondMove)));
}

}  // namespace

std::string SummonLight::pillarPicture(Hue hue)
{
    return std::string("light") + kHueNames[hue] + ".png";
}

Ref<Sprite> SummonLight::addPillar(StageProps& props, Hue hue, Vec place)
{
    Texture::loadAhead({pillarPicture(hue)});
    const Ref<Sprite> pillar = props.addPicture(pillarPicture(hue), kLightZ, place);
    pillar->setPart(pillarCell(0));
    return pillar;
}

// _props must be declared before the other members, since their initialisers add pictures through
// it. The glow is hung on the circle instead, and so shows and hides with it.
SummonLight::SummonLight(Node& stage, Hue hue)
    : _props(stage),
      _circle(_props.addPicture("circleBlack.png", kCircleZ, kCirclePlace)),
      _glow(createPicture("circleWhite.png")),
      _filter(_props.addPicture("filter.png", kFrontZ)),
      _pillar(addPillar(_props, hue)),
      _outerLight(_props.addPicture(std::string("lightOut") + kHueNames[hue] + ".png", kLightZ)),
      _flash(_props.addPicture("light.png", kLightZ, kLandingPlace)),
      _white(_props.addSheet(kWhite, kFrontZ))
{
    _circle->run(sequence(wait(kCircleDelaySeconds), show()));
    addAt(*_circle, _glow, middleOf(*_circle));
    _glow->setOpacity(0);
    for (const Sparkle& sparkle : kSparkles) {
        _sparkles.push_back(_props.addPicture("light.png", kLightZ, kCirclePlace + sparkle.offset));
    }
}

void SummonLight::settle()
{
    _props.hideAll();
    _circle->setVisible(true);
}

// Pillar cells run from 1 to 10 without a gap: whiteOut() shows 3 on frame 62 and unveil() shows 4
// on 114. The eleven sparkles fall on frames 21 to 31, just before the outer light. With a
// pillarFrame after 60, cell 0 would not be seen.
FrameCues SummonLight::rise(int pillarSoundFrame, int pillarFrame) const
{
    FrameCues cues{
        {0, itemEffect()},
        {0, [white = _white] { flare(*white, 0.2f); }},
        {15, cue::appear(_glow, 0.4f)},
        {32, cue::appear(_outerLight, 0.5f)},
        {32, cue::play(sound::kMagicCircle)},
        {pillarSoundFrame, cue::play(sound::kBurst)},
        {pillarFrame, cue::appear(_pillar, 0.3f)},
        {60, showPillarCell(1)},
        {61, showPillarCell(2)},
        {62, whiteOut()},
        {112, clearUp()},
        {114, unveil()},
        {116, showPillarCell(5)},
        {118, showPillarCell(6)},
        {120, showPillarCell(7)},
        {122, showPillarCell(8)},
        {124, showPillarCell(9)},
        {126, showPillarCell(10)},
        {126, cue::run(_pillar, fadeOut(0.3f))},
    };
    for (const FrameCue& sparkle : sparkles()) {
        cues.push_back({21 + sparkle.frame, sparkle.act});
    }
    return cues;
}

// --- The parts of the effect

cue::Act SummonLight::itemEffect() const
{
    return [flash = _flash] {
        flare(*flash, 0.2f);
        flash->run(sequence(scaleTo(0.2f, 4), scaleTo(0.2f, 1)));
    };
}

FrameCues SummonLight::sparkles() const
{
    FrameCues cues;
    // The constructor made one picture for each table entry, in order, so one index fits both
    // lists.
    for (std::size_t i = 0; i < _sparkles.size(); ++i) {
        cues.push_back(
            {static_cast<int>(i), [node = _sparkles[i], i] { drift(*node, kSparkles[i]); }});
    }
    return cues;
}

cue::Act SummonLight::showPillarCell(int cell) const
{
    return [pillar = _pillar, cell] { pillar->setPart(pillarCell(cell)); };
}

cue::Act SummonLight::whiteOut() const
{
    return cue::all({showPillarCell(3), cue::run(_glow, scaleTo(0.2f, 2)),
                     cue::appear(_filter, 0.2f), cue::appear(_white, 0.3f)});
}

// The glow, swollen to twice its size by whiteOut(), jumps back while the white has only begun to
// fade.
cue::Act SummonLight::clearUp() const
{
    return cue::all(
        {[glow = _glow] { glow->setScale(1); }, cue::hide(_filter), cue::run(_white, fadeOut(1))});
}

cue::Act SummonLight::unveil() const
{
    return cue::all({showPillarCell(4), cue::run(_outerLight, fadeOut(1))});
}
