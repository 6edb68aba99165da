#pragma once

#include "Classes/Land/MonsterListScreen.h"
#include "Classes/Land/StrongestScene.h"

// The list from which a monster's equipment is changed: a tap opens its details. One button gives
// the selected party the strongest equipment, with a short scene.
class SelectEquip : public MonsterListScreen
{
public:
    SelectEquip();

    void init() override;
    void proc() override;

    bool touchBegan(const engine::Touch& touch) override;

private:
    void viewSelectMonster(unsigned uniqueId) override { openDetail(uniqueId); }
    bool isBusy() const override { return _isEquipping; }

    void pushStrongestButton();
    void unequipAll(bool runsPast);
    // Returns the image of the best weapon, or 0.
    unsigned setStrongest();
    void finishScene();
    void setEquipping(bool isEquipping);

    bool _isEquipping = false;  // from the decision until the last popup has closed
    std::optional<StrongestScene> _scene;
};
