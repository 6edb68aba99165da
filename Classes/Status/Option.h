#pragma once

#include "Classes/Status/StatusScreen.h"

// The switches for sound, dialogues and notifications. They work at once, and the server learns of
// each. The screen has neither header nor footer.
class Option : public StatusScreen
{
public:
    void init() override;

private:
    void toggle(int _UserSetting::* setting);
    void pushReturnButton();

    RowList* _list = nullptr;
};

// How many of the player's stones were given and how many bought.
class PaymentRecord : public StatusScreen
{
public:
    void init() override;
};

// The terms of use.
class UsePolicy : public StatusScreen
{
public:
    void init() override;
};
