#include <algorithm>

#include "GameLibs/Common/Summon/SummonRevealParts.h"
#include "GameLibs/Core/Sounds.h"

// SummonReveal's ten-pull: up to eleven monsters tumble out of the light at once.

using namespace engine;
using namespace reveal;

namespace {

constexpr int kPieceZ = 4;
constexpr int kLatePillarFrame = 68;  // after the lights of the single monsters

// One of the items that fly along with the thrown one. Its way counts from the merchant's hand.
struct Piece
{
    float scale;
    Vec via;
    Vec end;
};
constexpr Piece kPieces[] = {{0.8f, {-22.5f, 40}, {-45, -10}},
                             {0.9f, {-27.5f, 70}, {-55, 0}},
                             {0.9f, {-40, 20}, {-80, -10}},
                             {0.8f, {-30, 50}, {-60, 0}},
                             {1.0f, {-35, 90}, {-70, 0}}};

// An eleventh monster has no light of its own.
constexpr Vec kOwnLightPlaces[] = {{50, 0},  {-25, -5}, {35, 2},  {-60, 3},   {0, 10},
                                   {15, -3}, {-50, 0},  {-35, 4}, {-15, -10}, {30, -7}};

// One of the monsters that tumble out of the light. A frame of 0 means never.
struct Tumbler
{
    Vec place;
    bool facesLeft;
    int z;
    Action jump;
    bool fallsForward;
    int riseFrame;
    int cheerFrame;
};

Action arc(float seconds, Vec via, Vec end)
{
    return curveBy(seconds, via, via, end);
}

Action hop(float seconds, Vec via, Vec end, float slideSeconds, float slide)
{
    return sequence(arc(seconds, via, end), moveBy(slideSeconds, {slide, 0}));
}

std::vector<Tumbler> tumblers()
{
    const Action bounce =
        sequence(arc(1, {15, 40}, {30, 0}), hop(0.7f, {7.5f, 20}, {15, 0}, 0.5f, 10));
    // clang-format off
    return {
        {{-71, 14}, false, 3, hop(1.0f, {-20, 70}, {-40, 10}, 0.5f, -10), false, 193, 220},
        {{-60, 14}, true,  3, hop(0.9f, { 20, 20}, { 40,  0}, 1.0f,   5), false, 205,   0},
        {{-27, 14}, true,  3, bounce,                                     false, 200, 230},
        {{-27, 14}, true,  3, hop(1.5f, {-10, 90}, {-20,  0}, 0.1f,  -1), true,  190, 230},
        {{-49,  6}, false, 3, hop(0.9f, {  0, 40}, {  0,  0}, 0.1f,   0), false,   0,   0},
        {{-82,  2}, false, 4, hop(1.2f, {-20, 60}, {-40,  0}, 0.1f,  -2), false,   0,   0},
        {{-60,  2}, false, 4, hop(1.2f, { 15, 40}, { 30,  0}, 0.1f,   6), true,  190, 225},
        {{-49, -2}, false, 5, hop(0.9f, { 15, 30}, { 30, 10}, 0.3f,   6), true,    0,   0},
        {{-72, -6}, false, 4, hop(0.9f, {-30, 40}, {-60,  0}, 0.4f, -10), false, 207, 220},
        {{-49, -6}, true,  4, hop(0.9f, { 30, 70}, { 60,  0}, 0.1f,   1), false, 193,   0},
        {{-55, -6}, true,  4, wait(0),                                    false, 196,   0},
    };
    // clang-format on
}

}  // namespace

void SummonReveal::viewManyAnimation(FrameTimeline& timeline, const cue::Act& end)
{
    const bool hasOwnLights = _currency != Currency::Gold;
    addLight(timeline, hasOwnLights ? kLatePillarFrame : kPillarFrame);
    if (hasOwnLights) addOwnLights(timeline);
    addScatteredPieces(timeline);
    addCrowd(timeline);
    timeline.add(
        {
            {130, once(kHero, Motion::Fret)},
            {130, once(kMerchant, Motion::Cheer)},
            {160, loop(kHero, Motion::Walk)},
            {160, loop(kMerchant, Motion::Walk)},
            {190, loop(kHero, Motion::Stand)},
            {190, loop(kMerchant, Motion::Stand)},
            {225, once(kHero, Motion::Stretch)},
            {225, cue::play(sound::kSuccess)},
            {280, end},
        },
        kAfterThrow);
    timeline.add(slide(kHero, 160, 189, -kBackOffSpeed), kAfterThrow);
    timeline.add(slide(kMerchant, 160, 189, kBackOffSpeed), kAfterThrow);
    timeline.add(lightening(), kAfterThrow + 245);
}

void SummonReveal::addScatteredPieces(FrameTimeline& timeline)
{
    const int item = thrownItem() == kShiningStone ? kStone : thrownItem();
    const Vec hand = kMerchantCast.at + Vec{0, Character::CHARA_CORRECT_POSITIONY} + kMerchantsHand;
    for (const Piece& piece : kPieces) {
        const auto sprite =
            _props.addPicture("throwItem" + std::to_string(item) + ".png", kPieceZ, hand);
        sprite->setScale(piece.scale);
        timeline.add(
            {{kThrowFrame + kWindUpFrames, cue::show(sprite)},
             {kThrowFrame + kWindUpFrames, cue::run(sprite, arc(0.5f, piece.via, piece.end))},
             {kAfterThrow + kFlashFrame, cue::hide(sprite)}});
    }
}

// A light for each monster shows its rarity early; normal and rare look alike.
void SummonReveal::addOwnLights(FrameTimeline& timeline)
{
    for (std::size_t i = 0; i < std::min(_results.size(), std::size(kOwnLightPlaces)); ++i) {
        const auto hue = std::max(hueOf(monsterOf(_results[i]).rarity), SummonLight::Yellow);
        const auto light = SummonLight::addPillar(_props, hue, kOwnLightPlaces[i]);
        timeline.add(
            {{47 + static_cast<int>(i), cue::appear(light, 0.3f)}, {124, cue::hide(light)}},
            kAfterThrow);
    }
}

void SummonReveal::addCrowd(FrameTimeline& timeline)
{
    const std::vector<Tumbler> crowd = tumblers();
    for (std::size_t i = 0; i < std::min(_results.size(), crowd.size()); ++i) {
        const Tumbler& tumbler = crowd[i];
        const int slot = kMonster + static_cast<int>(i);
        const Cast cast{_results[i].monsterId, slot, tumbler.place, tumbler.z, tumbler.facesLeft};
        const int fall = tumbler.fallsForward ? Motion::FallForward : Motion::FallBack;
        const int rise = tumbler.fallsForward ? Motion::RiseFromFront : Motion::RiseFromBack;

        // Only one monster is added in a frame, for each reads its pictures then.
        timeline.add({{static_cast<int>(i),
                       [this, cast] { _stage.addCharacter(cast)->setVisible(false); }}});
        FrameCues cues{
            {124, unveil(slot)},
            {124, act(slot, [jump = tumbler.jump](Character& monster) { monster.run(jump); })},
            {130, once(slot, fall)}};
        if (tumbler.riseFrame != 0) cues.push_back({tumbler.riseFrame, once(slot, rise)});
        if (tumbler.cheerFrame != 0)
            cues.push_back({tumbler.cheerFrame, once(slot, Motion::Cheer)});
        timeline.add(std::move(cues), kAfterThrow);
    }
}
