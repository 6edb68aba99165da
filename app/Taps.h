#pragma once

#include <string>
#include <vector>

#include "engine/Application.h"
#include "engine/Geometry.h"

namespace app {

// Plays a player's fingers and keys from a script. A line is one of
//
//     FRAME down|move|up|tap X Y     in window points from the lower left
//     FRAME type TEXT
//     FRAME back|pause|resume
//     wait TEXT                      until a node shows exactly that text or picture
//     tap TEXT                       the same, and taps it
//
// Later frame numbers count from where a wait or tap TEXT has ended. Lines with a # say nothing.
class Taps
{
public:
    // Answers what is wrong with the script, or nothing.
    std::string read(const std::string& script);

    // Before each frame.
    void play(engine::Application& game);

    bool isDone() const { return _next == _lines.size() && !_lifts; }
    // Waited too long for a text.
    bool isStuck() const;
    // The line that comes next, as it stands in the script.
    std::string next() const;

private:
    struct Line
    {
        int number = 0;
        std::string written;
        int frame = -1;  // none: holds the script until `text` is seen
        std::string does = {};
        engine::Vec point = {};
        std::string text = {};
    };

    static bool readLine(Line& line);
    bool perform(const Line& line, engine::Application& game);
    bool tap(engine::Vec point);

    std::vector<Line> _lines;
    std::size_t _next = 0;
    int _frame = 0;  // since the last wait
    int _waited = 0;
    bool _lifts = false;  // a tap's finger is still down
    engine::Vec _finger;
};

}  // namespace app
