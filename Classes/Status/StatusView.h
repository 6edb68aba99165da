#pragma once

#include <string>
#include <vector>

#include "Classes/Status/StatusScreen.h"

class ExLabel;

// The player's account, extension levels and packs, with buttons to change password, name and
// title.
class StatusView : public StatusScreen
{
public:
    void init() override;

private:
    void initShowObject();
    void addAccount(engine::Node& block);
    void addExtensions(engine::Node& block) const;
    void addButtons(engine::Node& block);

    void pushChangeNameButton();
    void pushChangeTitleButton();
    void pushChangePasswordButton();
    void showChangePasswordPopup();
    void httpRequestChangePassword(const std::string& password);
    void httpResponseChangePassword(const std::string& password);
    void showChangePasswordSuccessPopup();

    ExLabel* _password = nullptr;
};

// The titles that the player owns, to choose the one that is shown with the name.
class TitleSelect : public StatusScreen
{
public:
    void init() override;

private:
    void chooseTitle(unsigned titleId);

    std::vector<unsigned> _titles;
};
