#include "Classes/Startup/StartupLoadingThread.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Rules/RunCode.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// Requests the talks of an interrupted quest: those of the first stage that isn't cleared yet, or
// of the last stage.
void selectQuestTalks()
{
    if (!DatFileUtil::isAdventureRunning()) return;
    const std::string saved = CPPMyStd::readFile(savedFile::kRunQuest).value_or("");
    const Row quest(saved, ",");
    if (!quest.flag(0)) return;
    const unsigned tribe = quest.id(1);
    const UserMonstersQuest& player = UserData::getInstance().monstersQuest;
    const unsigned difficulty = player.getUserMonstersQuestData(tribe).difficulty;
    const unsigned cleared = player.getUserMonstersQuestStageData(tribe, difficulty).cleared;
    MonstersQuestMaster& quests = MasterData::getInstance().monstersQuests;
    const auto stages = quests.getMonstersQuestDataTribeGroup(tribe, difficulty).dungeons.size();
    quests.createMonstersQuestDialogData(tribe, difficulty,
                                         std::min(cleared + 1, static_cast<unsigned>(stages)));
}

// Requests the data that the adventure's screens would have loaded on the way to the battle.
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

// One step of the load: it is started, then polled for its progress within its share of the bar.
struct Step
{
    int share;  // percent
    void (*begin)();
    int (*check)(int share);
};

constexpr Step kSteps[] = {
    {12, [] { DownloadResources::getInstance().loadAfresh(); },
     [](int share) { return DownloadResources::getInstance().checkComplete() ? share : 0; }},
    {24, [] { MasterData::getInstance().create(); },
     [](int share) { return MasterData::getInstance().checkComplete(share); }},
    {24, [] { UserData::getInstance().init(); },
     [](int share) { return UserData::getInstance().checkRequestData(share); }},
    {32, [] { GameData::getInstance().httpConnect(); },
     [](int share) { return GameData::getInstance().checkRequestData(share); }},
    {4, selectQuestTalks,
     [](int share) {
         MonstersQuestMaster& quests = MasterData::getInstance().monstersQuests;
         return quests.checkCreateMonstersQuestDialogData() ? share : 0;
     }},
    {4, selectAdventure, [](int share) { return checkAdventure() ? share : 0; }},
};

}  // namespace

StartupLoadingThread::StartupLoadingThread()
{
    kSteps[0].begin();
}

void StartupLoadingThread::threadEnter()
{
    // A run can't be resumed without the version that saved it, or without a stage.
    if (CPPMyStd::getFileSize(savedFile::kRunVersion) <= 0 || !hasStage(savedRunCode()))
        UserAdventure::allDeleteAdventure();
    MasterData::getInstance().loadFiles();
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
    const bool hasFilesToFetch = DownloadResources::getInstance().progress().total > 0;
    if (hasFilesToFetch || !isDownloading()) _canIntroduce = true;
    if (done < step.share) return false;
    if (_step + 1 == std::size(kSteps)) return true;
    kSteps[++_step].begin();
    return false;
}
