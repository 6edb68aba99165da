#pragma once

#include "Classes/Make/MakeScreen.h"

class RefineAnimation;

// A weapon's page with the button that refines it: the gold is paid, and a roll decides whether the
// weapon gains a plus.
class IndividualRefineItem : public MakeScreen
{
public:
    void init() override;

private:
    std::optional<int> successRate() const;
    void addRefineButton();
    void pushRefineGold();
    void viewRefineCheckPopUp();
    void refine();
    void payAndRoll();
    void viewRefinePrevAnimation();
    void viewRefineResultPopUp();
    void finish();

    const unsigned _weaponId = _choice.item;
    const _UserWeaponData _before = _user.weapons.find(_weaponId);  // the weapon before the roll
    int _price = 0;
    bool _hasSucceeded = false;
    engine::MenuItem* _button = nullptr;
    RefineAnimation* _animation = nullptr;
};
