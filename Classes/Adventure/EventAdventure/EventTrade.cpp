#include "Classes/Adventure/EventAdventure/EventTrade.h"

#include "Classes/Adventure/EventAdventure/EventNotices.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/EventPointPlate.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Common/Trades.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/GiftRoom.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// Where the connecting bar holds for each wait, in percent.
constexpr float kTradedMark = 30;
constexpr float kReloadedMark = 50;

// On a row. Parts are of the row's size, distances in points.
constexpr Vec kPricePart{0.75f, 0.25f};
constexpr float kNameWidth = 180;  // at most
constexpr float kMonsterNameScale = 0.7f;

// In a popup's frame.
constexpr Vec kQuestionPlace{0, 10};  // from the middle
constexpr float kFrameMargin = 10;
constexpr float kGoodsHeightPart = 2 / 3.0f;
constexpr float kNameScale = 0.65f;
constexpr float kBalanceHeightPart = 1 / 3.2f;
constexpr float kBalanceLineHeight = 10;
constexpr TextStyle kBalanceStyle = redText(9);
constexpr float kGap = 5;  // from the frame's middle to a caption or number

struct GoodsLook
{
    Ref<Sprite> icon;  // null for an empty row, or an unknown kind
    Ref<ExLabel> name;
};

GoodsLook createGoods(const MasterData& master, const EventAdventureTradeData& offer)
{
    if (offer.id == 0) return {};
    if (isRewardKind(offer.kind, "MONSTER")) {
        const _CharacterData& monster = master.monsters.find(offer.id);
        const auto name = createNameLabel(monster);
        name->setScale(kMonsterNameScale);
        return {createIcon(monster), name};
    }
    if (!isRewardKind(offer.kind, "ITEM") && !isRewardKind(offer.kind, "WEAPON")) return {};
    const _ItemData& item = master.items.find(offer.id);
    return {createItemIcon(item), ExLabel::create(item.name, purpleText(18))};
}

void addBalance(Node& frame, const std::string& caption, int points, float y)
{
    const float middle = middleOf(frame).x;
    addLabel(frame, caption, kBalanceStyle, {middle - kGap, y}, pivot::kRight);
    addLabel(frame, CPPMyStd::createNumberWithComma(points), kBalanceStyle, {middle + kGap, y},
             pivot::kLeft);
}

}  // namespace

void EventTrade::init()
{
    _rankingId = _user.adventure.chosenRankingId();
    AdventureUtility::showPartyAndHero(*_stage);
    _plate = untilLeft(EventPointPlate::addTo(*_stage, _rankingId));
    addReturnButton(place::kDungeonSelect);
    loadOffers();
}

// --- The list

void EventTrade::loadOffers()
{
    _game.events.createEventAdventureTradeData(_rankingId);
    connecting(this)
        .until([this] { return _game.events.checkEventAdventureTradeData(); })
        .then([this] {
            for (const Offer& offer : _game.events.trades()) {
                if (isRewardKind(offer.kind, "MONSTER")) _newMonsters.want(offer.id);
            }
        })
        .until([this] { return _newMonsters.check(); })
        .then([this] { reCreateTableView(); });
}

void EventTrade::reCreateTableView()
{
    _offers = _game.events.trades();
    if (_list) _list->removeFromParent();
    _list = add(RowList::create(
        this, {.count = [this] { return _offers.size(); },
               .create = [this](std::size_t index) { return createRow(_offers[index]); },
               .chosen = [this](std::size_t index) { viewTradeCheckPopup(_offers[index]); },
               .isEnabled = [this](std::size_t index) { return canTrade(_offers[index]); },
               .align = RowList::Align::Top}));
}

int EventTrade::heldPoints() const
{
    return valueAt(_user.adventure.eventRankingPoints, _rankingId).held;
}

bool EventTrade::canTrade(const Offer& offer) const
{
    return offer.id != 0 && offer.price >= 0 && offer.price <= heldPoints() &&
           GiftRoom(_user.items).take(offer.kind, static_cast<int>(offer.id), 1);
}

Ref<Node> EventTrade::createRow(const Offer& offer) const
{
    const auto [icon, name] = createGoods(_master, offer);
    if (!icon) return make<Node>();

    LayoutUtility::fitWidth(*name, kNameWidth);
    const Ref<Sprite> row = createTradeRow(icon, name);
    addLabel(*row, CPPMyStd::createNumberWithComma(offer.price), yellowText(11),
             placeOn(*row, kPricePart), pivot::kLeft);
    if (!canTrade(offer)) maskTradeRow(*row, icon);
    return row;
}

// --- A trade

void EventTrade::viewTradeCheckPopup(const Offer& offer)
{
    const auto [icon, name] = createGoods(_master, offer);
    if (!icon) return;
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("ItemTrade"), {}, whiteText(14), kQuestionPlace);
    Node& frame = popup.frame();
    const auto [width, height] = frame.size();

    const float iconRight = kFrameMargin + icon->size().width;
    addAt(frame, icon, {iconRight - middleOf(*icon).x, height * kGoodsHeightPart});
    name->setScale(kNameScale);
    addAt(frame, name, {(iconRight + width) / 2, height * kGoodsHeightPart});

    addLabel(frame, CPPMyStd::createNumberWithComma(offer.price), yellowText(11),
             middleOf(frame) + Vec{kGap, 0}, pivot::kRight);
    addLabel(frame, generalText("Pt"), whiteText(11), middleOf(frame) + Vec{2 * kGap, 0},
             pivot::kLeft);
    const float balance = height * kBalanceHeightPart;
    addBalance(frame, generalText("PossessionNumber") + ":", heldPoints(),
               balance + kBalanceLineHeight / 2);
    addBalance(frame, generalText("RestColon"), heldPoints() - offer.price,
               balance - kBalanceLineHeight / 2);

    awaitYesNo(
        {.yes = {this, [this, offer] { connectTrade(offer); }}, .yesButton = PopUpButton::Trade});
}

void EventTrade::connectTrade(const Offer& offer)
{
    connecting(this)
        .ask(
            {.path = "/user_event_ranking/conf_trade.php",
             .tag = "Trade",
             .reply = Content::values(2),
             .fields = "&list_id=" + std::to_string(offer.listId) +
                       "&ranking_id=" + std::to_string(_rankingId),
             .handles = {kEventEnded, kOfferEnded},
             .pays = true},
            [this, offer](const Reply& reply) { readTrade(offer, reply); }, kTradedMark)
        .until(
            [this] {
                return (!_rewardTable || _rewardTable->checkSelect()) &&
                       _user.adventure.checkSelectEventRankingPoint();
            },
            kReloadedMark)
        .then([this] {
            _plate->setEventPoint();
            _list->reload();
            MonstersQuestPopup::viewNewReleasePopup(*this);
        });
}

void EventTrade::readTrade(const Offer& offer, const Reply& reply)
{
    if (reply.code() == define(kEventEnded)) return viewEventEndPopUp();
    if (reply.code() == define(kOfferEnded)) return viewEventTradeDateErrorPopup();

    if (reply.isWhole()) {
        _user.adventure.eventRankingPoints[_rankingId].held = reply.number(1);
    } else {
        _user.adventure.selectEventRankingPoint();
    }
    _rewardTable = findRewardTable(_user, reply.isWhole() ? reply.number(2) : offer.kind);
    if (_rewardTable) _rewardTable->select();
}

void EventTrade::viewEventEndPopUp()
{
    viewEventNotice("EventEnd", {this, [this] { openScreen(place::kDungeonSelect); }});
}

void EventTrade::viewEventTradeDateErrorPopup()
{
    viewEventNotice("EventTradeDateError", {this, [this] { loadOffers(); }});
}
