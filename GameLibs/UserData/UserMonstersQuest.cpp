#include "GameLibs/UserData/UserMonstersQuest.h"

#include <algorithm>
#include <string>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// New quests, each followed by "#n".
constexpr const char* kSeparator = "#n";

std::set<unsigned> readNewReleaseDataFile()
{
    std::set<unsigned> tribes;
    const std::string text = CPPMyStd::readFile(savedFile::kNewQuests).value_or("");
    const Row entries(text, kSeparator);
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (!entries.text(i).empty()) tribes.insert(entries.id(i));
    }
    return tribes;
}

void writeNewReleaseDataFile(const std::set<unsigned>& tribes)
{
    std::string text;
    for (const unsigned tribe : tribes) {
        text += std::to_string(tribe) + kSeparator;
    }
    if (text.empty())
        CPPMyStd::deleteFile(savedFile::kNewQuests);
    else
        CPPMyStd::writeFile(savedFile::kNewQuests, text);
}

// The records of a field; a player without any is told as "0".
std::vector<Row> records(const Reply& reply, std::size_t field)
{
    return reply.number(field) == 0 ? std::vector<Row>() : reply.rows(field, "_", "@");
}

}  // namespace

void UserMonstersQuest::read(const Reply& reply)
{
    _progress.clear();
    for (const Row& record : records(reply, 1)) {
        const unsigned tribe = record.id(1);
        _progress[tribe] = {tribe, record.id(2), record.flag(3)};
    }
    _stages.clear();
    for (const Row& record : records(reply, 2)) {
        const unsigned tribe = record.id(1);
        const unsigned difficulty = record.id(2);
        _stages[tribe][difficulty] = {tribe, difficulty, record.id(3), record.id(4)};
    }
}

bool UserMonstersQuest::isReleaseMonstersQuest(unsigned tribe, unsigned difficulty) const
{
    return _progress.contains(tribe) && getUserMonstersQuestData(tribe).difficulty >= difficulty;
}

void UserMonstersQuest::setEntries(unsigned tribe, unsigned difficulty, unsigned entries)
{
    UserMonstersQuestStageData& stage = _stages[tribe][difficulty];
    stage.tribe = tribe;
    stage.difficulty = difficulty;
    stage.entries = entries;
}

// --- New quests

bool UserMonstersQuest::checkCheckMonstersQuestReleaseData()
{
    return _release.check([this](const Reply& reply) { readRelease(reply); });
}

void UserMonstersQuest::readRelease(const Reply& reply)
{
    std::set<unsigned> released;
    for (const unsigned tribe : reply.ids(1, "@")) {
        if (tribe == 0) continue;
        released.insert(tribe);
        makeNewUserMonstersQuestData(tribe);
    }
    for (const Row& step : reply.rows(2, "@", ":")) {
        if (step.size() < 2) continue;
        released.insert(step.id(0));
        const auto progress = _progress.find(step.id(0));
        if (progress != _progress.end() && progress->second.difficulty != 0) {
            progress->second.difficulty = step.id(1);
        }
    }

    const std::set<unsigned> before = readNewReleaseDataFile();
    _newReleases = before;
    _newReleases.merge(released);
    if (_newReleases != before) writeNewReleaseDataFile(_newReleases);
    std::ranges::set_difference(_newReleases, before, std::inserter(_untold, _untold.end()));
}

void UserMonstersQuest::makeNewUserMonstersQuestData(unsigned tribe)
{
    const auto& difficulties = _master.monstersQuests.getMonstersQuestDataTribeGroup(tribe);
    if (difficulties.empty()) return;
    if (getUserMonstersQuestData(tribe).difficulty == 0)
        _progress[tribe] = {.tribe = tribe, .difficulty = 1};
    if (!stages(tribe).empty()) return;
    for (const auto& [difficulty, quest] : difficulties) {
        _stages[tribe][difficulty] = {.tribe = tribe, .difficulty = difficulty};
    }
}

bool UserMonstersQuest::checkNewReleaseMonsterType(int type) const
{
    return std::ranges::any_of(
        _newReleases, [&](unsigned tribe) { return _master.monsters.find(tribe).type == type; });
}

void UserMonstersQuest::deleteNewReleaseData(const std::vector<unsigned>& tribes)
{
    const std::size_t before = _newReleases.size();
    for (const unsigned tribe : tribes) {
        _newReleases.erase(tribe);
        _untold.erase(tribe);
    }
    if (_newReleases.size() != before) writeNewReleaseDataFile(_newReleases);
}

void UserMonstersQuest::debugViewAllData() const
{
    using engine::log;
    const auto logAll = [](const char* heading, const auto& numbers) {
        log("--- %s ---", heading);
        for (const auto number : numbers) {
            log("%d", static_cast<int>(number));
        }
    };
    constexpr const char* kBorder = "********** debug view UserMonstersQuest **********";
    log("%s", kBorder);
    log("--- progress ---");
    for (const auto& [tribe, quest] : _progress) {
        log("tribeID : %u, nowDifficulty : %u, allclear : %d", tribe, quest.difficulty,
            quest.allCleared);
    }
    log("--- stage ---");
    for (const auto& [tribe, stages] : _stages) {
        for (const auto& [difficulty, stage] : stages) {
            log("tribeID : %u, difficulty : %u, stage : %u, entry : %u", tribe, difficulty,
                stage.cleared, stage.entries);
        }
    }
    std::set<int> types;
    for (const unsigned tribe : _newReleases) {
        types.insert(_master.monsters.find(tribe).type);
    }
    logAll("release ID", _newReleases);
    logAll("release type", types);
    logAll("notification", _untold);
    log("%s", kBorder);
}
