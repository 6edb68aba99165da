#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "app/Guide.h"
#include "engine/Application.h"
#include "engine/Geometry.h"

namespace app {

// Plays a player's fingers and keys from a script. These lines hold the script until they are done:
//
//     start                     through title and load to the first screen, without home's news
//     go AREA SCREEN            asks for that screen, and settles
//     reach AREA SCREEN         until that screen stands
//     settle                    until no scene changes and the server isn't waited for
//     wait TEXT                 until a node shows exactly that text or picture
//     gone TEXT                 until no node does
//     tap TEXT                  until the node stands still where a finger reaches it; taps it
//     hold TEXT                 the same with a long press
//
// These two wait for up to 0.3 seconds where the game would take them for the second half of a
// double tap.
//
// A screen that shows what was chosen on another one may stay empty after `go`: reach it by taps.
// And a `tap` is done even when the node takes no touch.
//
// These happen in a frame, which counts from the end of the last line of the first kind. Points are
// in the window, from its lower left corner.
//
//     FRAME down|move|up|tap X Y
//     FRAME hold X Y FRAMES
//     FRAME drag X Y X Y FRAMES      the finger rests before it lifts, so that nothing glides on
//     FRAME type TEXT
//     FRAME delete|return            the keyboard's keys
//     FRAME back|pause|resume
//     FRAME shot FILE.png
//     FRAME pass                     only lets the time pass
//
// Lines that begin with # are remarks. "\n" in a TEXT stands for a line break.
class Taps
{
public:
    static constexpr int kLongestWait = 3000;  // frames
    static constexpr int kLongPress = 45;      // frames

    // Saves the present frame as a PNG; false when that fails.
    using Camera = std::function<bool(const std::string& file)>;

    // Without a guide, the lines about the game's screens never end.
    explicit Taps(Guide* guide = nullptr, Camera camera = {})
        : _guide(guide), _camera(std::move(camera))
    {
    }

    // Returns what is wrong with the script, or "".
    std::string read(const std::string& script);

    // Call before each frame.
    void play(engine::Application& game);

    bool isDone() const { return _next == _lines.size() && _gesture.empty(); }
    // A line has waited too long.
    bool isStuck() const;
    // The line that comes next, as it stands in the script.
    std::string next() const;

private:
    struct Line
    {
        int number = 0;
        std::string written;
        int frame = -1;  // negative: the line holds the script until it is done
        std::string does = {};
        std::vector<float> numbers = {};
        std::string text = {};
    };

    static bool readLine(Line& line);
    bool await(const Line& line);
    bool awaitGuide(const Line& line);
    bool perform(const Line& line, engine::Application& game);
    std::optional<engine::Vec> aimAt(const std::string& caption);
    bool press(engine::Vec point, int frames);
    bool drag(engine::Vec from, engine::Vec to, int frames);
    void moveFinger();

    Guide* _guide;
    Camera _camera;
    std::vector<Line> _lines;
    std::size_t _next = 0;
    int _frame = 0;   // since the last line that held the script
    int _waited = 0;  // frames, by the present line
    int _steady = 0;  // frames in a row in which the present line has found what it waits for
    std::optional<engine::Vec> _aim;  // where the node to tap was in the last frame
    // Where the finger is now and in each of the coming frames. It lifts at the last point.
    std::deque<engine::Vec> _gesture;
};

}  // namespace app
