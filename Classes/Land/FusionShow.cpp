#include "Classes/Land/FusionShow.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Stage/FusionScenes.h"

using namespace engine;

namespace {

constexpr int kBaseSlot = 51;
constexpr Vec kBasePlace{-60, 5};
constexpr int kBaseZ = 4;
constexpr int kFirstMaterialSlot = 15;  // the further materials count down from it

// For each of the five materials that are shown.
constexpr int kMostShown = 5;
constexpr Vec COMPOSE_POINT[kMostShown] = {{-120, -10}, {0, -10}, {-130, 8}, {10, 8}, {-60, 14}};
constexpr Vec SOUL_POINT[kMostShown] = {
    {-56.4f, 15.5f}, {56.4f, 15.5f}, {-84.5f, 26.3f}, {84.5f, 26.3f}, {-8.6f, 32.3f}};
constexpr int kStartDegrees[kMostShown] = {210, 282, 138, 354, 66};

constexpr int kDegreesPerFrame = -6;
constexpr int kSoulRingFrames = 51;
constexpr float kFlashSeconds = 0.15f;

// After this frame an item that passes the front of the ring leaves it and shrinks.
constexpr int kItemsLeaveAfter = 200;
constexpr float kRingFront = -14.9f;  // points above the ring's centre
constexpr float kItemShrink = 0.5f;

}  // namespace

void FusionShow::addBase(ViewAnime& stage, unsigned monsterId)
{
    if (monsterId == 0) return;
    stage.addCharacter({.id = monsterId, .slot = kBaseSlot, .at = kBasePlace, .z = kBaseZ});
}

FusionShow::FusionShow(ViewAnime& stage, Plan plan, Call<> ended)
    : _stage(stage),
      _plan(std::move(plan)),
      _count(std::min(static_cast<int>(_plan.monsters.size() + _plan.items.size()), kMostShown)),
      _isSwapPending(_plan.newForm != 0)
{
    if (_isSwapPending) _stage.fadeBgBlack(1);
    int frame = _plan.monsters.empty() ? rotateItems(changeSoul(0))
                                       : gatherSoul(rotateSoul(changeSoul(floatCharacter(0))));
    frame = baseLight(frame);
    if (_isSwapPending) frame = shine(frame);
    _timeline.add({{light(frame), [ended] { ended(); }}});
    schedule(&FusionShow::step);
}

void FusionShow::finish()
{
    _timeline.clear();
    removeMaterials();
    removeSoul(_stage, _count);
    swapBase();
    setMagicSquareActive(_stage, false);
    removeMonsterName(_stage);
}

// --- The phases

int FusionShow::floatCharacter(int start)
{
    for (int i = 0; i < _count; ++i) {
        _stage.addCharacter({.id = _plan.monsters[static_cast<std::size_t>(i)],
                             .slot = kFirstMaterialSlot - i,
                             .at = COMPOSE_POINT[i],
                             .z = kBaseZ - i,
                             .facesLeft = i % 2 == 1});
    }
    const auto rise = [this](int) {
        for (int i = 0; i < _count; ++i) {
            Character* const material = _stage.getCharaData(kFirstMaterialSlot - i);
            material->setPosition(material->position() + Vec{0, 0.8f});
        }
    };
    _timeline.add(cue::during(31, 79, rise), start);
    _timeline.add({{1, cue::play(sound::kMagicCircle)},
                   {11, [this] { setMagicSquareActive(_stage, true); }},
                   {120, [this] { _stage.flash(kFlashSeconds, 0); }}},
                  start);
    return start + 121;
}

int FusionShow::changeSoul(int start)
{
    const auto appear = [this] {
        const std::vector<Vec> places(SOUL_POINT, SOUL_POINT + _count);
        if (_plan.monsters.empty()) return setMaterialSprite(_stage, places, _plan.items);
        removeMaterials();
        setSoulSprite(_stage, places);
    };
    _timeline.add({{0, appear}}, start);
    return start + 41;
}

int FusionShow::rotateSoul(int start)
{
    _timeline.add(
        cue::during(0, kSoulRingFrames - 1, [this](int frame) { turnRing(frame + 1, true); }),
        start);
    _timeline.add({{1, cue::play(sound::kWhirl)}}, start);
    return start + kSoulRingFrames;
}

// The ring narrows as it rises, and then falls into the base.
int FusionShow::gatherSoul(int start)
{
    const auto narrow = [this](float rise, Size shrink) {
        return [=, this](int) {
            _ringCentre.y += rise;
            _ringRadii = {_ringRadii.width - shrink.width, _ringRadii.height - shrink.height};
        };
    };
    const auto shrinkSouls = [this](int) { _soulScale -= 0.005f; };
    _timeline.add(
        cue::during(0, 70, [this](int frame) { turnRing(kSoulRingFrames + frame + 1, false); }),
        start);
    _timeline.add(cue::during(0, 24, narrow(1, {1.75f, 0.05f})), start);
    _timeline.add(cue::during(0, 29, shrinkSouls), start);
    _timeline.add(cue::during(31, 69, narrow(-1.8f, {0.75f, 0.215f})), start);
    _timeline.add(cue::during(31, 69, shrinkSouls), start);
    _timeline.add(cue::during(0, 70, [this](int) { ::setScale(_stage, _soulScale, _count); }),
                  start);
    _timeline.add({{70, [this] { absorb(); }}}, start);
    return start + 71;
}

int FusionShow::rotateItems(int start)
{
    const auto turnItems = [this](int frame) {
        const std::vector<Vec> places = ringPlaces(frame);
        for (int i = 0; i < _count; ++i) {
            if (frame <= kItemsLeaveAfter || places[static_cast<std::size_t>(i)].y >= kRingFront)
                continue;
            _itemsTakenOut.push_back(i);
            setScaleMaterial(_stage, kItemShrink, i);
        }
        rotateMaterial(_stage, places, _ringCentre, true, _itemsTakenOut);
    };
    _timeline.add(cue::during(0, 250, turnItems), start);
    _timeline.add({{1, cue::play(sound::kWhirl)}, {250, [this] { absorb(); }}}, start);
    return start + 251;
}

int FusionShow::baseLight(int start)
{
    _timeline.add({{1, cue::play(sound::kTransform)}, {29, [this] { swapBase(); }}}, start);
    return start + 51;
}

int FusionShow::shine(int start)
{
    const auto announce = [this] {
        setMonsterName(_stage, _plan.newForm);
        Sound::getInstance().playBackgroundMusicFade(music::kEvolution, false);
    };
    _timeline.add({{0, announce}}, start);
    return start + 1;
}

int FusionShow::light(int start)
{
    const auto cheer = [this](int slot) {
        return [this, slot] { _stage.setCharaMotion(slot, Motion::Cheer); };
    };
    _timeline.add({{1, cue::play(sound::kMagicCircle)},
                   {29, cheer(kBaseSlot)},
                   {39, cheer(kHero.slot)},
                   {44, cheer(kStewardSlot)}},
                  start);
    return start + 91;
}

// --- The ring

// The places of the souls or items from the ring's centre, after it has turned for `steps` frames.
std::vector<Vec> FusionShow::ringPlaces(int steps) const
{
    std::vector<Vec> places;
    for (int i = 0; i < _count; ++i) {
        const float angle =
            radians(static_cast<float>(kStartDegrees[i] + steps * kDegreesPerFrame));
        places.push_back({std::cos(angle) * _ringRadii.width, std::sin(angle) * _ringRadii.height});
    }
    return places;
}

void FusionShow::turnRing(int steps, bool scalesByDepth)
{
    ::rotateSoul(_stage, ringPlaces(steps), _ringCentre, scalesByDepth);
}

void FusionShow::absorb()
{
    removeSoul(_stage, _count);
    setMagicLight(_stage);
    if (_plan.newForm == 0) return;
    _stage.flash(kFlashSeconds, 1);
    _stage.setCharaMotion(kHero.slot, Motion::Fret);
}

// --- The figures

void FusionShow::removeMaterials()
{
    for (int i = 0; i < _count; ++i) {
        _stage.removeCharacter(kFirstMaterialSlot - i);
    }
}

void FusionShow::swapBase()
{
    if (!std::exchange(_isSwapPending, false)) return;
    _stage.resetBg(kLandBackground);
    addBase(_stage, _plan.newForm);
}
