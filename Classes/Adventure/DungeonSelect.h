#pragma once

#include <optional>
#include <vector>

#include "Classes/Adventure/SelectList.h"
#include "GameLibs/Common/Summon/NewMonsters.h"
#include "GameLibs/UserData/Rules/AreaRules.h"

class AdventureVariationIcon;

// The dungeons of the chosen area with their costs. An event's list also links to its rewards,
// trade, ranking, summon and pages. An area that can't be entered now is left at once.
class DungeonSelect : public SelectList
{
public:
    void init() override;

private:
    // A row that leads to another screen or to a web page.
    struct Link
    {
        const char* textKey;
        void (DungeonSelect::*go)();
        const char* frame;
        bool isSilent = false;
    };
    // A row of the list: a link, or else a dungeon.
    struct Entry
    {
        std::optional<Link> link = {};
        unsigned dungeonId = 0;
        int cost = 0;  // action points
        std::optional<SeriesStage> stage = {};
        bool isNew = false;
    };

    const _AreaData& area() const { return _master.areas.find(_areaId); }
    const EventAdventureData& event() const { return _game.events.getEventData(_areaId); }
    Place areaList() const;

    void dressStage();
    void startTutorial();
    void viewEntryPopups();

    std::vector<Entry> listDungeons() const;
    bool canChoose(const Entry& entry) const;
    engine::Ref<engine::Node> createRow(const Entry& entry) const;
    void choose(const Entry& entry);

    // --- In DungeonSelectLinks.cpp

    void addEventLinks();
    void addDetailLink();
    void addPointPlate();
    void goRewardList();
    void goTradeList();
    void createEventRankingList();
    void connectEventRankingList();
    void goEventGacha();
    void goPointDetail();
    void goWebView();
    void createWebView(const std::string& path, const std::string& field);

    unsigned _areaId = 0;
    std::vector<Entry> _entries;
    bool _isTradePeriod = false;  // the event's dungeons are closed, its links still work
    AdventureVariationIcon* _variations = nullptr;
    NewMonsters _newMonsters;  // the leaders of the ranking's players
};
