#include "Classes/Battle/Show/Treasures.h"

#include <string>

#include "GameLibs/Stage/StageBonus.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kBoxZ = 10;
constexpr int kSoulZ = 255;
constexpr float kDropHeight = kStageHeight;
constexpr int kRarities = 3;

void removeTreasurebox(const Sprite& box, Node& target, Vec counter, std::function<void()> arrived)
{
    const Vec start = target.fromWindow(box.toWindow(middleOf(box)));
    Sprite* const soul = addPicture(target, "soul.png", start, pivot::kMiddle, kSoulZ);
    soul->setScale(1.5f);
    soul->setOpacity(0);
    soul->run(sequence(
        together(curveBy(1, {40, 20}, {50, 20}, counter - start), fadeIn(0.3f), scaleTo(1, 1)),
        soulArrives(call(&target, std::move(arrived)))));
}

}  // namespace

void addTreasurebox(ViewAnime& stage, int rarity, Vec at, float delay, Node& target, Vec counter,
                    std::function<void()> arrived)
{
    if (rarity < 0 || rarity >= kRarities) return;
    Sprite* const box = addPicture(stage, "treasure" + std::to_string(rarity) + ".png",
                                   at + Vec{0, kDropHeight}, pivot::kBottom, kBoxZ);
    const Action open = call(&target, [box, &target, counter, arrived = std::move(arrived)] {
        removeTreasurebox(*box, target, counter, arrived);
    });
    box->setVisible(false);
    box->run(sequence(wait(delay), show(), moveTo(0.3f, at), scaleTo(0.1f, 1, 0.6f),
                      scaleTo(0.1f, 1), wait(0.3f), open, fadeOut(0.5f), removeSelf()));

    Sprite* const white = addPicture(*box, "treasureWhite.png", middleOf(*box));
    white->setOpacity(0);
    white->run(sequence(wait(delay + 0.8f), fadeIn(0.3f), fadeOut(0.2f)));
}
