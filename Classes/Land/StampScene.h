#pragma once

#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"

// The daily log-in screen: the hero runs in, today's cell of the card is stamped, and popups tell
// of the rewards, which the server has mailed already. Home follows.
class StampScene : public SubScene
{
public:
    void init() override;
    void proc() override;

    bool touchBegan(const engine::Touch&) override { return true; }
    void touchEnded(const engine::Touch&) override { stampSumon(); }

private:
    // How the hero's run ends.
    enum class Arrival { Cheers, Trips, Collides, Count };

    void runIn();
    void arrive();

    void stampSumon();
    void addCells();
    void stampPush();
    void stampPushing();
    void stampEscape();
    void stampEnd();
    void stampKill();
    void showNextButton();

    void popCreate();
    void registPopCreate(PopUpButton button) const;
    void close();

    _RoginStampData rewardOf(std::size_t cell) const;

    Arrival _arrival = Arrival::Cheers;
    std::size_t _today = 0;  // the cell, from 0
    engine::Node* _card = nullptr;
    engine::Node* _stamp = nullptr;
    engine::Node* _banner = nullptr;
};
