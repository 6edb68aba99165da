#include "GameLibs/Frame/Header.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kTouchPriority = -10;

// The gauges' middles, as parts of the bar's size.
constexpr Vec kActionGaugePart{0.3f, 0.625f};
constexpr Vec kExpGaugePart{0.3f, 0.155f};
constexpr float kGaugeShift = 0.5f;  // points to the right
constexpr int kFramesToFill = 50;

// In points from the bar's lower left corner.
constexpr Vec kActionPointsRight{73, 42};
constexpr Vec kSlashPlace{78, 42};
constexpr Vec kActionPointMaxLeft{83, 42};
constexpr Vec kCountdownLeft{132, 42};
constexpr Vec kLevelLeft{56, 19.5f};
constexpr Vec kStonesRight{306, 36.5f};
constexpr Vec kGoldRight{306, 13.5f};

constexpr TextStyle kFigureStyle = yellowText(11);
constexpr Color kOverMaximumColor = scarletText(11).color;

// The experience popup stands on the half of the bar that the finger doesn't cover.
constexpr Vec kPopupLeftPart{0.25f, 0.5f};
constexpr Vec kPopupRightPart{0.75f, 0.5f};
constexpr float kPopupFadeSeconds = 0.3f;

// As parts of the popup's size.
constexpr Vec kPopupTitlePart{0.5f, 0.7f};
constexpr Vec kPopupRestPart{0.2f, 0.35f};
constexpr Vec kPopupNumberPart{0.3f, 0.35f};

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

// --- Building

Header::Header()
{
    createView();
    showFigures(figures());
    _actionGauge->setValue(_shown.actionPoints, _shown.actionPointMax);
    _expGauge->setValue(_shown.exp, _shown.expTarget);
    showCountdown(secondsToNextPoint(UserData::getInstance().me));
    receiveTouches(kTouchPriority, false);
}

void Header::createView()
{
    _bar = addPicture(*this, "headerBg.png", placeOn(*this, pivot::kTop), pivot::kTop);
    _actionGauge = initHeaderGauge(kActionGaugePart);
    _expGauge = initHeaderGauge(kExpGaugePart);
    _actionPoints = addNumber(*_bar, 0, kFigureStyle, kActionPointsRight, pivot::kRight);
    addLabel(*_bar, "/", kFigureStyle, kSlashPlace);
    _actionPointMax = addNumber(*_bar, 0, kFigureStyle, kActionPointMaxLeft, pivot::kLeft);
    _level = addNumber(*_bar, 0, kFigureStyle, kLevelLeft, pivot::kLeft);
    _stones = addNumber(*_bar, 0, kFigureStyle, kStonesRight, pivot::kRight);
    _gold = addNumber(*_bar, 0, kFigureStyle, kGoldRight, pivot::kRight);
    _countdown = addLabel(*_bar, "", kFigureStyle, kCountdownLeft, pivot::kLeft);
}

Gauge* Header::initHeaderGauge(Vec part)
{
    const auto gauge = Gauge::create("headerGauge.png", 1, 1);
    return addAt(*_bar, gauge,
                 placeOn(*_bar, part) + Vec{kGaugeShift - gauge->size().width / 2, 0});
}

// --- The figures shown

void Header::setViewExp(int exp, int target)
{
    _overrides.exp = exp;
    _overrides.expTarget = target;
}

void Header::setViewActpt(int points, int max)
{
    _overrides.actionPoints = points;
    _overrides.actionPointMax = max;
}

Header::Figures Header::figures() const
{
    const UserData& user = UserData::getInstance();
    const _UserBaseData& me = user.me;
    return {
        .level = _overrides.level.value_or(me.level),
        .exp = _overrides.exp.value_or(me.exp),
        .expTarget = _overrides.expTarget.value_or(user.master.experience.at(me.level)),
        .actionPoints = _overrides.actionPoints.value_or(me.actionPoints),
        .actionPointMax = _overrides.actionPointMax.value_or(me.actionPointMax),
        .stones = me.paidStones + me.freeStones,
        .gold = _overrides.gold.value_or(me.gold),
    };
}

void Header::proc()
{
    const Figures now = figures();
    if (now != _shown) showFigures(now);
    showCountdown(secondsToNextPoint(UserData::getInstance().me));

    // Figures that a screen counts up are already animated, so the gauges follow them at once.
    const int frames = _overrides == Overrides{} ? kFramesToFill : 1;
    _actionGauge->follow(now.actionPoints, now.actionPointMax, frames);
    _expGauge->follow(now.exp, now.expTarget, frames);
}

void Header::showFigures(const Figures& now)
{
    _shown = now;
    _actionPoints->setNumber(now.actionPoints);
    const bool isOverMaximum = now.actionPoints > now.actionPointMax;
    _actionPoints->setColor(isOverMaximum ? kOverMaximumColor : kFigureStyle.color);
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

// --- The experience that the next level needs

bool Header::touchBegan(const Touch& touch)
{
    if (!isShown() || touch.position.y <= size().height - kHeaderHeight) return false;
    createExpPopup(touch.position.x < size().width / 2);
    return true;
}

void Header::createExpPopup(bool isLeftTouched)
{
    if (_expPopup) _expPopup->removeFromParent();
    Sprite* const popup = addPicture(
        *_bar, "titleBg.png", placeOn(*_bar, isLeftTouched ? kPopupRightPart : kPopupLeftPart));
    popup->setTintsChildren(true);
    addLabel(*popup, generalText("LevelUpInfo"), kFigureStyle, placeOn(*popup, kPopupTitlePart));
    addLabel(*popup, generalText("RestColon"), kFigureStyle, placeOn(*popup, kPopupRestPart));
    addLabel(*popup, CPPMyStd::createNumberWithComma(_shown.expTarget - _shown.exp), kFigureStyle,
             placeOn(*popup, kPopupNumberPart), pivot::kLeft);
    popup->run(fadeIn(kPopupFadeSeconds));
    _expPopup = popup;
}

void Header::touchEnded(const Touch&)
{
    if (!_expPopup) return;
    _expPopup->stopActions();
    _expPopup->run(sequence(fadeTo(kPopupFadeSeconds, 0), removeSelf()));
}

// A header hidden under a finger never gets the touch's end, so its popup is removed here.
void Header::onExit()
{
    if (_expPopup) _expPopup->removeFromParent();
}
