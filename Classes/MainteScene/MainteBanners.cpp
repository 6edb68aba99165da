#include "Classes/MainteScene/MainteBanners.h"

#include <cmath>

using namespace engine;

namespace {

// As parts of the window's height.
constexpr float kRow = 0.13f;
constexpr float kMarkers = 0.03f;
constexpr float kTouched = 0.2f;  // up to here

constexpr float kSideScale = 0.8f;
constexpr Color kSideColor{166, 166, 166};
constexpr float kMoveSeconds = 0.1f;
constexpr float kSecondsEach = 5;
constexpr float kTap = 15;  // points that a finger may move meanwhile

constexpr float kArrowMargin = 10;
constexpr std::uint8_t kArrowOpacity = 200;
constexpr float kArrowSwing = 10;
constexpr float kArrowSeconds = 0.4f;
constexpr float kMarkerSpacing = 1.2f;  // in markers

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
    mark();
    receiveTouches(priority::kScreen, true);
    bannerChangeSchedule();
}

Node* MainteBanners::initBannerArrow(bool left)
{
    Sprite* const arrow = add(make<Sprite>(Texture::load("statusBannerArrow.png")));
    const float margin = kArrowMargin + arrow->size().width / 2;
    const float swing = left ? -kArrowSwing : kArrowSwing;
    arrow->setPosition(left ? margin : size().width - margin, size().height * kRow);
    arrow->setRotation(left ? 180 : 0);
    arrow->setOpacity(kArrowOpacity);
    arrow->run(repeatForever(
        sequence(moveBy(kArrowSeconds, {swing, 0}), moveBy(kArrowSeconds, {-swing, 0}))));
    return arrow;
}

void MainteBanners::initBannerMarker()
{
    const auto last = static_cast<float>(_banners.size() - 1);
    for (std::size_t i = 0; i < _banners.size(); ++i) {
        Sprite* const marker = add(make<Sprite>(Texture::load("statusBannerOff.png")));
        const float fromMiddle = static_cast<float>(i) - last / 2;
        marker->setPosition(size().width / 2 + fromMiddle * kMarkerSpacing * marker->size().width,
                            size().height * kMarkers);
        _markers.push_back(marker);
    }
}

Vec MainteBanners::placeOf(std::size_t banner) const
{
    const float fromMiddle = static_cast<float>(banner) - static_cast<float>(_index);
    return {size().width / 2 + fromMiddle * _banners[banner]->size().width, size().height * kRow};
}

// --- Changing

void MainteBanners::bannerChange(std::size_t index)
{
    _index = index;
    for (std::size_t i = 0; i < _banners.size(); ++i) {
        _banners[i]->run(moveTo(kMoveSeconds, placeOf(i)));
    }
    mark();
}

// Highlights the marker of the current banner.
void MainteBanners::mark()
{
    for (std::size_t i = 0; i < _banners.size(); ++i) {
        const bool isCurrent = i == _index;
        _banners[i]->setScale(isCurrent ? 1 : kSideScale);
        _banners[i]->setColor(isCurrent ? kWhite : kSideColor);
        _markers[i]->setTexture(
            Texture::load(isCurrent ? "statusBannerOn.png" : "statusBannerOff.png"));
    }
    _leftArrow->setVisible(_index > 0);
    _rightArrow->setVisible(_index + 1 < _banners.size());
}

void MainteBanners::bannerChangeSchedule()
{
    if (_banners.size() > 1) schedule(&MainteBanners::showNext, kSecondsEach);
}

void MainteBanners::showNext()
{
    bannerChange((_index + 1) % _banners.size());
}

// --- Touches

bool MainteBanners::touchBegan(const Touch& touch)
{
    if (touch.position.y <= size().height * kTouched) unschedule(&MainteBanners::showNext);
    return true;
}

// Beyond either end nothing moves, and the row rests until the next touch.
void MainteBanners::touchEnded(const Touch& touch)
{
    if (touch.start.y > size().height * kTouched) return;
    const float way = touch.position.x - touch.start.x;
    if (std::abs(way) <= kTap) {
        bannerChangeSchedule();
        _tapped(_index);
        return;
    }
    if (way < 0 ? _index + 1 == _banners.size() : _index == 0) return;
    bannerChange(way < 0 ? _index + 1 : _index - 1);
    bannerChangeSchedule();
}
