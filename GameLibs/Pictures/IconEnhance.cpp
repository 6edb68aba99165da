#include "GameLibs/Pictures/IconEnhance.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"

using namespace engine;

bool IconEnhance::isIconEnhance(enhancePoint point)
{
    const GameData& game = GameData::getInstance();
    switch (point) {
        case StoneBuyBonus:
        case CollaboGacha:
        case SRTriple:
        case VeryHotGacha:
            return true;  // the server's settings decide when these are shown
        case Event:
            return std::ranges::any_of(game.events.records(),
                                       [now = game.getSystemTime()](const auto& event) {
                                           return event.second.window.holdsToEnd(now);
                                       });
        case Campaign:
            return game.getAdventureCampaignFlg(UserData::getInstance());
        case RefineUp:
            return game.settings.refine.campaign;
    }
    return false;
}

Ref<ExLabel> IconEnhance::getIconEnhanceLabel(enhancePoint point)
{
    const auto create = [](const char* key, float size) {
        return ExLabel::create(generalText(key), redText(size));
    };
    switch (point) {
        case StoneBuyBonus:
            return create("IconEnhanceStoneBuyBonus", 14);
        case CollaboGacha:
            return create("IconEnhanceCollaboGacha", 14);
        case SRTriple:
            return create("IconEnhanceSRTriple", 14);
        case VeryHotGacha:
            return create("IconEnhanceVeryHotGacha", 14);
        case Event:
            return create("ExclamationMark", 18);
        case Campaign:
            return ExLabel::createWithStyle(popupText("Campaigning"), whiteText(12));
        case RefineUp:
            return create("RefineUp", 14);
    }
    return nullptr;
}
