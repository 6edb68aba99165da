#include "GameLibs/PopUps/WebViewWrapper.h"

#include <utility>

#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Director.h"
#include "engine/Display.h"

using namespace engine;

namespace {

const java::Class kPage("jp/ne/tarnwick/googleplay_velnor/WebView", "Failed to get method id of ");

constexpr std::uint8_t kDarkness = 200;
constexpr float kTouchMargin = 20;

constexpr float kFrameWithBar = 1952;  // pixels; the phone's own bar takes part of such a window
constexpr float kCrossMargin = 30;  // of its lower left corner, from the window's upper right one
constexpr float kCrossScale = 1.5f;

}  // namespace

Ref<WebViewWrapper> WebViewWrapper::create(const std::string& address, Call<> closed)
{
    const auto [width, height] = display().windowSize();
    const bool isLower = display().frameSize().height == kFrameWithBar;
    const float top = isLower ? 1.5f * kFooterHeight : kFooterHeight;
    const float bars = isLower ? 2 * kFooterHeight : kFooterHeight;
    return create(address, {0, top, width, height - bars - kHeaderHeight}, std::move(closed));
}

Ref<WebViewWrapper> WebViewWrapper::create(const std::string& address, Rect place, Call<> closed)
{
    const auto page = make<WebViewWrapper>(address, place);
    const auto [width, height] = page->size();
    const auto cross = make<Sprite>(Texture::load("campaignMultiplyCross.png"));
    cross->setAnchor(0, 0);
    cross->setPosition(width - kCrossMargin, height - kCrossMargin);
    cross->setScale(kCrossScale);
    page->createButton(cross, std::move(closed));
    return page;
}

WebViewWrapper::WebViewWrapper(std::string address, Rect place)
    : ColorLayer(kBlack, kDarkness), _address(std::move(address)), _place(place)
{
    receiveTouches(priority::kPopup, true);
}

void WebViewWrapper::onEnter()
{
    director().cancelTouches();
    _page = kPage.create();
    if (!_page) return;
    // The page's listener; no part of the game uses its reports.
    const auto self = reinterpret_cast<std::int64_t>(this);
    _page.call("setJavascriptIf", self);
    _page.call("setWebViewClient", self);

    // In the frame's pixels. The window lies in the frame's middle.
    const Size frame = display().frameSize();
    const Size visible = display().windowSize();
    const float scale = frame.width / visible.width;
    const float border = (frame.height - scale * visible.height) / 2;
    const auto pixels = [](float number) { return static_cast<std::int32_t>(number); };
    _page.call("setMargins", pixels(scale * _place.x), pixels(scale * _place.y + 1 + border),
               pixels(scale * _place.width), pixels(scale * _place.height));
    _page.call("setVisibility", true);
    _pageShown = true;
    _page.call("loadUrl", _address);
    schedule(&WebViewWrapper::makeRoom);
}

// Hides the page while a popup is open: the phone draws the page over everything, popups too.
void WebViewWrapper::makeRoom()
{
    const bool shown = !CommonPopUp::getInstance().isRunning();
    if (shown != std::exchange(_pageShown, shown)) _page.call("setVisibility", shown);
}

void WebViewWrapper::onExit()
{
    if (!_page) return;
    _page.call("setVisibility", false);
    _page.call("destroy");
    _page = {};
}

void WebViewWrapper::createButton(const Ref<Sprite>& picture, Call<> closed)
{
    _buttons.push_back({add(picture), std::move(closed)});
}

bool WebViewWrapper::touchBegan(const Touch& touch)
{
    for (const Button& button : _buttons) {
        if (!button.picture->holds(touch.position, kTouchMargin)) continue;
        const Call<> closed = button.closed;
        removeFromParent();
        closed();
        break;
    }
    return true;
}
