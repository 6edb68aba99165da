#include "GameLibs/UserData/UserMonstersQuest.h"

#include <algorithm>
#include <string>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// Follows each tribe id in the file of new quests.
constexpr const char* kSeparator = "#n";
// In bytes, far more than all quests take. Each launch reads the file.
constexpr std::size_t kLongestFile = 64 << 10;

std::set<unsigned> readNewReleaseDataFile()
{
    std::set<unsigned> tribes;
    const std::string text = CPPMyStd::readFile(savedFile::kNewQuests).value_or("");
    if (!text.empty()) engine::log("Read : %s >> %s", savedFile::kNewQuests, text.c_str());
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
    if (text.empty() || text.size() > kLongestFile) {
        CPPMyStd::deleteFile(savedFile::kNewQuests);
        return;
    }
    engine::log("write : %s << %s", savedFile::kNewQuests, text.c_str());
    CPPMyStd::writeFile(savedFile::kNewQuests, text);
}

enum Field : std::size_t { kProgress = 1, kStages };

// The records of a field. For a player without any, the server replies "0" or nothing.
std::vector<Row> records(const Reply& reply, std::size_t field)
{
    return reply.number(field) == 0 ? std::vector<Row>() : reply.rows(field, "_", "@");
}

}  // namespace

bool UserMonstersQuest::isWhole(const Reply& reply)
{
    const bool hasNone = reply.text(kProgress).empty() || reply.countsNone();
    return reply.size() > kProgress && (hasNone || reply.number(kProgress) != 0);
}

void UserMonstersQuest::read(const Reply& reply)
{
    _questProgress.clear();
    for (const Row& record : records(reply, kProgress)) {
        _questProgress[record.id(1)] = {.difficulty = record.id(2), .allCleared = record.flag(3)};
    }
    _questStages.clear();
    for (const Row& record : records(reply, kStages)) {
        _questStages[record.id(1)][record.id(2)] = {.cleared = record.id(3),
                                                    .entries = record.id(4)};
    }
}

void UserMonstersQuest::setEntries(unsigned tribe, unsigned difficulty, unsigned entries)
{
    _questStages[tribe][difficulty].entries = entries;
}

// --- New quests

bool UserMonstersQuest::checkCheckMonstersQuestReleaseData()
{
    const auto read = [this](const Reply& reply) {
        reply.isWhole() ? readRelease(reply) : select();
    };
    return _release.check(read) && checkSelect();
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
        updateNowDifficulty(step.id(0), step.id(1));
    }

    const std::set<unsigned> before = readNewReleaseDataFile();
    _newReleaseIds = before;
    _newReleaseIds.merge(released);
    if (_newReleaseIds != before) writeNewReleaseDataFile(_newReleaseIds);
    std::ranges::set_difference(_newReleaseIds, before,
                                std::inserter(_releaseNotifications, _releaseNotifications.end()));
}

void UserMonstersQuest::makeNewUserMonstersQuestData(unsigned tribe)
{
    const auto& difficulties = _master.monstersQuests.getMonstersQuestDataTribeGroup(tribe);
    if (difficulties.empty()) return;
    if (getUserMonstersQuestData(tribe).difficulty == 0) _questProgress[tribe] = {.difficulty = 1};
    if (!stages(tribe).empty()) return;
    for (const auto& [difficulty, quest] : difficulties) {
        _questStages[tribe].try_emplace(difficulty);
    }
}

// A quest that isn't open to the player stays closed.
void UserMonstersQuest::updateNowDifficulty(unsigned tribe, unsigned difficulty)
{
    if (getUserMonstersQuestData(tribe).difficulty != 0)
        _questProgress[tribe].difficulty = difficulty;
}

void UserMonstersQuest::deleteNewReleaseData(const std::vector<unsigned>& tribes)
{
    const std::size_t before = _newReleaseIds.size();
    for (const unsigned tribe : tribes) {
        _newReleaseIds.erase(tribe);
        _releaseNotifications.erase(tribe);
    }
    if (_newReleaseIds.size() != before) writeNewReleaseDataFile(_newReleaseIds);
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
    for (const auto& [tribe, quest] : _questProgress) {
        log("tribeID : %u, nowDifficulty : %u, allclear : %d", tribe, quest.difficulty,
            quest.allCleared);
    }
    log("--- stage ---");
    for (const auto& [tribe, stages] : _questStages) {
        for (const auto& [difficulty, stage] : stages) {
            log("tribeID : %u, difficulty : %u, stage : %u, entry : %u", tribe, difficulty,
                stage.cleared, stage.entries);
        }
    }
    std::set<int> types;
    for (const unsigned tribe : _newReleaseIds) {
        types.insert(_master.monsters.find(tribe).type);
    }
    logAll("release ID", _newReleaseIds);
    logAll("release type", types);
    logAll("notification", _releaseNotifications);
    log("%s", kBorder);
}
