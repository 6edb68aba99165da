#include "Classes/Market/Shops/ShopPictures.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// In a row, in points from its left edge.
constexpr float kPictureMiddle = 32;
constexpr float kPictureWidth = 44;
constexpr float kNameLeft = 60;
constexpr float kNameWidth = 146;  // at most
constexpr float kNameGap = 6;

constexpr float kCurrencyScale = 0.5f;
constexpr float kFigureGap = 6;  // points

}  // namespace

Ref<Sprite> createGoldImage(int amount)
{
    const int heap = amount <= 5000 ? 2 : amount <= 10000 ? 3 : amount <= 50000 ? 4 : 5;
    return createPicture("itemIconCoin" + std::to_string(heap) + ".png");
}

Ref<Sprite> createStoneImage(int amount)
{
    const int heap = amount <= 2 ? 6 : amount == 3 ? 1 : amount == 4 ? 2 : 0;
    return createPicture("buttonBuyStone" + std::to_string(heap) + ".png");
}

void addGoods(Node& row, const Ref<Sprite>& picture, const std::string& name, float right)
{
    const float middle = middleOf(row).y;
    if (picture) {
        LayoutUtility::fitWidth(*addAt(row, picture, {kPictureMiddle, middle}), kPictureWidth);
    }
    ExLabel* const label = addLabel(row, name, purpleText(15), {kNameLeft, middle}, pivot::kLeft);
    LayoutUtility::fitWidth(*label, std::min(kNameWidth, right - kNameGap - kNameLeft));
}

float addPrice(Node& parent, const std::string& currencyPicture, int price, Vec right)
{
    const ExLabel* const label = addLabel(parent, "×" + CPPMyStd::createNumberWithComma(price),
                                          yellowText(12), right, pivot::kRight);
    Sprite* const currency =
        addPicture(parent, currencyPicture, right - Vec{label->size().width, 0}, pivot::kRight);
    currency->setScale(kCurrencyScale);
    return currency->position().x - kCurrencyScale * currency->size().width;
}

void addAmountLine(Node& parent, const char* captionKey, const std::string& figure, Vec colon)
{
    addFigureLine(parent, generalText(captionKey) + ":", figure, colon, kFigureGap);
}
