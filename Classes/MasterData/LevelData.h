#pragma once

// What raising an extension to a level gives, and what it costs.
struct ExtensionLevel
{
    int value = 0;  // room, size or speed; making slots have none
    int price = 0;  // stones
};

// What the player grows by on reaching a level.
struct _UserLvGrowData
{
    int actionPoints = 0;
    int unionRoom = 0;
    int heroGauge = 0;
};
