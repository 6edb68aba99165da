#pragma once

#include <functional>
#include <vector>

#include "Classes/Status/StatusScreen.h"
#include "GameLibs/UserData/Inquiry.h"
#include "GameLibs/Widgets/IconButton.h"

// A menu of icon buttons in two columns.
class IconMenuScreen : public StatusScreen
{
protected:
    struct Entry
    {
        IconButton button;  // without an icon: an advertisement
        std::function<void()> press;
        bool isShown = true;
    };
    void viewInit(std::vector<Entry> entries);
    // Returns a press that opens another screen of the area.
    std::function<void()> opens(Place next);

private:
    std::vector<Entry> _entries;
};

// The hub of the status area.
class StatusMenu : public IconMenuScreen
{
public:
    void init() override;

private:
    void goWebView();
    void httpRequestInquiry();
    void showOffer();
    void showGotoTitlePopup();
    void procGotoTitlePopup();

    Inquiry _inquiry;
};

// The second page of the menu: options, sharing, payment record, terms of use and the web site.
class StatusOthers : public IconMenuScreen
{
public:
    void init() override;
};
