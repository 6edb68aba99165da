#pragma once

#include "Classes/Startup/CharacterIntroduction.h"
#include "Classes/Startup/StartupLoadingThread.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/PopUps/DownloadView.h"
#include "engine/Call.h"
#include "engine/ProgressBar.h"

// The loading screen: the progress, and above it the game's characters.
class StartupLoadingScene : public engine::Layer
{
public:
    // `done` is called when everything is loaded and the curtain has closed.
    explicit StartupLoadingScene(engine::Call<> done);
    ~StartupLoadingScene() override;

    // Returns a node for the screen before this one, which loads this screen's large pictures
    // ahead.
    static engine::Ref<engine::Node> prepare();

private:
    void viewInit();
    void step();
    void followDownload();
    void initLoadingCount();
    void followLoading();
    void fill(engine::ProgressBar& bar, float target);
    void close();

    const engine::Call<> _done;
    StartupLoadingThread _loading;
    const WorkerThreadEx _thread{_loading};
    CharacterIntroduction* _introduction;

    engine::Sprite* _frame = nullptr;
    ExLabel* _caption = nullptr;
    DownloadCount* _count = nullptr;
    engine::ProgressBar* _downloadMeter = nullptr;
    engine::ProgressBar* _gauge = nullptr;

    DownloadResources::Progress _download;  // the progress shown last
    float _shownPercent = 0;
    float _speed = 1;  // percent a step
};
