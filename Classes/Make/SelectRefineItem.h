#pragma once

#include "Classes/Make/MakeScreen.h"

// The player's weapons or guards, of which one is to be refined.
class SelectRefineItem : public MakeScreen
{
public:
    void init() override;

private:
    engine::Ref<engine::Node> createRow(unsigned weaponId) const;
    void selectWeapon(unsigned weaponId);

    std::vector<unsigned> _weapons;
};
