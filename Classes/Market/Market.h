#pragma once

#include "Classes/Market/MarketVisit.h"
#include "GameLibs/Scene.h"

// The market with its shops and summons.
class Market : public Scene
{
public:
    static ScreenTable screens();

    Market() : Scene(screens()) {}

    MarketVisit visit;
};
