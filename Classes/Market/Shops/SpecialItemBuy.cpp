#include "Classes/Market/Shops/SpecialItemBuy.h"

#include <algorithm>
#include <ranges>

#include "Classes/Market/Shops/ShopPictures.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kPaidWithGold = 1;  // as ShopSellData::currency

// In the confirmation's frame. Parts are of the frame's size.
constexpr Vec kTextPart{0.5f, 0.58f};
constexpr float kTextWidth = 212;
constexpr Vec kFundsPart{0.52f, 0.29f};
constexpr Vec kPricePart{0.52f, 0.17f};

std::string nameWithSets(const ShopSellData& sell)
{
    if (sell.sets <= 1) return sell.name;
    return sell.name + "\n" + std::to_string(sell.sets) + generalText("NumUnit") +
           generalText("Set");
}

Ref<Sprite> createGoodsPicture(const ShopSellData& sell, bool framed)
{
    if (sell.itemId != 0) {
        const _ItemData& item =
            MasterData::getInstance().items.find(static_cast<unsigned>(sell.itemId));
        return framed ? createItemIcon(item) : createItemImage(item);
    }
    const Ref<Sprite> gold = createGoldImage(sell.goods.empty() ? 0 : sell.goods.front().id);
    return framed ? createFramed(gold, "itemIconBase.png", "itemIconFrame1.png") : gold;
}

}  // namespace

SpecialItemBuy::SpecialItemBuy(MarketVisit& visit)
    : OfferShop({PopUpButton::Purchase, "ShopFinishPurchase"}), _visit(visit)
{
}

void SpecialItemBuy::init()
{
    open(generalText("SpecialItem") + generalText("PurchaseOf"), [this] { updateMaster(); });
    _visit.specialOffers ? updateTable() : updateMaster();
}

void SpecialItemBuy::updateMaster()
{
    _master.masterSelectLoadStart({&_master.items, &_master.shop});
    connecting(this)
        .until([this] { return _master.isEndMasterSelectLoad(); })
        .then([this] { selectUserShop(); })
        .until([this] { return _user.shop.checkSelect(); })
        .then([this] { updateTable(); });
}

void SpecialItemBuy::selectUserShop()
{
    _visit.specialOffers = _master.shop.createSellList(_game.getSystemTime());
    _user.shop.selectUserShopBuyNum(*_visit.specialOffers);
}

std::vector<OfferShop::Offer> SpecialItemBuy::createSellList()
{
    std::vector<Offer> offers;
    for (const ShopSellData& sell : std::views::reverse(*_visit.specialOffers)) {
        offers.push_back(offerOf(sell));
    }
    return offers;
}

OfferShop::Offer SpecialItemBuy::offerOf(const ShopSellData& sell)
{
    const auto overflows = [&](const Goods& goods) {
        return wouldOverflow(_user, goods, sell.sets);
    };
    const auto book = [this, id = sell.shopId](const Reply& reply) -> ServerTable* {
        reply.isBookable() ? _user.shop.countPurchase(id)
                           : _user.shop.selectUserShopBuyNum(*_visit.specialOffers);
        // A reply that breaks off before this field may have brought items.
        const bool saysNoItems = !reply.text(1).empty() && !reply.list(1, "@").flag(0);
        if (saysNoItems) return nullptr;
        _user.items.select();
        return &_user.items;
    };
    return {
        .name = nameWithSets(sell),
        .text = sell.text,
        .currency = sell.currency == kPaidWithGold ? &kGold : &kStones,
        .terms = {.price = sell.price,
                  .limit = sell.limit,
                  .taken = _user.shop.getBuyNum(sell.shopId),
                  .overflows = std::ranges::any_of(sell.goods, overflows)},
        .onSale = sell.onSale,
        .itemId = static_cast<unsigned>(sell.itemId),
        .picture = [sell](bool framed) { return createGoodsPicture(sell, framed); },
        .request = {.path = "/shop/purchase.php",
                    .tag = "SpecialItemBuy",
                    .reply = Content::values(1),
                    .fields = "&shop_id=" + std::to_string(sell.shopId) +
                              "&sale_flg=" + (sell.onSale ? "1" : "0"),
                    .pays = true},
        .book = book,
    };
}

void SpecialItemBuy::viewPurchaseCheckPopup(const Offer& offer)
{
    Node& frame = openCheckPopup(offer.name, popupText("ShopCheckPurchase"));
    ExLabel* const text = addLabel(frame, offer.text, whiteText(11), placeOn(frame, kTextPart));
    LayoutUtility::fitWidth(*text, kTextWidth);
    addAmountLine(frame, offer.currency->haveKey, fundsText(*offer.currency),
                  placeOn(frame, kFundsPart));
    addAmountLine(frame, offer.currency == &kGold ? "LostGold" : "LostStone",
                  CPPMyStd::createNumberWithComma(offer.terms.price), placeOn(frame, kPricePart));
}
