#pragma once

#include "Classes/Startup/StartupPage.h"

class TitleAnime;

// The title with its music. Whoever touches it goes into the game; who has left an adventure
// unfinished is first asked whether it goes on.
class TitleScene : public StartupPage
{
public:
    static engine::Ref<TitleScene> create() { return engine::make<TitleScene>(); }

    TitleScene();

    Next proc() override;

private:
    void returnBattleCheck();
    void start();

    TitleAnime* _title;
    engine::Node* _question = nullptr;
    Next _next = Next::Stay;
};
