#pragma once

#include "GameLibs/SubScene.h"
#include "GameLibs/Widgets/ExTableView.h"

// What has been sent to the player, as a list. A touch opens a mail in the popup, where its gift
// can be taken.
class Mailbox : public SubScene, public engine::TableSource
{
public:
    void init() override;

private:
    int numberOfCellsInTableView(engine::TableView*) override;
    engine::Size cellSizeForTable(engine::TableView*, int index) override;
    engine::Ref<engine::TableCell> tableCellAtIndex(engine::TableView*, int index) override;
    void tableCellTouched(engine::TableView*, engine::TableCell* cell) override;

    void askForMails();
    void showMails();
    const UserMailData& mailAt(int index) const;
    void open(const UserMailData& mail);
    void take(unsigned mailId);

    ExTableView* _list = nullptr;
    engine::Node* _noMail = nullptr;
};
