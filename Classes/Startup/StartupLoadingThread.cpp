#include "Classes/Startup/StartupLoadingThread.h"

#include <iterator>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// What the adventure's screens would otherwise have loaded on the way to the battle.
void selectAdventure()
{
    if (!DatFileUtil::isAdventureRunning()) return;
    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    master.masterSelectLoadBroadcast({&master.dungeons, &master.actions});
    user.selectDataLoad({&user.pictureBook, &user.gachaRelease});
}

bool checkAdventure()
{
    const bool hasMaster = MasterData::getInstance().checkMasterSelectLoadBroadcast();
    return UserData::getInstance().checkSelectDataLoad() && hasMaster;
}

// A step begins, and is then asked how far of its share of the bar it has come.
struct Step
{
    int share;  // percent
    void (*begin)();
    int (*check)(int share);
};

constexpr Step kSteps[] = {
    {12, [] {},
     [](int share) { return DownloadResources::getInstance().checkComplete() ? share : 0; }},
    {24, [] { MasterData::getInstance().create(); },
     [](int share) { return MasterData::getInstance().checkComplete(share); }},
    {24, [] { UserData::getInstance().init(); },
     [](int share) { return UserData::getInstance().checkRequestData(share); }},
    {32, [] { GameData::getInstance().httpConnect(); },
     [](int share) { return GameData::getInstance().checkRequestData(share); }},
    {8, selectAdventure, [](int share) { return checkAdventure() ? share : 0; }},
};

}  // namespace

void StartupLoadingThread::threadEnter()
{
    // Without the version that saved it, a run can't be gone on with.
    if (CPPMyStd::getFileSize("114514.dat") <= 0) UserAdventure::allDeleteAdventure();
    kSteps[0].begin();
}

bool StartupLoadingThread::threadUpdate()
{
    const Step& step = kSteps[_step];
    const int done = step.check(step.share);
    int before = 0;
    for (std::size_t i = 0; i < _step; ++i) {
        before += kSteps[i].share;
    }
    _percent = before + done;
    if (done < step.share) return false;
    if (_step + 1 == std::size(kSteps)) return true;
    kSteps[++_step].begin();
    return false;
}
