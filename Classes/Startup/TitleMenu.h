#pragma once

#include <optional>

#include "Classes/Startup/StartupPage.h"
#include "GameLibs/Stage/Curtain.h"
#include "GameLibs/UserData/Inquiry.h"
#include "engine/Menu.h"

// A small stage that opens over the title and over the lock-out screen: transfer of the account,
// repair of the resources, and an inquiry. The layer covers the window, and is hidden while closed.
class TitleMenu : public engine::Layer
{
public:
    static engine::Ref<TitleMenu> create() { return engine::make<TitleMenu>(); }

    TitleMenu();
    ~TitleMenu() override;

    // Opening and closing do nothing while the curtain moves. Closing cancels an inquiry that has
    // no reply yet.
    void Open();
    void Close();
    // Opens a closed menu, and closes an open one.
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
    void httpRequestInquiry();
    void httpResponseInquiry();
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
    engine::Node* _waiting = nullptr;  // darkness and mascot during the inquiry
};

// The menu's button in the upper right corner.
engine::Ref<engine::Menu> createTitleMenuButton(engine::Call<> press);
// Adds the player's id in the upper left corner.
void viewUserID(engine::Node& screen);
