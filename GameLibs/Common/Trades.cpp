#include "GameLibs/Common/Trades.h"

#include <utility>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

void viewSaleEnded(Call<> renew)
{
    showNotice(popupText("ShopCancelPurchase"), std::move(renew), PopUpButton::Close,
               sound::kPress);
}

Ref<Sprite> createTradeRow(const Ref<Sprite>& icon, const Ref<Node>& name, float nameShift)
{
    const Ref<Sprite> row = createPicture(picture::kRow);
    if (icon) addAt(*row, icon, {middleOf(*icon).x, middleOf(*row).y});
    addAt(*row, name, middleOf(*row) + Vec{nameShift, 0});
    return row;
}

void maskTradeRow(Sprite& row, const Ref<Sprite>& icon)
{
    listRow::addMask(row);
    if (icon) addPicture(row, picture::kIconMask, icon->position());
}
