#pragma once

#include "GameLibs/Common/Summon/NewMonsters.h"
#include "GameLibs/Common/Summon/SummonAnimationBridge.h"
#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

class EventPointPlate;
class SummonAnimation;

// The summon of a ranking event, which is paid with the event's points. The screen plays the
// summon's animation itself, and offers the next summon after it.
class EventGacha : public SubScene, public SummonAnimationBridge
{
public:
    void init() override;
    void proc() override;
    void leave() override;

    bool isInAdventure() const override { return true; }
    void PrevAnimationPrevProc() override;
    void AfterAnimationAfterProc() override;
    void AnimationEndAfterProc() override;

private:
    void connectGetGachaData();
    void connectEventGacha(int lotNum);
    void readPrices(const Reply& reply);
    void readResults(const Reply& reply);

    void createMenu();
    void viewInit();
    void viewGachaConfPopup();
    void viewEventEndPopUp();
    void pushReturnButton();

    int heldPoints() const;
    // True when the points are too few for a summon, or the monster box is overfull.
    bool checkTradeError() const;

    unsigned _rankingId = 0;
    int _priceOfOne = 0;
    int _priceOfTen = 0;
    bool _offersTen = false;
    bool _hasSummoned = false;  // on this visit: the monster box may be overfull
    NewMonsters _newMonsters;

    SummonAnimation* _animation = nullptr;
    engine::Weak<EventPointPlate> _plate;
    engine::Menu* _menu = nullptr;
};
