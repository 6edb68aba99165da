#pragma once

#include <memory>

#include "Classes/Startup/StartupLoadingThread.h"
#include "engine/Call.h"
#include "engine/Label.h"
#include "engine/Node.h"

// What the player sees while the game loads: a plain bar.
class StartupLoadingScene : public engine::Layer
{
public:
    // `done`: all is there, and this has faded out.
    explicit StartupLoadingScene(engine::Call<> done);

private:
    StartupLoadingScene(engine::Call<> done, std::unique_ptr<StartupLoadingThread> loading);
    void step();

    const engine::Call<> _done;
    const StartupLoadingThread& _loading;
    const WorkerThread _thread;
    engine::Node* _bar;
    float _percent = 0;  // shown
};
