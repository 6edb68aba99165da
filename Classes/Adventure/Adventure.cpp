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
    if (isBetweenRuns(next)) UserData::getInstance().requestLoginStampIfDue();
    if (next == place::kAdventureAgain) next = shownPlace();
    if (!game.requestsOpen()) return;  // another area takes over

    if (game.panelMissionAchieved && isBetweenRuns(next)) {
        game.requestScene(place::kPanelMission);
        return;
    }
    Scene::changeSubScene(next);
}
