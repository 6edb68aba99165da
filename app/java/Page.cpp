// The native half of WebView.java: the rectangle in the game's window that shows a web page.

#include <SDL_surface.h>
#include <jni.h>

#include <condition_variable>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/ScrollBar.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/ScrollView.h"

using namespace engine;

namespace {

constexpr Color kPaper{255, 244, 224};
constexpr int kAboveAll = 1000;
constexpr int kTouchPriority = priority::kPopup - 1;  // before the dark layer behind the page
constexpr float kBlinkSeconds = 0.5f;
constexpr int kReplayedLoadFrames = 30;  // a run that goes the same way twice needs a fixed time

// Takes the newest page, in strips from top to bottom, from the painter's thread to the main
// thread.
class Handover
{
public:
    using Strips = std::vector<Pixels>;

    void expect(int page)
    {
        const std::lock_guard lock(_mutex);
        _page = page;
        _strips.clear();
        _isWhole = false;
    }
    // Without a strip the page is whole.
    void put(int page, Pixels strip)
    {
        const std::lock_guard lock(_mutex);
        if (page != _page) return;
        _isWhole = !strip;
        if (strip) _strips.push_back(std::move(strip));
        _arrived.notify_one();
    }
    void wait()
    {
        std::unique_lock lock(_mutex);
        _arrived.wait(lock, [this] { return _isWhole; });
    }
    // Nothing while the page is loading; no strips when it can't be had.
    std::optional<Strips> take()
    {
        const std::lock_guard lock(_mutex);
        return std::exchange(_isWhole, false) ? std::optional(std::move(_strips)) : std::nullopt;
    }

private:
    std::mutex _mutex;
    std::condition_variable _arrived;
    int _page = 0;
    Strips _strips;
    bool _isWhole = false;
};

// Never destroyed: a painter may still deliver while the program ends.
Handover& handover = *new Handover;

class Sheet : public ColorLayer
{
public:
    explicit Sheet(Size size)
        : ColorLayer(kPaper, 255, size),
          _note(addLabel(*this, "読み込み中…", purpleText(14), middleOf(*this)))
    {
        _note->run(repeatForever(sequence(fadeTo(kBlinkSeconds, 96), fadeIn(kBlinkSeconds))));
        schedule(&Sheet::awaitPicture);
    }

    std::string caption() const override { return _scroll ? "web page" : ""; }

    // A hidden page must not take the touches of the popup that it has made room for.
    void setVisible(bool visible) override
    {
        ColorLayer::setVisible(visible);
        if (_scroll) _scroll->setTakesTouches(visible);
    }

private:
    void awaitPicture()
    {
        if (gameClock().isReplayed()) {
            if (++_framesWaited < kReplayedLoadFrames) return;
            handover.wait();
        }
        const std::optional<Handover::Strips> strips = handover.take();
        if (!strips) return;
        unschedule(&Sheet::awaitPicture);
        remove(_note);
        if (strips->empty()) {
            addLabel(*this, "ページを表示できませんでした", purpleText(14), middleOf(*this));
        } else {
            show(*strips);
        }
    }

    void show(const Handover::Strips& strips)
    {
        const float texelsPerPoint = static_cast<float>(strips[0]->w) / size().width;
        int rows = 0;
        for (const Pixels& pixels : strips) {
            rows += pixels->h;
        }
        const Size whole{size().width, static_cast<float>(rows) / texelsPerPoint};
        _scroll = add(make<ScrollView>(size()));
        _scroll->setContentSize(whole);
        _scroll->setOffset(_scroll->minOffset());
        _scroll->setBounces(false);
        ScrollBar::addTo(*_scroll);
        _scroll->receiveTouches(kTouchPriority, false);
        _scroll->setTakesTouches(isVisible());
        _scroll->content()->run(showInTurn(strips, whole.height, texelsPerPoint));
    }

    // A strip each frame: the graphics card can't take a long page at once.
    Action showInTurn(const Handover::Strips& strips, float top, float texelsPerPoint)
    {
        std::vector<Action> turns;
        for (const Pixels& pixels : strips) {
            const auto texture =
                make<Texture>("", pixels, texelsPerPoint, [pixels] { return pixels; });
            turns.push_back(call(this, [this, texture, top] {
                const auto strip = make<Sprite>(texture);
                strip->setAnchor(pivot::kTopLeft);
                addAt(*_scroll->content(), strip, {0, top});
            }));
            turns.push_back(wait(1.0f / kStepsPerSecond));
            top -= texture->size().height;
        }
        return sequence(std::move(turns));
    }

    int _framesWaited = 0;
    Node* _note;
    ScrollView* _scroll = nullptr;
};

Weak<Sheet> sheet;

Pixels toPixels(JNIEnv& java, int width, int height, jintArray source)
{
    const Pixels pixels = makePixels(width, height);
    jint* const texels = java.GetIntArrayElements(source, nullptr);
    if (!pixels || !texels) return nullptr;
    SDL_ConvertPixels(width, height, SDL_PIXELFORMAT_ARGB8888, texels,
                      width * static_cast<int>(sizeof(jint)), pixels->format->format,
                      pixels->pixels, pixels->pitch);
    java.ReleaseIntArrayElements(source, texels, JNI_ABORT);
    return pixels;
}

}  // namespace

// The rectangle is in pixels of the frame, from its upper left corner.
extern "C" JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_WebView_open(
    JNIEnv*, jclass, jint page, jint left, jint top, jint width, jint height)
{
    const Vec lower =
        display().fromFrame({static_cast<float>(left), static_cast<float>(top + height)});
    const Vec upper =
        display().fromFrame({static_cast<float>(left + width), static_cast<float>(top)});
    handover.expect(page);
    sheet = addAt(*director().scene(), make<Sheet>(Size{upper.x - lower.x, upper.y - lower.y}),
                  lower, kAboveAll);
}

extern "C" JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_WebView_deliver(
    JNIEnv* java, jclass, jint page, jint width, jint height, jintArray pixels)
{
    handover.put(page, pixels ? toPixels(*java, width, height, pixels) : nullptr);
}

extern "C" JNIEXPORT void JNICALL
Java_jp_ne_tarnwick_googleplay_1velnor_WebView_setVisibility(JNIEnv*, jobject, jboolean visible)
{
    if (sheet) sheet->setVisible(visible);
}

extern "C" JNIEXPORT void JNICALL Java_jp_ne_tarnwick_googleplay_1velnor_WebView_destroy(JNIEnv*,
                                                                                         jobject)
{
    if (sheet) sheet->removeFromParent();
}
