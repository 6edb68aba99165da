#include "Classes/Adventure/Adventure.h"
#include "Classes/Adventure/AdventureDialog.h"
#include "Classes/Adventure/AreaSelect.h"
#include "Classes/Adventure/ContinentSelect.h"
#include "Classes/Adventure/Departure/DungeonEntry.h"
#include "Classes/Adventure/Departure/GuestList.h"
#include "Classes/Adventure/Departure/GuestStatus.h"
#include "Classes/Adventure/Departure/StartCheck.h"
#include "Classes/Adventure/DungeonSelect.h"
#include "Classes/Adventure/EventAdventure/EventGacha.h"
#include "Classes/Adventure/EventAdventure/EventTrade.h"
#include "Classes/Adventure/EventAreaSelect.h"
#include "Classes/Adventure/MonstersQuestSelect.h"
#include "Classes/Battle/BattleScreens.h"
#include "Classes/Story/StoryScreens.h"
#include "GameLibs/GameData/Places.h"

ScreenTable Adventure::screens()
{
    ScreenTable screens = {
        {place::kContinentSelect, createScreen<ContinentSelect>},
        {place::kAreaSelect, createScreen<AreaSelect>},
        {place::kEventAreaSelect, createScreen<EventAreaSelect>},
        {place::kDungeonSelect, createScreen<DungeonSelect>},
        {place::kGuestList, createScreen<GuestList, Adventure>},
        {place::kGuestStatus, createScreen<GuestStatus>},
        {place::kStartCheck, createScreen<StartCheck>},
        {place::kDungeonEntry, createScreen<DungeonEntry>},
        {place::kAdventureDialog, createScreen<AdventureDialog>},
        {place::kMonstersQuestSelect, createScreen<MonstersQuestSelect>},
        {place::kEventTrade, createScreen<EventTrade>},
        {place::kEventGacha, createScreen<EventGacha>},
    };
    for (const ScreenTable& hosted : {battleScreens(), storyScreens()}) {
        screens.insert(screens.end(), hosted.begin(), hosted.end());
    }
    return screens;
}
