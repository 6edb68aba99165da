#include "GameLibs/GameData/GameData.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <memory>
#include <set>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Clock.h"
#include "engine/Director.h"

namespace {

std::unique_ptr<GameData>& instance()
{
    static std::unique_ptr<GameData> data;
    return data;
}

constexpr unsigned kStonePrice = 1;

// One request of the start-up load; the steps run one after the other.
struct LoadStep
{
    void (*ask)(GameData&);
    bool (*check)(GameData&);
};

constexpr LoadStep kLoadSteps[] = {
    {[](GameData& data) { data.getServerTime(); },
     [](GameData& data) { return data.checkServerTimeRequestData(); }},
    {[](GameData& data) {
         data.settings.init();
         data.settings.createInviteSentenceData();
     },
     [](GameData& data) {
         const bool hasInvitation = data.settings.checkInviteSentenceRequestData();
         return data.settings.checkAllSettingRequestData(data.getSystemTime()) && hasInvitation;
     }},
    {[](GameData& data) { data.notices.createInfoData(); },
     [](GameData& data) { return data.notices.checkInfoRequestData(); }},
    {[](GameData& data) { data.campaigns.createCampData(); },
     [](GameData& data) {
         return data.campaigns.checkCampRequestData() && data.campaigns.checkCreatedBannerData();
     }},
    {[](GameData& data) { data.settlement.createSettlementData(); },
     [](GameData& data) { return data.settlement.checkSettlementRequestData(); }},
    {[](GameData& data) { data.events.createEventData(); },
     [](GameData& data) {
         return data.events.checkEventAllRequestData(UserData::getInstance(), data.getSystemTime());
     }},
};
constexpr int kLoaded = std::size(kLoadSteps);
constexpr float kWholeProgress = kLoaded + 1;  // the last step counts twice in the progress

}  // namespace

GameData& GameData::getInstance()
{
    if (!instance()) instance() = std::make_unique<GameData>();
    return *instance();
}

void GameData::delInstance()
{
    instance() = nullptr;
}

GameData::GameData() = default;

GameData::~GameData() = default;

void GameData::comeBack()
{
    if (!otherDevice) getServerTime();
    foregroundFrame = true;
    refreshFlags = kRefreshAll;
}

// --- Scenes

bool GameData::requestScene(Place place)
{
    // The status area has no stage, so a change to or from it masks the stage as well.
    const bool involvesStatus = place.scene == area::kStatus || requested.scene == area::kStatus;
    return requestScene(place, involvesStatus ? Mask::Screen : Mask::List);
}

bool GameData::requestScene(Place place, Mask how)
{
    if (!_requestsOpen || place == requested) return false;
    previous = requested;
    requested = place;
    mask = how;
    _requestsOpen = false;
    // A second finger that lifts in this frame could still pay for something, and the screen that
    // books it is about to go.
    engine::director().cancelTouches();
    return true;
}

void GameData::lockOut()
{
    otherDevice = true;
    if (_requestsOpen) {
        requestScene(place::kTitle, Mask::All);
    } else if (requested.scene > area::kStartup) {
        // A change of scene is under way, and has to end first.
        engine::director().onNextStep([] {
            if (instance()) instance()->lockOut();
        });
    }
}

// --- Time

void GameData::getServerTime()
{
    const std::lock_guard lock(_timeMutex);
    _time.ask();
}

bool GameData::checkServerTimeRequestData()
{
    const std::lock_guard lock(_timeMutex);
    return _time.check([this](const Reply& reply) {
        if (reply.id(1) == 0) return;  // not a time
        _serverAhead = reply.id(1) - engine::gameClock().uptime();
        _knowsServerTime = true;
    });
}

std::time_t GameData::getSystemTime() const
{
    const engine::Clock& clock = engine::gameClock();
    return _knowsServerTime ? clock.uptime() + _serverAhead : clock.now();
}

// --- Data of the whole game

void GameData::httpConnect()
{
    _loadStep = 0;
    kLoadSteps[0].ask(*this);
}

int GameData::checkRequestData(int scale)
{
    if (_loadStep < kLoaded && kLoadSteps[_loadStep].check(*this)) {
        ++_loadStep;
        if (_loadStep < kLoaded) kLoadSteps[_loadStep].ask(*this);
    }
    const float done = _loadStep < kLoaded ? static_cast<float>(_loadStep) : kWholeProgress;
    return static_cast<int>(std::ceil(static_cast<float>(scale) * done / kWholeProgress));
}

unsigned GameData::getStoneNum(StoneUse use, int freeHeals) const
{
    return use == StoneUse::Heal && settings.actptRecover.isFree(freeHeals) ? 0 : kStonePrice;
}

// --- Campaigns

bool GameData::getEventCampaignFlg(const UserData& user) const
{
    const std::set<unsigned> campaigns = settings.adventureSetting.areas();
    return std::ranges::any_of(events.openAreas(user, getSystemTime()),
                               [&](unsigned area) { return campaigns.contains(area); });
}

bool GameData::getAdventureCampaignFlg(const UserData& user) const
{
    const auto isOpen = [&user](unsigned dungeon) { return user.adventure.dungeonState(dungeon); };
    return std::ranges::any_of(settings.adventureSetting.areas(), [&](unsigned id) {
        const _AreaData& area = user.master.areas.find(id);
        return area.clearKind == _AreaData::kLastDungeon &&
               std::ranges::any_of(area.dungeons, isOpen);
    });
}
