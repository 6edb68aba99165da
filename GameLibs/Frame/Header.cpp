#include "GameLibs/Frame/Header.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/LayoutUtility.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kTouchPriority = -10;

// Places on the bar, as parts of its size.
constexpr Vec kActionGauge{0.3f, 0.625f};
constexpr Vec kExpGauge{0.3f, 0.155f};
constexpr float kActionGaugeAside = 0.5f;  // points
constexpr int kCallsToFill = 50;

// The rest in points from its lower left corner.
constexpr Vec kActionPoints{73, 42};  // right end
constexpr Vec kSlash{78, 42};
constexpr Vec kActionPointMax{83, 42};  // left end
constexpr Vec kCountdown{132, 42};      // left end
constexpr Vec kLevel{56, 19.5f};        // left end
constexpr Vec kStones{306, 36.5f};      // right end
constexpr Vec kGold{306, 13.5f};        // right end

constexpr TextStyle kFigures = yellowText(11);
constexpr Color kTooMany{255, 51, 51};

// The popup beside the finger, with places as parts of its size.
constexpr float kPopupSide[] = {0.75f, 0.25f};  // for a finger on the left or right half
constexpr Vec kPopupTitle{0.5f, 0.7f};
constexpr Vec kPopupRest{0.2f, 0.35f};
constexpr Vec kPopupNumber{0.3f, 0.35f};
constexpr float kPopupFade = 0.3f;

Ref<Header>& instance()
{
    static Ref<Header> header;
    return header;
}

long secondsToNextPoint(const _UserBaseData& me)
{
    if (me.actionPoints >= me.actionPointMax) return 0;
    const std::time_t next = me.recoveredAt + define("ACTPT_REC_TIME");
    return std::max<long>(0, next - GameData::getInstance().getSystemTime());
}

}  // namespace

Header& Header::getInstance()
{
    if (!instance()) instance() = make<Header>();
    return *instance();
}

void Header::delInstance()
{
    if (!instance()) return;
    instance()->removeFromParent();
    instance() = nullptr;
}

// --- Making

Header::Header() : _bar(add(make<Sprite>(Texture::load("headerBg.png"))))
{
    _bar->setPosition(size().width / 2, size().height - _bar->size().height / 2);
    const auto addGauge = [this](Vec middle) {
        Gauge* const gauge = _bar->add(Gauge::create("headerGauge.png", 1, 1));
        gauge->setPosition(placeOn(*_bar, middle) - Vec{gauge->size().width / 2, 0});
        return gauge;
    };
    _actionGauge = addGauge(kActionGauge);
    _actionGauge->setPosition(_actionGauge->position() + Vec{kActionGaugeAside, 0});
    _expGauge = addGauge(kExpGauge);

    _actionPoints = addNumber(kActionPoints, 1);
    _bar->add(ExLabel::create("/", kFigures))->setPosition(kSlash);
    _actionPointMax = addNumber(kActionPointMax, 0);
    _level = addNumber(kLevel, 0);
    _stones = addNumber(kStones, 1);
    _gold = addNumber(kGold, 1);
    _countdown = _bar->add(ExLabel::create("", kFigures));
    _countdown->setAnchor(0, 0.5f);
    _countdown->setPosition(kCountdown);

    showFigures(figures());
    _actionGauge->setValue(_shown.actionPoints, _shown.actionPointMax);
    _expGauge->setValue(_shown.exp, _shown.expTarget);
    showCountdown(secondsToNextPoint(UserData::getInstance().me));
    receiveTouches(kTouchPriority, false);
}

ExLabelNumber* Header::addNumber(Vec place, float side)
{
    ExLabelNumber* const number = _bar->add(ExLabelNumber::create(0, kFigures));
    number->setAnchor(side, 0.5f);
    number->setPosition(place);
    return number;
}

// --- The figures shown

Header::Figures Header::figures() const
{
    const UserData& user = UserData::getInstance();
    const _UserBaseData& me = user.me;
    const auto choose = [](int other, int own) { return other == Figures::kOwn ? own : other; };
    return {
        .level = choose(instead.level, me.level),
        .exp = choose(instead.exp, me.exp),
        .expTarget = choose(instead.expTarget, user.master.experience.at(me.level)),
        .actionPoints = choose(instead.actionPoints, me.actionPoints),
        .actionPointMax = choose(instead.actionPointMax, me.actionPointMax),
        .stones = choose(instead.stones, me.paidStones + me.freeStones),
        .gold = choose(instead.gold, me.gold),
    };
}

void Header::proc()
{
    const Figures now = figures();
    if (now != _shown) showFigures(now);
    showCountdown(secondsToNextPoint(UserData::getInstance().me));

    // Figures that a screen counts up are already animated, so the gauges follow them at once.
    const int calls = instead == Figures{} ? kCallsToFill : 1;
    _actionGauge->follow(now.actionPoints, now.actionPointMax, calls);
    _expGauge->follow(now.exp, now.expTarget, calls);
}

void Header::showFigures(const Figures& now)
{
    _shown = now;
    _actionPoints->setNumber(now.actionPoints);
    const bool tooMany = now.actionPoints > now.actionPointMax;
    _actionPoints->setColor(tooMany ? kTooMany : kFigures.color);
    _actionPointMax->setNumber(now.actionPointMax);
    _level->setNumber(now.level);
    _stones->setNumber(now.stones);
    _gold->setNumber(now.gold);
}

void Header::showCountdown(long seconds)
{
    if (seconds == _secondsShown) return;
    _secondsShown = seconds;
    _countdown->setString(
        CPPMyStd::createTimeString(seconds, CPPMyStd::kMinutes | CPPMyStd::kSeconds));
}

// --- How much is missing to the next level

bool Header::touchBegan(const Touch& touch)
{
    if (!isShown() || touch.position.y <= size().height - kHeaderHeight) return false;
    createExpPopup(touch.position.x < size().width / 2 ? 0 : 1);
    return true;
}

void Header::createExpPopup(int half)
{
    if (_expPopup) _expPopup->removeFromParent();
    const auto popup = make<Sprite>(Texture::load("titleBg.png"));
    _expPopup = popup.get();
    popup->setTintsChildren(true);
    popup->setPosition(placeOn(*_bar, {kPopupSide[half], 0.5f}));
    popup->add(ExLabel::create(generalText("LevelUpInfo"), kFigures))
        ->setPosition(placeOn(*popup, kPopupTitle));
    popup->add(ExLabel::create(generalText("RestColon"), kFigures))
        ->setPosition(placeOn(*popup, kPopupRest));
    ExLabelNumber* const rest =
        popup->add(ExLabelNumber::create(_shown.expTarget - _shown.exp, kFigures));
    rest->setAnchor(0, 0.5f);
    rest->setPosition(placeOn(*popup, kPopupNumber));
    _bar->add(popup)->run(fadeIn(kPopupFade));
}

void Header::touchEnded(const Touch&)
{
    if (!_expPopup) return;
    _expPopup->stopActions();
    _expPopup->run(sequence(fadeTo(kPopupFade, 0), removeSelf()));
}

// A header hidden under a finger never gets the touch's end, so its popup is removed here.
void Header::onExit()
{
    if (_expPopup) _expPopup->removeFromParent();
}
