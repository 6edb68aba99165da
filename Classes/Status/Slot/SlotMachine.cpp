#include "Classes/Status/Slot/SlotMachine.h"

#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/Binary.h"
#include "GameLibs/Widgets/FrameTimeline.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Clip.h"
#include "engine/Director.h"

using namespace engine;

namespace {

// From the machine's middle
constexpr Vec kWindowPlace{0, 50};
constexpr Vec kLeftWingRoot{-74, 52};
constexpr Vec kRightWingRoot{74, 52};
constexpr Vec kLeverRoot{84, -70};
constexpr Vec kSparklePlaces[] = {{-34, 72}, {36, 56}, {-16, 26}};

constexpr float kLeverRest = 20;  // degrees outwards
constexpr float kWingSwing = 18;  // degrees
constexpr float kBallGlowSeconds = 0.5f;

constexpr int kStars = 8;
constexpr float kStarSeconds = 0.8f;

constexpr float kSparkleSize = 24;
constexpr float kSparkleCells[] = {0, 1, 2, 2, 1, 0};  // a frame each

float randomBetween(float lowest, float highest)
{
    return lowest + (highest - lowest) * CPPMyStd::randFloat();
}

Action flash(float inSeconds, float staySeconds, float outSeconds)
{
    return sequence(fadeIn(inSeconds), wait(staySeconds), fadeOut(outSeconds));
}

// Twinkles at each of the places in turn.
Action twinkle(Sprite& sparkle)
{
    std::vector<Action> frames;
    for (const Vec place : kSparklePlaces) {
        for (const float cell : kSparkleCells) {
            frames.push_back(call(&sparkle, [&sparkle, place, cell] {
                sparkle.setPart({cell * kSparkleSize, 0, kSparkleSize, kSparkleSize});
                sparkle.setPosition(place);
            }));
            frames.push_back(wait(framesToSeconds(1)));
        }
    }
    return repeatForever(sequence(std::move(frames)));
}

}  // namespace

SlotMachine::SlotMachine(const std::string& body, std::size_t symbols, CreateSymbol createSymbol)
    : _createSymbol(std::move(createSymbol)), _reel(symbols)
{
    _beam = addPicture(*this, "slotBeam.png", kWindowPlace);
    _beam->setOpacity(0);
    _leftWing = addPicture(*this, "slotWing_left.png", kLeftWingRoot, pivot::kRight);
    _rightWing = addPicture(*this, "slotWing_right.png", kRightWingRoot, pivot::kLeft);
    addLever();
    _cabinet = add(make<Node>());
    addReel();
    addPicture(*_cabinet, body, {});
    _lights = addPicture(*_cabinet, "slotBody_mask.png", {});
    _lights->setOpacity(0);
    schedule(&SlotMachine::turnReel);
}

void SlotMachine::addLever()
{
    Node* const joint = addAt(*this, make<Node>(), kLeverRoot);
    joint->setRotation(kLeverRest);
    _lever = addPicture(*joint, "slotStick.png", {}, pivot::kBottom);
    addButtonEffect(
        *addPicture(*_lever, "slotBall.png", LayoutUtility::placeOn(*_lever, pivot::kTop)));
}

// Lets the lever's ball glow.
void SlotMachine::addButtonEffect(Node& ball)
{
    Sprite* const glow = addPicture(ball, "slotBall.png", middleOf(ball));
    glow->setAdditive(true);
    glow->run(repeatForever(sequence(fadeIn(kBallGlowSeconds), fadeOut(kBallGlowSeconds))));
}

// --- The reel

void SlotMachine::addReel()
{
    Sprite* const window = addPicture(*_cabinet, "slotBase.png", kWindowPlace);
    Clip* const clip = window->add(make<Clip>());
    clip->setSize(window->size());
    Node* const middle = addAt(*clip, make<Node>(), middleOf(*window));
    for (ReelPlace& place : _places) {
        place.holder = middle->add(make<Node>());
    }
    drawReel();
}

void SlotMachine::turnReel()
{
    if (!_reel.isTurning()) return;
    _reel.step();
    drawReel();
    if (_reel.isTurning()) return;
    celebrate();
    _stopped();
}

void SlotMachine::drawReel()
{
    for (std::size_t i = 0; i < _places.size(); ++i) {
        ReelPlace& place = _places[i];
        place.holder->setPosition(0, _reel.height(i));
        if (place.symbol != _reel.symbol(i)) addRollTexture(place, _reel.symbol(i));
    }
}

void SlotMachine::addRollTexture(ReelPlace& place, std::size_t symbol)
{
    place.symbol = symbol;
    place.holder->removeAll();
    place.holder->add(_createSymbol(symbol));
}

// --- The show

void SlotMachine::viewRouletteRollAnimation(std::size_t stopIndex, Call<> stopped)
{
    playSound(sound::kSnapOpen);
    _cabinet->run(
        sequence(scaleTo(0.8f, 1.15f, 0.85f), scaleTo(0.1f, 0.95f, 1.05f), scaleTo(0.05f, 1)));
    _lever->run(sequence(rotateTo(0.4f, 20), rotateTo(0.4f, 50), wait(0.1f), rotateTo(0.1f, -5),
                         rotateTo(0.05f, 0)));
    swingWings();
    _stopped = std::move(stopped);
    _reel.start(stopIndex);
}

void SlotMachine::celebrate()
{
    playSound(sound::kJackpot);
    for (int star = 0; star < kStars; ++star) {
        addStarEffect();
    }
    _cabinet->stopActions();
    _cabinet->run(sequence(scaleTo(0.1f, 1.1f), scaleTo(0.2f, 1)));
    _lights->run(flash(0.1f, 0.4f, 0.3f));
    _beam->run(flash(0.1f, 0.4f, 0.3f));
    swingWings();
}

void SlotMachine::addStarEffect()
{
    Sprite* const star = addPicture(*this, "animationStar.png", kWindowPlace);
    star->setScale(randomBetween(0.25f, 0.75f));
    star->setRotation(randomBetween(0, 90));
    const Vec way{randomBetween(-100, 100), randomBetween(-50, 50)};
    star->run(
        sequence(together(jumpBy(kStarSeconds, way, randomBetween(50, 100)), fadeOut(kStarSeconds),
                          scaleBy(kStarSeconds, 2), rotateBy(kStarSeconds, 360)),
                 removeSelf()));
}

void SlotMachine::swingWings()
{
    const auto swing = [](float degrees) {
        return repeat(2, sequence(rotateTo(0.15f, degrees), rotateTo(0.25f, 0)));
    };
    _leftWing->run(swing(kWingSwing));
    _rightWing->run(swing(-kWingSwing));
}

void SlotMachine::viewRouletteStopAnimation()
{
    _sparkle = add(make<Node>());
    // A downloaded picture, which may be missing.
    if (Sprite* const sprite =
            _sparkle->add(Binary::createSprite("image/effect/effect6.png", true))) {
        sprite->setPart({0, 0, kSparkleSize, kSparkleSize});
        sprite->run(twinkle(*sprite));
    }
    _sparkle->run(
        repeatForever(sequence(call(this, [this] { viewRouletteStopAnimationRoop(); }), wait(1))));
}

void SlotMachine::viewRouletteStopAnimationRoop()
{
    _beam->run(flash(0.01f, 0.29f, 0.5f));
    swingWings();
}

void SlotMachine::removeSparkle()
{
    if (_sparkle) remove(std::exchange(_sparkle, nullptr));
}
