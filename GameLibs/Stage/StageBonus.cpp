#include "GameLibs/Stage/StageBonus.h"

#include <iterator>

#include "GameLibs/Widgets/Bands.h"

using namespace engine;

namespace {

constexpr int kIconTag = 1101;
constexpr int kSoulTag = 1102;
constexpr int kBonusZ = 85;

constexpr const char* kIcons[] = {"campaignExp.png", "campaignGold.png", "campaignTreasure.png",
                                  "campaignAtk.png", "campaignDef.png",  "campaignGauge.png"};
constexpr float kViewRight = 160;
constexpr float kViewBottom = -kTallStageHeight / 2;
constexpr float kEdgeHeight = 5;  // of the decoration that lies over the view's lower edge

}  // namespace

void stageBonus(ViewAnime& stage, int kind)
{
    stage.remove(kSoulTag);
    Sprite* const soul =
        stage.add(make<Sprite>(Texture::load("soulYellow.png")), kBonusZ, kSoulTag);
    soul->setPosition(0, kViewBottom + soul->size().height / 2);
    soul->setOpacity(0);
    soul->setScale(1.5f);
    soul->run(sequence(fadeIn(0.3f),
                       together(curveBy(1, {-10, 10}, {40, 40}, {130, 0}), scaleTo(1, 1)),
                       soulArrives(call(&stage, [&stage, kind] { stageBonusIcon(stage, kind); }))));
}

void stageBonusIcon(ViewAnime& stage, int kind)
{
    stage.remove(kIconTag);
    if (kind < 1 || kind > std::ssize(kIcons)) return;
    Sprite* const icon =
        stage.add(make<Sprite>(Texture::load(kIcons[kind - 1])), kBonusZ, kIconTag);
    icon->setAnchor(0.5f, 0);
    icon->setPosition(kViewRight - icon->size().width, kViewBottom + kEdgeHeight);
    icon->setOpacity(0);
    icon->run(fadeIn(0.5f));
}

Action soulArrives(const Action& arrived)
{
    return sequence(scaleTo(0.1f, 1.5f), scaleTo(0.1f, 1), arrived, fadeOut(0.3f), removeSelf());
}
