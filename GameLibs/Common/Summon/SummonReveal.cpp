/*
 * Stages a summon among the characters: the throw, the light, the monster's unveiling and the
 * companions' reactions. The constructor brings on the companions and the lasting props; the view
 * methods then fill a FrameTimeline with blocks of cues, each shifted by a start frame, and add
 * the props that only they need. Acts on characters capture this and find their character by slot
 * when they fire, so the object must live as long as the timeline may play them. The top rarity is
 * fixed at construction and decides the light's hue, the jingle and how warmly the companions
 * react.
 */
#include "GameLibs/Common/Summon/SummonReveal.h"

#include <algorithm>

#include "GameLibs/Common/Summon/SummonRevealParts.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using CPPMyStd::randInt;
using namespace engine;
using namespace reveal;

namespace {

// --- Places on the stage, in points from its middle

constexpr Vec kMonsterPlace{-60, 6};
constexpr Vec kStewardsRefuge{-249, 32};  // out of sight
constexpr Vec kRoomForMany{15, 0};        // hero and merchant stand so much further out

// --- Props

constexpr int kDarknessZ = 1;
constexpr int kStarZ = 5;
constexpr int kLightZ = SummonLight::kLightZ;
constexpr Vec kNamePlace{0, 50};
constexpr float kNameWidth = 236;     // between the curtains
constexpr float kBoardRight = 0.75f;  // of the rarity board's own width
constexpr float kBoardY = 20;
constexpr int kMutationLetters = 4;
constexpr Vec kQuestionPlace{75, 25};
constexpr Vec kDomePlace{0, -30};
constexpr Size kThunderCell{67, 138};
constexpr int kThunderCells = 4;
constexpr int kDarkeningFrames = 29;
// The darkness ends at 29 * 7 = 203 of 255. The product is cast to eight bits, so it must not pass
// 255: at this step, 36 frames (252) are the most that fit.
constexpr int kOpacityPerFrame = 7;
// The scatter is about half a pillar cell of 121 by 138, so the stars cover the pillar's area.
constexpr int kStarScatterX = 60;  // at most, to either side of the pillar's middle
constexpr int kStarScatterY = 69;

// --- Throws

constexpr float kThrowHeight = 50;  // points

// The special reveal: nothing happens at first, so hero and merchant throw again and again.
struct SpecialThrow
{
    int frame;
    Slot thrower;
    int flightFrames;
};
constexpr SpecialThrow kSpecialThrows[] = {{30, kMerchant, 15}, {150, kMerchant, 15},
                                           {210, kHero, 15},    {270, kMerchant, 21},
                                           {300, kHero, 21},    {315, kMerchant, 21}};

struct Strike
{
    int frame;
    Vec place;
};
// All strikes share one sprite and last 7 frames, so they must be at least that far apart. From
// 480 to 508 they follow without a gap: one strike's hide falls on the frame of the next one's
// show. Keep the list in frame order, so that the hide is added first.
constexpr Strike kThunderStrikes[] = {{390, {-30, -67}}, {420, {30, -47}},  {435, {0, -62}},
                                      {450, {30, -67}},  {480, {-30, -47}}, {487, {15, -67}},
                                      {494, {-15, -42}}, {501, {60, -57}},  {508, {-60, -57}}};

// --- After the reveal of one monster: the frames of its introduction

struct Introduction
{
    int name, nameSound, board, cheer, heroReacts, merchantReacts, fade, end;
};
constexpr Introduction kOrdinary{170, 182, 185, 205, 210, 220, 230, 265};
// The mutation's letters need time before the name. The steps up to the hero's reaction come 45
// frames later than in kOrdinary, the rest 40 later.
constexpr Introduction kMutation{215, 227, 230, 250, 255, 260, 270, 305};
constexpr int kFirstLetterFrame = 170;
constexpr int kLetterFrames = 5;
constexpr int kLetterSoundDelay = 15;
// An ordinary introduction's name thus comes on frame 519 + 170 = 689, after the monster's
// unveiling on 614 and the jingle on 659.
constexpr int kSpecialDelay = 519;  // frames by which the special reveal's introduction is later

// --- Rarity

int topRarityOf(const std::vector<LotResult>& results)
{
    // An empty list gives 0.
    int top = 0;
    for (const LotResult& result : results) {
        top = std::max(top, monsterOf(result).rarity);
    }
    return top;
}

cue::Act jingle(int rarity)
{
    // In the order of SummonLight::Hue, which is the index.
    constexpr const char* kJingles[] = {music::kSummonedNormal, music::kSummonedRare,
                                        music::kSummonedHighRare, music::kSummonedSuperRare};
    const SummonLight::Hue hue = hueOf(rarity);
    // Blue covers more than the normal rarity. For the others in blue the act does nothing, and
    // the music goes on as it was.
    if (hue == SummonLight::Blue && rarity != define("MONSTER_RARITY_TYPE_NORMAL")) return [] {};
    return [name = kJingles[hue]] { Sound::getInstance().playBackgroundMusicFade(name, false); };
}

// --- Acts on props

// The node fades in while it shrinks from a large scale into place.
cue::Act stamp(const Ref<Node>& node, float scale, float fadeSeconds, const Action& shrink)
{
    // The scale is set before the node appears, so it is not seen at its final size first.
    return cue::all(
        {[=] { node->setScale(scale); }, cue::appear(node, fadeSeconds), cue::run(node, shrink)});
}

FrameCues thunderStrike(const Ref<Sprite>& thunder, Vec place)
{
    const auto cell = [thunder](int index) {
        return [=] { thunder->setPart(sheetCell(kThunderCell, kThunderCells, index)); };
    };
    // Place and first cell are set before the sprite is shown; otherwise the last strike's would
    // flash up for a moment.
    return {{0, cue::all({[=] { thunder->setPosition(place); }, cell(0), cue::show(thunder)})},
            {2, cell(1)},
            {4, cell(2)},
            {6, cell(3)},
            {7, cue::hide(thunder)}};
}

// The circle's lines light up and go out, faster and faster, and stay alight.
Action flicker()
{
    const auto pulse = [](float seconds) { return sequence(fadeIn(seconds), fadeOut(seconds)); };
    // The pulses take 1 second, then 2 * 0.75, then 7 * 0.5; with the last fade the whole lasts
    // 6.25 seconds.
    return sequence(pulse(0.5f), repeat(2, pulse(0.375f)), repeat(7, pulse(0.25f)), fadeIn(0.25f));
}

}  // namespace

// The rarity is read from _results because the parameter has been moved from by then. This needs
// _results declared before _topRarity, and _topRarity before _light, which takes its hue from it.
SummonReveal::SummonReveal(CharacterStage& stage, std::vector<LotResult> results, Currency currency)
    : _stage(stage),
      _results(std::move(results)),
      _currency(currency),
      _topRarity(topRarityOf(_results)),
      _props(stage),
      _darkness(_props.addSheet(kBlack, kDarknessZ)),
      _light(stage, hueOf(_topRarity))
{
    _stage.removeCharacter(kEverybody);
    for (const Cast& cast : {kStewardCast, kHeroCast, kMerchantCast}) {
        Character* const companion = _stage.addCharacter(cast);
        companion->setVisible(false);
        companion->run(sequence(wait(kEntranceSeconds), show()));
    }
}

void SummonReveal::settle(bool aroundMany)
{
    _props.hideAll();
    _light.settle();
    const Vec room = aroundMany ? kRoomForMany : Vec{};
    // put() only makes an act; the second pair of brackets plays it at once. For many monsters the
    // hero stands 15 points further left and the merchant 15 further right.
    put(kHero, kHeroCast.at - room)();
    put(kSteward, kStewardCast.at)();
    put(kMerchant, kMerchantCast.at + room)();
    for (const Cast& cast : {kHeroCast, kStewardCast, kMerchantCast}) {
        Character* const companion = _stage.getCharaData(cast.slot);
        if (!companion) continue;
        // A companion that already stands is left alone, so its motion does not start over.
        if (companion->motion() != Motion::Stand) companion->changeMotion(Motion::Stand, true);
        companion->setDirection(cast.facesLeft);
    }
}

void SummonReveal::remove()
{
    _stage.removeCharacter(kEverybody);
    _props.removeAll();
    _light.remove();
}

// --- The single reveal

void SummonReveal::viewAnimation(FrameTimeline& timeline, const cue::Act& end)
{
    engine::log("rare:rareBoard%d.png", _topRarity);
    // The monster must be in its slot before its cue comes, since unveil() looks it up there and
    // does nothing if the slot is empty.
    addMonster();
    addLight(timeline, kPillarFrame);
    timeline.add(
        {
            {72,
             ifHighRarity(cue::all({once(kHero, Motion::Fret), once(kMerchant, Motion::Fret)}))},
            {124, unveil(kMonster)},
            {140, jingle(_topRarity)},
        },
        kAfterThrow);
    addIntroduction(timeline, kAfterThrow, end);
}

void SummonReveal::addMonster()
{
    // Only the first result is shown, so the list must not be empty. The character waits hidden
    // until unveil().
    _stage.addCharacter({_results.front().monsterId, kMonster, kMonsterPlace, kCharacterZ})
        ->setVisible(false);
}

// The throw, and the light that follows it.
void SummonReveal::addLight(FrameTimeline& timeline, int pillarFrame) const
{
    timeline.add({{kThrowFrame, throwItem(kMerchant, thrownItem(), 0.5f)}});
    // rise() counts from its flash, while the pillar's frames count from kAfterThrow. Subtracting
    // kFlashFrame here and adding it to the start cancel out, so the pillar appears on kAfterThrow
    // + pillarFrame. Its sound keeps to kPillarFrame whatever pillarFrame is.
    timeline.add(_light.rise(kPillarFrame - kFlashFrame, pillarFrame - kFlashFrame),
                 kAfterThrow + kFlashFrame);
    timeline.add(darkening(), kAfterThrow + 25);
    timeline.add(starBursts(), kAfterThrow + 125);
}

// The monster's name and rarity, and the companions' reactions.
void SummonReveal::addIntroduction(FrameTimeline& timeline, int start, const cue::Act& end)
{
    const bool isMutation = _results.front().mutationFlag;
    const Introduction& frames = isMutation ? kMutation : kOrdinary;
    // Without a mutation the loop does not run at all. With one, the letters are stamped on frames
    // 170, 175, 180 and 185, and all vanish on 215, when the name takes their place.
    for (int i = 0; isMutation && i < kMutationLetters; ++i) {
        const auto letter =
            _props.addPicture("mutationChar" + std::to_string(i + 1) + "_1.png", kLightZ);
        // The four letters stand side by side around the middle, at -1.5, -0.5, 0.5 and 1.5 of
        // their width.
        letter->setPosition((static_cast<float>(i) - 1.5f) * letter->size().width, kNamePlace.y);
        const int frame = kFirstLetterFrame + i * kLetterFrames;
        timeline.add({{frame, stamp(letter, 4, 0.5f, scaleTo(0.5f, 1))},
                      {frame + kLetterSoundDelay, cue::play(sound::kRarityStar)},
                      {frames.name, cue::hide(letter)}},
                     start);
    }

    const auto board = _props.add(createRareBoard(_topRarity), kLightZ);
    board->setPosition(kBoardRight * board->size().width, kBoardY);
    const auto name =
        _props.add(createNameLabel(monsterOf(_results.front()), true), kLightZ, kNamePlace);
    // Long names shrink to the room between the curtains, short ones keep their size. A name 295
    // wide gets 236 / 295 = 0.8; its stamp then shrinks from 4 to 0.64 and springs back to 0.8.
    const float nameScale = std::min(1.0f, kNameWidth / name->size().width);
    timeline.add(
        {
            {frames.name,
             stamp(name, 4, 0.2f,
                   sequence(scaleTo(0.4f, 0.8f * nameScale), scaleTo(0.1f, nameScale)))},
            {frames.nameSound, cue::play(sound::kRarityStar)},
            {frames.board,
             stamp(board, 1.5f, 0.07f, sequence(scaleTo(0.14f, 0.8f), scaleTo(0.035f, 1)))},
            {frames.cheer, once(kMonster, Motion::Cheer)},
            {frames.cheer, cue::play(sound::kSuccess)},
            {frames.heroReacts, ifHighRarity(rejoice(kHero), once(kHero, Motion::Stretch))},
            {frames.merchantReacts, ifHighRarity(rejoice(kMerchant))},
            {frames.fade, cue::run(name, fadeOut(0.4f))},
            {frames.fade, cue::run(board, fadeOut(0.4f))},
            {frames.end, end},
        },
        start);
    // The darkness is gone 29 frames after the fade begins, on 259 or, for a mutation, 299. That
    // is 6 frames before the end act.
    timeline.add(lightening(), start + frames.fade);
}

// --- The special reveal

void SummonReveal::viewSpecialAnimation(FrameTimeline& timeline, const cue::Act& end)
{
    addMonster();
    addSpecialThrows(timeline);
    addStorm(timeline);
    addSpecialLight(timeline);
    addStewardsReturn(timeline);
    addIntroduction(timeline, kSpecialDelay, end);
}

void SummonReveal::addSpecialThrows(FrameTimeline& timeline) const
{
    // Each flash waits for the wind-up and the flight, so it comes as the stone lands: the first
    // on frame 30 + 15 + kWindUpFrames. The stone is plain whatever the currency or rarity, and so
    // gives nothing away.
    for (const auto& [frame, thrower, flightFrames] : kSpecialThrows) {
        const float seconds = framesToSeconds(flightFrames);
        timeline.add({{frame, throwItem(thrower, kStone, seconds)},
                      {frame + kWindUpFrames + flightFrames, _light.itemEffect()}});
    }
    timeline.add({
        {120, once(kHero, Motion::Cheer)},
        {225, once(kMerchant, Motion::Fret)},
        {240, once(kMerchant, Motion::Cheer)},
        {270, once(kHero, Motion::Fret)},
        {330, once(kHero, Motion::Nod)},
    });
}

// The circle wakes, thunder strikes, and the steward runs away.
void SummonReveal::addStorm(FrameTimeline& timeline)
{
    const auto question = _props.addPicture("questionMark.png", kLightZ, kQuestionPlace);
    const auto thunder = _props.addPicture("thunder.png", kLightZ);
    // Anchored at the middle of its lower edge, so a strike's place is the point where the bolt
    // meets the floor.
    thunder->setAnchor(0.5f, 0);
    for (const Strike& strike : kThunderStrikes) {
        timeline.add(thunderStrike(thunder, strike.place), strike.frame);
    }
    const auto flee = [](Character& steward) {
        steward.turn(true);
        steward.run(sequence(wait(0.25f), moveBy(0.25f, {-50, 0})));
    };
    const auto both = [this](int motion) {
        return cue::all({once(kHero, motion), once(kMerchant, motion)});
    };
    // Hero and merchant back off from 491 and are put back in their places on 560. That falls
    // between whiteOut() on 544 and clearUp() on 584, so the white covers the jump.
    timeline.add({
        {90, cue::show(question)},
        {120, cue::hide(question)},
        {345, cue::run(_light.glow(), flicker())},
        {360, both(Motion::Cheer)},
        {390, both(Motion::Fret)},
        {390, loop(kSteward, Motion::Walk)},
        {420, loop(kSteward, Motion::Stand)},
        {480, act(kSteward, flee)},
        {480, loop(kSteward, Motion::Walk)},
        {491, loop(kHero, Motion::Walk)},
        {491, loop(kMerchant, Motion::Walk)},
        {541, both(Motion::Fret)},
        {560, put(kHero, kHeroCast.at)},
        {560, put(kMerchant, kMerchantCast.at)},
    });
    // The walking motion itself moves nobody. These slides do, and their frames must match the
    // Walk cues above and end just before the next motion: 419 before Stand on 420, 540 before
    // Fret on 541.
    timeline.add(slide(kSteward, 390, 419, -kBackOffSpeed));
    timeline.add(slide(kHero, 491, 540, -kBackOffSpeed));
    timeline.add(slide(kMerchant, 491, 540, kBackOffSpeed));
}

void SummonReveal::addSpecialLight(FrameTimeline& timeline)
{
    const auto dome = _props.addPicture("hemisphereRainbow_1.png", kLightZ, kDomePlace);
    // The acts are placed one by one because rise() has fixed frames. As there, whiteOut() shows
    // pillar cell 3 and unveil() cell 4, which completes the row from 1 to 10; the last cells
    // change every three frames instead of two. The dome is hidden on 560, under the white.
    timeline.add({
        {480, ifHighRarity(stamp(dome, 0.3f, 0.25f, scaleTo(1.5f, 1)))},
        {491, cue::appear(_light.outerLight(), 1)},
        {519, cue::appear(_light.pillar(), 0.3f)},
        {519, cue::play(sound::kMagicCircle)},
        {541, cue::play(sound::kBurst)},
        {541, ifHighRarity(cue::run(dome, scaleTo(0.5f, 3)))},
        {541, _light.showPillarCell(1)},
        {543, _light.showPillarCell(2)},
        {544, _light.whiteOut()},
        {560, cue::hide(dome)},
        {584, _light.clearUp()},
        {614, _light.unveil()},
        {614, unveil(kMonster)},
        {617, _light.showPillarCell(5)},
        {620, _light.showPillarCell(6)},
        {623, _light.showPillarCell(7)},
        {626, _light.showPillarCell(8)},
        {629, _light.showPillarCell(9)},
        {632, _light.showPillarCell(10)},
        {639, cue::hide(_light.pillar())},
        {659, jingle(_topRarity)},
    });
    // The darkening runs on frames 465 to 493, the sparkles come on 480 to 490, and the stars from
    // 615, one frame after the monster is unveiled.
    timeline.add(darkening(), 464);
    timeline.add(_light.sparkles(), 480);
    timeline.add(starBursts(), 615);
}

void SummonReveal::addStewardsReturn(FrameTimeline& timeline) const
{
    const auto walk = [this](float seconds, float way) {
        return act(kSteward, [=](Character& steward) {
            steward.setDirection(false);
            steward.changeMotion(Motion::Walk, true);
            steward.run(moveBy(seconds, {way, 0}));
        });
    };
    const bool isMutation = _results.front().mutationFlag;
    // The steward joins in with the merchant, on 519 + 220 = 739 or, for a mutation, 519 + 260 =
    // 779.
    const int joins = kSpecialDelay + (isMutation ? kMutation : kOrdinary).merchantReacts;
    // On 689 the steward is put in the refuge before the walk starts, since moveBy() counts from
    // the present place. From x = -249 the two walks lead to -229 and then to -199.
    timeline.add({
        {689, put(kSteward, kStewardsRefuge)},
        {689, walk(0.7f, 20)},
        {isMutation ? 694 : 709, loop(kSteward, Motion::Stand)},
        {joins, walk(0.5f, 30)},
        {joins + 15, ifHighRarity(rejoice(kSteward), once(kSteward, Motion::Stand))},
    });
}

// --- Acts on characters

// The slot is looked up when the cue comes: the stage may have been emptied by then.
cue::Act SummonReveal::act(int slot, std::function<void(Character&)> change) const
{
    return [this, slot, change = std::move(change)] {
        // An empty slot is no error: the act does nothing.
        if (Character* const character = _stage.getCharaData(slot)) change(*character);
    };
}

cue::Act SummonReveal::once(int slot, int motion) const
{
    return [=, this] { _stage.setCharaMotion(slot, motion); };
}

cue::Act SummonReveal::loop(int slot, int motion) const
{
    return [=, this] { _stage.setCharaMotion(slot, motion, true); };
}

cue::Act SummonReveal::rejoice(int slot) const
{
    return [=, this] { _stage.setCharaMotion(slot, Motion::Cheer, false, Motion::Cheer, false); };
}

cue::Act SummonReveal::put(int slot, Vec place) const
{
    return act(slot, [place](Character& character) { character.setCharacterPosition(place); });
}

cue::Act SummonReveal::unveil(int slot) const
{
    return act(slot, [](Character& monster) {
        monster.setVisible(true);
        monster.changeMotion(Motion::Stand, true);
    });
}

cue::Act SummonReveal::throwItem(int slot, int item, float seconds) const
{
    return act(slot, [=](Character& thrower) {
        // The hand is worked out when the cue comes, so the item leaves from where the thrower
        // stands at that moment. Any slot but the hero's uses the merchant's hand.
        const Vec hand = thrower.position() + (slot == kHero ? kHerosHand : kMerchantsHand);
        thrower.changeMotion(Motion::Throw);
        thrower.setThrowItem({item, hand, SummonLight::kLandingPlace, kThrowHeight, seconds},
                             Character::kDullThrow);
    });
}

// The choice is made while the timeline is being filled, not when the cue comes. Without an
// otherwise act, one that does nothing takes its place, so that there is something to call.
cue::Act SummonReveal::ifHighRarity(cue::Act then, cue::Act otherwise) const
{
    if (isHighRarity(_topRarity)) return then;
    return otherwise ? otherwise : [] {};
}

int SummonReveal::thrownItem() const
{
    // Only a summon paid in neither gold nor event points hints at a high rarity, by a shining
    // stone.
    if (_currency == Currency::Gold) return kCoin;
    if (_currency == Currency::EventPoints) return kEventToken;
    return isHighRarity(_topRarity) ? kShiningStone : kStone;
}

// --- Rows of cues

FrameCues SummonReveal::slide(int slot, int firstFrame, int lastFrame, float pointsPerFrame) const
{
    // Each frame adds to the present position, so the distance is the number of frames times
    // pointsPerFrame, wherever the character started.
    const cue::Act move = act(slot, [pointsPerFrame](Character& character) {
        character.setPosition(character.position() + Vec{pointsPerFrame, 0});
    });
    return cue::during(firstFrame, lastFrame, [move](int) { move(); });
}

FrameCues SummonReveal::darkening() const
{
    return cue::during(1, kDarkeningFrames, [this](int frame) {
        // The sheet may have been hidden by settle(), so it is shown here too. Its opacity rises
        // from 7 on the first frame to 203 on the last.
        _darkness->setVisible(true);
        _darkness->setOpacity(static_cast<std::uint8_t>(kOpacityPerFrame * frame));
    });
}

// The circle's lines go out, and the stage's own light comes back.
FrameCues SummonReveal::lightening() const
{
    FrameCues cues = cue::during(1, kDarkeningFrames, [this](int frame) {
        // Counts down from darkening()'s end: 28 * 7 = 196 on the first frame, 0 on the last. Both
        // use the same constants, so there is no jump between them.
        const int left = kDarkeningFrames - frame;
        _darkness->setOpacity(static_cast<std::uint8_t>(kOpacityPerFrame * left));
    });
    cues.push_back({0, cue::run(_light.glow(), fadeOut(0.5f))});
    return cues;
}

// Two stars every five frames, anywhere in the pillar.
FrameCues SummonReveal::starBursts() const
{
    // The random numbers are drawn when the act is played, so the same act used twice in a cue
    // gives two different places.
    const cue::Act star = [this] {
        const auto x = static_cast<float>(randInt(-kStarScatterX, kStarScatterX));
        const auto y = static_cast<float>(randInt(-kStarScatterY, kStarScatterY));
        _stage.addEffect(Effect::kSparkle, {x, y}, kStarZ);
    };
    FrameCues cues;
    // Frames 0, 5, 10, 15, 20 and 25, which makes twelve stars.
    for (int frame = 0; frame <= 25; frame += 5) {
        cues.push_back({frame, cue::all({star, star})});
    }
    return cues;
}
