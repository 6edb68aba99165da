#pragma once

#include "Classes/Make/MakeRules.h"
#include "Classes/Make/MakeScreen.h"
#include "Classes/Make/MakeUtil.h"

class PickBar;

// The player's goods of the chosen kind, to be sold: materials and special items one stack at a
// time with a count, weapons and guards up to ten together.
class SelectSellItem : public MakeScreen
{
public:
    void init() override;
    void leave() override;

private:
    bool sellsWeapons() const;
    std::vector<unsigned> listGoods() const;
    void showNoItem();
    void tableInit();
    engine::Ref<engine::Node> createStackRow(unsigned itemId) const;
    engine::Ref<engine::Node> createPickRow(unsigned weaponId) const;
    void selectRow(std::size_t row);

    void viewSellCheckPopUp();
    void sellNumIncrease();
    void sellNumDecrease();
    void showCount(int count);

    void addSellInfoMenu();
    void showPicks();
    void pushClearButton();
    void pushOkButton();

    std::vector<SoldItem> soldItems() const;
    void awaitSale(engine::Call<> confirmed);
    void checkRarity();
    void viewRareSellWarning();
    void sell();
    void sendSale();
    void bookSale();

    std::vector<unsigned> _goods;  // item ids, or unique ids of weapons
    RowList* _list = nullptr;
    bool _touchedFirst = false;  // by the last tap on the list
    MakeUtil _requests{_user};
    int _proceeds = 0;  // gold

    // The sale of a stack, whose item is the chosen one.
    int _count = 0;
    engine::Weak<ExLabel> _countLabel;
    engine::Weak<ExLabel> _totalLabel;

    // The sale of weapons.
    std::vector<unsigned> _picks;  // in the order of picking
    PickBar* _bar = nullptr;
};
