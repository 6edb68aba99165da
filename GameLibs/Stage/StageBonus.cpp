#include "GameLibs/Stage/StageBonus.h"

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kIconTag = 1101;
constexpr int kSoulTag = 1102;
constexpr int kBonusZ = 85;

// By StageBonus.
constexpr const char* kIcons[] = {
    nullptr,           "campaignExp.png", "campaignGold.png", "campaignTreasure.png",
    "campaignAtk.png", "campaignDef.png", "campaignGauge.png"};
constexpr float kViewRight = 160;
constexpr float kViewBottom = -kTallStageHeight / 2;
constexpr float kEdgeHeight = 5;  // of the decoration that lies over the view's lower edge

}  // namespace

void stageBonus(ViewAnime& stage, StageBonus bonus)
{
    stage.remove(kSoulTag);
    Sprite* const soul = stage.add(createPicture("soulYellow.png"), kBonusZ, kSoulTag);
    soul->setPosition(0, kViewBottom + soul->size().height / 2);
    soul->setOpacity(0);
    soul->setScale(1.5f);
    soul->run(
        sequence(fadeIn(0.3f), together(curveBy(1, {-10, 10}, {40, 40}, {130, 0}), scaleTo(1, 1)),
                 soulArrives(call(&stage, [&stage, bonus] { stageBonusIcon(stage, bonus); }))));
}

void stageBonusIcon(ViewAnime& stage, StageBonus bonus)
{
    stage.remove(kIconTag);
    const char* const picture = kIcons[static_cast<std::size_t>(bonus)];
    if (!picture) return;
    Sprite* const icon = stage.add(createPicture(picture), kBonusZ, kIconTag);
    icon->setAnchor(0.5f, 0);
    icon->setPosition(kViewRight - icon->size().width, kViewBottom + kEdgeHeight);
    icon->setOpacity(0);
    icon->run(fadeIn(0.5f));
}

Action soulArrives(const Action& arrived)
{
    return sequence(scaleTo(0.1f, 1.5f), scaleTo(0.1f, 1), arrived, fadeOut(0.3f), removeSelf());
}
