#pragma once

#include "Classes/Land/MonsterPickScreen.h"

// Sells up to ten monsters for gold and souls, after a confirmation and, for rare ones, a warning.
class SellMonster : public MonsterPickScreen
{
public:
    SellMonster();

    void leave() override;

private:
    std::int64_t goldOfPicks() const override;
    void pushOkButton() override;

    int rarityOf(unsigned uniqueId) const;
    int soulsOfPicks() const;
    void addPickedIcons(engine::Node& page) const;
    void confirm();
    void viewRareSellWarning();
    void sell();
    void bookSale();
};
