#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Scene.h"
#include "engine/Call.h"

// What the root layer is given by the areas of the game. They live above it; the table is
// Classes/SceneTable.cpp.

// The area of that number; nothing where there is none.
engine::Ref<Scene> createNextScene(int number);
// Waits for the tables without which a place can't open; nothing when they are there, and fresh.
engine::Ref<Scene> createLoadingScene(GameData::Place place);
// False for screens that come with a later version: the game doesn't lead there by itself.
bool isBuilt(GameData::Place place);

// The title. It is made while the old game still stands, and must not take up anything of it before
// it is shown.
engine::Ref<engine::Node> createTitle();
// Loads all that the game needs, and calls once nothing of it is to be seen any more.
engine::Ref<engine::Node> createLoadingScreen(engine::Call<> done);

// Asked for by this much more, an area loads its tables afresh in any case.
inline constexpr int kAfresh = 8;
constexpr GameData::Place areaOf(GameData::Place place)
{
    return place.scene > kAfresh ? GameData::Place{place.scene - kAfresh, place.subScreen} : place;
}
// All areas but the status have one above them.
constexpr bool hasStage(GameData::Place place)
{
    return areaOf(place).scene != GameData::kStatus.scene;
}
