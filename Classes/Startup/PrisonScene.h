#pragma once

#include "Classes/Startup/TitleMenu.h"
#include "engine/Node.h"

// The lock-out screen, shown when the account is in use on another device. The title's menu
// leads from here to the transfer or to an inquiry.
class PrisonScene : public engine::Layer
{
public:
    PrisonScene();

    void backPressed() override;

private:
    void windowInit();
    void mainLoop();
    void pushMenu() { _menu->toggle(); }
    void startTransfer();

    engine::Node* _text;
    TitleMenu* _menu;
};
