#include "GameLibs/Android/SceneTable.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <vector>

#include "Classes/Adventure/Adventure.h"
#include "Classes/Land/Land.h"
#include "Classes/Make/Make.h"
#include "Classes/Market/Market.h"
#include "Classes/MyRoom/HomePopups.h"
#include "Classes/MyRoom/MyRoom.h"
#include "Classes/PictureBook/PictureBook.h"
#include "Classes/Startup/StartupLoadingScene.h"
#include "Classes/Startup/StartupScene.h"
#include "Classes/Status/Status.h"
#include "Classes/Story/Opening.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/LoadingSceneTemplate.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"
#include "engine/ReadAhead.h"

using engine::make;
using engine::Node;
using engine::Ref;

namespace {

struct Area
{
    int number;
    ScreenTable (*screens)();
    Ref<Scene> (*create)();
};

template <class Host>
constexpr Area hostedBy(int number)
{
    return {number, Host::screens, []() -> Ref<Scene> { return make<Host>(); }};
}

// One row a line.
// clang-format off
constexpr Area kAreas[] = {
    hostedBy<Opening>(area::kOpening),
    hostedBy<Adventure>(area::kAdventure),
    hostedBy<Make>(area::kWorkshop),
    hostedBy<Land>(area::kLand),
    hostedBy<Market>(area::kMarket),
    hostedBy<Status>(area::kStatus),
    hostedBy<PictureBook>(area::kPictureBook),
    hostedBy<MyRoom>(area::kHome),
};
// clang-format on

const Area* find(int number)
{
    const auto area = std::ranges::find(kAreas, number, &Area::number);
    return area == std::end(kAreas) ? nullptr : area;
}

// The tables that an area loads before it opens, and when.
struct Needs
{
    NeededTables tables = {};
    int refreshBit = 0;  // the bit of GameData::refreshFlags that has the tables loaded again
    std::vector<Place> screens = {};  // the screens that need the tables; empty: all screens
};

std::optional<Needs> needsOf(int scene)
{
    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    switch (scene) {
        case area::kAdventure:
            return Needs{{.broadcast = {&master.dungeons, &master.actions},
                          .player = {&user.pictureBook, &user.gachaRelease}},
                         GameData::kRefreshAdventure};
        case area::kLand:
            return Needs{{.queued = {&master.blends, &master.evolutions, &master.dialogueTitles},
                          .player = {&user.pictureBook}},
                         GameData::kRefreshLand};
        case area::kMarket:
            return Needs{};  // only waits for loads that are under way
        case area::kStatus:
            return Needs{{.player = {&user.invitation, &user.presents, &user.presentBox}},
                         GameData::kRefreshStatus,
                         {place::kStatusMenu, place::kUnionMenu}};
    }
    return std::nullopt;
}

// True for the screen that is about to show the day's log-in rewards.
bool showsLoginRewards(Place place)
{
    return place == place::kStamp ||
           (place == place::kHome && UserData::getInstance().tutorial.isDone() &&
            isLoginBonusDue());
}

// The tables to load before the place can be shown; nothing when they are loaded and fresh.
std::optional<NeededTables> missingTables(Place place)
{
    const Place area = areaOf(place);
    const auto needs = needsOf(area.scene);
    if (!needs || place == place::kStamp) return std::nullopt;
    const bool isAfresh = place != area;
    if (!isAfresh) {
        if (!needs->screens.empty() && std::ranges::count(needs->screens, place) == 0)
            return std::nullopt;
        int& refresh = GameData::getInstance().refreshFlags;
        const bool isFresh = (refresh & needs->refreshBit) == 0;
        refresh &= ~needs->refreshBit;
        if (isFresh && needs->tables.areLoaded()) return std::nullopt;
    }
    return needs->tables;
}

}  // namespace

Ref<Scene> createNextScene(int number)
{
    const Area* const area = find(number);
    return area ? area->create() : nullptr;
}

Ref<Scene> createLoadingScene(Place place)
{
    UserData& user = UserData::getInstance();
    const bool hasDayBegun = user.hasDayBegun();  // the server may have been updated overnight
    if (hasDayBegun) GameData::getInstance().refreshFlags = GameData::kRefreshAll;
    std::optional<NeededTables> tables = missingTables(place);
    if (hasDayBegun || showsLoginRewards(place)) {
        if (!tables) tables.emplace();
        tables->world = hasDayBegun;
        for (ServerTable* const table : user.dailyTables()) {
            if (std::ranges::count(tables->player, table) == 0) tables->player.push_back(table);
        }
    }
    return tables ? make<LoadingSceneTemplate>(*tables) : nullptr;
}

std::vector<Place> allScreens()
{
    std::vector<Place> places;
    for (const Area& area : kAreas) {
        for (const ScreenRow& row : area.screens()) {
            places.push_back(row.place);
        }
    }
    return places;
}

// The old game still exists at that time, so the title must not use the game's state before it is
// shown.
void transitionTitle()
{
    HttpConnection::getInstance().forgetFailed();  // or the next game would repeat them
    // The next log-in fetches the banners anew, under the same names.
    engine::dropReadAhead();
    engine::director().replace(StartupScene::create());
}

Ref<Node> createLoadingScreen(engine::Call<> done)
{
    return make<StartupLoadingScene>(std::move(done));
}
