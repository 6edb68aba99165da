#pragma once

#include "Classes/Status/StatusScreen.h"
#include "Classes/Status/StatusVisit.h"
#include "GameLibs/Common/Summon/NewMonsters.h"

// The management's mails, each with a reward. One button receives ten of them at once.
class MailList : public StatusScreen
{
public:
    explicit MailList(StatusVisit& visit) : _visit(visit) {}
    void init() override;

private:
    void wantGifts();
    void initTableView();
    void pushAllMail();
    void createPluralPopup();

    StatusVisit& _visit;
    NewMonsters _newMonsters;
    std::vector<UserMailData> _mails;  // as listed; the player's table changes during a request
    RowList* _list = nullptr;
    engine::MenuItem* _allButton = nullptr;
};

// One mail's text and reward, and the button that receives it.
class MailDetail : public StatusScreen
{
public:
    explicit MailDetail(StatusVisit& visit) : _visit(visit) {}
    void init() override;

private:
    void initViewTable();
    void pushReturnButton();  // the button "Receive"
    void showItemDetail();
    // Shows the reward's icon in the popup, under a message.
    void showRewardPopup(const std::string& message);
    // Announces new quests, then leads to the list, or home when no mail is left.
    void goBack();

    const StatusVisit& _visit;
    UserMailData _mail;
};
