#pragma once

#include "standin/server/Call.h"

// The boosts by campaigns, packs and skills. The game only shows them: the server applies them when
// it draws a run or takes a price.
namespace standin {

// The rows of settings/00-adventure.txt.
enum class Campaign : std::size_t { ActionPoints, Treasure, Hero, Experience, Gold, RareEnemy };

// The value of the area's running campaign, in percent; 0 without one.
long campaignValue(const Call& call, Campaign campaign, const std::string& area);

// A column of packs.txt, combined over the player's active packs as the game combines it; 0 when no
// pack has that boost.
long packBoost(const Call& call, std::size_t column);

// A run's lucky bonus. The game itself applies the last three, in the battle.
enum class StageBonus { None, Experience, Gold, Treasure, Attack, HitPoints, Gauge };

// The boosts of one run.
struct RunBoosts
{
    StageBonus stageBonus = StageBonus::None;
    // Factors of amounts.
    double experience = 1;
    double gold = 1;
    // Factors of chances.
    double treasure = 1;
    double hero = 1;
    double rareEnemy = 1;
    long eventPoints = 0;  // added to each box of a ranking's points
};

// Draws the stage bonus, and combines it with all boosts that apply to the entry that is requested.
RunBoosts drawBoosts(Call& call, const Row& dungeon);

// `amount` times `factor`, rounded to the nearest.
long boosted(long amount, double factor);

}  // namespace standin
