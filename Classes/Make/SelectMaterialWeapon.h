#pragma once

#include "Classes/Make/MakeRules.h"
#include "Classes/Make/RecipeScreen.h"

// The player picks the weapons and guards that a recipe uses up, and starts the making.
class SelectMaterialWeapon : public RecipeScreen
{
public:
    void init() override;

private:
    bool isSelectable(unsigned weaponId) const;
    engine::Ref<engine::Node> createRow(unsigned weaponId) const;
    void createUseMaterialPopup(unsigned weaponId);
    void togglePick(unsigned weaponId);
    void logPicks() const;
    void pushMake();

    std::vector<unsigned> _weapons;
    MaterialPicks _picks;
    RowList* _list = nullptr;
    engine::MenuItem* _create = nullptr;
};
