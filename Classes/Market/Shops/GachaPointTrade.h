#pragma once

#include <vector>

#include "Classes/Market/MarketVisit.h"
#include "Classes/Market/Shops/ShopRules.h"
#include "GameLibs/Common/Summon/SummonAnimationBridge.h"
#include "GameLibs/SubScene.h"

class Dialog;
class ExLabelNumber;
class RowList;
class SummonAnimation;

// Trades the points that summons have earned for the server's list of rewards. A monster arrives
// with the summon's animation. The merchant explains the trade on the first visit.
class GachaPointTrade : public SubScene, private SummonAnimationBridge
{
public:
    explicit GachaPointTrade(MarketVisit& visit) : _summon(visit.summon) {}

    void init() override;
    void proc() override;
    void leave() override;

private:
    struct Trade
    {
        unsigned id;  // the number of its row, from 1
        int kind;     // a define USER_MAIL_DISTRIBUTION_TYPE_…
        unsigned rewardId;
        int price;
        int limit;  // trades; 0: no limit
    };

    void createGachaPointTradeList();
    static std::vector<Trade> readTradeList(const Reply& reply);
    void createGachaPointTradeDialogData();
    void dialogEnd();
    void requestUpdateFlg();
    void showCharacter();
    void showNowGachaPoint();
    void removePointFrame();
    void pushReturnButton();

    OfferTerms termsOf(const Trade& trade) const;
    Obstacle checkTradeCan(const Trade& trade) const;
    engine::Ref<engine::Node> createRow(const Trade& trade) const;
    void showTradePopup(const Trade& trade);
    void showTradeNotCanPopup(const Trade& trade) const;
    void requestTrade(const Trade& trade);
    void readTrade(const Trade& trade, const Reply& reply);
    bool bookTrade(const Reply& reply);
    std::vector<LotResult> drawnMonster(const Row& reward) const;
    void showReward();

    void PrevAnimationPrevProc() override;
    void AfterAnimationAfterProc() override;
    void AnimationEndAfterProc() override;

    SummonMonsterCommon& _summon;
    std::vector<Trade> _trades;
    RowList* _list = nullptr;
    ReturnButton* _returnButton = nullptr;
    SummonAnimation* _animation = nullptr;
    Dialog* _dialog = nullptr;
    engine::Weak<engine::Sprite> _pointFrame;
    ExLabelNumber* _points = nullptr;  // on _pointFrame
};
