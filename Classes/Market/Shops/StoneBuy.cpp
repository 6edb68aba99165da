#include "Classes/Market/Shops/StoneBuy.h"

#include <algorithm>
#include <utility>

#include "Classes/Market/Shops/ShopPictures.h"
#include "Classes/Market/Shops/ShopRules.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Common/StoneBuyBonusPopup.h"
#include "GameLibs/Common/Trades.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;
using LayoutUtility::placeOn;

namespace {

// Where the connecting bar holds for each reload after a pack's purchase, in percent.
constexpr float kMonstersMark = 25;
constexpr float kItemsMark = 50;
constexpr float kAvatarsMark = 100;

// On a button of the stone list. Places are in points from its lower left corner.
constexpr Vec kHeapPlace{29, 30};
constexpr Vec kStonesLeft{54, 41};
constexpr Vec kStonePriceLeft{54, 20};
constexpr Vec kBadgeCorner{158, 4};  // lower right
constexpr float kBadgeMargin = 3;

// In a pack's row.
constexpr Vec kPackPriceRight{286, 28};
constexpr Vec kTimedPackPriceRight{286, 18};
constexpr Vec kCountdownRight{291, 40};

// The popup after a pack's purchase. Parts are of its sheet's size.
constexpr Vec kEndSheetOffset{0, 12};
constexpr Vec kEndTitlePart{0.5f, 0.85f};
constexpr float kEndTitleWidth = 270;
constexpr Vec kEndLinesPart{0.5f, 0.45f};
// A line for each of these entries of AppPackData::contents that isn't 0.
constexpr struct
{
    std::size_t content;
    const char* textKey;
} kEndLines[] = {{0, "AppPackBuyEndFont1"}, {4, "AppPackBuyEndFont2"}, {5, "AppPackBuyEndFont3"}};

std::string priceText(int price)
{
    return generalText("PriceUnit") + createNumberWithComma(price);
}

std::string stonesText(int stones)
{
    return createNumberWithComma(stones) + generalText("NumUnit");
}

std::string timeLeftText(const TimeLeft& time)
{
    return generalText("EvolutionNum1") + time.digits + generalText(time.unitKey);
}

Action blinkSlowly()
{
    return fadeForever(1.5f, 0.5f, 0.5f);
}

void addBonusBadge(Sprite& button, const std::string& upperLine, const std::string& lowerLine)
{
    Sprite* const badge =
        addPicture(button, "buttonBuyStoneBonus.png", kBadgeCorner, pivot::kBottomRight);
    const auto addLine = [badge](const std::string& text, const TextStyle& style, float height) {
        LayoutUtility::fitWidth(*addLabel(*badge, text, style, placeOn(*badge, {0.5f, height})),
                                badge->size().width - 2 * kBadgeMargin);
    };
    addLine(upperLine, whiteText(9), 0.7f);
    addLine(lowerLine, yellowText(10), 0.3f);
    badge->setTintsChildren(true);
    badge->run(blinkSlowly());
}

}  // namespace

StoneBuy::StoneBuy(MarketVisit& visit)
    : _sellsPacks(std::exchange(visit.wantsPacks, false)),
      _packs(_game.settlement.packs()),
      _boughtPacks(_user.appPacks.records())
{
}

void StoneBuy::init()
{
    greet(*_stage, "MarketEntry");
    showMarket(*_stage, generalText(_sellsPacks ? "AppPackName" : "BuyStone"));
    addReturnButton(place::kMarketMenu);
    _sellsPacks ? addPackList() : addStoneList();
}

void StoneBuy::proc()
{
    if (_sellsPacks) {
        createAppPackBuyLimitTime();
    } else if (const BonusTerms terms = presentTerms(); std::exchange(_terms, terms) != terms) {
        _list->reload();
    }
    // The store may report another pack than the chosen one, whose purchase was still pending.
    const AppPackTimes before = std::exchange(_boughtPacks, _user.appPacks.records());
    for (const auto& [id, time] : _boughtPacks) {
        if (valueAt(before, id) != time && _packs.contains(id)) receivePack(_packs.at(id));
    }
}

// The root layer closes the connecting popup when the purchase has ended.
void StoneBuy::buyProcStart(int product)
{
    CommonPopUp::getInstance().createConnecting();
    _game.buy(product);
}

// --- Stones

// The largest heap comes first. The server may sell fewer than all.
void StoneBuy::addStoneList()
{
    std::vector<int> heaps;
    for (int product = kStoneProducts; product > 0; --product) {
        if (_game.settlement.product(product).stones > 0) heaps.push_back(product);
    }
    const auto choose = [heaps, this](std::size_t index) {
        playSound(sound::kPress);
        buyProcStart(heaps[index]);
    };
    _terms = presentTerms();
    _list = add(RowList::create(
        this, {.count = [heaps] { return heaps.size(); },
               .create = [heaps, this](std::size_t i) { return cellAtIndexStoneBuy(heaps[i]); },
               .chosen = choose,
               .columns = 2}));
}

// The bonuses may end while the list is open. None is promised while an earlier one waits.
StoneBuy::BonusTerms StoneBuy::presentTerms() const
{
    const UserStoneBuyBonus& bonus = _user.stoneBuyBonus;
    return {.purchases = bonus.purchases(),
            .isBonusOn = !bonus.hasWaitingBonus() &&
                         _game.settings.stoneBuyBonus.window.holdsToEnd(_game.getSystemTime()),
            .isForBeginner = bonus.hasBeginnerBonus() && beginnerSeconds() >= 0};
}

// How much longer the beginner's bonus is offered.
long StoneBuy::beginnerSeconds() const
{
    return _user.me.registeredAt + define("BEGINNER_STONE_BUY_BONUS_TIME") - _game.getSystemTime();
}

Ref<Node> StoneBuy::cellAtIndexStoneBuy(int product) const
{
    const bool isForBeginner = product == kBeginnerProduct && _terms.isForBeginner;
    const auto [price, stones] = _game.settlement.product(product);

    const Ref<Sprite> button =
        createPicture(isForBeginner ? "battleButtonAce.png" : picture::kHalfButton);
    addPicture(*button, "buttonBuyStone" + std::to_string(product - 1) + ".png", kHeapPlace);
    const ExLabel* const count =
        addLabel(*button, stonesText(stones), purpleText(15), kStonesLeft, pivot::kLeft);
    addLabel(*button, priceText(price), yellowText(11), kStonePriceLeft, pivot::kLeft);

    if (isForBeginner) {
        addLabel(*button, "+" + stonesText(define("BEGINNER_STONE_BUY_BONUS_NUM")), redText(15),
                 kStonesLeft + Vec{count->size().width, 0}, pivot::kLeft)
            ->run(blinkSlowly());
        addBonusBadge(*button, timeLeftText(createBeginnerTimeString(beginnerSeconds())),
                      generalText("CompletedIn"));
        return button;
    }
    const int bonus = bonusStones(_game.settings.stoneBuyBonus, product,
                                  _terms.purchases.at(static_cast<std::size_t>(product - 1)));
    if (_terms.isBonusOn && bonus > 0) {
        addBonusBadge(*button, generalText("BuyThen"),
                      "+" + stonesText(bonus) + generalText("ExclamationMark"));
    }
    return button;
}

// --- The list of packs, and the campaigns below them

void StoneBuy::addPackList()
{
    _listedPacks = listPacks(_packs, _user.appPacks.records(), _game.getSystemTime());
    if (_listedPacks.empty()) return openScreen(place::kMarketMenu);

    _banners = listCampaignBanners(CampaignScreen::StoneBuy);
    _list = add(
        RowList::create(this, {.count = [this] { return _listedPacks.size() + _banners.size(); },
                               .create = [this](std::size_t i) { return cellAtIndexAppPack(i); },
                               .chosen = [this](std::size_t i) { buyAppPackSelect(i); },
                               .align = RowList::Align::ExactMiddle}));
}

Ref<Node> StoneBuy::cellAtIndexAppPack(std::size_t index)
{
    if (index >= _listedPacks.size())
        return _banners[index - _listedPacks.size()].createRow(RowList::kRowHeight);

    const AppPackData& pack = _packs.at(_listedPacks[index]);
    const bool isTimed = AppPackUtility::isTimed(pack);
    const Ref<Sprite> row = createPicture(picture::kRow);
    const ExLabel* const price =
        addLabel(*row, priceText(pack.price), yellowText(14),
                 isTimed ? kTimedPackPriceRight : kPackPriceRight, pivot::kRight);
    addGoods(*row, createPicture("appPackIcon.png"), pack.name,
             price->position().x - price->size().width);
    if (isTimed) {
        Sprite* const plate =
            addPicture(*row, "appPackBuyTimeLimitBase.png", kCountdownRight, pivot::kRight);
        _countdowns.push_back(
            {addLabel(*plate, "", whiteText(10), middleOf(*plate)), pack.sale.end});
        createAppPackBuyLimitTime();
    }
    return row;
}

void StoneBuy::createAppPackBuyLimitTime()
{
    std::erase_if(_countdowns, [](const Countdown& countdown) { return !countdown.label; });
    for (const auto& [label, end] : _countdowns) {
        label->setString(timeLeftText(createAppPackBuyTimeString(end - _game.getSystemTime())));
    }
}

// A row below the packs opens its campaign's page.
void StoneBuy::buyAppPackSelect(std::size_t index)
{
    playSound(sound::kPress);
    if (index < _listedPacks.size()) return connectAppPackBoughtCheck(_listedPacks[index]);
    _banners[index - _listedPacks.size()].openPage(baseLayer());
}

// --- A pack's purchase

// The sale may end while the pack's row or page is open. Returns false then, and tells the player.
bool StoneBuy::isStillOnSale(int id)
{
    if (_packs.at(id).sale.holdsToEnd(_game.getSystemTime())) return true;
    viewSaleEnded({this, [this] { openScreen(place::kMarketMenu); }});
    return false;
}

// The server refuses a pack that was bought on another device.
void StoneBuy::connectAppPackBoughtCheck(int id)
{
    if (!isStillOnSale(id)) return;
    connecting(this)
        .ask({.path = "/user_apppack/check.php",
              .tag = "CheckAppPackBought",
              .reply = Content::none(),
              .fields = "&buy_id=" + std::to_string(id)})
        .then([this] { _game.settlement.createSettlementData(); })
        .until([this] { return _game.settlement.checkSettlementRequestData(); })
        .then([this, id] { createWebView(id); });
}

void StoneBuy::createWebView(int id)
{
    const Rect aboveFooter{0, 0, size().width, size().height - kFooterHeight};
    WebViewWrapper* const page = baseLayer().add(
        make<WebViewWrapper>(campaignPageAddress(_packs.at(id).pageId, "&compel=1"), aboveFooter));
    const auto addPageButton = [&](const char* captionKey, float widthPart, Call<> closed) {
        const Ref<Sprite> button = createPicture(picture::kHalfButton);
        addLabel(*button, generalText(captionKey), purpleText(18), middleOf(*button));
        button->setScale(std::min(1.0f, kFooterHeight / button->size().height));
        button->setPosition(size().width * widthPart, kFooterHeight / 2);
        page->createButton(button, std::move(closed));
    };
    addPageButton("CancelEng", 0.25f, {this, [] { playSound(sound::kCancel); }});
    addPageButton("PurchaseProcedure", 0.75f, {this, [this, id] { buyAppPackProcStart(id); }});
}

void StoneBuy::buyAppPackProcStart(int id)
{
    if (!isStillOnSale(id)) return;
    playSound(sound::kConfirm);
    buyProcStart(kStoneProducts + id);
}

// The root layer has credited stones and gold. The box is raised here, and the tables that may hold
// the other contents are reloaded.
void StoneBuy::receivePack(const AppPackData& pack)
{
    constexpr ExtensionKind kBox = ExtensionKind::MonsterBox;
    const int highestLevel =
        std::min<int>(defineLimit("USER_CHARA_MONSTER_LV_MAX"), _master.extension(kBox).maxLevel());
    _user.setExtensionData(
        kBox, raiseBoxLevel(_user.me.extension(kBox), pack.boxExtension, highestLevel));
    if (AppPackUtility::isTimed(pack)) connectBiginner(TutorialData::PackBought);

    connecting(this)
        .reload(_user.monsters, kMonstersMark)
        .reload(_user.items, kItemsMark)
        .reload(_user.weapons, kItemsMark)
        .reload(_user.avatars, kAvatarsMark)
        .then([this, pack] { createAppPackBuyEndPopup(pack); });
}

void StoneBuy::createAppPackBuyEndPopup(const AppPackData& pack)
{
    const Ref<Sprite> sheet = createPicture("monsterStatusFrame.png");
    const std::string title =
        CPPMyStd::strReplace(popupText("AppPackBuyEnd"), "pack_name", pack.name);
    LayoutUtility::fitWidth(
        *addLabel(*sheet, title, yellowText(14), placeOn(*sheet, kEndTitlePart)), kEndTitleWidth);

    std::string lines;
    for (const auto& [content, textKey] : kEndLines) {
        if (pack.contents[content] != 0)
            lines += (lines.empty() ? "" : "\n\n") + popupText(textKey);
    }
    addCentredText(*sheet, lines, placeOn(*sheet, kEndLinesPart), 12);

    openPopupWith(sheet, kEndSheetOffset);
    awaitClose({this, [this] { openScreen(place::kMarketMenu); }}, PopUpButton::Return);
}
