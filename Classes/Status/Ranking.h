#pragma once

#include <vector>

#include "Classes/Status/StatusScreen.h"
#include "GameLibs/UserData/Records/EventRanking.h"

// The ranking of the chosen event, in pages. The event's dungeon list has fetched it.
class Ranking : public StatusScreen
{
public:
    void init() override;

private:
    void addPageButtons();
    void createTable(std::size_t page);
    void pushTopButton();
    void viewTotalizePopUp();

    std::vector<EventRanking> _rows;
    std::size_t _page = 0;
    RowList* _list = nullptr;
    engine::MenuItem* _prevButton = nullptr;
    engine::MenuItem* _nextButton = nullptr;
};

// The pictures that tell the rewards of the chosen event's ranking.
class RewardList : public StatusScreen
{
public:
    void init() override;
};
