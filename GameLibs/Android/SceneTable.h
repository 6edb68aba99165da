#pragma once

#include <vector>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Scene.h"
#include "engine/Call.h"

// The root layer's way to the areas, which live above it. Classes/SceneTable.cpp defines these.

// The area of that number; nothing where there is none.
engine::Ref<Scene> createNextScene(int number);
// Waits for the tables without which a place can't open; nothing when they are there, and fresh.
engine::Ref<Scene> createLoadingScene(Place place);
// The places of all areas' screen tables.
std::vector<Place> allScreens();

// The title. It is made while the old game still stands, and must not take up anything of it before
// it is shown.
engine::Ref<engine::Node> createTitle();
// Loads all that the game needs, and calls once nothing of it is to be seen any more.
engine::Ref<engine::Node> createLoadingScreen(engine::Call<> done);

// An area whose number is requested with this added loads its tables again in any case.
inline constexpr int kAfresh = 8;
constexpr Place areaOf(Place place)
{
    return place.scene > kAfresh ? Place{place.scene - kAfresh, place.subScreen} : place;
}
// Every area but the status shows the stage.
constexpr bool hasStage(Place place)
{
    return areaOf(place).scene != area::kStatus;
}
