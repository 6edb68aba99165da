#pragma once

#include "Classes/Make/MakeRules.h"
#include "Classes/Make/MakeScreen.h"

// The making slots with their countdowns. A tap on a finished slot collects its product.
class SelectMakeSlot : public MakeScreen
{
public:
    void init() override;
    void proc() override;
    bool touchBegan(const engine::Touch&) override;

private:
    engine::Ref<engine::Node> createRow(std::size_t index);
    void selectSlot(std::size_t index);

    void collect();
    void checkFinishTime();
    void checkResponceMakeFinich(const Reply& reply);
    void viewGetFalsePopUp();
    void viewFinishAnimation();
    void viewMakeFinishPopUp();
    void closeFinishPopup();
    const _ItemData& product() const { return _master.items.find(_recipe.productId); }
    UserTable& productTable() const;

    RowList* _list = nullptr;
    std::vector<engine::Weak<ExLabel>> _countdowns;  // by slot; only of making slots in sight
    _BlendData _recipe;                              // of the slot that is being collected
    WeaponPower _bonus;                              // of its product
    engine::Weak<engine::Node> _finishAnimation;
};
