#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

// A worker thread, created and destroyed by the main thread. In a replayed run its pauses
// count steps, and the main thread stands still at the start of a step while it works, so that both
// always meet at the same points. It must therefore poll with pauses for whatever the main thread
// is to do, never block on it.
class Thread
{
public:
    // Begins at once; in a replayed run with the next step.
    explicit Thread(std::function<void(Thread&)> work);
    ~Thread() { stop(); }
    Thread(const Thread&) = delete;
    Thread& operator=(const Thread&) = delete;

    // Tells the work to stop, and waits until it has.
    void stop();
    bool hasEnded() const;

    // --- For the work itself

    bool isToldToStop() const;
    // Sleeps; returns false as soon as the thread is told to stop.
    bool pause(double seconds);

    // --- For the director: in a replayed run, lets each thread work whose pause is over.

    static void takeTurns();

private:
    void run(const std::function<void(Thread&)>& work);
    void waitForTurn(std::unique_lock<std::mutex>& lock);
    void takeTurn();

    const bool _replayed;
    mutable std::mutex _mutex;
    std::condition_variable _changed;
    bool _stopped = false;
    bool _ended = false;
    bool _hasTurn = false;  // in a replayed run
    int _stepsLeft = 1;     // until it has its next turn
    std::thread _thread;
};

}  // namespace engine
