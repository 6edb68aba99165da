#include "engine/Window.h"

#include "engine/TextBox.h"
#include "tests/engine/FingerEvent.h"
#include "tests/engine/Stage.h"

using namespace engine;

namespace {

class WindowTest : public Stage
{
protected:
    // Notes each touch as its finger and what it does.
    struct Glass : Node
    {
        explicit Glass(std::string& notes) : notes(notes) {}
        bool touchBegan(const Touch& touch) override { return note(touch, "down "); }
        void touchMoved(const Touch& touch) override { note(touch, "moved "); }
        void touchEnded(const Touch& touch) override { note(touch, "up "); }
        void touchCancelled(const Touch& touch) override { note(touch, "cancelled "); }
        bool note(const Touch& touch, const char* what)
        {
            notes += std::to_string(touch.finger) + what;
            return true;
        }
        std::string& notes;
    };
    struct Game : Application
    {
        bool launched() override { return true; }
        void toBackground() override { director().pause(); }
        void toForeground() override { director().resume(); }
    };

    void SetUp() override
    {
        Stage::SetUp();
        window = Window::open("test", {640, 960}, false);
        ASSERT_TRUE(window);
        display().setDesignSize({320, 480});
        scene->add(make<Glass>(notes))->receiveTouches(priority::kScreen, true);
    }
    void TearDown() override
    {
        Stage::TearDown();
        window = nullptr;
    }

    void hand(SDL_Event event)
    {
        SDL_PushEvent(&event);
        window->handOn(game);
    }
    void finger(SDL_EventType type, SDL_FingerID id) { hand(fingerEvent(type, id, {160, 240})); }
    void down(SDL_FingerID id) { finger(SDL_FINGERDOWN, id); }
    void up(SDL_FingerID id) { finger(SDL_FINGERUP, id); }
    // An event that says no more than its kind; of the mouse, it means the left button.
    void tell(SDL_EventType type)
    {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        hand(event);
    }
    std::string happened() { return std::exchange(notes, {}); }

    Game game;
    std::unique_ptr<Window> window;
    std::string notes;
};

}  // namespace

TEST_F(WindowTest, EachFingerHasTheLowestFreeNumber)
{
    down(40);
    up(40);
    down(41);
    down(42);
    finger(SDL_FINGERMOTION, 42);
    down(43);
    EXPECT_EQ(happened(), "0down 0up 0down 1down 1moved 2down ");
    up(41);
    down(44);
    up(43);
    up(42);
    up(44);
    EXPECT_EQ(happened(), "0up 0down 2up 1up 0up ");

    tell(SDL_MOUSEMOTION);  // no button is pressed
    tell(SDL_MOUSEBUTTONDOWN);
    down(45);
    tell(SDL_MOUSEMOTION);
    tell(SDL_MOUSEBUTTONUP);
    tell(SDL_MOUSEMOTION);
    up(45);
    EXPECT_EQ(happened(), "0down 1down 0moved 0up 1up ");
}

// A fight's buttons heed only number 0.
TEST_F(WindowTest, AThumbOnTheBorderLeavesTheLowestNumberToTheOthers)
{
    display().setDesignSize({320, 400});
    hand(fingerEvent(SDL_FINGERDOWN, 40, {160, -20}));
    down(41);
    up(40);
    up(41);
    EXPECT_EQ(happened(), "1down 0down 1up 0up ");
}

TEST_F(WindowTest, ATooLargeOneCanShrinkInItsShape)
{
    SDL_Rect screen;
    ASSERT_EQ(SDL_GetDisplayUsableBounds(0, &screen), 0);
    const auto height = static_cast<float>(screen.h);
    for (const bool shrinks : {false, true}) {
        window = nullptr;
        window = Window::open("test", {height, 2 * height}, false, shrinks);
        const Size frame = display().frameSize();
        EXPECT_EQ(frame.height < height, shrinks);
        EXPECT_EQ(frame.height, 2 * frame.width);
    }
}

TEST_F(WindowTest, AFingerWhoseEndNeverArrivesKeepsNoNumber)
{
    down(40);
    down(40);
    EXPECT_EQ(happened(), "0down 0cancelled 0down ");
    tell(SDL_APP_WILLENTERBACKGROUND);
    EXPECT_TRUE(director().isPaused());
    tell(SDL_APP_DIDENTERFOREGROUND);
    EXPECT_EQ(happened(), "0cancelled ");
    finger(SDL_FINGERMOTION, 40);
    down(41);
    up(40);
    up(41);
    EXPECT_EQ(happened(), "0down 0up ");
}

TEST_F(WindowTest, ClosingThePhonesKeyboardEndsTheTypingAndATapOpensItAgain)
{
    const auto box = make<TextBox>(Size{100, 30}, nullptr, "FOT-PopJoyStd-B.ttf");
    box->setPosition(160, 240);
    scene->add(box);
    for (const char* const composed : {"", "ひか"}) {
        down(1);
        up(1);
        window->handOn(game);
        EXPECT_TRUE(SDL_IsTextInputActive());
        typeUnfinished(composed);

        SDL_StopTextInput();  // as SDL does at the back key
        window->handOn(game);
        EXPECT_FALSE(editedBox());
        EXPECT_EQ(box->text(), composed);
    }
}

TEST_F(WindowTest, DrawsAgainAfterTheGraphicsCardHasLostEverything)
{
    director().draw(window->canvas());
    SDL_Window* const drawn = SDL_GL_GetCurrentWindow();
    if (!drawn) GTEST_SKIP() << "Here the processor draws";
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    tell(SDL_RENDER_DEVICE_RESET);
    director().draw(window->canvas());
    SDL_Renderer* const renderer = SDL_GetRenderer(drawn);
    SDL_RenderClear(renderer);
    EXPECT_EQ(SDL_RenderFlush(renderer), 0) << SDL_GetError();
}

// Only the game's long load keeps the phone awake, through the Java part.
TEST_F(WindowTest, AGameThatIsLeftAloneLetsTheScreenGoDark)
{
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    tell(SDL_APP_WILLENTERBACKGROUND);
    tell(SDL_APP_DIDENTERFOREGROUND);
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}
