#include "Classes/Make/RefineAnimation.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kFirstLongPlus = 4;
constexpr int kShortEndFrame = 12;  // after the last blow
constexpr int kLongEndFrame = 240;

// The sheets of explosion and smoke.
constexpr char kExplosion[] = "makeAnimationExplosion.png";
constexpr char kSmoke[] = "makeAnimationSmoke.png";
constexpr Size kSheetCell{320, 138};
constexpr int kSheetColumns = 2;
constexpr int kFramesPerCell = 3;
constexpr int kSmokeCells = 6;
constexpr int kFlashFrame = 14;
constexpr int kOutcomeFrame = 70;
constexpr int kSmokeEndFrame = 120;
constexpr int kFlashZ = 10;
constexpr float kFadeSeconds = 1;

constexpr Rect kFailedPart{0, 0, 60, 100};
constexpr int kSuccessLetters = 5;
constexpr int kLettersFrame = 120;
constexpr int kLettersZ = 8;
constexpr float kLettersStartY = 100;
constexpr float kLettersY = 20;
constexpr float kDropSeconds = 0.2f;
constexpr float kBounceSeconds = 0.1f;

// Glitter around a refined weapon.
constexpr int kGlitters = 7;
constexpr Size kGlitterCell{24, 24};
constexpr int kGlitterColumns = 4;
constexpr int kGlitterCells = 8;
constexpr float kGlitterSeconds = 0.5f;
constexpr int kGlitterReach = 32;  // points to either side of the desk
constexpr int kGlitterHeight = 64;

// Lets the sprite twinkle at one random place above `base` after another.
void glitter(Sprite& sprite, Vec base)
{
    const auto x = static_cast<float>(CPPMyStd::randInt(-kGlitterReach, kGlitterReach));
    const auto y = static_cast<float>(CPPMyStd::randInt(0, kGlitterHeight));
    sprite.setPosition(base + Vec{x, y});
    const auto twinkle = [&sprite](Node&) -> Change {
        return [&sprite](Node&, float part) {
            const int index = std::min(static_cast<int>(part * kGlitterCells), kGlitterCells - 1);
            sprite.setPart(sheetCell(kGlitterCell, kGlitterColumns, index));
        };
    };
    sprite.run(sequence(change(kGlitterSeconds, twinkle),
                        call(&sprite, [&sprite, base] { glitter(sprite, base); })));
}

}  // namespace

RefineAnimation::RefineAnimation(ViewAnime& stage, int plusBefore, bool succeeds, Call<> ended)
    : ForgeAnimation(stage, std::move(ended)), _plusBefore(plusBefore), _succeeds(succeeds)
{
    if (isLong()) Texture::loadAhead({kExplosion, kSmoke});
    leadIn([this] { viewRefineAnimation(); });
}

bool RefineAnimation::isLong() const
{
    return _plusBefore >= kFirstLongPlus;
}

void RefineAnimation::viewRefineAnimation()
{
    character(kSmith).changeMotion(isLong() ? Motion::HammerAgain : Motion::Hammer, true);
    if (!isLong()) return _timeline.add({{kShortEndFrame, [this] { end(); }}});

    addExplosion();
    addLetters();
    // The frames of the long animation count from 1.
    _timeline.add(explosionCues(), -1);
    _timeline.add(_succeeds ? successCues() : failureCues(), -1);
    _timeline.add({{kLongEndFrame, [this] { end(); }}});
}

void RefineAnimation::addExplosion()
{
    _explosion = _props.addPicture(kExplosion, kEffectZ);
    _smoke = _props.addPicture(kSmoke, kEffectZ);
    _explosion->setPart(sheetCell(kSheetCell, kSheetColumns, 0));
    _smoke->setPart(sheetCell(kSheetCell, kSheetColumns, 0));
    _flash = _props.addSheet(kWhite, kFlashZ);
}

// The letters wait above the stage.
void RefineAnimation::addLetters()
{
    if (!_succeeds) {
        _letters = {
            _props.addPicture("makeAnimationFailedChar.png", kLettersZ, {0, kLettersStartY})};
        return;
    }
    for (int number = 1; number <= kSuccessLetters; ++number) {
        const std::string name = "makeAnimationSuccessChar" + std::to_string(number);
        const Ref<Sprite> letter = _props.addPicture(name + "_1.png", kLettersZ);
        addPicture(*letter, name + "_2.png", middleOf(*letter));
        const auto column = static_cast<float>(number - 1 - kSuccessLetters / 2);
        letter->setPosition(column * letter->size().width, kLettersStartY);
        _letters.push_back(letter);
    }
}

// --- The blows. The timeline begins after the last one.

void RefineAnimation::step()
{
    if (_isHammering) hammer();
    if (!_isHammering) _timeline.step();
}

void RefineAnimation::hammer()
{
    Character& smith = character(kSmith);
    if (smith.motion() == Motion::Stand) {
        _isHammering = false;
        return;
    }
    if (int blows = 0; smith.getActionState(blows) && blows > 0) {
        playSound(sound::kHammer);
        throwSparks();
    }
    if (smith.motion() != Motion::HammerLastBlow && smith.repeats() >= _plusBefore - 1)
        smith.changeMotion(Motion::HammerLastBlow);
}

// --- The long animation

cue::Act RefineAnimation::motion(Slot slot, int motion, bool loops)
{
    return [=, this] { character(slot).changeMotion(motion, loops); };
}

FrameCues RefineAnimation::explosionCues()
{
    FrameCues cues = cue::during(1, kSmokeEndFrame, [this](int frame) {
        if (frame % kFramesPerCell != 1) return;
        if (frame <= kFlashFrame) {
            _explosion->setPart(sheetCell(kSheetCell, kSheetColumns, frame / kFramesPerCell));
        } else {
            _smoke->setPart(sheetCell(kSheetCell, kSheetColumns,
                                      (frame - kFlashFrame) / kFramesPerCell % kSmokeCells));
        }
    });
    cues.insert(cues.end(),
                {{1, cue::all({motion(kSmith, Motion::Fret, true), cue::show(_explosion),
                               cue::play(sound::kBurst)})},
                 {kFlashFrame, cue::all({cue::show(_flash), cue::run(_flash, fadeOut(kFadeSeconds)),
                                         cue::hide(_explosion), cue::show(_smoke)})},
                 {kOutcomeFrame, cue::run(_smoke, fadeOut(kFadeSeconds))},
                 {kOutcomeFrame, [this] { showOutcome(); }}});
    return cues;
}

FrameCues RefineAnimation::successCues()
{
    const Action stretch = sequence(scaleTo(kBounceSeconds, 1.1f), scaleTo(kBounceSeconds, 1));
    return {{kFlashFrame, motion(kHero, Motion::Stand, true)},
            {kOutcomeFrame, motion(kSmith, Motion::Stretch)},
            {kOutcomeFrame, motion(kSteward, Motion::Nod)},
            {kLettersFrame, cue::play(sound::kSuccess)},
            {kLettersFrame, [this, stretch] { dropLetters(stretch); }},
            {210, motion(kHero, Motion::Cheer, true)},
            {215, motion(kSmith, Motion::Cheer, true)},
            {220, motion(kSteward, Motion::Cheer, true)}};
}

FrameCues RefineAnimation::failureCues()
{
    const Action squash =
        sequence(scaleTo(kBounceSeconds, 1.05f, 0.5f), scaleTo(kBounceSeconds, 1));
    return {{kFlashFrame, motion(kHero, Motion::FallBack)},
            {kOutcomeFrame, motion(kSmith, Motion::Stand, true)},
            {kOutcomeFrame, motion(kSteward, Motion::Fret, true)},
            {kLettersFrame, cue::play(sound::kFailure)},
            {kLettersFrame, [this, squash] { dropLetters(squash); }},
            {180, motion(kSteward, Motion::Despair)},
            {185, motion(kSmith, Motion::Despair)}};
}

void RefineAnimation::showOutcome()
{
    if (std::exchange(_isOutcomeShown, true)) return;
    if (!_succeeds) {
        _material->setTexture(Texture::load("makeAnimationMakingFailed.png"));
        _material->setPart(kFailedPart);
        return;
    }
    _material->setTexture(Texture::load("makeAnimationMakingSuccess.png"));
    const Ref<Texture> sheet = Texture::loadStored("image/effect/effect6.png");
    for (int i = 0; sheet && i < kGlitters; ++i) {
        Sprite* const sprite = _props.add(make<Sprite>(sheet), kEffectZ).get();
        sprite->setPart(sheetCell(kGlitterCell, kGlitterColumns, 0));
        sprite->run(sequence(wait(kGlitterSeconds * static_cast<float>(i) / kGlitters), show(),
                             call(sprite, [sprite] { glitter(*sprite, kDeskPlace); })));
    }
}

void RefineAnimation::dropLetters(const Action& landing)
{
    for (const Ref<Sprite>& letter : _letters) {
        letter->setVisible(true);
        letter->run(sequence(moveTo(kDropSeconds, {letter->position().x, kLettersY}), landing));
    }
}

void RefineAnimation::skip()
{
    if (_isHammering) character(kSmith).changeMotion(Motion::Stand, true);
    if (!isLong()) return;
    _explosion->setVisible(false);
    _smoke->setVisible(false);
    _flash->setVisible(false);
    showOutcome();
    for (const Ref<Sprite>& letter : _letters) {
        letter->stopActions();
        letter->setVisible(true);
        letter->setScale(1);
        letter->setPosition(letter->position().x, kLettersY);
    }
}
