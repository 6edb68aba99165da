#pragma once

#include "Classes/Make/MakeScreen.h"

// A product in the making, with its countdown and the offer to shorten it for a stone.
class MakingItem : public MakeScreen
{
public:
    void init() override;
    void proc() override;

private:
    std::time_t secondsLeft() const;
    void addShortenButton();
    void pushItem();
    void viewItemCheckPopUp();
    void shorten();
    void logNotifications() const;
    void connectUseShortItem(int slotNumber);  // counted from 1

    ExLabel* _time = nullptr;
};
