#pragma once

#include "GameLibs/SubScene.h"

// The end of the tutorial: three pages on what the game is about, and the first panel of the
// mission board. The stamp screen or home follows.
class TutorialEnd : public SubScene
{
public:
    void init() override;

private:
    void showPage();
    void pushButton();
    void jumpNextScene();

    engine::Node* _card = nullptr;
    int _page = 1;
};
