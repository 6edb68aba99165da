#pragma once

#include <optional>
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Gauge.h"

// The bar at the top: level and experience, action points and the time until the next one, stones
// and gold. A finger on the bar shows how much experience the next level needs. The game has one
// header, which keeps its state while it is hidden.
class Header : public engine::Layer
{
public:
    static Header& getInstance();
    static void delInstance();
    Header();

    // Call once a frame while the header is shown.
    void proc();

    struct Figures
    {
        int level = 0;
        int exp = 0;
        int expTarget = 0;
        int actionPoints = 0;
        int actionPointMax = 0;
        int stones = 0;
        int gold = 0;
        bool operator==(const Figures&) const = default;
    };
    // The figures that the next proc() shows.
    Figures figures() const;

    // --- A screen that counts up the player's gains shows its figures in place of the record's.

    void setViewLevel(int level) { _overrides.level = level; }
    void setViewExp(int exp, int target);
    void setViewActpt(int points, int max);
    void setViewGold(int gold) { _overrides.gold = gold; }
    // Shows the player's record again.
    void initView() { _overrides = {}; }

    bool touchBegan(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

protected:
    void onExit() override;

private:
    struct Overrides
    {
        std::optional<int> level, exp, expTarget, actionPoints, actionPointMax, gold;
        bool operator==(const Overrides&) const = default;
    };

    void createView();
    Gauge* initHeaderGauge(engine::Vec part);
    void showFigures(const Figures& now);
    void showCountdown(long seconds);
    void createExpPopup(bool isLeftTouched);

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

    Overrides _overrides;
    Figures _shown;
    long _secondsShown = -1;
};
