#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "Classes/MasterData/AreaData.h"
#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/GameData/EventAdventureData.h"

// Which talks of past and present events the player has reached. A plain event has one talk, under
// the id of its first area; a series has a talk for each step of its stages. A talk has up to five
// scenes.
struct EventGallery
{
    const std::map<unsigned, EventAdventureData>& events;
    const std::map<unsigned, _AreaData>& areas;
    const std::map<unsigned, int>& dungeonStates;
    const std::vector<_RareCharaList>& rareCharacters;
    const std::set<unsigned>& metCharacters;
    std::function<bool(unsigned talk, int scene)> hasLines;

    // Whether the gallery's menu opens the list of events.
    bool eventButtonCheck() const;
    // Whether that list opens the event. The scenes with rare characters don't count here.
    bool openCheck(unsigned eventId) const;

    struct Row
    {
        unsigned talk = 0;
        int scene = 0;
        bool isOpen = false;
        bool operator==(const Row&) const = default;
    };
    // The scenes of an event that have lines. In a series those with rare characters never open.
    std::vector<Row> listScenes(unsigned eventId) const;

private:
    struct Step
    {
        unsigned dungeon;
        unsigned talk;
    };

    // The id of the series that the area belongs to; 0 for none.
    unsigned seriesOf(unsigned areaId) const;
    std::vector<Step> stepsOf(unsigned seriesId) const;
    bool hasPassed(unsigned dungeon, int scene) const;
    bool hasMet(unsigned talk, int scene) const;
    bool hasReached(unsigned eventId, unsigned areaId, unsigned seriesId, int scene) const;
    bool hasReachedRare(unsigned eventId, int scene) const;
    bool eventCheck(int scene) const;
    // True while that scene of a plain event is locked.
    bool openCheckNormal(unsigned eventId, int scene) const;
};
