#include "Classes/MyRoom/CampaignBanners.h"

#include <cmath>
#include <utility>

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Binary.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr float kMiddleScale = 0.85f;
constexpr float kSideScale = 0.5f;
constexpr Color kShade{155, 155, 155};
constexpr Color kPressed{200, 200, 200};

constexpr int kStepsPerTurn = 100;
constexpr float kTurnSeconds = 0.5f;
constexpr float kFlickSeconds = 0.25f;
constexpr float kFlickSpeed = 15;  // points a step; whatever is slower is a tap

constexpr float kArrowMargin = 28;  // from the window's edge
constexpr float kArrowWay = 20;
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
    _size = _shown[1]->size();
    _shown[1]->setPosition(spot(0));
    if (_banners.size() < 2) return;

    _shown[0] = addBanner(-1, -1);
    _shown[2] = addBanner(1, 1);
    addArrow(-1);
    addArrow(1);
    schedule(&CampaignBanners::updateBanner);
}

float CampaignBanners::top() const
{
    return kFooterHeight + _size.height;
}

Vec CampaignBanners::spot(int place) const
{
    return {display().windowSize().width / 2 * static_cast<float>(place + 1),
            kFooterHeight + _size.height / 2};
}

Sprite* CampaignBanners::addBanner(int index, int place)
{
    const int count = static_cast<int>(_banners.size());
    const auto wrapped = static_cast<std::size_t>((index % count + count) % count);
    Sprite* const banner = add(make<Sprite>(_banners[wrapped].picture), place == 0 ? 1 : 0);
    banner->setPosition(spot(place));
    banner->setScale(place == 0 ? kMiddleScale : kSideScale);
    if (place != 0) banner->setColor(kShade);
    return banner;
}

void CampaignBanners::addArrow(int side)
{
    const auto arrow = Sprite::create("bannerArrow.png");
    if (!arrow) return;
    const auto outwards = static_cast<float>(side);
    const float edge = side < 0 ? kArrowMargin : display().windowSize().width - kArrowMargin;
    arrow->setPosition(edge, spot(0).y);
    arrow->setScale(-outwards, 1);
    arrow->run(repeatForever(sequence(moveBy(kArrowSeconds, {outwards * kArrowWay, 0}),
                                      moveBy(kArrowSeconds, {-outwards * kArrowWay, 0}))));
    add(arrow, 2);
}

// --- Turning

void CampaignBanners::updateBanner()
{
    if (_held > 0) ++_held;
    _untouched = (_untouched + 1) % kStepsPerTurn;
    if (_untouched == 0) changeViewBanner(1, kTurnSeconds);
}

// With 1 each banner goes one place to the left, with -1 to the right.
void CampaignBanners::changeViewBanner(int way, float seconds)
{
    if (_banners.size() < 2 || _turning) return;
    _turning = true;
    letGo();
    const auto count = static_cast<int>(_banners.size());
    _middle = (_middle + way + count) % count;

    Sprite* const leaving = _shown[static_cast<std::size_t>(1 - way)];
    Sprite* const shrinking = _shown[1];
    Sprite* const growing = _shown[static_cast<std::size_t>(1 + way)];
    Sprite* const coming = addBanner(_middle + way, 2 * way);
    _shown[static_cast<std::size_t>(1 - way)] = shrinking;
    _shown[1] = growing;
    _shown[static_cast<std::size_t>(1 + way)] = coming;

    leaving->run(sequence(moveTo(seconds, spot(-2 * way)), removeSelf()));
    shrinking->run(together(moveTo(seconds, spot(-way)), scaleTo(seconds, kSideScale),
                            tintTo(seconds, kShade)));
    growing->run(sequence(
        together(moveTo(seconds, spot(0)), scaleTo(seconds, kMiddleScale), tintTo(seconds, kWhite)),
        call(this, [this] { _turning = false; })));
    coming->run(moveTo(seconds, spot(way)));
    // Half-way the two banners are equally large, so swapping their z order isn't visible.
    run(sequence(wait(seconds / 2), call(this, [shrinking, growing] {
                     shrinking->setZ(0);
                     growing->setZ(1);
                 })));
}

// --- Touches

bool CampaignBanners::touchBegan(const Touch& touch)
{
    const bool isInside = std::abs(fromWindow(touch.position).y - spot(0).y) <= _size.height / 2;
    if (_banners.empty() || _turning || _held > 0 || !isInside) return false;
    _held = 1;
    _untouched = 0;
    _shown[1]->setColor(kPressed);
    return true;
}

void CampaignBanners::touchEnded(const Touch& touch)
{
    if (_held == 0) return;  // the banners have turned under the finger
    const float way = touch.position.x - touch.start.x;
    const float speed = std::abs(way) / static_cast<float>(_held);
    letGo();
    if (speed <= kFlickSpeed) return _open(_banners[static_cast<std::size_t>(_middle)].campaign);
    _untouched = 0;
    changeViewBanner(way < 0 ? 1 : -1, kFlickSeconds);
}

void CampaignBanners::letGo()
{
    if (_held > 0) _shown[1]->setColor(kWhite);
    _held = 0;
}
