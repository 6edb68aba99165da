#include "Classes/Battle/Show/Treasures.h"

#include "GameLibs/Stage/StageBonus.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kBoxZ = 10;
constexpr int kSoulZ = 255;
constexpr float kDropHeight = kStageHeight;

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

std::string treasurePicture(int rarity)
{
    return "treasure" + std::to_string(rarity) + ".png";
}

void addTreasurebox(ViewAnime& stage, int rarity, Vec at, float delay, Node& target, Vec counter,
                    std::function<void()> arrived)
{
    Sprite* const box =
        addPicture(stage, treasurePicture(rarity), at + Vec{0, kDropHeight}, pivot::kBottom, kBoxZ);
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
