#pragma once

#include "Classes/Startup/StartupPage.h"

class TitleAnime;

// The title with its music. A touch starts the game; a player with an unfinished adventure is first
// asked whether to resume it.
class TitleScene : public StartupPage
{
public:
    static engine::Ref<TitleScene> create() { return engine::make<TitleScene>(); }

    TitleScene();

    Next proc() override;

private:
    void viewPopup();
    void pushNo();
    void start();

    TitleAnime* _title;
    engine::Node* _question = nullptr;  // the popup that asks whether to resume
    Next _next = Next::Stay;
};
