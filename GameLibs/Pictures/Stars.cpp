#include "GameLibs/Pictures/Stars.h"

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kTwoRowsScale = 0.85f;

}  // namespace

std::string createRarityStar(int rarity)
{
    std::string stars;
    for (int i = 0; i < rarity; ++i) {
        if (i > 0 && i % kStarsPerRow == 0) stars += '\n';
        stars += "★";
    }
    return stars;
}

void createRarityStar(Node& panel, int rarity, Vec place)
{
    for (int i = rarity; i > 0; --i) {
        Sprite* const star = panel.add(createPicture("rareStar.png"));
        const Size size = star->size();
        if (rarity <= kStarsPerRow) {
            star->setPosition(place.x + static_cast<float>(i) * size.width,
                              place.y > 0 ? place.y : size.height);
            continue;
        }
        const float raise = i <= kStarsPerRow ? size.height : size.height / 3;
        const float sink = place.y > 0 ? 0.45f * size.height : 0;
        star->setScale(kTwoRowsScale);
        star->setPosition(place.x + static_cast<float>((i - 1) % kStarsPerRow + 1) * size.width,
                          place.y + raise - sink);
    }
}

Ref<Sprite> createRareBoard(int rarity)
{
    return createPicture("rareBoard" + std::to_string(rarity) + ".png");
}
