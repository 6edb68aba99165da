#pragma once

#include "Classes/Startup/TitleMenu.h"
#include "Classes/Startup/TitleParts.h"

class TouchControlLayer;

// All that is seen on the title: its parts appear one after the other, then it waits for a touch.
// An earlier touch brings them all at once. Banners and a menu belong to it.
class TitleAnime : public engine::Layer
{
public:
    TitleAnime();

    // Once a frame: Stay until the player starts, or chooses something in the menu.
    StartupPage::Next proc();

    bool touchBegan(const engine::Touch& touch) override;

protected:
    void onExit() override;

private:
    void pushMenu();

    std::vector<std::unique_ptr<BaseAnime>> _parts;
    std::size_t _current = 0;
    TouchControlLayer* _blocker;  // while it is still dark
    TitleMenu* _menu;
    StartupPage::Next _result = StartupPage::Next::Stay;
};
