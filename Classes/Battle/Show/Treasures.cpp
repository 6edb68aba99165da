#include "Classes/Battle/Show/Treasures.h"

#include "GameLibs/Stage/StageBonus.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr int kBoxZ = 10;
constexpr int kSoulZ = 39;       // behind the banners
constexpr int kSoulBelowZ = 85;  // below the view, in front of the wall
constexpr float kViewBottom = -kTallStageHeight / 2;
constexpr float kDropHeight = kStageHeight;
constexpr float kFlightSeconds = 1;

// Brings a soul to the front as it leaves the view.
Action passBanners()
{
    return change(kFlightSeconds, [](Node&) -> Change {
        return [](Node& soul, float) {
            soul.setZ(soul.position().y < kViewBottom ? kSoulBelowZ : kSoulZ);
        };
    });
}

void removeTreasurebox(ViewAnime& stage, const Sprite& box, Vec counter, const Call<>& arrived)
{
    const Vec start = stage.fromWindow(box.toWindow(middleOf(box)));
    const Vec way = stage.fromWindow(counter) - start;
    Sprite* const soul = addPicture(stage, "soul.png", start, pivot::kMiddle, kSoulZ);
    soul->setScale(1.5f);
    soul->setOpacity(0);
    soul->run(sequence(together(curveBy(kFlightSeconds, {40, 20}, {50, 20}, way), passBanners(),
                                fadeIn(0.3f), scaleTo(kFlightSeconds, 1)),
                       soulArrives(call(&stage, [arrived] { arrived(); }))));
}

}  // namespace

std::string treasurePicture(int rarity)
{
    return "treasure" + std::to_string(rarity) + ".png";
}

void addTreasurebox(ViewAnime& stage, int rarity, Vec at, float delay, Vec counter, Call<> arrived)
{
    Sprite* const box =
        addPicture(stage, treasurePicture(rarity), at + Vec{0, kDropHeight}, pivot::kBottom, kBoxZ);
    const Action open = call(&stage, [&stage, box, counter, arrived = std::move(arrived)] {
        removeTreasurebox(stage, *box, counter, arrived);
    });
    box->setVisible(false);
    box->run(sequence(wait(delay), show(), moveTo(0.3f, at), scaleTo(0.1f, 1, 0.6f),
                      scaleTo(0.1f, 1), wait(0.3f), open, fadeOut(0.5f), removeSelf()));

    Sprite* const white = addPicture(*box, "treasureWhite.png", middleOf(*box));
    white->setOpacity(0);
    white->run(sequence(wait(delay + 0.8f), fadeIn(0.3f), fadeOut(0.2f)));
}
