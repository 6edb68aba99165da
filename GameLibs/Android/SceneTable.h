#pragma once

#include <vector>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Scene.h"
#include "engine/Call.h"

// The root layer's way to the areas, which live above it. Classes/SceneTable.cpp defines these.

// Creates the area with that number; null for an unknown number.
engine::Ref<Scene> createNextScene(int number);
// A scene that waits for the tables that a place needs; null when they are loaded and fresh.
engine::Ref<Scene> createLoadingScene(Place place);
// The places of all areas' screen tables, for tests.
std::vector<Place> allScreens();

// Opens the title: at the launch, from the game, or from a scene that has taken the game's place.
void transitionTitle();
// The screen that loads all that the game needs, and calls `done` once it is out of sight.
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
