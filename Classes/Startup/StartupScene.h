#pragma once

#include <cstddef>

#include "Classes/Startup/StartupPage.h"
#include "GameLibs/Widgets/RunningFigure.h"
#include "engine/Node.h"

// The first screen of every run, and of every return to the title. Behind a running figure it
// requests defines, settings and banners, and registers an account for a new player.
// Then come the maker's logo, an announcement, and the title; or the transfer of an account that is
// in use on another device.
class StartupScene : public engine::ColorLayer
{
public:
    StartupScene();
    static engine::Ref<StartupScene> create();

    bool touchBegan(const engine::Touch& touch) override;
    void backPressed() override;

protected:
    void onEnter() override;

private:
    using Step = void (StartupScene::*)();

    void mainLoop() { (this->*_step)(); }

    // --- Requests to the server

    void sendRequest();
    void checkRequests();
    void waitForFigure();
    void showNowConnect();
    bool takeOverFailure();
    void showVersionUp();
    void showConnectError();
    void pushRetryButton();

    // --- The logo and the announcement

    void initLogo();
    void logo();
    void initInfo();
    void info();
    bool hasPhaseEnded(int steps);
    void showHiddenFigure();

    // --- The title and the transfer

    void initMainLoop();
    void runPage();
    void changeScene(StartupPage::Next next);
    void startGame();

    Step _step = &StartupScene::checkRequests;

    // True when another device uses the account. Passed to the new game, because the old game's
    // state is destroyed.
    const bool _otherDevice;

    std::size_t _request = 0;          // an index into the table of requests
    int _waitedSteps = 0;              // for that request's reply
    RunningFigure* _figure = nullptr;  // null while a failure is shown

    int _phaseSteps = 0;  // since the logo or the announcement came
    engine::Node* _mask = nullptr;
    int _infoTouches = 0;

    StartupPage* _page = nullptr;
};
