#include "Classes/Land/PartyVisit.h"

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

bool returnToStartCheck()
{
    if (!UserData::getInstance().adventure.adventureData.partyChange) return false;
    GameData::getInstance().requestScene(place::kStartCheck);
    return true;
}

void addStageCornerButton(Node& screen, const std::string& picture, const std::string& caption,
                          Call<> press, float drop)
{
    addButton(*screen.add(make<Menu>()), {picture, caption, whiteText(12)},
              {0, stageBottom() - drop}, std::move(press))
        ->setAnchor(pivot::kBottomLeft);
}
