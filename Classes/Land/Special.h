#pragma once

#include "GameLibs/SubScene.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "engine/Menu.h"

// Gives a monster another special skill, which the server draws: for a stone, or free during a
// campaign.
class Special : public SubScene
{
public:
    void init() override;
    void leave() override;

private:
    const _UserMonsterData& target() const { return _user.monsters.find(_user.land.newSpecial); }
    bool canPay() const { return _user.me.stones() >= stonePrice(); }
    int stonePrice() const { return _freeChangesLeft > 0 ? 0 : 1; }

    void setChangeMonster();
    void showSkill();
    void createButton();
    void addPrice(engine::Node& button) const;
    void startLesson();

    void pushSpecialSlot();
    void pushRipe();
    void viewRipePopUp();
    void lotSpecial();
    void checkLotSpecialRequestData(const Reply& reply);
    void noteChange();
    void viewNotChangePopUp();
    void changeSpecial();

    engine::MenuItem* _slot = nullptr;
    engine::Node* _slotContent = nullptr;
    engine::Node* _skillFrame = nullptr;
    engine::Menu* _buttonMenu = nullptr;

    int _freeChangesLeft = 0;  // as the button shows it
    bool _isChanged = false;   // by the last request; otherwise it was refused
    bool _isSmoking = false;
    // The changes of this visit.
    int _paidChanges = 0;
    int _freeChanges = 0;
};
