#pragma once

#include <cstdint>
#include <string>

#include "Classes/Startup/StartupPage.h"
#include "GameLibs/PopUps/SimplePopUp.h"
#include "engine/Http.h"
#include "engine/Menu.h"
#include "engine/TextBox.h"

// Brings an account to this device: the player types its id and the password that was set on the
// old one. Then the game starts with that account, and the previous account's files are deleted.
class TransferScene : public StartupPage
{
public:
    TransferScene();

    Next proc() override { return _next; }

private:
    using Response = void (TransferScene::*)(const engine::http::Reply&);

    void addTexts();
    void initMenu();

    void addEditBox();
    void validate();
    std::uint32_t typedId() const;

    void pushOkButton();
    void pushCancelButton();
    void fadeOutTo(Next next);

    void showNowConnectPopup();
    void httpRequestCheckPassword();
    void httpResponseCheckPassword(const engine::http::Reply& reply);
    void httpRequestUpdateFlag();
    void httpResponseUpdateFlag(const engine::http::Reply& reply);
    void send(const char* path, std::uint32_t ownId, const std::string& body, Response response);
    bool isAccepted(const char* handler, const engine::http::Reply& reply);
    void httpConnectError(int code);
    void showBadPopup();
    SimplePopUp& openPopup();
    void closePopup();
    void takeAccount();

    Next _next = Next::Stay;
    engine::Layer* _back;
    engine::Layer* _front;
    engine::Node* _mask;
    engine::MenuItem* _okButton;
    engine::MenuItem* _cancelButton;

    engine::TextBox* _idBox = nullptr;
    engine::TextBox* _passBox = nullptr;

    SimplePopUp* _popup = nullptr;
    RunningFigure* _figure = nullptr;  // on the connecting popup
};
