#include "GameLibs/GameData/EventDialogs.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/Records.h"
#include "engine/Log.h"

namespace {

constexpr std::size_t kFirstSpeaker = 2;  // the column in a scene's record

// Replaces the commas in the saved reply.
constexpr const char* kSeparator = "$$";
// In bytes, far more than a talk has. A longer reply would slow down each visit to the picture
// book.
constexpr std::size_t kLongestKept = 256 << 10;

std::string talkFile(unsigned id)
{
    return "event" + std::to_string(id) + ".dat";
}

// The file with the time of the talk's last change.
std::string timeFile(unsigned id)
{
    return "eventTime" + std::to_string(id) + ".dat";
}

void keep(unsigned id, const Reply& reply, std::time_t changed)
{
    const std::string& body = reply.body();
    if (body.size() > kLongestKept) return;
    // A text that ends with a "$" would join the separator, and the next scene would be lost.
    const std::string text = CPPMyStd::strReplace(body, ",", kSeparator);
    if (CPPMyStd::strReplace(text, kSeparator, ",") != body) return;
    if (CPPMyStd::writeFile(talkFile(id), text) && changed != 0)
        CPPMyStd::writeRecord(timeFile(id), static_cast<std::int32_t>(changed));
}

}  // namespace

void EventDialogs::createEventDialogData(unsigned id, std::time_t changed)
{
    const std::string number = std::to_string(id);
    Asked asked{{"/event_adventure/dialog.php", "EventAdventureDialog" + number,
                 talkContent(kFirstSpeaker)},
                changed};
    asked.exchange.ask("&event_id=" + number);
    _asked.insert_or_assign(id, std::move(asked));
}

bool EventDialogs::checkEventDialogData()
{
    for (auto next = _asked.begin(); next != _asked.end();) {
        auto& [id, asked] = *next;
        const bool hasArrived = asked.exchange.check([&](const Reply& reply) {
            keep(id, reply, asked.changed);
            _talks[id] = readTalks(reply, kFirstSpeaker);
        });
        next = hasArrived ? _asked.erase(next) : std::next(next);
    }
    return _asked.empty();
}

bool EventDialogs::loadEventDialog(unsigned id, std::time_t changed)
{
    std::int32_t since = 0;
    if (!CPPMyStd::readRecord(timeFile(id), since) || since < changed) return false;
    const std::string text = CPPMyStd::readFile(talkFile(id)).value_or("");
    if (text.empty()) return false;
    engine::log("イベント掛け合いデータ保存済み");
    const bool isFirstLoad = !_talks.contains(id);
    const Talks& talks = _talks[id] =
        readTalks(Reply(CPPMyStd::strReplace(text, kSeparator, ",")), kFirstSpeaker);
    // The server may have had none yet: the game asks again, but only once in a launch.
    return !isFirstLoad ||
           std::ranges::any_of(talks, [](const auto& scene) { return !scene.second.empty(); });
}

const std::vector<_DialogData>& EventDialogs::find(unsigned id, unsigned scene) const
{
    return valueAt(valueAt(_talks, id), scene);
}
