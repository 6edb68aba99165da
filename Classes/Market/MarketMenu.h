#pragma once

#include "Classes/Market/MarketVisit.h"
#include "GameLibs/SubScene.h"
#include "engine/Menu.h"

struct HealOffer;

// The market's first screen: the ways to its four shops, and the recovery of action points. The
// tutorial's last lesson plays over it.
class MarketMenu : public SubScene
{
public:
    explicit MarketMenu(MarketVisit& visit) : _visit(visit) {}

    void init() override;

private:
    void createMenuButton();
    void selectAppPack();
    void selectHealActpt();
    void createHealActptPopup();
    void confirmHeal(const HealOffer& offer);
    static void createActptMaxPopup();
    static void createStoneShortagePopup();
    void startLesson();
    void reportLesson();
    void dialogEnd();

    MarketVisit& _visit;
    engine::Menu* _menu = nullptr;
};
