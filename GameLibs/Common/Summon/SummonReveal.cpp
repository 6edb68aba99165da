#include "GameLibs/Common/Summon/SummonReveal.h"

#include <algorithm>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Stage/Effects.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

// --- Slots and places

enum Slot { kHero = 1, kButler, kMerchant, kMonster };

constexpr Cast kHeroCast{.id = Cast::kHero, .slot = kHero, .at = {-183, 6}, .z = 4};
constexpr Cast kButlerCast{.id = 3, .slot = kButler, .at = {-199, 32}, .z = 4, .weapon = 1};
constexpr Cast kMerchantCast{.id = 5, .slot = kMerchant, .at = {59, 6}, .z = 4, .facesLeft = true};
constexpr Vec kMonsterPlace{-60, 6};
constexpr Vec kButlersRefuge{-249, 32};
constexpr Vec kRoomForMany{15, 0};     // hero and merchant stand so much further out
constexpr float kBackOffSpeed = 0.5f;  // points a frame

// --- Props

constexpr int kDarknessZ = 1;
constexpr int kPieceZ = 4;
constexpr int kStarZ = 5;
constexpr int kLightZ = SummonLight::kLightZ;
constexpr Vec kNamePlace{0, 50};
constexpr float kBoardRight = 0.75f;  // of its width
constexpr float kBoardHeight = 20;
constexpr int kLetters = 4;
constexpr Vec kQuestionPlace{75, 25};
constexpr Vec kDomePlace{0, -30};
constexpr Size kThunderCell{67, 138};
constexpr int kDarkeningFrames = 29;
constexpr int kOpacityPerFrame = 7;

// --- Throws

enum Item { kCoin = 4, kStone, kShiningStone, kEventToken };
constexpr Vec kMerchantsHand{20, 10};  // from the thrower's position
constexpr Vec kHerosHand{100, 10};
constexpr float kThrowHeight = 50;
constexpr int kThrowFrame = 30;
// The single and the ten-pull reveal count anew from here, half a second after the throw.
constexpr int kAfterThrow = 45;
constexpr int kFlashFrame = 10;  // of that count: the light's own frame 0

// The special reveal: nothing happens at first, so both throw more and more.
struct SpecialThrow
{
    int frame;
    Slot thrower;
    int flightFrames;
};
constexpr SpecialThrow kSpecialThrows[] = {{30, kMerchant, 15}, {150, kMerchant, 15},
                                           {210, kHero, 15},    {270, kMerchant, 21},
                                           {300, kHero, 21},    {315, kMerchant, 21}};
constexpr int kWindUpFrames = 10;

struct Strike
{
    int frame;
    Vec place;
};
constexpr Strike kThunderStrikes[] = {{390, {-30, -67}}, {420, {30, -47}},  {435, {0, -62}},
                                      {450, {30, -67}},  {480, {-30, -47}}, {487, {15, -67}},
                                      {494, {-15, -42}}, {501, {60, -57}},  {508, {-60, -57}}};

// --- After the reveal of one monster: the frames of its introduction

struct Introduction
{
    int name, nameSound, board, cheer, heroReacts, merchantReacts, fade, end;
};
constexpr Introduction kOrdinary{170, 182, 185, 205, 210, 220, 230, 265};
constexpr Introduction kMutation{215, 227, 230, 250, 255, 260, 270, 305};
constexpr int kFirstLetterFrame = 170;
constexpr int kLetterFrames = 5;
constexpr int kLetterSoundDelay = 15;
constexpr int kSpecialDelay = 519;  // of the introduction, in the special reveal

// --- The ten-pull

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
    int risesOn;
    int cheersOn;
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

// --- Rarity

const _CharacterData& monsterOf(const LotResult& result)
{
    return MasterData::getInstance().monsters.find(result.monsterId);
}

int topRarityOf(const std::vector<LotResult>& results)
{
    int top = 0;
    for (const LotResult& result : results) {
        top = std::max(top, monsterOf(result).rarity);
    }
    return top;
}

bool isHighRarity(int rarity)
{
    return rarity == define("MONSTER_RARITY_TYPE_SUPER_RARE") ||
           rarity >= define("MONSTER_RARITY_TYPE_ULTRA_RARE");
}

SummonLight::Colour colourOf(int rarity)
{
    if (rarity == define("MONSTER_RARITY_TYPE_RARE")) return SummonLight::Yellow;
    if (rarity == define("MONSTER_RARITY_TYPE_HIGH_RARE")) return SummonLight::Red;
    return isHighRarity(rarity) ? SummonLight::Rainbow : SummonLight::Blue;
}

cue::Act jingle(int rarity)
{
    constexpr const char* kJingles[] = {music::kSummonedNormal, music::kSummonedRare,
                                        music::kSummonedHighRare, music::kSummonedSuperRare};
    const SummonLight::Colour colour = colourOf(rarity);
    if (colour == SummonLight::Blue && rarity != define("MONSTER_RARITY_TYPE_NORMAL")) return [] {};
    return [name = kJingles[colour]] { Sound::getInstance().playBackgroundMusicFade(name, false); };
}

// --- Acts on props

// The node fades in while it shrinks from a large scale into place.
cue::Act stamp(const Ref<Node>& node, float scale, float fadeSeconds, const Action& shrink)
{
    return cue::all(
        {[=] { node->setScale(scale); }, cue::appear(node, fadeSeconds), cue::run(node, shrink)});
}

FrameCues thunderStrike(const Ref<Sprite>& thunder, Vec place)
{
    const auto cell = [thunder](float index) {
        return [=] {
            thunder->setPart(
                {kThunderCell.width * index, 0, kThunderCell.width, kThunderCell.height});
        };
    };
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
    return sequence(pulse(0.5f), repeat(2, pulse(0.375f)), repeat(7, pulse(0.25f)), fadeIn(0.25f));
}

}  // namespace

SummonReveal::SummonReveal(CharacterStage& stage, std::vector<LotResult> results, Currency currency)
    : _stage(stage),
      _results(std::move(results)),
      _currency(currency),
      _topRarity(topRarityOf(_results)),
      _props(stage),
      _darkness(_props.addSheet(kBlack, kDarknessZ)),
      _light(stage, colourOf(_topRarity))
{
    _stage.removeCharacter(kEverybody);
    for (const Cast& cast : {kButlerCast, kHeroCast, kMerchantCast}) {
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
    put(kHero, kHeroCast.at - room)();
    put(kButler, kButlerCast.at)();
    put(kMerchant, kMerchantCast.at + room)();
    for (const Cast& cast : {kHeroCast, kButlerCast, kMerchantCast}) {
        Character* const companion = _stage.getCharaData(cast.slot);
        if (!companion) continue;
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
    addMonster();
    addLight(timeline, 57);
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
    _stage.addCharacter({_results.front().monsterId, kMonster, kMonsterPlace, 4})
        ->setVisible(false);
}

// The throw, and the light that follows it.
void SummonReveal::addLight(FrameTimeline& timeline, int pillarFrame) const
{
    timeline.add({{kThrowFrame, throwItem(kMerchant, thrownItem(), 0.5f)}});
    timeline.add(_light.rise(57 - kFlashFrame, pillarFrame - kFlashFrame),
                 kAfterThrow + kFlashFrame);
    timeline.add(darkening(), kAfterThrow + 25);
    timeline.add(starBursts(), kAfterThrow + 125);
}

// The monster's name and rarity, and the companions' reactions.
void SummonReveal::addIntroduction(FrameTimeline& timeline, int start, const cue::Act& end)
{
    const bool isMutation = _results.front().mutationFlag;
    const Introduction& on = isMutation ? kMutation : kOrdinary;
    for (int i = 0; isMutation && i < kLetters; ++i) {
        const auto letter =
            _props.addPicture("mutationChar" + std::to_string(i + 1) + "_1.png", kLightZ);
        letter->setPosition((static_cast<float>(i) - 1.5f) * letter->size().width, kNamePlace.y);
        const int frame = kFirstLetterFrame + i * kLetterFrames;
        timeline.add({{frame, stamp(letter, 4, 0.5f, scaleTo(0.5f, 1))},
                      {frame + kLetterSoundDelay, cue::play(sound::kRarityStar)},
                      {on.name, cue::hide(letter)}},
                     start);
    }

    const auto board =
        _props.addPicture("rareBoard" + std::to_string(_topRarity) + ".png", kLightZ);
    board->setPosition(kBoardRight * board->size().width, kBoardHeight);
    const auto name =
        _props.add(createNameLabel(monsterOf(_results.front()), true), kLightZ, kNamePlace);
    timeline.add(
        {
            {on.name, stamp(name, 4, 0.2f, sequence(scaleTo(0.4f, 0.8f), scaleTo(0.1f, 1)))},
            {on.nameSound, cue::play(sound::kRarityStar)},
            {on.board,
             stamp(board, 1.5f, 0.07f, sequence(scaleTo(0.14f, 0.8f), scaleTo(0.035f, 1)))},
            {on.cheer, once(kMonster, Motion::Cheer)},
            {on.cheer, cue::play(sound::kSuccess)},
            {on.heroReacts, ifHighRarity(rejoice(kHero), once(kHero, Motion::Stretch))},
            {on.merchantReacts, ifHighRarity(rejoice(kMerchant))},
            {on.fade, cue::run(name, fadeOut(0.4f))},
            {on.fade, cue::run(board, fadeOut(0.4f))},
            {on.end, end},
        },
        start);
    timeline.add(lightening(), start + on.fade);
}

// --- The special reveal

void SummonReveal::viewSpecialAnimation(FrameTimeline& timeline, const cue::Act& end)
{
    addMonster();
    addSpecialThrows(timeline);
    addStorm(timeline);
    addSpecialLight(timeline);
    addButlersReturn(timeline);
    addIntroduction(timeline, kSpecialDelay, end);
}

void SummonReveal::addSpecialThrows(FrameTimeline& timeline) const
{
    for (const auto& [frame, thrower, flightFrames] : kSpecialThrows) {
        const float seconds = static_cast<float>(flightFrames) / kStepsPerSecond;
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

// The circle wakes, thunder strikes, and the butler takes to his heels.
void SummonReveal::addStorm(FrameTimeline& timeline)
{
    const auto question = _props.addPicture("questionMark.png", kLightZ, kQuestionPlace);
    const auto thunder = _props.addPicture("thunder.png", kLightZ);
    thunder->setAnchor(0.5f, 0);
    for (const Strike& strike : kThunderStrikes) {
        timeline.add(thunderStrike(thunder, strike.place), strike.frame);
    }
    const auto flee = [](Character& butler) {
        butler.turn(true);
        butler.run(sequence(wait(0.25f), moveBy(0.25f, {-50, 0})));
    };
    const auto both = [this](int motion) {
        return cue::all({once(kHero, motion), once(kMerchant, motion)});
    };
    timeline.add({
        {90, cue::show(question)},
        {120, cue::hide(question)},
        {345, cue::run(_light.glow(), flicker())},
        {360, both(Motion::Cheer)},
        {390, both(Motion::Fret)},
        {390, loop(kButler, Motion::Walk)},
        {420, loop(kButler, Motion::Stand)},
        {480, act(kButler, flee)},
        {480, loop(kButler, Motion::Walk)},
        {491, loop(kHero, Motion::Walk)},
        {491, loop(kMerchant, Motion::Walk)},
        {541, both(Motion::Fret)},
        {560, put(kHero, kHeroCast.at)},
        {560, put(kMerchant, kMerchantCast.at)},
    });
    timeline.add(step(kButler, 390, 419, -kBackOffSpeed));
    timeline.add(step(kHero, 491, 540, -kBackOffSpeed));
    timeline.add(step(kMerchant, 491, 540, kBackOffSpeed));
}

void SummonReveal::addSpecialLight(FrameTimeline& timeline)
{
    const auto dome = _props.addPicture("hemisphereRainbow_1.png", kLightZ, kDomePlace);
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
    timeline.add(darkening(), 464);
    timeline.add(_light.sparkles(), 480);
    timeline.add(starBursts(), 615);
}

void SummonReveal::addButlersReturn(FrameTimeline& timeline) const
{
    const auto walk = [this](float seconds, float way) {
        return act(kButler, [=](Character& butler) {
            butler.setDirection(false);
            butler.changeMotion(Motion::Walk, true);
            butler.run(moveBy(seconds, {way, 0}));
        });
    };
    const bool isMutation = _results.front().mutationFlag;
    const int joins = kSpecialDelay + (isMutation ? kMutation : kOrdinary).merchantReacts;
    timeline.add({
        {689, put(kButler, kButlersRefuge)},
        {689, walk(0.7f, 20)},
        {isMutation ? 694 : 709, loop(kButler, Motion::Stand)},
        {joins, walk(0.5f, 30)},
        {joins + 15, ifHighRarity(rejoice(kButler), once(kButler, Motion::Stand))},
    });
}

// --- The ten-pull reveal

void SummonReveal::viewManyAnimation(FrameTimeline& timeline, const cue::Act& end)
{
    const bool hasOwnLights = _currency != Currency::Gold;
    addLight(timeline, hasOwnLights ? 68 : 57);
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
    timeline.add(step(kHero, 160, 189, -kBackOffSpeed), kAfterThrow);
    timeline.add(step(kMerchant, 160, 189, kBackOffSpeed), kAfterThrow);
    timeline.add(lightening(), kAfterThrow + 245);
}

// A handful more flies along with the thrown item.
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

// A light for each monster gives its rarity away; the two lowest look alike.
void SummonReveal::addOwnLights(FrameTimeline& timeline)
{
    for (std::size_t i = 0; i < std::min(_results.size(), std::size(kOwnLightPlaces)); ++i) {
        const auto colour = std::max(colourOf(monsterOf(_results[i]).rarity), SummonLight::Yellow);
        const auto light = SummonLight::addPillar(_props, colour, kOwnLightPlaces[i]);
        timeline.add(
            {{47 + static_cast<int>(i), cue::appear(light, 0.3f)}, {124, cue::hide(light)}},
            kAfterThrow);
    }
}

void SummonReveal::addCrowd(FrameTimeline& timeline)
{
    const std::vector<Tumbler> crowd = tumblers();
    for (std::size_t i = 0; i < std::min(_results.size(), crowd.size()); ++i) {
        const Tumbler& one = crowd[i];
        const int slot = kMonster + static_cast<int>(i);
        const Cast cast{_results[i].monsterId, slot, one.place, one.z, one.facesLeft};
        const int fall = one.fallsForward ? Motion::FallForward : Motion::FallBack;
        const int rise = one.fallsForward ? Motion::RiseFromFront : Motion::RiseFromBack;

        // One a frame: each reads its pictures when it is added.
        timeline.add({{static_cast<int>(i),
                       [this, cast] { _stage.addCharacter(cast)->setVisible(false); }}});
        FrameCues cues{
            {124, unveil(slot)},
            {124, act(slot, [jump = one.jump](Character& monster) { monster.run(jump); })},
            {130, once(slot, fall)}};
        if (one.risesOn != 0) cues.push_back({one.risesOn, once(slot, rise)});
        if (one.cheersOn != 0) cues.push_back({one.cheersOn, once(slot, Motion::Cheer)});
        timeline.add(std::move(cues), kAfterThrow);
    }
}

// --- Acts on characters

// The slot is looked up when the cue comes: the stage may have been emptied by then.
cue::Act SummonReveal::act(int slot, std::function<void(Character&)> change) const
{
    return [this, slot, change = std::move(change)] {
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
        const Vec hand = thrower.position() + (slot == kHero ? kHerosHand : kMerchantsHand);
        thrower.changeMotion(Motion::Throw);
        thrower.setThrowItem({item, hand, SummonLight::kLandingPlace, kThrowHeight, seconds},
                             Character::kDullThrow);
    });
}

cue::Act SummonReveal::ifHighRarity(cue::Act then, cue::Act otherwise) const
{
    if (isHighRarity(_topRarity)) return then;
    return otherwise ? otherwise : [] {};
}

int SummonReveal::thrownItem() const
{
    if (_currency == Currency::Gold) return kCoin;
    if (_currency == Currency::EventPoints) return kEventToken;
    return isHighRarity(_topRarity) ? kShiningStone : kStone;
}

// --- Rows of cues

FrameCues SummonReveal::step(int slot, int first, int last, float pointsPerFrame) const
{
    const cue::Act move = act(slot, [pointsPerFrame](Character& character) {
        character.setPosition(character.position() + Vec{pointsPerFrame, 0});
    });
    return cue::during(first, last, [move](int) { move(); });
}

FrameCues SummonReveal::darkening() const
{
    return cue::during(1, kDarkeningFrames, [this](int frame) {
        _darkness->setVisible(true);
        _darkness->setOpacity(static_cast<std::uint8_t>(kOpacityPerFrame * frame));
    });
}

// The circle's lines go out, and the stage's own light comes back.
FrameCues SummonReveal::lightening() const
{
    FrameCues cues = cue::during(1, kDarkeningFrames, [this](int frame) {
        const int left = kDarkeningFrames - frame;
        _darkness->setOpacity(static_cast<std::uint8_t>(kOpacityPerFrame * left));
    });
    cues.push_back({0, cue::run(_light.glow(), fadeOut(0.5f))});
    return cues;
}

// Two stars every five frames, anywhere in the pillar.
FrameCues SummonReveal::starBursts() const
{
    const cue::Act star = [this] {
        const auto x = static_cast<float>(randInt(-60, 60));
        const auto y = static_cast<float>(randInt(-69, 69));
        _stage.addEffect(Effect::kSparkle, {x, y}, kStarZ);
    };
    FrameCues cues;
    for (int frame = 0; frame <= 25; frame += 5) {
        cues.push_back({frame, cue::all({star, star})});
    }
    return cues;
}
