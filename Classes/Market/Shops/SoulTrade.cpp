#include "Classes/Market/Shops/SoulTrade.h"

#include "Classes/Market/Shops/ShopPictures.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// The values of SoulTradeData::kind.
enum RewardKind { Gold = 1, Stones, Medals, Weapon, Title, Monster, Avatar, Item };

// The plate with the player's souls, on the stage. Places are in points.
constexpr Vec kPlateCorner{-148, -69};
constexpr int kPlateZ = 85;
constexpr Vec kColonPart{0.45f, 0.5f};  // of the plate's size
// On the larger plate that replaces it after a trade.
constexpr Vec kCaptionLeft{10, 22};
constexpr Vec kSoulsLeft{105, 22};

// In the confirmation's frame. Places are in points, parts are of the frame's size.
constexpr Vec kPicturePlace{44, 112};
constexpr Vec kNamePlace{76, 122};
constexpr float kNameWidth = 148;
constexpr Vec kRemainingPlace{76, 101};
constexpr Vec kPriceRight{150, 74};
constexpr Vec kFundsPart{0.55f, 0.27f};
constexpr Vec kRestPart{0.55f, 0.16f};

Ref<Sprite> createRewardPicture(const SoulTradeData& trade, bool framed)
{
    const MasterData& master = MasterData::getInstance();
    const auto id = static_cast<unsigned>(trade.targetId);
    const auto frame = [framed](const Ref<Sprite>& money) {
        return framed ? createFramed(money, "itemIconBase.png", "itemIconFrame1.png") : money;
    };
    switch (trade.kind) {
        case Gold:
        case Medals:
            return frame(createGoldImage(trade.amount));
        case Stones:
            return frame(createStoneImage(trade.amount));
        case Weapon:
        case Item:
            return createItemImage(master.items.find(id));
        case Title:
            return createPicture("characterIcon1.png");
        case Monster:
            return createIcon(master.monsters.find(id));
        case Avatar:
            return createAvatarIcon(id);
        default:
            return nullptr;
    }
}

// The same goods by the server's defines.
Goods goodsOf(const SoulTradeData& trade)
{
    constexpr const char* kEndings[] = {"GAME_MONEY", "REAL_MONEY", "LOGIN_MEDAL", "WEAPON",
                                        "TITLE",      "MONSTER",    "AVATAR",      "ITEM"};
    if (trade.kind < Gold || trade.kind > Item) return {};
    const std::string ending = kEndings[trade.kind - Gold];
    return {.kind = define("USER_MAIL_DISTRIBUTION_TYPE_" + ending),
            .id = trade.kind <= Medals ? trade.amount : trade.targetId,
            .count = trade.amount};
}

}  // namespace

SoulTrade::SoulTrade() : OfferShop({PopUpButton::Trade, "SoulShopFinishTrade"})
{
}

void SoulTrade::init()
{
    open(generalText("SoulTrade"), [this] { updateSoulTradeList(); });
    Sprite& plate = replacePlate("cellSoul.png");
    addAmountLine(plate, kSouls.haveKey, fundsText(kSouls), placeOn(plate, kColonPart));
    if (!_master.soulShop.isLoaded() || !_user.soulShop.isLoaded()) return updateSoulTradeList();
    updateTable();
}

void SoulTrade::onFinishClosed()
{
    Sprite& plate = replacePlate("allUserPlate.png");
    addLabel(plate, generalText(kSouls.haveKey) + ":", whiteText(11), kCaptionLeft, pivot::kLeft);
    addLabel(plate, fundsText(kSouls), yellowText(11), kSoulsLeft, pivot::kLeft);
}

Sprite& SoulTrade::replacePlate(const char* picture)
{
    if (_plate) _plate->removeFromParent();
    _plate = untilLeft(addPicture(*_stage, picture, kPlateCorner, pivot::kBottomLeft, kPlateZ));
    return *_plate.get();
}

// --- Loading

void SoulTrade::updateSoulTradeList()
{
    _master.soulShop.select();
    selectUserSoulShop(connecting(this).until([this] { return _master.soulShop.checkSelect(); }));
}

// The list of offers isn't reloaded: an ended offer stays in it until the player refreshes.
void SoulTrade::updateMaster()
{
    _master.masterSelectLoadStart(
        {&_master.items, &_master.monsters, &_master.avatars, &_master.titles});
    selectUserSoulShop(connecting(this).until([this] { return _master.isEndMasterSelectLoad(); }));
}

// Appends the player's trade counts to the wait, and then shows the list.
void SoulTrade::selectUserSoulShop(Connecting& wait)
{
    wait.reload(_user.soulShop).then([this] { updateTable(); });
}

// --- The offers

std::vector<OfferShop::Offer> SoulTrade::createSellList()
{
    std::vector<Offer> offers;
    for (const SoulTradeData& trade : _master.soulShop.trades()) {
        offers.push_back(offerOf(trade));
    }
    return offers;
}

OfferShop::Offer SoulTrade::offerOf(const SoulTradeData& trade)
{
    const Goods goods = goodsOf(trade);
    const auto book = [this, trade, goods](const Reply& reply) {
        reply.isBookable() ? _user.soulShop.countTrade(trade.soulId) : _user.soulShop.select();
        ServerTable* const table = findRewardTable(_user, goods.kind);
        const bool ignoresCommonProcessing = trade.kind == Monster;
        if (table) table->select(ignoresCommonProcessing);
        return table;
    };
    return {
        .name = trade.name,
        .text = trade.text,
        .currency = &kSouls,
        .terms = {.price = trade.price,
                  .limit = trade.limit,
                  .taken = _user.soulShop.getTradeNum(trade.soulId),
                  .overflows = isOwned(_user, goods) || wouldOverflow(_user, goods)},
        .itemId = trade.kind == Item ? static_cast<unsigned>(trade.targetId) : 0,
        .picture = [trade](bool framed) { return createRewardPicture(trade, framed); },
        .request = {.path = "/soul_shop/soul_trade.php",
                    .tag = "SoulTrade",
                    .reply = Content::none(),
                    .fields = "&soul_id=" + std::to_string(trade.soulId) +
                              "&group_id=" + std::to_string(trade.groupId),
                    .pays = true},
        .book = book,
    };
}

void SoulTrade::viewPurchaseCheckPopup(const Offer& offer)
{
    Node& frame = openCheckPopup(generalText("SoulTrade"), popupText("SoulShopCheckTrade"));
    if (const Ref<Sprite> picture = offer.picture(false)) addAt(frame, picture, kPicturePlace);
    LayoutUtility::fitWidth(*addLabel(frame, offer.name, whiteText(14), kNamePlace, pivot::kLeft),
                            kNameWidth);
    if (offer.terms.limit > 0) {
        addLabel(frame, "残り" + std::to_string(offer.terms.remaining()) + "個交換可能!!",
                 yellowText(11), kRemainingPlace, pivot::kLeft);
    }
    addPrice(frame, kSouls.picture, offer.terms.price, kPriceRight);
    addAmountLine(frame, kSouls.haveKey, fundsText(kSouls), placeOn(frame, kFundsPart));
    addAmountLine(frame, kSouls.restKey,
                  CPPMyStd::createNumberWithComma(_user.me.souls - offer.terms.price),
                  placeOn(frame, kRestPart));
}
