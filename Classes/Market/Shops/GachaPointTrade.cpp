#include "Classes/Market/Shops/GachaPointTrade.h"

#include <algorithm>

#include "Classes/Market/Shops/ShopPictures.h"
#include "GameLibs/Common/Dialog.h"
#include "GameLibs/Common/Summon/SummonAnimation.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/GiftPictures.h"
#include "GameLibs/Pictures/GoodsNames.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/RewardTables.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr unsigned kTalk = 2001;
constexpr int kTalkNumber = 4;  // among the tutorials that the server keeps as flags, from 1
constexpr int kTalkZ = 20;

// Marks of the progress bar.
constexpr float kHoldingMark = 30;
constexpr float kListMark = 70;

// The frame with the player's points, on the stage.
constexpr Vec kPointFrameStart{315, -54};
constexpr float kPointFrameWay = 110;  // to the left, beyond its own width
constexpr float kPointFrameSeconds = 0.5f;
constexpr int kPointFrameZ = 84;
constexpr float kPointFrameMargin = 5;
constexpr float kPointsAfterTwoThirds = 22;

// In a row.
constexpr Vec kPriceRight{268, 28};
constexpr Vec kLimitedPriceRight{268, 37};
constexpr Vec kUnitGap{2, 0};
constexpr Vec kRemainingRight{286, 17};
constexpr int kIconMaskZ = 10;  // above the icon's frame

// In the confirmation's frame.
constexpr Vec kQuestionPart{0.5f, 0.8f};
constexpr Vec kNamePart{0.5f, 0.6f};
constexpr float kNameWidth = 210;
constexpr Vec kRarityPart{0.5f, 0.45f};
constexpr TextStyle kRarityStyle{14, {240, 255, 0}};
constexpr Vec kPricePart{0.5f, 0.3f};

bool isMonster(int kind)
{
    return kind == define("USER_MAIL_DISTRIBUTION_TYPE_MONSTER");
}

}  // namespace

void GachaPointTrade::init()
{
    _stage->removeCharacterFaceUp();
    _stage->removeHeadLine();
    _stage->resetBg(kMarketBackground);
    _list = add(
        RowList::create(this, {.count = [this] { return _trades.size(); },
                               .create = [this](std::size_t i) { return createRow(_trades[i]); },
                               .chosen = [this](std::size_t i) { choose(_trades[i]); },
                               .align = RowList::Align::Top}));
    _returnButton = add(ReturnButton::create({this, [this] { pushReturnButton(); }}));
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
    removePointFrame();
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

    // The rows wait for the points, by which they are masked.
    const auto trades = std::make_shared<std::vector<Trade>>();
    const auto read = [trades](const Reply& reply) {
        for (const Row& row : reply.rows(2, "@", ":")) {
            if (row.id(0) == 0) continue;
            trades->push_back({row.id(0), row.number(1), row.id(2), row.number(3), row.number(4)});
        }
        std::ranges::stable_sort(*trades, {}, &Trade::id);
    };
    connecting(this)
        .ask({.path = "/gacha/get_tradelist.php",
              .tag = "HttpConnectGetGachaPointTradeList",
              .ignoresCommonProcessing = true},
             read, kListMark)
        .then([this] { _user.gachaPoints.createUserGachaPointData(_summon.holding.id()); })
        .until([this] { return _user.gachaPoints.checkSelect(); })
        .then([this, trades] {
            _trades = *trades;
            _list->reload();
            _user.tutorial.flags[kTalkNumber - 1] ? showCharacter() : startDialog();
        });
}

// --- The stage

void GachaPointTrade::startDialog()
{
    _user.tutorial.flags.set(kTalkNumber - 1);
    connectTutorialSub(kTalkNumber);
    _stage->removeCharacter(kEverybody);
    _dialog = add(Dialog::create(_master.dialogues.find(DialogMaster::Tutorial, kTalk),
                                 {this, [this] { dialogEnd(); }}),
                  kTalkZ);
}

void GachaPointTrade::dialogEnd()
{
    remove(std::exchange(_dialog, nullptr));
    _game.footerButtonsEnabled = true;
    requestUpdateFlg();
    showCharacter();
}

// The summon list no longer marks the trade as new.
void GachaPointTrade::requestUpdateFlg()
{
    HttpConnection::getInstance().connect(
        {.path = "/user_gacha_point/update.php",
         .tag = "HttpConnectGachaPointUpdateFlg",
         .fields =
             "&holding_id=" + std::to_string(_summon.holding.id()) + "&new_flg=0&dialog_flg=0",
         .awaited = false,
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

    Sprite* const frame =
        addPicture(*_stage, "goldFrame.png", kPointFrameStart, pivot::kMiddle, kPointFrameZ);
    const float width = frame->size().width;
    const float middle = middleOf(*frame).y;
    addLabel(*frame, generalText("Possession") + generalText("Pt") + ":", whiteText(11),
             {kPointFrameMargin, middle}, pivot::kLeft);
    addLabel(*frame, generalText("Pt"), whiteText(11), {width - kPointFrameMargin, middle},
             pivot::kRight);
    _points = addAt(*frame, ExLabelNumber::create(_user.gachaPoints.points(), yellowText(12)),
                    {width * 2 / 3 + kPointsAfterTwoThirds, middle});
    _points->setAnchor(pivot::kRight);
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
    return {trade.price, trade.limit, _user.gachaPoints.getTradeNum(trade.id)};
}

Obstacle GachaPointTrade::checkTradeCan(const Trade& trade) const
{
    return findObstacle(termsOf(trade), _user.gachaPoints.points());
}

Ref<Node> GachaPointTrade::createRow(const Trade& trade) const
{
    const Ref<Sprite> icon = createGiftIcon(_master, trade.kind, static_cast<int>(trade.rewardId));
    const Ref<Sprite> row = createShopRow(icon, findGoodsName(trade.kind, trade.rewardId).name);
    const Vec priceRight = trade.limit > 0 ? kLimitedPriceRight : kPriceRight;
    addLabel(*row, CPPMyStd::createNumberWithComma(trade.price), yellowText(14), priceRight,
             pivot::kRight);
    addLabel(*row, generalText("Pt"), whiteText(11), priceRight + kUnitGap, pivot::kLeft);
    if (trade.limit > 0) {
        addLabel(*row,
                 generalText("EvolutionNum1") + " " + std::to_string(termsOf(trade).remaining()) +
                     " " + generalText("Times"),
                 whiteText(11), kRemainingRight, pivot::kRight);
    }
    if (checkTradeCan(trade) != Obstacle::None) {
        maskRow(*row);
        if (icon)
            addPicture(*icon, "selectedBoxMask.png", middleOf(*icon), pivot::kMiddle, kIconMaskZ);
    }
    return row;
}

// --- A trade

void GachaPointTrade::choose(const Trade& trade)
{
    if (_animation->state() != SummonAnimation::Idle) return;
    playSound(sound::kPress);
    const Obstacle obstacle = checkTradeCan(trade);
    if (obstacle == Obstacle::None) return showTradePopup(trade);
    showTradeNotCanPopup(obstacle);
}

void GachaPointTrade::showTradeNotCanPopup(Obstacle obstacle)
{
    showNotice(
        popupText(obstacle == Obstacle::TooDear ? "PointTradeError" : "PointTradeLimitError"));
}

void GachaPointTrade::showTradePopup(const Trade& trade)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    Node& frame = popup.frame();
    popup.addChildEx(ExLabel::create(popupText("PointTrade"), whiteText(11)),
                     placeOn(frame, kQuestionPart), false);
    ExLabel* const name = addLabel(frame, findGoodsName(trade.kind, trade.rewardId).name,
                                   whiteText(14), placeOn(frame, kNamePart));
    LayoutUtility::fitWidth(*name, kNameWidth);
    if (isMonster(trade.kind)) {
        addLabel(frame, createRareFontFull(_master.monsters.find(trade.rewardId).rarity),
                 kRarityStyle, placeOn(frame, kRarityPart));
    }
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
              .fields = "&trade_id=" + std::to_string(trade.id),
              .ignoresCommonProcessing = true},
             [this, trade](const Reply& reply) { readTrade(trade, reply); })
        .until([this] { return _user.checkSelectDataLoad(); })
        .then([this] { showReward(); });
}

// Books the reply, and begins to reload what holds the reward.
void GachaPointTrade::readTrade(const Trade& trade, const Reply& reply)
{
    ServerTable* const goods = findRewardTable(_user, trade.kind);
    LoadQueue::Tables reloads{goods ? goods : &_user.dataColumns};

    const Row balance = reply.list(1, "@");
    if (balance.size() > 1) _user.gachaPoints.setPoints(balance.number(1));
    const std::vector<Row> counts = reply.rows(3, "@", "-");
    for (const Row& count : counts) {
        _user.gachaPoints.setTradeNum(count.id(0), count.number(1));
    }
    if (balance.size() <= 1 || counts.empty()) reloads.push_back(&_user.gachaPoints);
    _user.selectDataLoad(reloads);

    const Row reward = reply.list(4, "@");
    if (!isMonster(reward.number(0)) || reward.id(1) == 0) return dataCopy({});
    dataCopy({{.monsterId = reward.id(1),
               .skillId = reward.id(2),
               .uniqueId = reward.id(3),
               .mutationFlag = _master.monsters.find(reward.id(1)).isDark()}});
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
    _game.footerButtonsEnabled = false;
}

void GachaPointTrade::AfterAnimationAfterProc()
{
    _animation->addEndButton(generalText("Close"));
    _returnButton->setVisible(true);
    _game.footerButtonsEnabled = true;
}

void GachaPointTrade::AnimationEndAfterProc()
{
    showCharacter();
}
