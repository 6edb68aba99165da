#include "GameLibs/Android/SceneTable.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <vector>

#include "Classes/MyRoom/MyRoom.h"
#include "Classes/Placeholder.h"
#include "Classes/Startup/StartupLoadingScene.h"
#include "Classes/Startup/StartupScene.h"
#include "Classes/Status/Status.h"
#include "GameLibs/LoadingScene.h"
#include "GameLibs/UserData/UserData.h"

using engine::make;
using engine::Node;
using engine::Ref;

namespace {

// An area without a creator isn't built yet. To GameData::kOpening, kBattle, kNaming and kStamp the
// game leads by itself: their areas get one only together with those screens.
struct Area
{
    int number;
    const char* name;
    Ref<Scene> (*create)() = nullptr;
};

template <class Host>
Ref<Scene> create()
{
    return make<Host>();
}

constexpr Area kAreas[] = {
    {-1, "オープニング"}, {1, "冒険"},
    {2, "工房"},          {3, "領地"},
    {4, "市場"},          {5, "ステータス", create<Status>},
    {6, "図鑑"},          {7, "マイルーム", create<MyRoom>},
};

const Area* find(int number)
{
    const auto area = std::ranges::find(kAreas, number, &Area::number);
    return area == std::end(kAreas) ? nullptr : area;
}

// What an area can't open without.
struct Needs
{
    int refresh = 0;  // asks for all of it afresh
    LoadQueue::Tables masterTables = {};
    LoadQueue::Tables playersTables = {};
    std::vector<int> subScreens = {};  // only these need it; none: all
};

std::optional<Needs> needsOf(int area)
{
    constexpr int kUnions = 11;
    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    switch (area) {
        case 1:
            return Needs{GameData::kRefreshAdventure,
                         {&master.dungeons, &master.actions},
                         {&user.pictureBook, &user.gachaRelease}};
        case 3:
            return Needs{GameData::kRefreshLand,
                         {&master.blends, &master.evolutions, &master.dialogueTitles},
                         {&user.pictureBook}};
        case 4:
            return Needs{};  // waits for what is under way
        case 5:
            return Needs{GameData::kRefreshStatus,
                         {},
                         {&user.invitation, &user.presents, &user.presentBox},
                         {0, kUnions}};
    }
    return std::nullopt;
}

bool areLoaded(const LoadQueue::Tables& tables)
{
    return std::ranges::all_of(tables, &ServerTable::isLoaded);
}

}  // namespace

Ref<Scene> createNextScene(int number)
{
    const Area* const area = find(number);
    if (!area) return nullptr;
    return area->create ? area->create() : make<Placeholder>(area->name);
}

Ref<Scene> createLoadingScene(GameData::Place place)
{
    const GameData::Place area = areaOf(place);
    const auto needs = needsOf(area.scene);
    if (!needs) return nullptr;
    if (place == area) {
        const auto& subScreens = needs->subScreens;
        if (!subScreens.empty() && std::ranges::count(subScreens, place.subScreen) == 0)
            return nullptr;
        int& refresh = GameData::getInstance().refresh;
        const bool isFresh = (refresh & needs->refresh) == 0;
        refresh &= ~needs->refresh;
        if (isFresh && areLoaded(needs->masterTables) && areLoaded(needs->playersTables))
            return nullptr;
    }
    return make<LoadingScene>(needs->masterTables, needs->playersTables);
}

bool isBuilt(GameData::Place place)
{
    const Area* const area = find(place.scene);
    return area && area->create;
}

Ref<Node> createTitle()
{
    return StartupScene::create();
}

Ref<Node> createLoadingScreen(engine::Call<> done)
{
    return make<StartupLoadingScene>(std::move(done));
}
