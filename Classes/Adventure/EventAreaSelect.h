#pragma once

#include <ctime>
#include <vector>

#include "Classes/Adventure/SelectList.h"

class ExLabel;

// The event areas that can be played now, on two tabs: events and extra stages. A locked area is
// opened here, for a while or for one run.
class EventAreaSelect : public SelectList
{
public:
    void init() override;
    void proc() override;

private:
    struct Entry
    {
        const _AreaData* area;
        enum { Free, Opened, Locked } lock = Free;
        std::time_t end = 0;  // of the opened time, or of the event's time window; 0: none
        engine::Weak<ExLabel> minutes = {};
    };

    std::vector<const _AreaData*> playableAreas(bool extra) const;
    void showTab(bool extra);
    void switchTab(bool extra);

    void createAdventureButton();
    void createEventButton();
    void createExtraButton();
    void adventurePush();
    void eventPush() { switchTab(false); }
    void extraPush() { switchTab(true); }

    void updateCellFlg();
    Entry createEntry(const _AreaData& area) const;
    engine::Ref<engine::Node> createRow(Entry& entry) const;
    void resetCellSpriteTime(Entry& entry, std::time_t now);

    void choose(const Entry& entry);
    void viewItemShortage(const _AreaData& area);
    void viewUseOpenItemPopup(const _AreaData& area);
    void openForAWhile(const _AreaData& area);
    void goDungeonSelect();

    std::vector<Entry> _entries;
    engine::Node* _tabButton = nullptr;
};
