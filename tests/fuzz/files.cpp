// Resumes a killed run of which one saved file holds anything, and plays an animation that does.
#include <string>
#include <string_view>

#include "Classes/Battle/RunFiles.h"
#include "Classes/Battle/RunLineup.h"
#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"
#include "engine/KeyFrames.h"
#include "tests/fuzz/LoadedGame.h"

namespace {

constexpr char kAnimation[] = "animation.sam";

// The input's first byte chooses one.
constexpr const char* kFiles[] = {
    kAnimation,
    savedFile::kRunDungeon,
    savedFile::kRunStagesWon,
    savedFile::kRunCode,
    savedFile::kRunStageBonus,
    savedFile::kRunArea,
    savedFile::kRunGuest,
    savedFile::kRunBackground,
    savedFile::kRunIsEvent,
    savedFile::kRunCondition,
    savedFile::kRunExperience,
    savedFile::kRunBoxes,
    savedFile::kRunButtons,
    savedFile::kRunQuest,
    savedFile::kRunSecondButtons,
    savedFile::kRunTechnical,
    savedFile::kRunEntry,
    savedFile::kRunParties,
    savedFile::kRunEnemyHits,
    savedFile::kRunLastEnemyAction,
    savedFile::kWorkshopNotices,
};

void playAnimation()
{
    const auto file = engine::KeyFrames::load(engine::files::writableFolder() + kAnimation);
    for (const char* const label : {"a", "b"}) {
        const engine::KeyFrames::Section* const section = file->section(label);
        if (!section) continue;
        for (const double part : {0.0, 0.3, 1.0}) {
            file->show(*section, section->frames * part);
        }
    }
}

void resumeRun()
{
    UserData& user = UserData::getInstance();
    const std::optional<RunProgress> saved = RunFiles::resume();
    if (!saved || user.adventure.adventureData.stageResults.empty()) return;
    battle::Fight fight(createLineup(user, GameData::getInstance()), draw);
    fight.resume(saved->condition, saved->counters);
    fightOn(fight);
}

void begin()
{
    beginFuzzing();
    Changes none;
    loadGame(none);
    chooseRun(UserData::getInstance(), none);
    battle::Fight fight(createLineup(UserData::getInstance(), GameData::getInstance()), draw);
    fight.beginStage(0);
    RunFiles::battleSaveInit({.condition = fight.condition()});
    RunFiles::saveCounters({});
}

}  // namespace

// The files say nothing of battle items.
BattleItem& BattleItem::getInstance()
{
    static BattleItem none;
    return none;
}
int BattleItem::speedUpType()
{
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    [[maybe_unused]] static const bool begun = (begin(), true);
    if (size == 0) return 0;
    const std::string name = kFiles[bytes[0] % std::size(kFiles)];
    const std::string sound = CPPMyStd::readFile(name).value_or("");
    CPPMyStd::writeFile(name, {reinterpret_cast<const char*>(bytes) + 1, size - 1});
    if (name == kAnimation) {
        playAnimation();
    } else {
        resumeRun();
        DatFileUtil::readMakeNotify(0);
    }
    CPPMyStd::writeFile(name, sound);
    return 0;
}
