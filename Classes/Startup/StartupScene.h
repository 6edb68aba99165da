#pragma once

#include <cstddef>

#include "Classes/Startup/StartupPage.h"
#include "GameLibs/Widgets/RunningFigure.h"
#include "engine/Node.h"

// The first screen of every run, and of every return to the title. While a figure runs, it asks the
// server all that must be known before the game can begin, and makes an account for a new player.
// Then come the maker's logo, an announcement, and the title; or the transfer of an account that is
// in use on another device.
class StartupScene : public engine::ColorLayer
{
public:
    StartupScene();
    static engine::Ref<StartupScene> create();
    // A new, empty scene, and how the layer gets into it.
    static engine::Ref<engine::Node> scene();
    static void createScene(engine::Node& scene, const engine::Ref<StartupScene>& layer);

    bool touchBegan(const engine::Touch& touch) override;
    void backPressed() override;

protected:
    void onEnter() override;

private:
    using Step = void (StartupScene::*)();

    void mainLoop() { (this->*_step)(); }

    // --- Requests to the server

    void ask();
    void askServer();
    void waitForFigure();
    void showNowConnect();
    bool takeOverFailure();
    void showVersionUp();
    void showConnectError();
    void pushRetryButton();

    // --- What is shown before the title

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

    Step _step = &StartupScene::askServer;

    // True when another device uses the account. Passed to the new game, because the old game's
    // state is destroyed.
    const bool _otherDevice;

    std::size_t _question = 0;
    int _waited = 0;                   // steps spent waiting for the reply
    RunningFigure* _figure = nullptr;  // none while a failure is shown

    int _phase = 0;  // steps since the logo or the announcement came
    engine::Node* _mask = nullptr;
    int _infoTouches = 0;

    StartupPage::Next _current = StartupPage::Next::Stay;
    StartupPage* _page = nullptr;
};
