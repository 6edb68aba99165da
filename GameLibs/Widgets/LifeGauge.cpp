#include "GameLibs/Widgets/LifeGauge.h"

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kStageTop = kTallStageHeight / 2;
constexpr float kEnemyLeft = 13;
constexpr float kFrontRight = -13;
constexpr Vec kBackRight{-30, -9};
constexpr float kMargin = 3.5f;  // of a bar in its trough
constexpr float kCounterScale = 1.1f;
constexpr int kFrontZ = -10;
constexpr int kBackZ = -20;

constexpr int kFramesToFill = 20;
constexpr int kFireStep = 20;  // opacity a frame
constexpr Vec kSwitchSwing{10, 10};
constexpr float kSwitchSeconds = 0.3f;  // each half

constexpr char kTroughPicture[] = "lifeGaugeBg2.png";
constexpr const char* kLifePictures[] = {"lifeGaugePlayer.png", "lifeGaugePlayerSub.png",
                                         "lifeGaugeEnemy.png"};

}  // namespace

LifeGauge::LifeGauge(const Lives& lives, Owner fighting, bool technical)
{
    const char* const picture = technical ? "technicalCount.png" : "lifeGaugeSkull.png";
    Sprite* const middle = addPicture(*this, picture, {0, kStageTop}, pivot::kTop);
    if (technical) {
        middle->setScale(kCounterScale);
        _technicalCount = addNumber(*middle, 0, yellowText(14), middleOf(*middle));
    }
    _barY = kStageTop - middle->size().height / 2 - 1;

    for (const Owner owner : {Party, SecondParty, Enemy}) {
        if (owner == Enemy || lives[owner].max > 0) addBar(owner, lives[owner]);
        if (!_bars[owner].trough) continue;
        const bool front = owner == fighting || owner == Enemy;
        _bars[owner].trough->setPosition(placeOf(owner, front));
        _bars[owner].trough->setZ(front ? kFrontZ : kBackZ);
    }
}

// Every bar is anchored at the skull, and shrinks towards it.
void LifeGauge::addBar(Owner owner, const Life& life)
{
    Bar& bar = _bars[owner];
    const float side = owner == Enemy ? 0 : 1;
    bar.trough = addPicture(*this, kTroughPicture, {}, {side, 0.5f});
    const Size size = bar.trough->size();
    const auto addGauge = [&](const char* picture) {
        Gauge* const gauge = bar.trough->add(Gauge::create(picture, life.now, life.max));
        gauge->setAnchor(side, 0.5f);
        gauge->setPosition(owner == Enemy ? kMargin : size.width - kMargin, size.height / 2);
        return gauge;
    };
    bar.life = addGauge(kLifePictures[owner]);
    bar.poison = addGauge("lifeGaugeEnemyPoison.png");
    bar.fire = addGauge("lifeGaugeEnemyFire.png");
    bar.poison->setOpacity(0);
    bar.fire->setOpacity(0);
    if (!isSwitchedOn("DEBUG_VIEW_LIFE_GAUGE_NUM")) return;
    bar.number = addNumber(*bar.trough, life.now, whiteText(11), middleOf(*bar.trough));
}

void LifeGauge::viewLifeGauge(const Lives& lives, int technicalCount)
{
    _fireShine = static_cast<std::uint8_t>(_fireShine + kFireStep);
    for (const Owner owner : {Party, SecondParty, Enemy}) {
        Bar& bar = _bars[owner];
        if (!bar.trough) continue;
        const auto [now, max] = lives[owner];
        bar.life->follow(now, max, kFramesToFill);
        bar.poison->setValue(bar.life->value(), max);
        bar.fire->setValue(bar.life->value(), max);
        const bool hidden = _blind && owner == Enemy;
        bar.life->setOpacity(hidden ? 0 : 255);
        bar.poison->setOpacity(bar.poisoned && !hidden ? bar.poisonShine : 0);
        bar.fire->setOpacity(bar.burning && !hidden ? _fireShine : 0);
        if (bar.number) bar.number->setNumber(now);
    }
    if (_technicalCount) _technicalCount->setNumber(technicalCount);
}

void LifeGauge::poisonGaugeShine(int amount, Owner owner)
{
    std::uint8_t& shine = _bars[owner].poisonShine;
    shine = static_cast<std::uint8_t>(shine + amount);
}

void LifeGauge::setFireFlag(bool on, Owner attacker)
{
    if (attacker == Enemy) {
        _bars[Party].burning = _bars[SecondParty].burning = on;
    } else {
        _bars[Enemy].burning = on;
    }
}

// --- Two parties

Vec LifeGauge::placeOf(Owner owner, bool front) const
{
    if (owner == Enemy) return {kEnemyLeft, _barY};
    return front ? Vec{kFrontRight, _barY} : Vec{0, _barY} + kBackRight;
}

void LifeGauge::switchPlayerLifeGauge(Owner fighting)
{
    for (const Owner owner : {Party, SecondParty}) {
        Sprite* const trough = _bars[owner].trough;
        if (!trough) continue;
        const bool front = owner == fighting;
        // Each bar swings out on its own side, so that the two pass each other.
        const Vec aside = placeOf(owner, !front) + kSwitchSwing * (front ? 1.0f : -1.0f);
        trough->stopActions();
        trough->run(
            sequence(moveTo(kSwitchSeconds, aside),
                     call(trough, [trough, front] { trough->setZ(front ? kFrontZ : kBackZ); }),
                     moveTo(kSwitchSeconds, placeOf(owner, front))));
    }
}

bool LifeGauge::checkSwitchPlayerLifeGaugeEnd() const
{
    const auto rests = [this](Owner owner) {
        return !_bars[owner].trough || !_bars[owner].trough->hasActions();
    };
    return rests(Party) && rests(SecondParty);
}
