#pragma once

// The extensions that the player can buy for stones, in the order in which their levels are stored.
enum class ExtensionKind { MakeSlots, MonsterBox, MakeTime, Gauge, Union };
inline constexpr int kExtensions = 5;

// One level of an extension.
struct ExtensionLevel
{
    int value = 0;  // a capacity, the gauge's size, or a percentage; unused for MakeSlots
    int price = 0;  // of the next level, in stones
};

// The player's gains on reaching a level.
struct _UserLvGrowData
{
    int actionPointMax = 0;
    int unionRoom = 0;
    int heroGauge = 0;
};
