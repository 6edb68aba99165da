#pragma once

#include <optional>

#include "Classes/Startup/StartupPage.h"
#include "GameLibs/Stage/Curtain.h"
#include "GameLibs/UserData/Inquiry.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Menu.h"

// A small stage that opens over the title and over the lock-out screen: transfer of the account,
// repair of the resources, and an inquiry. It covers the window, and is hidden while it is closed.
class TitleMenu : public engine::Layer
{
public:
    static engine::Ref<TitleMenu> create() { return engine::make<TitleMenu>(); }

    TitleMenu();

    // Opening and closing do nothing while the curtain moves. Closing cancels an inquiry that has
    // no reply yet.
    void Open();
    void Close();
    // For the button beside the menu.
    void toggle();
    // Call once a frame while the menu is visible. Returns the player's choice: Transfer, or Game
    // after a repair.
    StartupPage::Next proc();
    // For the lock-out screen: there the account can always be transferred, and nothing repaired.
    void manyTarminalSetting();

private:
    using Press = void (TitleMenu::*)();

    engine::MenuItem* addOnStage(const engine::Ref<engine::MenuItem>& item, engine::Vec place);
    engine::MenuItem* addIcon(const char* image, const char* caption, float x, Press press);
    void pushTransferButton();
    void pushResourceButton();
    void pushInquiryButton();
    void endInquiry();

    void moveCurtain();
    bool isIdle() const;

    engine::Node* _stage;
    engine::Menu* _buttons;
    Curtain* _curtain;
    engine::MenuItem* _transfer;
    engine::MenuItem* _repair;

    StartupPage::Next _chosen = StartupPage::Next::Stay;
    bool _moving = false;
    bool _closing = false;

    std::optional<Inquiry> _inquiry;
    engine::Node* _waiting = nullptr;  // what the player sees while the inquiry runs
};

// What the title and the lock-out screen have beside the menu: the button for it in the upper right
// corner, and the player's id in the upper left one.
engine::Ref<engine::Menu> createTitleMenuButton(engine::Call<> press);
engine::Ref<ExLabel> createOwnIdLabel();
