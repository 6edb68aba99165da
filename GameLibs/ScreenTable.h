#pragma once

#include <type_traits>
#include <vector>

#include "GameLibs/GameData/Place.h"
#include "engine/Ref.h"

class Scene;
class SubScene;

// An area lists its screens in one table, a row a line:
//
//     {place::kMarketMenu, createScreen<MarketMenu>},
//     {place::kStoneBuy, createScreen<StoneBuy, Market>},
struct ScreenRow
{
    Place place;
    engine::Ref<SubScene> (*create)(Scene& host);
};
using ScreenTable = std::vector<ScreenRow>;

// With a `Host`, the screen's constructor is given the host's member `visit`: a struct with the
// state that the area's screens share. The struct outlives the screen.
template <class Screen, class Host = void>
engine::Ref<SubScene> createScreen([[maybe_unused]] Scene& host)
{
    if constexpr (std::is_void_v<Host>) {
        return engine::make<Screen>();
    } else {
        return engine::make<Screen>(static_cast<Host&>(host).visit);
    }
}
