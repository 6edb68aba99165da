#pragma once

#include <deque>
#include <string>
#include <vector>

#include "Classes/Status/StatusScreen.h"
#include "engine/TextBox.h"

class ExLabel;

// The player enters a promotional code, whose reward comes by mail. Banners of the running
// promotions stand below the input.
class SerialCode : public StatusScreen
{
public:
    void init() override;
    void proc() override;

private:
    void initSendButton();
    void addEditBox();
    void textChanged(const std::string& text);

    void pushSendButton();
    void httpRequestCheckSerial();
    void httpResponseCheckSerial(const Reply& reply);
    void showResultPopup(const std::string& text);

    void httpResponseGetBannerPath(const Reply& reply);
    void httpRequestLoadBanner(const std::string& path);
    void httpResponseLoadBanner();
    void addTableView();

    std::string _refusal;  // what the player is told; empty for a success
    engine::TextBox* _box = nullptr;
    engine::MenuItem* _sendButton = nullptr;
    engine::Node* _warning = nullptr;  // a strip with the text

    static constexpr char kBannerListTag[] = "_GetBannerPath_";
    Exchange _bannerList{{.path = "/serial_id/banner_list.php",
                          .tag = kBannerListTag,
                          .reply = Content::counted(2, 0),
                          .handles = {kAnyRefusal}}};
    std::deque<PictureExchange> _pictures;  // in the server's order
    std::vector<engine::Ref<engine::Texture>> _banners;
    int _announced = 0;                 // the count of banners in the server's list
    std::size_t _arrived = 0;           // counts those that don't decode too
    engine::Sprite* _mascot = nullptr;  // jumps until the banners are shown
};
