#pragma once

#include <vector>

#include "Classes/Status/StatusScreen.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Records/UserBaseData.h"

class SlotMachine;

// The slot machine's screen, for the log-in slot and for the material slot. A touch asks the server
// for a spin; the server chooses and grants the prize, and the reel stops on it.
class LoginBonus : public StatusScreen
{
public:
    void init() override;
    void proc() override;
    bool touchBegan(const engine::Touch& touch) override;

private:
    bool isLoginSlot() const { return ownPlace() == place::kSlot; }
    int spinsLeft() const { return isLoginSlot() ? _user.me.medals : _user.me.materialSpins; }

    engine::Ref<engine::Node> createSymbol(std::size_t index) const;
    void addLoginBonusInfo();
    void addTouchStartSprite();

    void spin();
    void checkSlotRequestData(const Reply& reply);
    void slotPrizeDecision();
    void addFlashEffect();
    void showStop();
    void viewGetItemPopUp();
    void answerPopup(PopUpButton pressed);
    void goBack();

    std::vector<SlotSettingData> _prizes;  // of the log-in slot, a symbol each
    SlotSettingData _won;                  // the material slot's has only the item id as its value
    bool _isWonKnown = false;
    std::size_t _stopIndex = 0;
    SlotMachine* _machine = nullptr;    // null when there is nothing to play
    engine::Sprite* _prompt = nullptr;  // shown while a touch starts a spin
};
