#include "engine/Window.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>

#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Log.h"
#include "engine/TextBox.h"

namespace engine {

namespace {

// In place of a touch screen's finger, which the system numbers from 0 on.
constexpr std::int64_t kMouse = -1;
constexpr std::int64_t kLifted = -2;

// Room for a title bar, in pixels: its height is known only once the window is there.
constexpr int kTitleBar = 40;

// On a phone SDL would otherwise report a finger as a mouse too and a mouse as a finger too, turn
// the picture with the phone, let the back key close the game, and keep the screen on for ever.
void setPhoneHints()
{
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
}

// Off the screen a graphics driver of its own still draws much faster than the processor does.
bool startVideo(bool onScreen)
{
    setPhoneHints();
    // A text that is being composed arrives whole, not in pieces of 31 bytes.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (!onScreen) {
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");  // a headless run is silent
        return SDL_VideoInit("offscreen") == 0 || SDL_VideoInit("dummy") == 0;
    }
    if (SDL_VideoInit(nullptr) != 0) return false;
    // Without a display SDL falls back to its invisible offscreen driver.
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen") return true;
    SDL_VideoQuit();
    SDL_SetError("there is no display");
    return false;
}

// The size for a window in the middle of the screen: the wanted one, or one of its shape where that
// is too large. Depending on SDL's version the window is centred with or without its title bar, so
// there must be room for one above and below.
SDL_Point fitScreen(SDL_Point wanted)
{
    SDL_Rect screen;
    if (SDL_GetDisplayUsableBounds(0, &screen) != 0) return wanted;
    screen.h -= 2 * kTitleBar;
    return {std::min({wanted.x, screen.w, screen.h * wanted.x / wanted.y}),
            std::min({wanted.y, screen.h, screen.w * wanted.y / wanted.x})};
}

// Ends the typing first, as the back key closes a phone's keyboard before it reaches the game.
void pressBack()
{
    if (editedBox()) return stopTyping();
    director().pressBack();
}

void paste()
{
    char* const copied = SDL_GetClipboardText();
    typeText(copied);
    SDL_free(copied);
}

}  // namespace

std::unique_ptr<Window> Window::open(const std::string& title, Size pixels, bool onScreen,
                                     bool shrinks)
{
    if (!startVideo(onScreen)) {
        warn("No screen: %s", SDL_GetError());
        return nullptr;
    }
    SDL_Point size{static_cast<int>(pixels.width), static_cast<int>(pixels.height)};
    if (shrinks) size = fitScreen(size);
    SDL_Window* const window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                         size.y, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) {
        warn("No window: %s", SDL_GetError());
        SDL_VideoQuit();
        return nullptr;
    }
    return std::unique_ptr<Window>(new Window(window));
}

Window::Window(SDL_Window* window) : _window(window), _canvas(std::make_unique<Canvas>(window))
{
    SDL_StopTextInput();
    fitFrame();
}

Window::~Window()
{
    SDL_StopTextInput();  // sway can crash when a window goes that still takes text
    _canvas = nullptr;
    SDL_DestroyWindow(_window);
    SDL_VideoQuit();
}

// The graphics card has lost all that it had. Pictures are brought there again as they are drawn.
void Window::renewCanvas()
{
    _canvas = nullptr;  // first, for a window has only one
    _canvas = std::make_unique<Canvas>(_window);
}

void Window::fitFrame()
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSizeInPixels(_window, &width, &height);
    if (width > 0 && height > 0)
        display().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
}

Vec Window::fromFinger(float x, float y) const
{
    const Size frame = display().frameSize();
    return display().fromFrame({x * frame.width, y * frame.height});
}

Vec Window::fromMouse(int x, int y) const
{
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(_window, &width, &height);
    return fromFinger(static_cast<float>(x) / static_cast<float>(width),
                      static_cast<float>(y) / static_cast<float>(height));
}

void Window::handOn(Application& game)
{
    followTextBox();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        handOn(event, game);
    }
}

void Window::handOn(const SDL_Event& event, Application& game)
{
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                press(kMouse, fromMouse(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            move(kMouse, fromMouse(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                lift(kMouse, fromMouse(event.button.x, event.button.y));
            break;
        case SDL_FINGERDOWN:
            press(event.tfinger.fingerId, fromFinger(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_FINGERMOTION:
            move(event.tfinger.fingerId, fromFinger(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_FINGERUP:
            lift(event.tfinger.fingerId, fromFinger(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_KEYDOWN:
            pressKey(event.key.keysym.sym, event.key.keysym.mod);
            break;
        case SDL_TEXTINPUT:
            typeText(event.text.text);
            break;
        case SDL_TEXTEDITING:
            typeUnfinished(event.edit.text);
            break;
        case SDL_TEXTEDITING_EXT:
            typeUnfinished(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) fitFrame();
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) leave(game);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) comeBack(game);
            break;
        case SDL_APP_WILLENTERBACKGROUND:
            leave(game);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            comeBack(game);
            break;
        case SDL_RENDER_DEVICE_RESET:
            renewCanvas();
            break;
        case SDL_QUIT:
            director().end();
            break;
        default:
            break;
    }
}

// --- Fingers. Each has the lowest free number, for a fight's buttons heed only number 0. A thumb
// that rests on the border beside the picture must not have that one.

void Window::press(std::int64_t finger, Vec place)
{
    const auto [width, height] = display().windowSize();
    const std::size_t lowest = Rect{0, 0, width, height}.contains(place) ? 0 : 1;
    if (_fingers.size() < lowest) _fingers.push_back(kLifted);
    auto number = std::ranges::find(_fingers, finger);  // down already when its end was lost
    if (number == _fingers.end())
        number = std::find(_fingers.begin() + lowest, _fingers.end(), kLifted);
    if (number == _fingers.end()) number = _fingers.insert(number, finger);
    *number = finger;
    director().fingerDown(static_cast<int>(number - _fingers.begin()), place);
}

void Window::move(std::int64_t finger, Vec place) const
{
    const auto number = std::ranges::find(_fingers, finger);
    if (number == _fingers.end()) return;
    director().fingerMoved(static_cast<int>(number - _fingers.begin()), place);
}

void Window::lift(std::int64_t finger, Vec place)
{
    const auto number = std::ranges::find(_fingers, finger);
    if (number == _fingers.end()) return;
    *number = kLifted;
    director().fingerUp(static_cast<int>(number - _fingers.begin()), place);
}

// --- Out of sight and back. A phone reports both twice: of the window and of the application.

// Fingers that lift from now on may go unnoticed.
void Window::leave(Application& game)
{
    _fingers.clear();
    if (!director().isPaused()) game.toBackground();
}

void Window::comeBack(Application& game)
{
    if (director().isPaused()) game.toForeground();
}

// --- Keys and text

void Window::pressKey(int key, int modifiers)
{
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) pressBack();
    if (key == SDLK_BACKSPACE) typeBackspace();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) typeReturn();
    if (key == SDLK_v && (modifiers & KMOD_CTRL)) paste();
}

// Typing is on while a text box is edited; an input method's list opens beside that box. The back
// key closes a phone's keyboard without the game being asked, and ends the editing.
void Window::followTextBox()
{
    if (_types && !SDL_IsTextInputActive()) stopTyping();
    const auto box = editedBox();
    if (!box) {
        if (_types) SDL_StopTextInput();
        _types = false;
        return;
    }
    // The system counts in the window's own units, which a fine screen divides into pixels.
    int width = 0;
    SDL_GetWindowSize(_window, &width, nullptr);
    const float unit = static_cast<float>(width) / display().frameSize().width;
    const Rect place = (Transform{unit, 0, 0, unit} * display().toFrame() * box->toWindow())
                           .box({0, 0, box->size().width, box->size().height});
    const SDL_Rect beside{static_cast<int>(place.x), static_cast<int>(place.y),
                          static_cast<int>(place.width), static_cast<int>(place.height)};
    SDL_SetTextInputRect(&beside);
    if (!_types) SDL_StartTextInput();
    _types = true;
}

}  // namespace engine
