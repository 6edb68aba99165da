#include "Classes/Adventure/Adventure.h"

#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// The lists before which a log-in stamp or a completed panel mission is shown.
bool isBetweenRuns(Place place)
{
    return place == place::kContinentSelect || place == place::kAreaSelect ||
           place == place::kDungeonSelect || place == place::kMonstersQuestSelect;
}

}  // namespace

Adventure::~Adventure()
{
    BattleItem::delInstance();
}

void Adventure::changeSubScene(Place next)
{
    GameData& game = GameData::getInstance();
    keepSelection();
    if (isBetweenRuns(next)) UserData::getInstance().requestLoginStampIfDue();
    if (next == place::kAdventureAgain) next = shownPlace();
    if (!game.requestsOpen()) return;  // another area takes over

    if (game.panelMissionAchieved && isBetweenRuns(next)) {
        game.requestScene(place::kPanelMission);
        return;
    }
    visit.selection = 0;
    Scene::changeSubScene(next);
}

void Adventure::keepSelection()
{
    UserAdventureData& record = UserData::getInstance().adventure.adventureData;
    const Place list = shownPlace();
    if (list == place::kContinentSelect) record.selectContinentId = visit.selection;
    if (list == place::kAreaSelect || list == place::kEventAreaSelect)
        record.selectAreaId = visit.selection;
    if (list == place::kDungeonSelect || list == place::kMonstersQuestSelect)
        record.selectDungeonId = visit.selection;
}
