#include "engine/Window.h"

#include <SDL.h>

#include <string_view>

#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Log.h"
#include "engine/TextBox.h"

namespace engine {

namespace {

// The mouse counts as the first finger.
constexpr int kMouse = 0;

int fingerOf(const SDL_TouchFingerEvent& event)
{
    return static_cast<int>(event.fingerId) + 1;
}

// Off the screen a graphics driver of its own still draws much faster than the processor does.
bool startVideo(bool onScreen)
{
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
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

}  // namespace

std::unique_ptr<Window> Window::open(const std::string& title, Size pixels, bool onScreen)
{
    if (!startVideo(onScreen)) {
        warn("No screen: %s", SDL_GetError());
        return nullptr;
    }
    SDL_Window* const window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                         static_cast<int>(pixels.width), static_cast<int>(pixels.height),
                         SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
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
    _canvas = nullptr;
    SDL_DestroyWindow(_window);
    SDL_VideoQuit();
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
    Director& director = engine::director();
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                director.fingerDown(kMouse, fromMouse(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            director.fingerMoved(kMouse, fromMouse(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                director.fingerUp(kMouse, fromMouse(event.button.x, event.button.y));
            break;
        case SDL_FINGERDOWN:
            director.fingerDown(fingerOf(event.tfinger),
                                fromFinger(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_FINGERMOTION:
            director.fingerMoved(fingerOf(event.tfinger),
                                 fromFinger(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_FINGERUP:
            director.fingerUp(fingerOf(event.tfinger),
                              fromFinger(event.tfinger.x, event.tfinger.y));
            break;
        case SDL_KEYDOWN:
            pressKey(event.key.keysym.sym);
            break;
        case SDL_TEXTINPUT:
            typeText(event.text.text);
            break;
        case SDL_TEXTEDITING:
            typeUnfinished(event.edit.text);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) fitFrame();
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) game.toBackground();
            if (event.window.event == SDL_WINDOWEVENT_RESTORED && director.isPaused())
                game.toForeground();
            break;
        case SDL_RENDER_DEVICE_RESET:
            _canvas->restore();
            break;
        case SDL_QUIT:
            director.end();
            break;
        default:
            break;
    }
}

void Window::pressKey(int key)
{
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) director().pressBack();
    if (key == SDLK_BACKSPACE) typeBackspace();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) typeReturn();
}

// Typing is on while a text box is edited; an input method's list opens beside that box.
void Window::followTextBox()
{
    const auto box = editedBox();
    if (!box) {
        if (_types) SDL_StopTextInput();
        _types = false;
        return;
    }
    const Rect place =
        (display().toFrame() * box->toWindow()).box({0, 0, box->size().width, box->size().height});
    const SDL_Rect beside{static_cast<int>(place.x), static_cast<int>(place.y),
                          static_cast<int>(place.width), static_cast<int>(place.height)};
    SDL_SetTextInputRect(&beside);
    if (!_types) SDL_StartTextInput();
    _types = true;
}

}  // namespace engine
