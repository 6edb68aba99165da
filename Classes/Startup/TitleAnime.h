#pragma once

#include "Classes/Startup/TitleMenu.h"
#include "Classes/Startup/TitleParts.h"

class TouchControlLayer;

// The title's pictures, banners and menu. The parts appear one after the other, and then a touch
// starts the game; an earlier touch shows all parts at once.
class TitleAnime : public engine::Layer
{
public:
    TitleAnime();

    // Call once a frame. Returns Stay until the player starts, or chooses something in the menu.
    StartupPage::Next proc();

    bool touchBegan(const engine::Touch& touch) override;

protected:
    void onExit() override;

private:
    void pushMenu();

    std::vector<std::unique_ptr<BaseAnime>> _parts;
    std::size_t _current = 0;
    TouchControlLayer* _blocker;  // enabled during the first fade
    TitleMenu* _menu;
    StartupPage::Next _result = StartupPage::Next::Stay;
};
