#include "Classes/MainteScene/MainteBanners.h"

#include <cmath>

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// As parts of the window's height.
constexpr float kBannerYPart = 0.13f;
constexpr float kMarkerYPart = 0.03f;
constexpr float kTouchTopPart = 0.2f;  // the row takes the touches below this

constexpr float kSideScale = 0.8f;
constexpr Color kSideColor{166, 166, 166};
constexpr float kMoveSeconds = 0.1f;
constexpr float kSecondsPerBanner = 5;
constexpr float kTapSlip = 15;  // points that a finger may move in a tap

constexpr float kArrowMargin = 10;
constexpr std::uint8_t kArrowOpacity = 200;
constexpr float kArrowSwing = 10;
constexpr float kArrowSeconds = 0.4f;

}  // namespace

MainteBanners::MainteBanners(const std::vector<Ref<Sprite>>& pictures, Call<std::size_t> tapped)
    : _tapped(std::move(tapped))
{
    for (const Ref<Sprite>& picture : pictures) {
        _banners.push_back(add(picture));
        picture->setPosition(placeOf(_banners.size() - 1));
    }
    _leftArrow = initBannerArrow(true);
    _rightArrow = initBannerArrow(false);
    initBannerMarker();
    highlightCurrent();
    receiveTouches(priority::kScreen, true);
    bannerChangeSchedule();
}

Node* MainteBanners::initBannerArrow(bool left)
{
    Sprite* const arrow = add(createPicture("statusBannerArrow.png"));
    const float margin = kArrowMargin + arrow->size().width / 2;
    const float swing = left ? -kArrowSwing : kArrowSwing;
    arrow->setPosition(left ? margin : size().width - margin, size().height * kBannerYPart);
    arrow->setRotation(left ? 180 : 0);
    arrow->setOpacity(kArrowOpacity);
    arrow->run(swingForever(kArrowSeconds, {swing, 0}));
    return arrow;
}

void MainteBanners::initBannerMarker()
{
    _markers = addAt(*this, make<PageDots>(_banners.size(), PageDots::Align::Centred),
                     {size().width / 2, size().height * kMarkerYPart});
}

Vec MainteBanners::placeOf(std::size_t banner) const
{
    const float fromMiddle = static_cast<float>(banner) - static_cast<float>(_index);
    return {size().width / 2 + fromMiddle * _banners[banner]->size().width,
            size().height * kBannerYPart};
}

// --- Changing

void MainteBanners::bannerChange(std::size_t index)
{
    _index = index;
    for (std::size_t i = 0; i < _banners.size(); ++i) {
        _banners[i]->run(moveTo(kMoveSeconds, placeOf(i)));
    }
    highlightCurrent();
}

void MainteBanners::highlightCurrent()
{
    for (std::size_t i = 0; i < _banners.size(); ++i) {
        const bool isCurrent = i == _index;
        _banners[i]->setScale(isCurrent ? 1 : kSideScale);
        _banners[i]->setColor(isCurrent ? kWhite : kSideColor);
    }
    _markers->show(_index);
    _leftArrow->setVisible(_index > 0);
    _rightArrow->setVisible(_index + 1 < _banners.size());
}

void MainteBanners::bannerChangeSchedule()
{
    if (_banners.size() > 1) schedule(&MainteBanners::showNext, kSecondsPerBanner);
}

void MainteBanners::showNext()
{
    bannerChange((_index + 1) % _banners.size());
}

// --- Touches

bool MainteBanners::touchBegan(const Touch& touch)
{
    if (touch.position.y <= size().height * kTouchTopPart) unschedule(&MainteBanners::showNext);
    return true;
}

// Beyond either end nothing moves, and the row rests until the next touch.
void MainteBanners::touchEnded(const Touch& touch)
{
    if (touch.start.y > size().height * kTouchTopPart) return;
    const float distance = touch.position.x - touch.start.x;
    if (std::abs(distance) <= kTapSlip) {
        bannerChangeSchedule();
        _tapped(_index);
        return;
    }
    if (distance < 0 ? _index + 1 == _banners.size() : _index == 0) return;
    bannerChange(distance < 0 ? _index + 1 : _index - 1);
    bannerChangeSchedule();
}
