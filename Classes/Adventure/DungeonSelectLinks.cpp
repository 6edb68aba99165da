// The rows of an event's dungeon list that lead elsewhere, and the points beside them.

#include <algorithm>

#include "Classes/Adventure/DungeonSelect.h"
#include "GameLibs/Common/EventPointPlate.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr std::size_t kRankingCountField = 1;
constexpr std::size_t kFirstRankingField = 2;

std::vector<EventRanking> readRanking(const Reply& reply)
{
    std::vector<EventRanking> ranking;
    for (std::size_t field = kFirstRankingField; field < reply.size(); ++field) {
        log("%zu %s", ranking.size(), std::string(reply.text(field)).c_str());
        const Row row = reply.list(field, "@");
        ranking.push_back({.ownId = row.id(0),
                           .rank = row.number(1),
                           .points = row.number(2),
                           .characterId = row.id(3),
                           .name = std::string(row.rest(4))});
    }
    return ranking;
}

}  // namespace

void DungeonSelect::addEventLinks()
{
    _isTradePeriod = event().trade && event().tradeWindow.holdsToEnd(_game.getSystemTime());
    if (area().rankingId == 0) return;

    const auto addLink = [this](bool isOn, const char* textKey, void (DungeonSelect::*go)()) {
        if (isOn) _entries.push_back({Link{textKey, go, picture::kRow}});
    };
    addLink(event().rewardList, "RewardList", &DungeonSelect::goRewardList);
    addLink(event().trade, "ClearingHouse", &DungeonSelect::goTradeList);
    addLink(event().ranking, "Ranking", &DungeonSelect::createEventRankingList);
    addLink(event().summon, "EventPointSummon", &DungeonSelect::goEventGacha);
    addLink(event().pointDetail, "PointDetail", &DungeonSelect::goPointDetail);
}

void DungeonSelect::addDetailLink()
{
    const auto closesPage = [this](const TimelyData& closed) {
        return closed.window.holdsToEnd(_game.getSystemTime()) &&
               std::ranges::count(closed.ids, _areaId) > 0;
    };
    if (area().detailRow && std::ranges::none_of(_game.settings.eventWebViewCloseFont, closesPage))
        _entries.push_back({Link{"EvntDetail", &DungeonSelect::goWebView, "ParamaCell.png", true}});
}

void DungeonSelect::addPointPlate()
{
    if (area().rankingId == 0) return;
    const auto look = event().pointDetail               ? EventPointPlate::Share
                      : event().trade || event().summon ? EventPointPlate::Balloon
                                                        : EventPointPlate::Count;
    untilLeft(EventPointPlate::addTo(*_stage, static_cast<unsigned>(area().rankingId), look));
}

// --- The links' targets

void DungeonSelect::goRewardList()
{
    _game.requestScene(place::kRewardList);
}

void DungeonSelect::goTradeList()
{
    openScreen(place::kEventTrade);
}

void DungeonSelect::createEventRankingList()
{
    log("ranking list");
    connectEventRankingList();
}

// Opens the ranking once the server has replied. A reply without rows keeps the stored list.
void DungeonSelect::connectEventRankingList()
{
    const auto rankingId = static_cast<unsigned>(area().rankingId);
    connecting(this)
        .ask({.path = "/user_event_ranking/get_ranking_list.php",
              .tag = "RankingList",
              .reply = Content::counted(2, 5),
              .fields = "&ranking_id=" + std::to_string(rankingId)},
             [this, rankingId](const Reply& reply) {
                 if (!reply.flag(kRankingCountField)) return;
                 std::vector<EventRanking> ranking = readRanking(reply);
                 for (const EventRanking& player : ranking) {
                     _newMonsters.want(player.characterId);
                 }
                 _user.adventure.eventRankingLists[rankingId] = std::move(ranking);
             })
        .until([this] { return _newMonsters.check(); })
        .then([this] { _game.requestScene(place::kRanking); });
}

void DungeonSelect::goEventGacha()
{
    openScreen(place::kEventGacha);
}

void DungeonSelect::goPointDetail()
{
    createWebView("/user_event_ranking/get_all_user_point.php",
                  "ranking_id=" + std::to_string(area().rankingId));
}

void DungeonSelect::goWebView()
{
    createWebView("/event_adventure/detail.php", "area_id=" + std::to_string(_areaId));
}

void DungeonSelect::createWebView(const std::string& path, const std::string& field)
{
    if (!_game.requestsOpen()) return;
    const std::string address = HttpConnection::createURL(path) + "?" + field +
                                "&ver=" + ObjCMyStd::getPList() +
                                "&own_id=" + std::to_string(_user.me.ownId);
    baseLayer().add(WebViewWrapper::create(address, {}));
}
