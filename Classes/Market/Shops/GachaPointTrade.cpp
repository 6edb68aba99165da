#include "Classes/Market/Shops/GachaPointTrade.h"

#include <algorithm>

#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Common/Summon/SummonAnimation.h"
#include "GameLibs/Common/Trades.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/GiftPictures.h"
#include "GameLibs/Pictures/GoodsNames.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr unsigned kTalkId = 2001;
constexpr int kTalkZ = 20;

// Where the connecting bar holds for each wait, in percent.
constexpr float kHoldingMark = 30;
constexpr float kListMark = 70;

// The frame with the player's points, on the stage. Distances are in points.
constexpr Vec kPointFrameStart{315, -54};
constexpr float kPointFrameWay = 110;  // to the left, beyond its own width
constexpr float kPointFrameSeconds = 0.5f;
constexpr int kPointFrameZ = 84;
constexpr float kPointFrameMargin = 5;
constexpr float kPointsRightPart = 2 / 3.0f;  // of the frame's width: where the number ends
constexpr float kPointsRightOffset = 22;

// In a row. Parts are of the row's height; insets count from its right edge.
constexpr float kRowNameShift = -20;
constexpr float kRowNameScale = 0.9f;
constexpr float kRowNameWidth = 156;  // at most
constexpr float kNameGap = 4;         // before the price
constexpr float kPriceInset = 40;
constexpr float kUnitInset = 30;
constexpr float kPriceLinePart = 0.5f;
constexpr float kLimitedPriceLinePart = 2 / 3.0f;
constexpr float kRemainingInset = 16;
constexpr float kRemainingLinePart = 1 / 3.0f;

// In the confirmation. Parts are of the frame's size.
constexpr Vec kQuestionPart{0.5f, 0.8f};
constexpr Vec kNamePart{0.5f, 0.6f};
constexpr float kNameScale = 0.7f;
constexpr float kNameWidth = 210;  // at most
constexpr Vec kRarityPart{0.5f, 0.45f};
constexpr Vec kPricePart{0.5f, 0.3f};

bool isMonster(int kind)
{
    return isRewardKind(kind, "MONSTER");
}

// Money has its amount in place of the id.
std::string rewardName(int kind, unsigned id)
{
    const std::string amount = CPPMyStd::createNumberWithComma(static_cast<int>(id));
    if (isRewardKind(kind, "GAME_MONEY")) return amount + generalText("G");
    if (isRewardKind(kind, "REAL_MONEY"))
        return generalText("Stone") + " " + amount + generalText("NumUnit");
    if (isRewardKind(kind, "LOGIN_MEDAL"))
        return generalText("SpecialMedal") + " " + amount + generalText("Sheets");
    if (isRewardKind(kind, "SOUL")) return generalText("Soul") + " " + amount;
    if (isRewardKind(kind, "TITLE")) return MasterData::getInstance().titles.find(id).name;
    return findGoodsName(kind, id).name;
}

}  // namespace

void GachaPointTrade::init()
{
    _stage->removeCharacterFaceUp();
    _stage->removeHeadLine();
    _stage->resetBg(kMarketBackground);
    _list = add(RowList::create(
        this,
        {.count = [this] { return _trades.size(); },
         .create = [this](std::size_t i) { return createRow(_trades[i]); },
         .chosen = [this](std::size_t i) { showTradePopup(_trades[i]); },
         .isEnabled = [this](std::size_t i) { return checkTradeCan(_trades[i]) == Obstacle::None; },
         .refused = [this](std::size_t i) { showTradeNotCanPopup(_trades[i]); },
         .align = RowList::Align::Top}));
    _returnButton = addReturnButton({this, [this] { pushReturnButton(); }});
    _animation = baseLayer().add(SummonAnimation::create(*this, *_stage));

    GachaPointHolding& holding = _summon.holding;
    if (holding.isChecked()) return createGachaPointTradeList();
    _game.getServerTime();
    holding.requestCheckGachaPointDate();
    const auto isChecked = [this, &holding] {
        return _game.checkServerTimeRequestData() &&
               holding.checkRequestCheckGachaPointDate(_game.getSystemTime());
    };
    connecting(this).until(isChecked, kHoldingMark).then([this] { createGachaPointTradeList(); });
}

void GachaPointTrade::proc()
{
    _animation->proc();
}

void GachaPointTrade::leave()
{
    _animation->removeAnimationObject();
    _stage->removeCharacterFaceUp();
}

void GachaPointTrade::pushReturnButton()
{
    if (_animation->state() == SummonAnimation::Idle) return returnScene(_summon.getUISubScene());
    playSound(sound::kCancel);
    _animation->removeAnimationObject();
    AnimationEndAfterProc();
}

// --- Loading

void GachaPointTrade::createGachaPointTradeList()
{
    const GachaPointHolding& holding = _summon.holding;
    if (!holding.isTradeOpen() && !holding.isEarningOpen())
        return openScreen(_summon.getUISubScene());

    // The rows are made once the player's points are in, which decide their masks.
    connecting(this)
        .ask(
            {.path = "/gacha/get_tradelist.php",
             .tag = "HttpConnectGetGachaPointTradeList",
             .reply = Content::countedPieces(),
             .ignoresCommonProcessing = true},
            [this](const Reply& reply) { _trades = readTradeList(reply); }, kListMark)
        .then([this] {
            _user.gachaPoints.createUserGachaPointData(_summon.holding.id());
            for (const Trade& trade : _trades) {
                if (isMonster(trade.kind)) _summon.newMonsters.want(trade.rewardId);
            }
        })
        .until([this] { return _user.gachaPoints.checkSelect() && _summon.newMonsters.check(); })
        .then([this] {
            _list->reload();
            if (!_user.tutorial.hasSeen(TutorialData::PointTrade))
                return createGachaPointTradeDialogData();
            if (_user.gachaPoints.isNew()) requestUpdateFlg();
            showCharacter();
        });
}

std::vector<GachaPointTrade::Trade> GachaPointTrade::readTradeList(const Reply& reply)
{
    std::vector<Trade> trades;
    for (const Row& row : reply.rows(2, "@", ":")) {
        if (row.id(0) == 0) continue;
        trades.push_back({row.id(0), row.number(1), row.id(2), row.number(3), row.number(4)});
    }
    std::ranges::stable_sort(trades, {}, &Trade::id);
    return trades;
}

// --- The stage

// Starts the merchant's talk of the first visit, and reports it as seen.
void GachaPointTrade::createGachaPointTradeDialogData()
{
    connectTutorialSub(TutorialData::PointTrade);
    _stage->removeCharacter(kEverybody);
    _dialog = add(Dialog::create(_master.dialogues.find(DialogMaster::Tutorial, kTalkId),
                                 {this, [this] { dialogEnd(); }}),
                  kTalkZ);
}

void GachaPointTrade::dialogEnd()
{
    remove(std::exchange(_dialog, nullptr));
    requestUpdateFlg();
    showCharacter();
}

// Tells the server that the trade was seen, so that the summon list drops its "new" mark.
void GachaPointTrade::requestUpdateFlg()
{
    _user.gachaPoints.markSeen();
    sendUnawaited({.path = "/user_gacha_point/update.php",
                   .tag = "HttpConnectGachaPointUpdateFlg",
                   .reply = Content::none(),
                   .fields = "&holding_id=" + std::to_string(_summon.holding.id()) +
                             "&new_flg=0&dialog_flg=0",
                   .dispensable = true,  // the next visit tells it again
                   .ignoresCommonProcessing = true});
}

void GachaPointTrade::showCharacter()
{
    greet(*_stage, "GachaPointTrade");
    showMarket(*_stage, generalText("PointTrade"));
    showNowGachaPoint();
}

void GachaPointTrade::showNowGachaPoint()
{
    if (_pointFrame) return _points->setNumber(_user.gachaPoints.points());

    Sprite* const frame = untilLeft(
        addPicture(*_stage, "goldFrame.png", kPointFrameStart, pivot::kMiddle, kPointFrameZ));
    const float width = frame->size().width;
    const float middle = middleOf(*frame).y;
    addLabel(*frame, generalText("Possession") + generalText("Pt") + ":", whiteText(11),
             {kPointFrameMargin, middle}, pivot::kLeft);
    addLabel(*frame, generalText("Pt"), whiteText(11), {width - kPointFrameMargin, middle},
             pivot::kRight);
    _points = addNumber(*frame, _user.gachaPoints.points(), yellowText(12),
                        {width * kPointsRightPart + kPointsRightOffset, middle}, pivot::kRight);
    frame->run(moveBy(kPointFrameSeconds, {-width - kPointFrameWay, 0}));
    _pointFrame = frame;
}

void GachaPointTrade::removePointFrame()
{
    if (_pointFrame) _pointFrame->removeFromParent();
    _pointFrame = {};
}

// --- The list

OfferTerms GachaPointTrade::termsOf(const Trade& trade) const
{
    const Goods reward{.kind = trade.kind, .id = static_cast<int>(trade.rewardId), .count = 1};
    return {.price = trade.price,
            .limit = trade.limit,
            .taken = _user.gachaPoints.getTradeNum(trade.id),
            .overflows = isOwned(_user, reward) || wouldOverflow(_user, reward)};
}

Obstacle GachaPointTrade::checkTradeCan(const Trade& trade) const
{
    return findObstacle(termsOf(trade), _user.gachaPoints.points());
}

Ref<Node> GachaPointTrade::createRow(const Trade& trade) const
{
    const Ref<Sprite> icon = createGiftIcon(_master, trade.kind, static_cast<int>(trade.rewardId));
    const auto name = ExLabel::create(rewardName(trade.kind, trade.rewardId), purpleText(18));
    name->setScale(kRowNameScale);
    const Ref<Sprite> row = createTradeRow(icon, name, kRowNameShift);

    const auto [width, height] = row->size();
    const float line = height * (trade.limit > 0 ? kLimitedPriceLinePart : kPriceLinePart);
    const ExLabel* const price =
        addLabel(*row, CPPMyStd::createNumberWithComma(trade.price), yellowText(14),
                 {width - kPriceInset, line}, pivot::kRight);
    const float nameRight = price->position().x - price->size().width - kNameGap;
    LayoutUtility::fitWidth(*name, std::min(kRowNameWidth, 2 * (nameRight - name->position().x)));
    addLabel(*row, generalText("Pt"), whiteText(11), {width - kUnitInset, line});
    if (trade.limit > 0) {
        addLabel(*row,
                 generalText("EvolutionNum1") + " " + std::to_string(termsOf(trade).remaining()) +
                     " " + generalText("Times"),
                 whiteText(11), {width - kRemainingInset, height * kRemainingLinePart},
                 pivot::kRight);
    }
    if (checkTradeCan(trade) != Obstacle::None) maskTradeRow(*row, icon);
    return row;
}

// --- A trade

void GachaPointTrade::showTradeNotCanPopup(const Trade& trade) const
{
    playSound(sound::kPress);
    const Obstacle obstacle = checkTradeCan(trade);
    openRaisedMessage(popupText(obstacle == Obstacle::TooDear    ? "PointTradeError"
                                : obstacle == Obstacle::Overflow ? "ShopCannotPurchaseUpper"
                                                                 : "PointTradeLimitError"));
    awaitClose();
}

void GachaPointTrade::showTradePopup(const Trade& trade)
{
    playSound(sound::kPress);
    Node& frame = openPopupPage();
    addLabel(frame, popupText("PointTrade"), whiteText(11), placeOn(frame, kQuestionPart));
    Ref<ExLabel> name;
    if (isMonster(trade.kind)) {
        const _CharacterData& monster = _master.monsters.find(trade.rewardId);
        name = createNameLabel(monster);
        name->setScale(kNameScale);
        addAt(frame, createRareLabel(monster.rarity), placeOn(frame, kRarityPart));
    } else {
        name = ExLabel::create(rewardName(trade.kind, trade.rewardId), whiteText(14));
    }
    LayoutUtility::fitWidth(*addAt(frame, name, placeOn(frame, kNamePart)), kNameWidth);
    addLabel(frame, CPPMyStd::createNumberWithComma(trade.price) + generalText("Pt"),
             yellowText(14), placeOn(frame, kPricePart));
    awaitYesNo(
        {.yes = {this, [this, trade] { requestTrade(trade); }}, .yesButton = PopUpButton::Trade});
}

void GachaPointTrade::requestTrade(const Trade& trade)
{
    if (isMonster(trade.kind)) SummonAnimation::prepare();
    connecting(this)
        .ask({.path = "/user_gacha_point/conf_trade.php",
              .tag = "HttpConnectGachaPointRequestTrade",
              .reply = Content::values(4),
              .fields = "&trade_id=" + std::to_string(trade.id),
              .handles = {kOfferEnded},
              .ignoresCommonProcessing = true,
              .pays = true},
             [this, trade](const Reply& reply) { readTrade(trade, reply); })
        .until([this] { return _user.checkSelectDataLoad(); })
        .then([this] { showReward(); });
}

// Begins to reload the table that holds the reward, and after a short reply the points too.
void GachaPointTrade::readTrade(const Trade& trade, const Reply& reply)
{
    if (reply.code() == define(kOfferEnded))
        return viewSaleEnded({this, [this] { openScreen(place::kSummonMonsterLoading); }});

    // The server may offer something else by now.
    const Row reward = reply.list(4, "@");
    ServerTable* const rewardTable =
        findRewardTable(_user, reward.number(0) != 0 ? reward.number(0) : trade.kind);
    LoadQueue::Tables reloads{rewardTable ? rewardTable : &_user.dataColumns};
    if (!bookTrade(reply)) reloads.push_back(&_user.gachaPoints);
    _user.selectDataLoad(reloads);
    dataCopy(drawnMonster(reward));
}

// Books points and counts. Returns false when the reply lacks some.
bool GachaPointTrade::bookTrade(const Reply& reply)
{
    const Row balance = reply.list(1, "@");
    if (balance.size() > 1) _user.gachaPoints.setPoints(balance.number(1));
    const std::vector<Row> counts = reply.rows(3, "@", "-");
    for (const Row& count : counts) {
        _user.gachaPoints.setTradeNum(count.id(0), count.number(1));
    }
    return balance.size() > 1 && !counts.empty();
}

// What the animation shows; empty for a reward that is no monster.
std::vector<LotResult> GachaPointTrade::drawnMonster(const Row& reward) const
{
    if (!isMonster(reward.number(0)) || reward.id(1) == 0) return {};
    return {{.monsterId = reward.id(1),
             .skillId = reward.id(2),
             .uniqueId = reward.id(3),
             .mutationFlag = _master.monsters.find(reward.id(1)).isDark()}};
}

// Only a monster has an animation.
void GachaPointTrade::showReward()
{
    _list->reload();
    if (!_animation->viewPrevAnimasion(define("GACHA_TYPE_EVENT_POINT"))) showNowGachaPoint();
}

void GachaPointTrade::PrevAnimationPrevProc()
{
    removePointFrame();
    _returnButton->setVisible(false);
    _game.lockFooter(this);
}

void GachaPointTrade::AfterAnimationAfterProc()
{
    _animation->addEndButton(generalText("Close"));
    _returnButton->setVisible(true);
    _game.unlockFooter(this);
}

void GachaPointTrade::AnimationEndAfterProc()
{
    showCharacter();
}
