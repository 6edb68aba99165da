#include "Classes/Market/Shops/OfferShop.h"

#include "Classes/Market/Shops/ShopPictures.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Common/Trades.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::strReplace;
using LayoutUtility::fitWidth;
using LayoutUtility::placeOn;

namespace {

constexpr char kWhiteStyle[] = "<style>#col:255,255,255:#verge-col:43,43,43<style>";
constexpr char kYellowStyle[] = "<style>#col:249,255,83:#verge-col:43,43,43<style>";

constexpr Color kRefreshTint{220, 220, 220};
constexpr int kRefreshZ = 150;  // above the stage

// In a row. Places are in points from its lower left corner.
constexpr float kTouchedRowScale = 1.1f;
constexpr Vec kPriceRight{288, 28};
constexpr Vec kLimitedPriceRight{288, 19};
constexpr Vec kRemainingRight{290, 40};
constexpr Vec kSalePlace{22, 49};
constexpr Vec kRemainingLift{0, 4};  // a styled text begins half a line below its place

// The confirmation. Parts are of the frame's size.
constexpr TextStyle kTitleStyle{14, {190, 25, 25}, kWhite};
constexpr float kTitleMargin = 14;
constexpr Vec kQuestionPart{0.5f, 0.86f};

// The finish popup: its sheet stands higher than the usual frame, its button lower. Parts are of
// the sheet's size.
constexpr Vec kSheetOffset{0, 28};
constexpr float kCloseButtonDrop = 20;
constexpr float kSheetMargin = 20;
constexpr Vec kDonePart{0.5f, 0.83f};
constexpr Vec kGoodsPart{0.5f, 0.6f};
constexpr Vec kTextPart{0.5f, 0.42f};
constexpr Vec kOwnedPart{0.52f, 0.25f};
constexpr Vec kRestPart{0.52f, 0.16f};

void addRemaining(Sprite& row, int remaining)
{
    Sprite* const plate = addPicture(row, "remainingCell.png", kRemainingRight, pivot::kRight);
    const std::string text = kWhiteStyle + generalText("EvolutionNum1") + kYellowStyle +
                             std::to_string(remaining) + kWhiteStyle + generalText("NumUnit");
    addAt(*plate, ExLabel::createWithStyle(text, whiteText(10)), middleOf(*plate) + kRemainingLift);
}

void viewCannotPurchasePopup(Obstacle obstacle, const char* currencyKey)
{
    if (obstacle != Obstacle::TooDear) return showNotice(popupText("ShopCannotPurchaseUpper"));
    showNotice(
        strReplace(popupText("ShopCannotPurchaseEnough"), "%money%", generalText(currencyKey)));
}

}  // namespace

const OfferShop::Currency OfferShop::kGold{[](const _UserBaseData& me) { return me.gold; },
                                           "itemIconCoin1.png", "G", "HaveGold", "RestGold"};
const OfferShop::Currency OfferShop::kStones{[](const _UserBaseData& me) { return me.stones(); },
                                             picture::kStone, "Stone", "HaveStone", "RestStone"};
const OfferShop::Currency OfferShop::kSouls{[](const _UserBaseData& me) { return me.souls; },
                                            "iconSoul.png", "Soul", "HaveSoul", "RestSoul"};

void OfferShop::open(const std::string& headline, std::function<void()> refresh)
{
    showMarket(*_stage, headline);
    _list = add(
        RowList::create(this, {.count = [this] { return _offers.size(); },
                               .create = [this](std::size_t i) { return createRow(_offers[i]); },
                               .chosen = [this](std::size_t i) { chooseOffer(_offers[i]); }}));
    _list->setTouchedScale(kTouchedRowScale);
    addReturnButton(place::kMarketMenu);
    addRefreshButton(std::move(refresh));
}

void OfferShop::addRefreshButton(std::function<void()> refresh)
{
    const auto createFace = [] {
        const Ref<Sprite> face = createPicture("memberChangeCircle.png");
        face->setColor(kRefreshTint);
        addLabel(*face, generalText("Renewal"), whiteText(12), middleOf(*face));
        return face;
    };
    const auto press = [this, refresh = std::move(refresh)] {
        playSound(sound::kPress);
        _offers.clear();
        _list->reload();
        refresh();
    };
    MenuItem* const button = add(make<Menu>(), kRefreshZ)
                                 ->add(LayoutUtility::createPushScaleMenuItem(
                                     MenuItem::Look{createFace(), createFace()}, {this, press}));
    const auto [width, height] = button->size();
    button->setPosition(size().width - width / 2, size().height - kHeaderHeight - height / 2);
}

// --- The list

void OfferShop::updateTable()
{
    const std::size_t before = _offers.size();
    _offers = createSellList();
    std::erase_if(_offers, [](const Offer& offer) { return offer.terms.isSoldOut(); });
    _list->reload();
    if (_offers.size() != before) _list->scrollToTop();
}

Obstacle OfferShop::obstacleTo(const Offer& offer) const
{
    return findObstacle(offer.terms, offer.currency->funds(_user.me));
}

std::string OfferShop::fundsText(const Currency& currency) const
{
    return CPPMyStd::createNumberWithComma(currency.funds(_user.me));
}

Ref<Node> OfferShop::createRow(const Offer& offer) const
{
    const Ref<Sprite> row = createPicture(picture::kRow);
    const bool isLimited = offer.terms.limit > 0;
    const float priceLeft = addPrice(*row, offer.currency->picture, offer.terms.price,
                                     isLimited ? kLimitedPriceRight : kPriceRight);
    addGoods(*row, offer.picture(false), offer.name, priceLeft);
    if (isLimited) addRemaining(*row, offer.terms.remaining());
    if (offer.onSale) addPicture(*row, "shopSale.png", kSalePlace);
    if (obstacleTo(offer) != Obstacle::None) listRow::addMask(*row);
    return row;
}

// --- From a row to the finish popup

void OfferShop::chooseOffer(const Offer& offer)
{
    playSound(sound::kPress);
    const Obstacle obstacle = obstacleTo(offer);
    if (obstacle != Obstacle::None)
        return viewCannotPurchasePopup(obstacle, offer.currency->nameKey);

    _chosen = offer;
    viewPurchaseCheckPopup(offer);
    awaitYesNo({.yes = {this, [this] { connectPurchase(); }}, .yesButton = _wording.takeButton});
}

Node& OfferShop::openCheckPopup(const std::string& title, const std::string& question)
{
    Node& frame = openPopupPage();
    addLabel(frame, question, whiteText(11), placeOn(frame, kQuestionPart));

    Sprite* const plate =
        addPicture(frame, "shopItemNameFrame.png", placeOn(frame, pivot::kTop), pivot::kBottom);
    ExLabel* const label = addLabel(*plate, title, kTitleStyle, middleOf(*plate));
    label->setHorizontalAlignment(Align::Center);
    fitWidth(*label, plate->size().width - 2 * kTitleMargin);
    return frame;
}

void OfferShop::connectPurchase()
{
    _itemsBefore = _user.items.getItemNum(_chosen->itemId);
    Request request = _chosen->request;
    request.handles = {kOfferEnded};
    connecting(this)
        .ask(request, [this](const Reply& reply) { readPurchase(reply); })
        .until([this] {
            return (!_goodsTable || _goodsTable->checkSelect()) &&
                   _user.dataColumns.checkSelect() && _user.shop.checkSelect() &&
                   _user.soulShop.checkSelect();
        })
        .then([this] {
            updateTable();
            viewFinishPurchasePopup();
        });
}

void OfferShop::readPurchase(const Reply& reply)
{
    if (reply.code() == define(kOfferEnded))
        return viewSaleEnded({this, [this] { updateMaster(); }});
    _goodsTable = _chosen->book(reply);
    _user.dataColumns.select();
}

void OfferShop::viewFinishPurchasePopup()
{
    const Ref<Sprite> sheet = createPicture("popupBg2.png");
    const auto addText = [&sheet](const std::string& text, float fontSize, Vec part) {
        fitWidth(*addCentredText(*sheet, text, placeOn(*sheet, part), fontSize),
                 sheet->size().width - 2 * kSheetMargin);
    };
    addText(strReplace(popupText(_wording.finishKey), "%item%", _chosen->name), 14, kDonePart);
    addText(_chosen->text, 11, kTextPart);
    if (const Ref<Sprite> picture = _chosen->picture(true))
        addAt(*sheet, picture, placeOn(*sheet, kGoodsPart));
    if (_chosen->itemId != 0) {
        addAmountLine(*sheet, "PossessionNumber",
                      std::to_string(_itemsBefore) + " → " +
                          std::to_string(_user.items.getItemNum(_chosen->itemId)),
                      placeOn(*sheet, kOwnedPart));
    }
    addAmountLine(*sheet, _chosen->currency->restKey, fundsText(*_chosen->currency),
                  placeOn(*sheet, kRestPart));

    CommonPopUp& popup = openPopupWith(sheet, kSheetOffset);
    awaitClose({this, [this] { onFinishClosed(); }});
    popup.setButtonPosSet(0, 0, kCloseButtonDrop);
}
