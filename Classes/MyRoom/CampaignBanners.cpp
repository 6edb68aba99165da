#include "Classes/MyRoom/CampaignBanners.h"

#include <cmath>
#include <utility>

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Binary.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr float kMiddleScale = 0.85f;
constexpr float kSideScale = 0.5f;
constexpr Color kSideColor{155, 155, 155};
constexpr Color kPressedColor{200, 200, 200};

constexpr int kFramesPerTurn = 100;
constexpr float kTurnSeconds = 0.5f;
constexpr float kFlickSeconds = 0.25f;
constexpr float kFlickSpeed = 15;  // points a frame; a slower touch is a tap

constexpr float kArrowMargin = 28;  // from the window's edge
constexpr float kArrowSwing = 20;
constexpr float kArrowSeconds = 0.5f;

}  // namespace

CampaignBanners::CampaignBanners(const std::vector<CampaignData>& campaigns, Call<int> open)
    : _open(std::move(open))
{
    for (const CampaignData& campaign : campaigns) {
        if (campaign.bannerFile.empty()) continue;
        if (const auto picture = Binary::readBinaryGraphicToTexture(campaign.bannerFile, true))
            _banners.push_back({campaign.id, picture});
    }
    if (_banners.empty()) return;
    _shown[1] = addBanner(0, 0);
    _bannerSize = _shown[1]->size();
    _shown[1]->setPosition(positionOf(0));
    if (_banners.size() < 2) return;

    _shown[0] = addBanner(-1, -1);
    _shown[2] = addBanner(1, 1);
    addArrow(-1);
    addArrow(1);
    schedule(&CampaignBanners::updateBanner);
}

float CampaignBanners::top() const
{
    return kFooterHeight + _bannerSize.height;
}

Vec CampaignBanners::positionOf(int place) const
{
    return {display().windowSize().width / 2 * static_cast<float>(place + 1),
            kFooterHeight + _bannerSize.height / 2};
}

Sprite* CampaignBanners::addBanner(int index, int place)
{
    const int count = static_cast<int>(_banners.size());
    const auto wrapped = static_cast<std::size_t>((index % count + count) % count);
    Sprite* const banner = add(make<Sprite>(_banners[wrapped].picture), place == 0 ? 1 : 0);
    banner->setPosition(positionOf(place));
    banner->setScale(place == 0 ? kMiddleScale : kSideScale);
    if (place != 0) banner->setColor(kSideColor);
    return banner;
}

void CampaignBanners::addArrow(int side)
{
    const auto arrow = createPicture("bannerArrow.png");
    const auto outwards = static_cast<float>(side);
    const float edge = side < 0 ? kArrowMargin : display().windowSize().width - kArrowMargin;
    arrow->setPosition(edge, positionOf(0).y);
    arrow->setScale(outwards, 1);
    arrow->run(swingForever(kArrowSeconds, {outwards * kArrowSwing, 0}));
    add(arrow, 2);
}

// --- Turning

void CampaignBanners::updateBanner()
{
    if (_heldFrames > 0) ++_heldFrames;
    _idleFrames = (_idleFrames + 1) % kFramesPerTurn;
    if (_idleFrames == 0) changeViewBanner(1, kTurnSeconds);
}

// Direction 1 moves each banner one place to the left, -1 to the right.
void CampaignBanners::changeViewBanner(int direction, float seconds)
{
    if (_banners.size() < 2 || _turning) return;
    _turning = true;
    letGo();
    const auto count = static_cast<int>(_banners.size());
    _middle = (_middle + direction + count) % count;

    Sprite* const leaving = _shown[static_cast<std::size_t>(1 - direction)];
    Sprite* const shrinking = _shown[1];
    Sprite* const growing = _shown[static_cast<std::size_t>(1 + direction)];
    Sprite* const coming = addBanner(_middle + direction, 2 * direction);
    _shown[static_cast<std::size_t>(1 - direction)] = shrinking;
    _shown[1] = growing;
    _shown[static_cast<std::size_t>(1 + direction)] = coming;

    leaving->run(sequence(moveTo(seconds, positionOf(-2 * direction)), removeSelf()));
    shrinking->run(together(moveTo(seconds, positionOf(-direction)), scaleTo(seconds, kSideScale),
                            tintTo(seconds, kSideColor)));
    growing->run(sequence(together(moveTo(seconds, positionOf(0)), scaleTo(seconds, kMiddleScale),
                                   tintTo(seconds, kWhite)),
                          call(this, [this] { _turning = false; })));
    coming->run(moveTo(seconds, positionOf(direction)));
    // Halfway the two banners are equally large, so swapping their z order isn't visible.
    run(sequence(wait(seconds / 2), call(this, [shrinking, growing] {
                     shrinking->setZ(0);
                     growing->setZ(1);
                 })));
}

// --- Touches

bool CampaignBanners::touchBegan(const Touch& touch)
{
    const bool isInside =
        std::abs(fromWindow(touch.position).y - positionOf(0).y) <= _bannerSize.height / 2;
    if (_banners.empty() || _turning || _heldFrames > 0 || !isInside) return false;
    _heldFrames = 1;
    _idleFrames = 0;
    _shown[1]->setColor(kPressedColor);
    return true;
}

void CampaignBanners::touchEnded(const Touch& touch)
{
    if (_heldFrames == 0) return;  // the banners have turned under the finger
    const float distance = touch.position.x - touch.start.x;
    const float speed = std::abs(distance) / static_cast<float>(_heldFrames);
    log("速度:%f", speed);
    letGo();
    if (speed <= kFlickSpeed) return _open(_banners[static_cast<std::size_t>(_middle)].campaign);
    _idleFrames = 0;
    changeViewBanner(distance < 0 ? 1 : -1, kFlickSeconds);
}

void CampaignBanners::letGo()
{
    if (_heldFrames > 0) _shown[1]->setColor(kWhite);
    _heldFrames = 0;
}
