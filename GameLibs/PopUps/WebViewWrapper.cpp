#include "GameLibs/PopUps/WebViewWrapper.h"

#include <utility>

#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Log.h"

using namespace engine;

namespace {

const java::Class kWebViewClass("jp/ne/tarnwick/googleplay_velnor/WebView",
                                "Failed to get method id of ");

constexpr std::uint8_t kDarkness = 200;
constexpr float kTouchMargin = 20;  // around a button

constexpr float kSystemBarFrameHeight = 1952;  // pixels; the phone's own bar covers part of it
constexpr float kCrossMargin = 30;             // of its lower left corner from the window's edges
constexpr float kCrossScale = 1.5f;

}  // namespace

Ref<WebViewWrapper> WebViewWrapper::create(const std::string& address, Call<> closed)
{
    const auto [width, height] = display().windowSize();
    const bool hasSystemBar = display().frameSize().height == kSystemBarFrameHeight;
    const float top = hasSystemBar ? 1.5f * kFooterHeight : kFooterHeight;
    const float bars = hasSystemBar ? 2 * kFooterHeight : kFooterHeight;
    return create(address, {0, top, width, height - bars - kHeaderHeight}, std::move(closed));
}

Ref<WebViewWrapper> WebViewWrapper::create(const std::string& address, Rect place, Call<> closed)
{
    const auto page = make<WebViewWrapper>(address, place);
    page->createCloseButton(std::move(closed));
    return page;
}

WebViewWrapper::WebViewWrapper(std::string address, Rect place)
    : ColorLayer(kBlack, kDarkness), _address(std::move(address)), _place(place)
{
    log("WebViewWrapInit");
    receiveTouches(priority::kPopup, true);
}

void WebViewWrapper::onEnter()
{
    director().cancelTouches();
    _page = kWebViewClass.create();
    if (!_page) return;
    // The page's listener; no part of the game uses its reports.
    const auto self = reinterpret_cast<std::int64_t>(this);
    _page.call("setJavascriptIf", self);
    _page.call("setWebViewClient", self);
    setRect();
    _page.call("setVisibility", true);
    _pageShown = true;
    _page.call("loadUrl", _address);
    schedule(&WebViewWrapper::hideBehindPopup);
}

// Places the page in the frame's pixels. The window lies in the frame's middle.
void WebViewWrapper::setRect()
{
    const Size frame = display().frameSize();
    const Size visible = display().windowSize();
    const float scale = display().pixelsPerPoint();
    const float left = (frame.width - scale * visible.width) / 2;
    const float top = (frame.height - scale * visible.height) / 2;
    const auto pixels = [](float number) { return static_cast<std::int32_t>(number); };
    _page.call("setMargins", pixels(scale * _place.x + left), pixels(scale * _place.y + 1 + top),
               pixels(scale * _place.width), pixels(scale * _place.height));
}

// Hides the page while a popup is open: the phone draws the page over everything, popups too.
void WebViewWrapper::hideBehindPopup()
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

// --- Buttons

void WebViewWrapper::createCloseButton(Call<> closed)
{
    const auto cross = createPicture("campaignMultiplyCross.png");
    cross->setAnchor(pivot::kBottomLeft);
    cross->setPosition(size().width - kCrossMargin, size().height - kCrossMargin);
    cross->setScale(kCrossScale);
    createButton(cross, std::move(closed));
}

// `closed` is a copy: removing the page may destroy its buttons.
void WebViewWrapper::pushCloseButton(Call<> closed)
{
    removeFromParent();
    closed();
}

void WebViewWrapper::createButton(const Ref<Sprite>& picture, Call<> closed)
{
    _buttons.push_back({add(picture), std::move(closed)});
}

bool WebViewWrapper::touchBegan(const Touch& touch)
{
    // A finger on a button means that button, although its neighbour's margin reaches over it.
    for (const float margin : {0.0f, kTouchMargin}) {
        for (const Button& button : _buttons) {
            if (!button.picture->holds(touch.position, margin)) continue;
            pushCloseButton(button.closed);
            return true;
        }
    }
    return true;
}
