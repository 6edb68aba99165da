#pragma once

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Gauge.h"

// The bar at the top: level and experience, action points and when the next one comes back, stones
// and gold. A finger on it shows how much experience the next level needs. There is one for the
// whole game, which stays as it is while it is hidden.
class Header : public engine::Layer
{
public:
    static Header& getInstance();
    static void delInstance();
    Header();

    // Once a frame while it is shown.
    void proc();

    struct Figures
    {
        static constexpr int kOwn = -1;  // the player's

        int level = kOwn;
        int exp = kOwn;
        int expTarget = kOwn;
        int actionPoints = kOwn;
        int actionPointMax = kOwn;
        int stones = kOwn;
        int gold = kOwn;
        bool operator==(const Figures&) const = default;
    };
    // Figures shown in place of the player's own while a screen counts up what was won:
    //
    //     header.instead.gold = counted;
    //     ...
    //     header.instead = {};
    Figures instead;

    bool touchBegan(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

protected:
    void onExit() override;

private:
    Figures figures() const;
    void showFigures(const Figures& now);
    void showCountdown(long seconds);
    // `half`: 0 when the left half of the bar was touched, 1 for the right.
    void createExpPopup(int half);
    ExLabelNumber* addNumber(engine::Vec place, float side);

    engine::Sprite* _bar;
    Gauge* _actionGauge;
    Gauge* _expGauge;
    ExLabelNumber* _actionPoints;
    ExLabelNumber* _actionPointMax;
    ExLabelNumber* _level;
    ExLabelNumber* _stones;
    ExLabelNumber* _gold;
    ExLabel* _countdown;
    engine::Weak<engine::Node> _expPopup;

    Figures _shown;
    long _secondsShown = -1;
};
