#include "app/Taps.h"

#include <algorithm>
#include <sstream>

#include "app/Tree.h"
#include "engine/Director.h"
#include "engine/TextBox.h"

namespace app {

using engine::director;
using engine::Vec;

namespace {

constexpr int kLongestWait = 900;

std::string restOf(std::istream& in)
{
    std::string text;
    std::getline(in >> std::ws, text);
    while (!text.empty() && (text.back() == ' ' || text.back() == '\r')) {
        text.pop_back();
    }
    return text;
}

}  // namespace

bool Taps::readLine(Line& line)
{
    std::istringstream in(line.written);
    if (!(in >> line.frame)) {
        line.frame = -1;
        in.clear();
        in >> line.does;
        line.text = restOf(in);
        return (line.does == "wait" || line.does == "tap") && !line.text.empty();
    }
    in >> line.does;
    const auto isOne = [&](std::initializer_list<const char*> words) {
        return std::find(words.begin(), words.end(), line.does) != words.end();
    };
    if (isOne({"down", "move", "up", "tap"})) {
        in >> line.point.x >> line.point.y;
    } else if (line.does == "type") {
        line.text = restOf(in);
        return line.frame >= 0 && !line.text.empty();
    } else if (!isOne({"back", "pause", "resume"})) {
        return false;
    }
    return line.frame >= 0 && !in.fail() && restOf(in).empty();
}

std::string Taps::read(const std::string& script)
{
    std::istringstream in(script);
    std::string written;
    for (int number = 1; std::getline(in, written); ++number) {
        const auto first = written.find_first_not_of(" \t\r");
        if (first == std::string::npos || written[first] == '#') continue;
        Line line{.number = number, .written = written};
        if (!readLine(line)) return "line " + std::to_string(number) + ": " + written;
        _lines.push_back(line);
    }
    return {};
}

void Taps::play(engine::Application& game)
{
    if (_lifts) director().fingerUp(0, _finger);
    _lifts = false;
    while (_next < _lines.size() && perform(_lines[_next], game)) {
        ++_next;
    }
    ++_frame;
}

// Answers whether the line is done with.
bool Taps::perform(const Line& line, engine::Application& game)
{
    if (line.frame < 0) {
        const engine::Node* const scene = director().isFlipping() ? nullptr : director().scene();
        const engine::Node* const node = scene ? findShown(*scene, line.text) : nullptr;
        if (!node || (line.does == "tap" && !tap(middleOf(*node)))) {
            ++_waited;
            return false;
        }
        _waited = 0;
        _frame = 0;
        return true;
    }
    if (_frame < line.frame) return false;
    if (line.does == "tap") return tap(line.point);
    if (line.does == "down") director().fingerDown(0, line.point);
    if (line.does == "move") director().fingerMoved(0, line.point);
    if (line.does == "up") director().fingerUp(0, line.point);
    if (line.does == "type") engine::typeText(line.text);
    if (line.does == "back") director().pressBack();
    if (line.does == "pause") game.toBackground();
    if (line.does == "resume") game.toForeground();
    return true;
}

// One finger taps once a frame.
bool Taps::tap(Vec point)
{
    if (_lifts) return false;
    director().fingerDown(0, point);
    _finger = point;
    _lifts = true;
    return true;
}

bool Taps::isStuck() const
{
    return _waited > kLongestWait;
}

std::string Taps::next() const
{
    if (_next == _lines.size()) return {};
    return "line " + std::to_string(_lines[_next].number) + ": " + _lines[_next].written;
}

}  // namespace app
