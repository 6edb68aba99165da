#pragma once

#include "Classes/Startup/StartupPage.h"
#include "engine/Menu.h"

// The menu that drops over the title and over the lock-out screen behind a curtain: transfer of the
// account, repair of the resources, and an inquiry. Hidden while it is closed.
class TitleMenu : public engine::Node
{
public:
    // Its place is that of its middle.
    static engine::Ref<TitleMenu> create() { return engine::make<TitleMenu>(); }

    TitleMenu();

    // Neither does anything while the curtain moves.
    void Open();
    void Close();
    // Once a frame while it is visible. Answers what the player has chosen: Transfer, or the Game
    // after a repair.
    StartupPage::Next proc();
    // For the lock-out screen: the account can always be transferred, the resources not repaired.
    void manyTarminalSetting();
};
