#pragma once

#include <string>
#include <vector>

#include "GameLibs/ScreenTable.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/UserData/Rules/HaveItems.h"
#include "engine/Menu.h"

class RowList;

// The status area's rows for the screens below, which it has too, without a stage.
ScreenTable haveItemScreens();

// The base of three screens that only show the player's items.
class HaveItemScreen : public SubScene
{
protected:
    struct Places
    {
        Place menu;
        Place type;
        Place list;
        Place detail;
    };
    const Places& places() const;
    void addHeadline(const std::string& text);
};

// Chooses the kind: weapons, guards, materials or special items.
class HaveItemType : public HaveItemScreen
{
public:
    void init() override;

private:
    void pushButtonUtil(int kind);
};

// The items of the kind UserLand::itemKind, by rarity.
class HaveItemList : public HaveItemScreen
{
public:
    void init() override;

private:
    void setupSortButton();
    void pushSortButton();
    void choose(std::size_t row);

    std::vector<StatusUtil::HaveItemData> _all;
    std::vector<std::size_t> _shown;  // indices into _all
    RowList* _list = nullptr;
    engine::MenuItem* _sortButton = nullptr;  // its index is 1 while the order descends
};

// The panel of the item UserLand::itemIndex.
class HaveItemDetail : public HaveItemScreen
{
public:
    void init() override;
};
