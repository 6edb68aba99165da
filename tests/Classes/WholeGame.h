#pragma once

#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "tests/Classes/TestBed.h"

namespace engine {
class Canvas;
class Node;
}  // namespace engine

class UserData;
union SDL_Event;

// The real game within the test's process, played like a player does against the stand-in server.
//
//     WholeGame game;
//     game.record.set("user_data", userData::kGold, 4999);
//     game.start(place::kMailList);
//     game.tap("受け取る");
//     game.settle();
//     EXPECT_EQ(game.record.gold(), 6499);
//
// A caption is a whole text or a picture's name. A wait that never ends fails the test at the line
// that called it, and says what is on the screen. A missing picture, sound, text, define or script
// fails the test. The game's own state is at hand too: user() and GameData::getInstance(). There is
// one WholeGame at a time.
class WholeGame : public TestBed
{
public:
    using Caller = std::source_location;  // the test's line, for a failure's message

    explicit WholeGame(const Start& start = {});
    ~WholeGame() override;

    // --- The application's life

    // Launches, and goes through title and load to the screen that the game begins with. Home's
    // campaign pages and news are left out. A running game is killed first, and an adventure that
    // was broken off goes on.
    void start(Caller caller = Caller::current());
    // Like start(), and then goes to `place`.
    void start(Place place, Caller caller = Caller::current());
    // Only launches: the maker's logo comes next, and then the title.
    void launch();
    // Ends the game without warning, as a phone does. The phone's folder and the server stay.
    void kill();
    // Puts the game into the background for so many seconds.
    void leaveFor(int seconds);
    // Moves the clock of game and server on, without a frame.
    void skipTime(int seconds);
    // From the next launch on replies take real time, so that a hanging reply doesn't stop the
    // frames.
    void useRealTime();

    // --- Trouble, from now on

    // Presses Retry whenever an error offers it.
    void pressRetries();
    // Covers each popup with an error as soon as it has opened: the player leaves the game, comes
    // back to a busy server, and presses Retry. The test fails when the popup isn't there again.
    // VELNOR_INTERRUPTIONS=1 does so in every test.
    void interruptPopups();

    // --- Fingers and keys. Each returns two frames after the finger has lifted.

    // Waits until the caption stands still where a finger reaches it: in the popup, if one is open.
    // Of several equal captions it takes the topmost layer's; find() and nearest() tell them apart.
    void tap(const std::string& caption, Caller caller = Caller::current());
    void tap(engine::Vec point, Caller caller = Caller::current());
    // Two quick taps, the second as soon as a popup has closed, and settles.
    void doubleTap(engine::Vec point, Caller caller = Caller::current());
    // A long press.
    void hold(const std::string& caption, Caller caller = Caller::current());
    void hold(engine::Vec point, int frames = 45, Caller caller = Caller::current());
    void drag(engine::Vec from, engine::Vec to, int frames = 10, Caller caller = Caller::current());
    // Scrolls the lists on the screen until one shows the caption.
    void scrollTo(const std::string& caption, Caller caller = Caller::current());
    // Taps a list's row, wherever it is.
    void pick(const std::string& caption, Caller caller = Caller::current());
    // Turns a lesson's pages to the end, and closes them.
    void closePages(Caller caller = Caller::current());
    // Types into the text box that was tapped.
    void type(const std::string& text, Caller caller = Caller::current());
    void erase(int characters = 1, Caller caller = Caller::current());
    void pressBack(Caller caller = Caller::current());
    // Plays a frame in which the window gets the phone's own event, such as a finger's.
    void receive(const SDL_Event& event);
    // Plays any lines of a taps file (app/Taps.h).
    void play(const std::string& taps, Caller caller = Caller::current());

    // --- Time

    void step(int frames = 1);
    // Steps until no scene is changing and no reply is awaited.
    void settle(Caller caller = Caller::current());
    // Asks for the screen as the footer would, and settles.
    void goTo(Place place, Caller caller = Caller::current());
    // Steps until the game is at `place`, and settles.
    void waitFor(Place place, Caller caller = Caller::current());
    void waitFor(const std::string& caption, Caller caller = Caller::current());
    void waitUntilGone(const std::string& caption, Caller caller = Caller::current());
    void waitUntil(const std::function<bool()>& condition, int frames = 9000,
                   Caller caller = Caller::current());

    // --- Screen, sound and log

    Place place() const;
    // How many nodes show the caption. A node behind a popup counts, one scrolled out doesn't.
    int sees(const std::string& caption) const;
    // Whether a text on the screen contains `part`.
    bool reads(const std::string& part) const;
    // All texts on the screen in reading order, a line each.
    std::string texts() const;
    // The nodes that show the caption, in reading order.
    std::vector<engine::Node*> nodes(const std::string& caption) const;
    // The middle of one of those nodes.
    engine::Vec find(const std::string& caption, std::size_t index = 0,
                     Caller caller = Caller::current());
    // The middle of the `caption` that is nearest to `neighbour`, such as the button in a list's
    // row.
    engine::Vec nearest(const std::string& caption, const std::string& neighbour,
                        Caller caller = Caller::current());
    // Every node that isn't hidden, with class, place and size.
    std::string tree() const;
    // Writes NAME.png into the folder that the environment variable VELNOR_SHOTS names, if any.
    void shot(const std::string& name);
    // The same once popups and buttons have slid in.
    void look(const std::string& name);

    // How often that effect or music was played, in all launches.
    int heard(const std::string& sound) const;
    // How many lines of the log contain the text. VELNOR_VERBOSE=1 prints them all.
    int said(const std::string& text) const;
    // The calls of a method of the Java part, each as its arguments joined by " ".
    std::vector<std::string> javaCalls(const std::string& method) const;
    // Returns the log's lines about missing resources so far. These no longer fail the test.
    std::vector<std::string> takeMissing();

    static UserData& user();
    // Expects a restart to load what the player owns in the game now. Unless `hearsAll`, the server
    // may have missed requests that nobody waits for: titles, equipment and parties.
    void expectSameAfterRestart(bool hearsAll = true, Caller caller = Caller::current());
    // Expects the player to own in the game what the server has booked, and so what a restart would
    // load: money, levels, monsters, weapons, items, titles, guises and dungeons.
    void expectServersBooks(Caller caller = Caller::current()) const;

    std::time_t now() const override;

private:
    struct Parts;

    void act(const std::string& taps, const Caller& caller);
    void playFrame(const std::function<void()>& moveFingers);
    void coverPopup();
    engine::Canvas* canvas();
    bool savePicture(const std::string& file);
    std::string describeScreen() const;
    [[noreturn]] void giveUp(const std::string& reason, const Caller& caller);

    const std::unique_ptr<Parts> _parts;
};
