#pragma once

#include <array>
#include <optional>

#include "Classes/Battle/Rules/Condition.h"
#include "GameLibs/UserData/Rules/RunRules.h"

// The progress of a run. All else was fixed at the entry, and is in the adventure record.
struct RunProgress
{
    battle::BattleCondition condition;
    battle::EnemyCounters counters;
    int stageNo = 0;  // in the files: the stages won; one more once the boss has fallen
    int expTotal = 0;
    std::array<int, treasure::kBoxKinds> treasureCounts{};  // by kind of box
    bool tutorialBattle = false;                            // not saved
};

// The files from which a run resumes after the game was killed (SavedFiles.h names them). A missing
// or short file reads as zeros. UserAdventure::allDeleteAdventure() deletes them.
namespace RunFiles {

// Restores the adventure record of the saved run, with its guest, entry values and buttons, and
// returns its progress. Nothing when no run is saved.
std::optional<RunProgress> resume();

// Saves the adventure record and the progress. From now on the game has a run to resume.
void battleSaveInit(const RunProgress& progress);
// Saves condition, experience and stage.
void battleSave(const RunProgress& progress);
// Saves condition and experience.
void saveCondition(const RunProgress& progress);
void saveTreasureCounts(const RunProgress& progress);
void saveCounters(const RunProgress& progress);
void deleteCounters();

// For a run with the speed-up item: the next start check switches the item on again, if the player
// has another one.
void saveSpeedUp();

}  // namespace RunFiles
