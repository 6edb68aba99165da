#include "app/Taps.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <string_view>
#include <utility>

#include "app/Tree.h"
#include "engine/Director.h"
#include "engine/TextBox.h"

namespace app {

using engine::director;
using engine::Node;
using engine::Vec;

namespace {

// All in frames.
constexpr int kLongestStart = 20000;  // a first launch downloads every file
constexpr int kSettled = 5;           // one request often follows another a frame or two later
constexpr int kLongestAim = 30;       // a node that keeps moving is tapped all the same
constexpr int kDragRest = 5;

constexpr int kText = -1;  // in place of a count of numbers

struct Form
{
    std::string_view does;
    bool hasFrame;
    int numbers;
};

constexpr Form kForms[] = {
    {"start", false, 0},    {"go", false, 2},       {"reach", false, 2},   {"settle", false, 0},
    {"wait", false, kText}, {"gone", false, kText}, {"tap", false, kText}, {"hold", false, kText},
    {"down", true, 2},      {"move", true, 2},      {"up", true, 2},       {"tap", true, 2},
    {"hold", true, 3},      {"drag", true, 5},      {"type", true, kText}, {"delete", true, 0},
    {"return", true, 0},    {"back", true, 0},      {"pause", true, 0},    {"resume", true, 0},
    {"shot", true, kText},  {"pass", true, 0},
};

std::string restOf(std::istream& in)
{
    std::string text;
    std::getline(in >> std::ws, text);
    while (!text.empty() && (text.back() == ' ' || text.back() == '\r')) {
        text.pop_back();
    }
    return text;
}

const Node* standingScene()
{
    return director().isFlipping() ? nullptr : director().scene();
}

}  // namespace

// --- Reading

bool Taps::readLine(Line& line)
{
    std::istringstream in(line.written);
    const bool hasFrame = static_cast<bool>(in >> line.frame);
    if (hasFrame && line.frame < 0) return false;
    if (!hasFrame) line.frame = -1;
    in.clear();
    in >> line.does;
    const Form* const form = std::ranges::find_if(
        kForms, [&](const Form& f) { return f.does == line.does && f.hasFrame == hasFrame; });
    if (form == std::end(kForms)) return false;
    for (int i = 0; i < form->numbers; ++i) {
        if (!(in >> line.numbers.emplace_back())) return false;
    }
    line.text = restOf(in);
    return line.text.empty() != (form->numbers == kText);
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
        if (line.does == "go")
            _lines.push_back({.number = number, .written = written, .does = "settle"});
    }
    return {};
}

// --- Playing

void Taps::play(engine::Application& game)
{
    moveFinger();
    for (; _next < _lines.size(); ++_next) {
        const Line& line = _lines[_next];
        if (_frame < line.frame) break;
        if (!(line.frame < 0 ? await(line) : perform(line, game))) {
            ++_waited;
            break;
        }
        if (line.frame < 0) _frame = 0;
        _waited = _steady = 0;
        _aim.reset();
    }
    ++_frame;
}

// Returns whether a line without a frame is done.
bool Taps::await(const Line& line)
{
    if (!_gesture.empty()) return false;
    if (line.does == "tap" || line.does == "hold") {
        const auto point = aimAt(line.text);
        return point && !director().ignoresTap(*point) &&
               press(*point, line.does == "tap" ? 1 : kLongPress);
    }
    if (line.does == "wait" || line.does == "gone") {
        const Node* const scene = standingScene();
        return scene && (findShown(*scene, line.text) != nullptr) == (line.does == "wait");
    }
    return _guide && awaitGuide(line);
}

bool Taps::awaitGuide(const Line& line)
{
    if (line.does == "start") return _guide->enter();
    if (line.does == "settle") {
        _steady = _guide->isIdle() ? _steady + 1 : 0;
        return _steady >= kSettled;
    }
    const Guide::Screen screen{static_cast<int>(line.numbers[0]),
                               static_cast<int>(line.numbers[1])};
    return line.does == "go" ? _guide->request(screen) : _guide->isAt(screen);
}

// Returns whether a line whose frame has come is done.
bool Taps::perform(const Line& line, engine::Application& game)
{
    const auto point = [&](std::size_t at) { return Vec{line.numbers[at], line.numbers[at + 1]}; };
    const auto frames = [&] { return std::max(static_cast<int>(line.numbers.back()), 1); };
    if (line.does == "tap") return press(point(0), 1);
    if (line.does == "hold") return press(point(0), frames());
    if (line.does == "drag") return drag(point(0), point(2), frames());
    if (line.does == "shot") {
        if (_camera && _camera(line.text)) return true;
        _waited = kLongestWait;  // it can't be saved later either
        return false;
    }
    if (line.does == "down") director().fingerDown(0, point(0));
    if (line.does == "move") director().fingerMoved(0, point(0));
    if (line.does == "up") director().fingerUp(0, point(0));
    if (line.does == "type") engine::typeText(line.text);
    if (line.does == "delete") engine::typeBackspace();
    if (line.does == "return") engine::typeReturn();
    if (line.does == "back") director().pressBack();
    if (line.does == "pause") game.toBackground();
    if (line.does == "resume") game.toForeground();
    return true;
}

bool Taps::isStuck() const
{
    const bool starts = _next < _lines.size() && _lines[_next].does == "start";
    return _waited > (starts ? kLongestStart : kLongestWait);
}

std::string Taps::next() const
{
    if (_next == _lines.size()) return {};
    return "line " + std::to_string(_lines[_next].number) + ": " + _lines[_next].written;
}

// --- The finger

// The middle of the node with that caption, once it has stood still for a frame.
std::optional<Vec> Taps::aimAt(const std::string& caption)
{
    const Node* front = standingScene();
    if (front && _guide) front = _guide->front();
    const Node* const node = front ? findShown(*front, caption) : nullptr;
    const auto before = std::exchange(_aim, node ? std::optional(middleOf(*node)) : std::nullopt);
    _steady = node ? _steady + 1 : 0;
    return _aim == before || _steady > kLongestAim ? _aim : std::nullopt;
}

// False while the finger is busy with the gesture before.
bool Taps::press(Vec point, int frames)
{
    if (!_gesture.empty()) return false;
    director().fingerDown(0, point);
    _gesture.assign(static_cast<std::size_t>(frames) + 1, point);
    return true;
}

bool Taps::drag(Vec from, Vec to, int frames)
{
    if (!press(from, frames + kDragRest)) return false;
    for (std::size_t frame = 0; frame < _gesture.size(); ++frame) {
        const float part = std::min(static_cast<float>(frame) / static_cast<float>(frames), 1.0f);
        _gesture[frame] = from + (to - from) * part;
    }
    return true;
}

void Taps::moveFinger()
{
    if (_gesture.empty()) return;
    const Vec before = _gesture.front();
    _gesture.pop_front();
    const Vec point = _gesture.front();
    if (point != before) director().fingerMoved(0, point);
    if (_gesture.size() > 1) return;
    _gesture.clear();
    director().fingerUp(0, point);
}

}  // namespace app
