#pragma once

#include <string>
#include <vector>

#include "Classes/Status/StatusScreen.h"

class ExLabel;

// The player enters a promotional code, whose reward comes by mail. Banners of the running
// promotions stand below the input.
class SerialCode : public StatusScreen
{
public:
    void init() override;
    void proc() override;
    void leave() override;

private:
    void addEditBox();
    void removeEditBox();
    void textChanged(const std::string& text);

    void pushSendButton();
    void httpRequestCheckSerial();
    void httpResponseCheckSerial(const Reply& reply);

    void httpResponseGetBannerPath(const Reply& reply);
    void httpResponseLoadBanner();
    void addTableView();

    std::string _code;
    engine::TextBox* _box = nullptr;  // null while a popup is open
    engine::MenuItem* _sendButton = nullptr;
    ExLabel* _warning = nullptr;

    Exchange _bannerList{
        {.path = "/serial_id/banner_list.php", .tag = "_GetBannerPath_", .handles = {kAnyRefusal}}};
    std::vector<std::string> _bannerTags;  // of the requests, in the server's order
    std::vector<engine::Ref<engine::Texture>> _banners;
    int _announced = 0;
    std::size_t _arrived = 0;           // banners that don't decode included
    engine::Sprite* _waiter = nullptr;  // jumps until the banners are shown
};
