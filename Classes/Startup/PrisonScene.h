#pragma once

#include "Classes/Startup/TitleMenu.h"
#include "engine/Node.h"

// Where a player ends whose account is in use on another device: it says so, and the title's menu
// leads to the transfer or to an inquiry.
class PrisonScene : public engine::Layer
{
public:
    PrisonScene();

    void backPressed() override;

private:
    void windowInit();
    void mainLoop();
    void pushMenu();
    void startTransfer();

    engine::Node* _text;
    TitleMenu* _menu;
};
