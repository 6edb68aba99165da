#include "tests/Classes/WholeGame.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>

#include "Classes/Launch.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/UserData/UserData.h"
#include "app/DataFolder.h"
#include "app/GameGuide.h"
#include "app/Run.h"
#include "app/Taps.h"
#include "app/ThreadTime.h"
#include "engine/Audio.h"
#include "engine/Clock.h"
#include "engine/Display.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "engine/Window.h"
#include "standin/Paths.h"
#include "tests/Classes/JavaStandIn.h"
#include "tests/GameLibs/ForgetGame.h"

namespace fs = std::filesystem;

using engine::director;
using engine::gameClock;
using engine::Node;
using engine::Vec;

namespace {

constexpr engine::Size kFrame{640, 960};  // pixels
constexpr engine::Size kTallFrame{640, 1136};

constexpr int kFramesToReact = 2;          // a press is noticed in one frame and shows in the next
constexpr float kScrollStep = 20;          // points
constexpr std::size_t kLinesRecalled = 6;  // the latest taps, which a failure's message lists

std::string coordinates(Vec point)
{
    return std::to_string(point.x) + " " + std::to_string(point.y);
}

// Prints the lines that bench/frames collects.
void reportIfSlow(double milliseconds, const std::string& place)
{
    constexpr double kSlow = 10;  // milliseconds
    if (milliseconds < kSlow) return;
    const testing::TestInfo* const test = testing::UnitTest::GetInstance()->current_test_info();
    std::printf("slow frame: %.1f ms, step %d, place %s, %s.%s\n", milliseconds,
                static_cast<int>(director().steps()), place.c_str(),
                test ? test->test_suite_name() : "", test ? test->name() : "");
}

// From top to bottom, and within a line from left to right.
std::vector<Node*> shownInReadingOrder()
{
    if (!director().scene()) return {};
    std::vector<Node*> nodes = app::shownNodes(*director().scene());
    std::ranges::stable_sort(nodes, {}, [](const Node* node) {
        const Vec middle = app::middleOf(*node);
        return std::pair(-std::round(middle.y), middle.x);
    });
    return nodes;
}

// The game's shown screen, or before the first one the scene itself.
const Node* findScreen(const Node& scene)
{
    std::vector<const Node*> nodes{&scene};
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        if (dynamic_cast<const SubScene*>(nodes[i])) return nodes[i];
        for (const auto& child : nodes[i]->children()) {
            nodes.push_back(child.get());
        }
    }
    return &scene;
}

// Unpacking the downloaded archives would take most of a test's time. So a fresh phone gets links
// to their files, and the game's list of downloads says that it has them.
void linkArchives(const fs::path& phone)
{
    std::string list;
    const fs::path downloads = fs::path(paths::kResources) / "hd/download";
    for (const fs::directory_entry& download : fs::directory_iterator(downloads)) {
        const fs::path& archive = download.path();
        if (archive.extension() != ".zip") continue;
        list += archive.filename().string() + "\n";
        const std::size_t prefix = archive.native().size();
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(archive)) {
            const fs::path link = phone.native() + entry.path().native().substr(prefix);
            if (entry.is_directory())
                fs::create_directory(link);
            else
                fs::create_symlink(entry.path(), link);
        }
    }
    engine::files::write(phone / "download.txt", list);
}

// The captions of a popup that a screen has opened and that waits for a press; "" without one.
std::string openPopup()
{
    const CommonPopUp& popup = CommonPopUp::getInstance();
    const bool isOpen = popup.state() == CommonPopUp::Open && popup.button(0) &&
                        popup.pressed() == PopUpButton::None;
    if (!isOpen || popup.isErrorShown() || popup.isConnecting()) return "";
    std::string captions;
    for (const Node* const node : app::shownNodes(popup)) {
        if (!node->caption().empty()) captions += node->caption() + "\n";
    }
    return captions;
}

// Returns whether there was such a button in front.
bool press(const std::string& caption, const Node* front)
{
    constexpr int kOwnFinger = 2;  // the test may be using the others
    const Node* const button = front ? app::findShown(*front, caption) : nullptr;
    if (!button) return false;
    const Vec point = app::middleOf(*button);
    director().fingerDown(kOwnFinger, point);
    director().fingerUp(kOwnFinger, point);
    return true;
}

bool stepUntil(const std::function<bool()>& condition)
{
    constexpr int kLongest = 90;
    for (int frame = 0; frame < kLongest; ++frame) {
        if (condition()) return true;
        director().step();
    }
    return false;
}

// The game reads its texts once in a process. This makes it do so before any test sets other
// resource folders.
class Texts : public testing::Environment
{
    void SetUp() override
    {
        app::useResources();
        DefineString::getInstance();
    }
};
[[maybe_unused]] const auto* const kTexts = testing::AddGlobalTestEnvironment(new Texts);

}  // namespace

struct WholeGame::Parts
{
    explicit Parts(standin::Server& server) : java(server) {}

    JavaStandIn java;
    app::GameGuide guide;
    LaunchHooks application;
    std::unique_ptr<engine::Window> window;  // opened for the first drawing
    bool isRunning = false;
    bool usesRealTime = false;
    const bool timesFrames = std::getenv("VELNOR_FRAMES") != nullptr;
    bool pressesRetries = false;
    bool interrupts = std::getenv("VELNOR_INTERRUPTIONS") != nullptr;
    std::string covered;  // the last popup, as openPopup() describes it
    std::vector<std::string> played;

    std::mutex logMutex;
    std::vector<std::string> log;
};

WholeGame::WholeGame(const Start& start) : TestBed(start), _parts(std::make_unique<Parts>(server))
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    engine::setVerbose(std::getenv("VELNOR_VERBOSE") != nullptr);
    engine::listenToLog([this](const std::string& line) {
        const std::lock_guard lock(_parts->logMutex);
        _parts->log.push_back(line);
    });
    engine::takeMissing();
    app::useResources();
    linkArchives(phone);
    setServerHost(server.address());
    director().reset();
    gameClock().replayFrom(TestBed::now());
    gameClock().setRandomSeed(start.seed);
    srand48(start.seed);
}

WholeGame::~WholeGame()
{
    kill();
    for (const std::string& missing : takeMissing()) {
        ADD_FAILURE() << missing;
    }
    engine::listenToLog({});
    engine::setVerbose(true);
    gameClock().followRealTime();
}

// --- The application's life

void WholeGame::start(Caller caller)
{
    launch();
    play("start\nsettle", caller);
}

void WholeGame::start(Place place, Caller caller)
{
    start(caller);
    goTo(place, caller);
}

void WholeGame::launch()
{
    kill();
    if (_parts->usesRealTime) gameClock().followRealTime();
    const app::DataFolder folder({.player = beginning().player, .data = phone});
    engine::display().setFrameSize(beginning().tall ? kTallFrame : kFrame);
    if (_parts->timesFrames) canvas();  // without one, no picture is read ahead
    _parts->application.launched();
    _parts->isRunning = true;
    step();
}

void WholeGame::kill()
{
    if (!std::exchange(_parts->isRunning, false)) return;
    const std::time_t time = now();
    director().reset();
    gameClock().replayFrom(time);
    engine::audio().end();
    HttpConnection::getInstance().forgetFailed();
    CommonPopUp::getInstance().init();
    forgetGame();
}

void WholeGame::leaveFor(int seconds)
{
    _parts->application.toBackground();
    if (seconds > 0) skipTime(seconds);  // even 0 would replace the real clock
    _parts->application.toForeground();
    step(kFramesToReact);
}

void WholeGame::skipTime(int seconds)
{
    const auto played = static_cast<std::time_t>(director().steps() / engine::kStepsPerSecond);
    gameClock().replayFrom(now() + seconds - played);
}

void WholeGame::useRealTime()
{
    _parts->usesRealTime = true;
}

std::time_t WholeGame::now() const
{
    return gameClock().now();
}

// --- Trouble

void WholeGame::pressRetries()
{
    _parts->pressesRetries = true;
}

void WholeGame::interruptPopups()
{
    _parts->interrupts = true;
}

void WholeGame::coverPopup()
{
    const std::string popup = openPopup();
    if (std::exchange(_parts->covered, popup) == popup || popup.empty()) return;
    const auto isBack = [&] {
        press(generalText("Retry"), _parts->guide.front());  // ignored while a scene fades in
        return openPopup() == popup;
    };
    stepUntil([] { return !engine::http::isBusy(); });  // the test may have come back itself
    _parts->application.toBackground();
    _parts->application.toForeground();
    HttpConnection::getInstance().showDownloadError(503);
    EXPECT_TRUE(stepUntil([] { return CommonPopUp::getInstance().isErrorShown(); }))
        << "no error over\n"
        << popup;
    EXPECT_TRUE(stepUntil(isBack)) << "never came back:\n" << popup << "now there is:\n" << texts();
    step(10);  // or the test's next tap could make a double tap with the one on Retry
}

// --- Fingers and keys

void WholeGame::tap(const std::string& caption, Caller caller)
{
    act("tap " + app::inOneLine(caption), caller);
}

void WholeGame::tap(Vec point, Caller caller)
{
    act("0 tap " + coordinates(point), caller);
}

void WholeGame::doubleTap(Vec point, Caller caller)
{
    for (int taps = 0; taps < 2; ++taps) {
        tap(point, caller);
        step(4);
    }
    settle(caller);
}

void WholeGame::hold(const std::string& caption, Caller caller)
{
    act("hold " + app::inOneLine(caption), caller);
}

void WholeGame::hold(Vec point, int frames, Caller caller)
{
    act("0 hold " + coordinates(point) + " " + std::to_string(frames), caller);
}

void WholeGame::drag(Vec from, Vec to, int frames, Caller caller)
{
    act("0 drag " + coordinates(from) + " " + coordinates(to) + " " + std::to_string(frames),
        caller);
}

void WholeGame::scrollTo(const std::string& caption, Caller caller)
{
    if (sees(caption)) return;
    std::vector<engine::Ref<engine::ScrollView>> lists;
    for (Node* const node : shownInReadingOrder()) {
        if (auto* const list = dynamic_cast<engine::ScrollView*>(node)) lists.emplace_back(list);
    }
    for (const auto& list : lists) {
        const auto scroll = [&](float offset) {
            list->setOffset(std::min(offset, list->maxOffset()));
            step();
        };
        if (list->minOffset() >= list->maxOffset()) continue;
        scroll(list->minOffset());
        while (!sees(caption) && list->offset() < list->maxOffset()) {
            scroll(list->offset() + kScrollStep);
        }
        // Further into the list's window, so that the rest of the caption's row shows too.
        if (!sees(caption)) continue;
        if (list->offset() > list->minOffset()) scroll(list->offset() + 2 * kScrollStep);
        return;
    }
    giveUp("No list has " + caption, caller);
}

void WholeGame::pick(const std::string& caption, Caller caller)
{
    scrollTo(caption, caller);
    tap(caption, caller);
}

void WholeGame::closePages(Caller caller)
{
    for (step(10); !sees("閉じる"); step(10)) {
        tap("次へ", caller);
    }
    tap("閉じる", caller);
}

void WholeGame::type(const std::string& text, Caller caller)
{
    act("0 type " + text, caller);
}

void WholeGame::erase(int characters, Caller caller)
{
    for (int i = 0; i < characters; ++i) {
        act("0 delete", caller);
    }
}

void WholeGame::pressBack(Caller caller)
{
    act("0 back", caller);
}

void WholeGame::receive(const SDL_Event& event)
{
    ASSERT_TRUE(canvas());
    SDL_Event copy = event;
    SDL_PushEvent(&copy);
    playFrame([this] { _parts->window->handOn(_parts->application); });
}

void WholeGame::act(const std::string& taps, const Caller& caller)
{
    play(taps, caller);
    step(kFramesToReact - 1);
}

void WholeGame::play(const std::string& taps, Caller caller)
{
    app::Taps script(&_parts->guide, [this](const std::string& file) { return savePicture(file); });
    const std::string fault = script.read(taps);
    if (!fault.empty()) giveUp("Can't read " + fault, caller);
    while (!script.isDone()) {
        playFrame([&] {
            script.play(_parts->application);
            if (script.isStuck()) giveUp("Waited in vain at " + script.next(), caller);
        });
    }
    _parts->played.push_back(app::inOneLine(taps));
}

// --- Time

void WholeGame::step(int frames)
{
    for (int i = 0; i < frames; ++i) {
        playFrame([] {});
    }
}

void WholeGame::playFrame(const std::function<void()>& moveFingers)
{
    if (_parts->pressesRetries) press(generalText("Retry"), _parts->guide.front());
    if (_parts->interrupts) coverPopup();
    const bool isTimed = _parts->timesFrames && canvas();
    const double start = isTimed ? app::threadMilliseconds() : 0;
    moveFingers();
    director().step();
    if (isTimed) {
        director().draw(*canvas());
        reportIfSlow(app::threadMilliseconds() - start, words(place()));
    }
    if (_parts->usesRealTime) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void WholeGame::settle(Caller caller)
{
    play("settle", caller);
}

void WholeGame::goTo(Place place, Caller caller)
{
    play("go " + words(place), caller);
}

void WholeGame::waitFor(Place place, Caller caller)
{
    play("reach " + words(place) + "\nsettle", caller);
}

void WholeGame::waitFor(const std::string& caption, Caller caller)
{
    play("wait " + app::inOneLine(caption), caller);
}

void WholeGame::waitUntilGone(const std::string& caption, Caller caller)
{
    play("gone " + app::inOneLine(caption), caller);
}

void WholeGame::waitUntil(const std::function<bool()>& condition, int frames, Caller caller)
{
    for (int frame = 0; !condition(); ++frame) {
        if (frame == frames) giveUp("Waited in vain for a condition", caller);
        step();
    }
}

// The shown screen's class and its place: "MailList (5 6)".
std::string WholeGame::describeScreen() const
{
    const Node* const scene = director().scene();
    const Node* const screen = scene ? findScreen(*scene) : nullptr;
    return (screen ? app::className(*screen) : "Nothing") + " (" + words(place()) + ")";
}

void WholeGame::giveUp(const std::string& reason, const Caller& caller)
{
    shot("failure");
    std::string message = reason + "\nPlayed before:";
    const auto& played = _parts->played;
    for (auto i = played.size() - std::min(played.size(), kLinesRecalled); i < played.size(); ++i) {
        message += "\n  " + played[i];
    }
    message += "\n" + describeScreen() + " shows:";
    for (const Node* const node : shownInReadingOrder()) {
        if (!node->caption().empty()) message += " | " + app::captionOf(*node);
    }
    const int line = static_cast<int>(caller.line());
    ADD_FAILURE_AT(caller.file_name(), line) << message;
    // Ends the test without a second report.
    throw testing::AssertionException(testing::TestPartResult(
        testing::TestPartResult::kFatalFailure, caller.file_name(), line, message.c_str()));
}

// --- Screen, sound and log

Place WholeGame::place() const
{
    return GameData::getInstance().requested;
}

int WholeGame::sees(const std::string& caption) const
{
    return static_cast<int>(nodes(caption).size());
}

bool WholeGame::reads(const std::string& part) const
{
    return texts().find(part) != std::string::npos;
}

std::string WholeGame::texts() const
{
    std::string lines;
    for (const Node* const node : shownInReadingOrder()) {
        if (dynamic_cast<const engine::Label*>(node) && !node->caption().empty())
            lines += node->caption() + "\n";
    }
    return lines;
}

std::vector<Node*> WholeGame::nodes(const std::string& caption) const
{
    std::vector<Node*> nodes = shownInReadingOrder();
    std::erase_if(nodes, [&](const Node* node) { return node->caption() != caption; });
    return nodes;
}

Vec WholeGame::find(const std::string& caption, std::size_t index, Caller caller)
{
    const std::vector<Node*> found = nodes(caption);
    if (index >= found.size())
        giveUp(caption + " is shown " + std::to_string(found.size()) + " times", caller);
    return app::middleOf(*found[index]);
}

Vec WholeGame::nearest(const std::string& caption, const std::string& neighbour, Caller caller)
{
    const Vec goal = find(neighbour, 0, caller);
    const auto distance = [goal](Vec point) {
        return std::hypot(point.x - goal.x, point.y - goal.y);
    };
    Vec best = find(caption, 0, caller);
    for (const Node* const node : nodes(caption)) {
        best = std::ranges::min(best, app::middleOf(*node), {}, distance);
    }
    return best;
}

std::string WholeGame::tree() const
{
    return director().scene() ? app::describeTree(*director().scene()) : "";
}

void WholeGame::shot(const std::string& name)
{
    const std::string file = shotFile(name);
    if (file.empty()) return;
    // Tests that run side by side may share a fixture's picture: the last whole one stays.
    const std::string draft = file + std::to_string(getpid());
    EXPECT_TRUE(savePicture(draft) && std::rename(draft.c_str(), file.c_str()) == 0) << file;
}

void WholeGame::look(const std::string& name)
{
    step(20);
    shot(name);
}

// Null when no window can be opened.
engine::Canvas* WholeGame::canvas()
{
    auto& window = _parts->window;
    if (!window) window = engine::Window::open("Velnor", engine::display().frameSize(), false);
    if (!window) return nullptr;
    window->canvas().drawOnlyForSaving();
    return &window->canvas();
}

bool WholeGame::savePicture(const std::string& file)
{
    if (!canvas()) return false;
    director().draw(*canvas());
    return canvas()->save(file.c_str());
}

int WholeGame::heard(const std::string& sound) const
{
    return said("Playing " + sound);
}

int WholeGame::said(const std::string& text) const
{
    const std::lock_guard lock(_parts->logMutex);
    return static_cast<int>(std::ranges::count_if(
        _parts->log, [&](const std::string& line) { return line.find(text) != line.npos; }));
}

std::vector<std::string> WholeGame::javaCalls(const std::string& method) const
{
    return _parts->java.calls(method);
}

std::vector<std::string> WholeGame::takeMissing()
{
    return engine::takeMissing();
}

UserData& WholeGame::user()
{
    return UserData::getInstance();
}
