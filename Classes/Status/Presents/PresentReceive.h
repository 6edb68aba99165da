#pragma once

#include "Classes/Status/Presents/PresentScreen.h"
#include "Classes/Status/Union/UnionScreen.h"

// The player's three wishes, and below them the presents that wait in the box.
class PresentReceive : public PresentScreen
{
public:
    using PresentScreen::PresentScreen;
    void init() override;
    bool touchBegan(const engine::Touch& touch) override;

private:
    void addWishPanel();
    void tableInit();
    engine::Ref<engine::Node> createRow(const _UserPresentBoxData& gift) const;
    void allRecieve();
    void awaitOpening(bool allFit);

    std::vector<engine::Node*> _wishIcons;    // by slot
    std::vector<_UserPresentBoxData> _gifts;  // the box, as it is shown
    RowList* _list = nullptr;
};

// The presents of the catalogue that the player doesn't wish for yet.
class PresentItemSelect : public PresentScreen
{
public:
    using PresentScreen::PresentScreen;
    void init() override;

private:
    void presentRemove();
};

// Stands in for the box while the union has no member, and leads to the search.
class PresentUnionNull : public UnionScreen
{
public:
    void init() override;
};
