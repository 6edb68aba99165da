#pragma once

#include <span>

#include "Classes/Status/Presents/PresentScreen.h"

// The whole catalogue, to choose the present to send.
class PresentSendItemSelect : public PresentScreen
{
public:
    using PresentScreen::PresentScreen;
    void init() override;
};

// Sends the chosen present, with one of the server's messages, to members who can still get one.
// No sending waits for the server.
class PresentSendMenu : public PresentScreen
{
public:
    using PresentScreen::PresentScreen;
    void init() override;

private:
    void sendCreateIcon();
    void addSendButtons();
    void addSendList();
    engine::Ref<engine::Node> createRow(const _GuestUserData& member) const;
    void sendListInit();
    void checkBoxPush();

    engine::Ref<engine::Sprite> createMessage(std::size_t index) const;
    void showMessage(std::size_t index);
    void listPush();

    void allSend();
    void send(std::span<const _GuestUserData> members);

    const Present _present = Present::read(_visit.present);
    UserUnion::Players _members;  // as listed
    std::size_t _message = 0;     // index in the settings' present messages

    RowList* _list = nullptr;
    engine::Menu* _sendButtons = nullptr;
    engine::Sprite* _wishMark = nullptr;  // visible: only members who wish for the present
    engine::MenuItem* _messageButton = nullptr;
    engine::Node* _messageList = nullptr;  // while it is open
};
