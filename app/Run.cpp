#include "app/Run.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <functional>
#include <thread>
#include <utility>
#include <vector>

#include "app/DataFolder.h"
#include "app/Taps.h"
#include "app/ThreadTime.h"
#include "app/Tree.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "standin/Paths.h"

namespace app {

using engine::director;

namespace {

using Time = std::chrono::steady_clock;

constexpr engine::Size kFrame{640, 960};  // pixels
constexpr int kHeadlessFrames = 30;
constexpr std::chrono::nanoseconds kStep{1'000'000'000 / engine::kStepsPerSecond};
constexpr std::size_t kSlowest = 5;

// Thirty frames a second; a late one doesn't hurry those after it.
class Pace
{
public:
    void wait()
    {
        _next = std::max(_next + kStep, Time::now());
        std::this_thread::sleep_until(_next);
    }

private:
    Time::time_point _next = Time::now();
};

class Run
{
public:
    Run(const Options& options, Guide* guide)
        : _options(options),
          _data(options),
          _taps(guide, [this](const std::string& file) { return saveShot(file); })
    {
    }

    int play(const Launch& launch);

private:
    bool readTaps();
    void playFrame();
    bool saveShot(const std::string& file);
    bool isOver() const;
    bool finish();
    void printCosts(const engine::Canvas::Costs& costs);

    const Options& _options;
    const DataFolder _data;
    std::unique_ptr<engine::Window> _window;
    Taps _taps;
    int _frames = 0;
    int _framesSinceTaps = 0;
    std::vector<std::pair<double, int>> _costs;  // of each frame in milliseconds, and its number
};

int Run::play(const Launch& launch)
{
    if (_data.isInUse()) {
        engine::warn("Another game is using %s; --data DIR names a folder for this one",
                     engine::files::writableFolder().c_str());
        return 1;
    }
    if (!_data.isWritable()) {
        engine::warn("The game needs a folder for its files: --data DIR");
        return 1;
    }
    if (!readTaps()) return 1;
    _window = engine::Window::open("Velnor", _options.size.value_or(kFrame), !_options.headless,
                                   !_options.headless && !_options.size);
    if (!_window) {
        if (!_options.headless) engine::warn("Without a window the game runs with --headless.");
        return 1;
    }
    if (_options.headless) _window->canvas().drawOnlyForSaving();
    const engine::Size frame = engine::display().frameSize();
    engine::Application& game =
        launch(static_cast<int>(frame.width), static_cast<int>(frame.height));

    Pace pace;
    while (!isOver()) {
        _window->handOn(game);
        _taps.play(game);
        if (!director().isPaused()) playFrame();
        ++_frames;
        _framesSinceTaps = _taps.isDone() ? _framesSinceTaps + 1 : 0;
        if (!_options.headless) pace.wait();
    }
    const bool fine = finish();
    director().reset();  // textures must be freed before their renderer
    return fine ? 0 : 1;
}

bool Run::readTaps()
{
    if (_options.taps.empty()) return true;
    const auto script = engine::files::read(_options.taps);
    if (!script) {
        engine::warn("Can't read %s", _options.taps.c_str());
        return false;
    }
    const std::string fault = _taps.read(*script);
    if (!fault.empty()) engine::warn("%s, %s", _options.taps.c_str(), fault.c_str());
    return fault.empty();
}

void Run::playFrame()
{
    const double start = threadMilliseconds();
    director().step();
    director().draw(_window->canvas());
    if (_options.headless || _options.verbose)
        _costs.emplace_back(threadMilliseconds() - start, _frames);
}

bool Run::saveShot(const std::string& file)
{
    const bool saved = _window->canvas().save(file.c_str());
    if (!saved) engine::warn("Can't write %s", file.c_str());
    return saved;
}

bool Run::isOver() const
{
    if (director().hasEnded() || _taps.isStuck()) return true;
    if (_options.frames > 0) return _frames >= _options.frames;
    return _options.headless && _framesSinceTaps >= kHeadlessFrames;
}

// Writes the requested output. Returns false when that fails, or the taps script hasn't finished.
bool Run::finish()
{
    const std::string tree = director().scene() ? describeTree(*director().scene()) : "";
    bool fine = true;
    if (!_options.tree.empty() && !engine::files::write(_options.tree, tree)) {
        engine::warn("Can't write %s", _options.tree.c_str());
        fine = false;
    }
    if (!_options.shot.empty() && !saveShot(_options.shot)) fine = false;
    if (!_taps.isDone()) {
        engine::warn("%s%s before %s, %s", tree.c_str(),
                     director().hasEnded() ? "The game was quit" : "The run ended",
                     _options.taps.c_str(), _taps.next().c_str());
        fine = false;
    }
    printCosts(_window->canvas().costs());
    return fine && (!_options.headless || engine::takeMissing().empty());
}

void Run::printCosts(const engine::Canvas::Costs& costs)
{
    if (_costs.empty()) return;
    std::ranges::sort(_costs, std::greater());
    std::printf("%zu frames, median %.2f ms, %d draw calls, %.1f MB of textures; the slowest:",
                _costs.size(), _costs[_costs.size() / 2].first, costs.drawCalls,
                static_cast<double>(costs.textureBytes) / 1e6);
    for (std::size_t i = 0; i < std::min(_costs.size(), kSlowest); ++i) {
        std::printf(" %.1f ms (frame %d)", _costs[i].first, _costs[i].second);
    }
    std::printf("\n");
    std::fflush(stdout);
}

}  // namespace

void useResources(const std::string& preferred)
{
    std::vector<std::string> folders{paths::kResources};
    if (!preferred.empty()) folders.insert(folders.begin(), preferred);
    engine::files::setResourceFolders(folders);
}

int run(const Options& options, const Launch& launch, Guide* guide)
{
    if (options.help) {
        std::printf("%s", listOptions("The mouse is the finger, Escape the back key.").c_str());
        return 0;
    }
    engine::setVerbose(options.verbose);
    if (options.headless)
        engine::gameClock().replayFrom(options.clock.value_or(std::time(nullptr)));
    engine::gameClock().setRandomSeed(options.seed);
    useResources(options.resources);
    return Run(options, guide).play(launch);
}

}  // namespace app
