#pragma once

#include "engine/Thread.h"

// A long piece of work that advances in small steps, such as the start-up load.
class WorkerThreadBaseEx
{
public:
    virtual ~WorkerThreadBaseEx() = default;

    virtual void threadEnter() {}
    // One step; true once the work is finished.
    virtual bool threadUpdate() = 0;
};

// Lets a worker take a step every 50 ms beside the main thread, so that the screen keeps moving.
// The destructor breaks the work off after the running step: the worker must outlive it.
class WorkerThreadEx
{
public:
    explicit WorkerThreadEx(WorkerThreadBaseEx& worker);

    bool hasEnded() const { return _thread.hasEnded(); }

private:
    engine::Thread _thread;
};
