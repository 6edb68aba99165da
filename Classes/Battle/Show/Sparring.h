#pragma once

#include <array>
#include <map>

#include "Classes/Battle/Show/Troupe.h"

// The look of a fight: pairs push each other to and fro on their battle lines and flinch from
// attacks, or the party swarms around a large boss. Sparring has no bearing on hit points.
class Sparring
{
public:
    explicit Sparring(Troupe& troupe) : _troupe(troupe) {}

    // Takes each character's present place as the base around which it moves.
    void begin();
    void step();

    // The rush: the lines only shove, in the patterns of the fight.
    void beginClash();
    void stepClash();

private:
    // A pattern of moves that lasts for a period, in steps.
    struct Beat
    {
        int pattern = 0;
        int step = 0;
        int period = 0;
    };
    // The attack that is under way on a line.
    struct Attack
    {
        int motion = 0;  // 0: none
        int count = 0;   // of the marks that the motion has passed

        bool counted = false;  // the count has changed in this step
        bool atEnemy = true;   // false: a confused member strikes the own side
    };
    enum class Turn { None, Half, Whole };
    static constexpr int kLines = 5;

    void setUpLines();
    static Turn advance(Beat& line);
    void stepLines();
    void react(const Fighter& fighter, const Attack& attack);
    void takeTurn(const Fighter& fighter, const Beat& line, Turn turn);

    void beginBossFight();
    void stepBossFight();
    void takeBossTurn(const Fighter& boss, Beat& beat);
    void takeMemberTurn(const Fighter& member, Beat& beat);
    void pelt(const Fighter& guest);
    void swing(const Fighter& fighter, int out, int back, float way, int period);

    engine::Vec baseOf(int slot) const;

    Troupe& _troupe;
    std::array<Beat, kLines> _lines;
    std::map<int, Beat> _beats;         // of a boss fight, by slot
    std::map<int, engine::Vec> _bases;  // by slot
};
