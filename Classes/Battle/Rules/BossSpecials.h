#pragma once

#include <optional>

#include "Classes/Battle/Rules/Field.h"

namespace battle {

// Decides when the enemies of a stage use their specials, which the player has to dodge. Types 1 to
// 3 come once, as the hit points fall to 90, 60 and 30 %, or never when they fall to the next limit
// (60, 30 and 10 %) at once. Types 4 to 7 belong to the four large bosses, and may come every three
// seconds.
class BossSpecials
{
public:
    struct Blow
    {
        int place = 0;   // of the attacker
        int motion = 0;  // 0 to 13; decides the scene and the damage
    };

    // Once a step: returns the special that starts now.
    std::optional<Blow> bossSpecialCheck(const Field& field);

    static int damageOf(const Field& field, const Blow& blow);

private:
    struct Progress
    {
        std::size_t used = 0;  // specials of the enemy's list
        int steps = 0;         // since a large boss's last roll
    };

    static std::optional<int> nextMotion(const Field& field, int type, Progress& progress);

    std::vector<Progress> _progress;  // by the enemy's place
};

}  // namespace battle
