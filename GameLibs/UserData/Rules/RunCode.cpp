#include "GameLibs/UserData/Rules/RunCode.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Reply.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/UserData/Records/UserAdventureData.h"

namespace {

enum CodeField : std::size_t { kEntryNumbers, kHero, kFirstStage };
enum StagePart : std::size_t { kId, kRare, kNumbers, kEnemies, kTreasures };

// Far above any real number of enemies; keeps a garbled count from filling the memory.
constexpr int kMostOfOneEnemy = 100;

StageResultData readStage(const Row& parts)
{
    StageResultData stage{.id = parts.id(kId),
                          .rare = parts.number(kRare) != 0,
                          .exp = parts.list(kNumbers, ":").number(0),
                          .enemies = {},
                          .treasures = {}};
    for (const Row& group : parts.rows(kEnemies, "@", ":")) {
        const int count = std::clamp(group.number(1), 0, kMostOfOneEnemy);
        stage.enemies.insert(stage.enemies.end(), static_cast<std::size_t>(count), group.id(0));
    }
    if (parts.number(kTreasures) == 0) return stage;
    for (const Row& box : parts.rows(kTreasures, "@", ":")) {
        stage.treasures.push_back({box.number(0), box.number(1), box.number(2), box.number(3)});
    }
    return stage;
}

}  // namespace

void readRunCode(std::string code, UserAdventureData& run)
{
    run.entryCode = std::move(code);
    const Row fields(run.entryCode, ",");
    const Row numbers = fields.list(kEntryNumbers, ":");
    run.partyExp = numbers.number(0);
    run.subPartyExp = numbers.number(1);
    run.bossIsHero = fields.number(kHero) != 0;
    run.stageResults.clear();
    for (std::size_t i = kFirstStage; i < fields.size(); ++i) {
        run.stageResults.push_back(readStage(fields.list(i, "_")));
    }
}

std::string savedRunCode()
{
    const std::string saved = CPPMyStd::readFile(savedFile::kRunCode).value_or("");
    return saved.substr(0, saved.find('&'));
}

bool hasStage(std::string code)
{
    UserAdventureData run;
    readRunCode(std::move(code), run);
    return std::ranges::any_of(run.stageResults,
                               [](const StageResultData& stage) { return !stage.enemies.empty(); });
}
