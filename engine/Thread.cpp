#include "engine/Thread.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <vector>

#include "engine/Clock.h"
#include "engine/Director.h"

namespace engine {

namespace {

// In the order in which they were made. Only the main thread touches it.
std::vector<Thread*>& replayedThreads()
{
    static auto* const threads = new std::vector<Thread*>;
    return *threads;
}

int stepsIn(double seconds)
{
    const double tolerance = 0.001;  // n/30 s are n steps, whatever the rounding
    return std::max(1, static_cast<int>(std::ceil(seconds * kStepsPerSecond - tolerance)));
}

}  // namespace

Thread::Thread(std::function<void(Thread&)> work) : _replayed(gameClock().isReplayed())
{
    if (_replayed) replayedThreads().push_back(this);
    _thread = std::thread([this, work = std::move(work)] { run(work); });
}

void Thread::run(const std::function<void(Thread&)>& work)
{
    if (_replayed) {
        std::unique_lock lock(_mutex);
        waitForTurn(lock);
    }
    work(*this);
    const std::lock_guard lock(_mutex);
    _ended = true;
    _hasTurn = false;
    _changed.notify_all();
}

void Thread::stop()
{
    {
        const std::lock_guard lock(_mutex);
        _stopped = true;
        _changed.notify_all();
    }
    if (_thread.joinable()) _thread.join();
    std::erase(replayedThreads(), this);
}

bool Thread::hasEnded() const
{
    const std::lock_guard lock(_mutex);
    return _ended;
}

bool Thread::isToldToStop() const
{
    const std::lock_guard lock(_mutex);
    return _stopped;
}

bool Thread::pause(double seconds)
{
    std::unique_lock lock(_mutex);
    if (_replayed) {
        _stepsLeft = stepsIn(seconds);
        _hasTurn = false;
        _changed.notify_all();
        waitForTurn(lock);
    } else {
        _changed.wait_for(lock, std::chrono::duration<double>(seconds),
                          [this] { return _stopped; });
    }
    return !_stopped;
}

void Thread::waitForTurn(std::unique_lock<std::mutex>& lock)
{
    _changed.wait(lock, [this] { return _hasTurn || _stopped; });
}

void Thread::takeTurn()
{
    std::unique_lock lock(_mutex);
    if (_ended || --_stepsLeft > 0) return;
    _hasTurn = true;
    _changed.notify_all();
    _changed.wait(lock, [this] { return !_hasTurn; });
}

void Thread::takeTurns()
{
    for (Thread* thread : replayedThreads()) {
        thread->takeTurn();
    }
}

}  // namespace engine
