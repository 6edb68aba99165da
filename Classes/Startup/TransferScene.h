#pragma once

#include <cstdint>
#include <string>

#include "Classes/Startup/StartupPage.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "engine/Http.h"
#include "engine/Menu.h"
#include "engine/TextBox.h"

// Brings an account to this device: the player types its id and the password that was set on the
// old one. Then the game starts with it, and what was here of another account is gone.
class TransferScene : public StartupPage
{
public:
    TransferScene();

    Next proc() override { return _next; }

private:
    using Step = void (TransferScene::*)();

    void addTexts();
    void initMenu();

    void input();
    void stopInput();
    void addEditBox();
    void removeEditBox();
    void validate();
    std::uint32_t typedId() const;

    void pushOkButton();
    void pushCancelButton();
    void leave(Next next);

    void httpRequestCheckPassword(const std::string& password);
    void httpRequestUpdateFlag();
    void send(const char* path, std::uint32_t asWhom, const std::string& body, Step accepted);
    void httpResponse(const char* path, const engine::http::Reply& answer, Step accepted);
    void httpConnectError(int code);
    void showBadPopup();
    void pushBadPopupButton();
    SimplePopUp& openPopup();
    void closePopup();
    void takeAccount();

    Next _next = Next::Transfer;
    engine::Layer* _back;
    engine::Layer* _front;
    engine::Node* _mask;
    engine::Menu* _menu;
    engine::MenuItem* _okButton;
    engine::MenuItem* _cancelButton;

    engine::TextBox* _idBox = nullptr;  // none while nothing can be typed
    engine::TextBox* _passBox = nullptr;
    std::string _id;  // what was typed last

    SimplePopUp* _popup = nullptr;
    RunningFigure* _figure = nullptr;  // of the popup, while the server is asked
};
