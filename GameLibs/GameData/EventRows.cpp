#include "GameLibs/GameData/EventRows.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "engine/Log.h"

namespace {

// "1_START_END_START_END"; "0" for none.
std::vector<TimeWindow> readGuerrillaWindows(const Row& pieces)
{
    std::vector<TimeWindow> windows;
    if (pieces.number(0) == 0) return windows;
    for (std::size_t i = 1; i + 1 < pieces.size(); i += 2) {
        windows.push_back(readWindow(pieces, i));
    }
    return windows;
}

// "1:2:10011:10012_2:1:10013": a stage, how often it can be played, its dungeons.
void readStages(EventAdventureData& event, const Row& row, std::size_t column)
{
    for (const Row& piece : row.rows(column, "_", ":")) {
        EventSeriesStageData& stage = event.seriesStages[piece.id(0)];
        stage.stageCount = piece.id(1);
        for (std::size_t i = 2; i < piece.size(); ++i) {
            stage.dungeonIds.push_back(piece.id(i));
        }
    }
}

// "1:1901:1902_2:1903": a stage and its talks. A talk may carry the date of its last change:
// "1901$DATE", with "++" for the date's colons.
void readTalkIds(EventAdventureData& event, const Row& row, std::size_t column)
{
    for (const Row& piece : row.rows(column, "_", ":")) {
        for (std::size_t i = 1; i < piece.size(); ++i) {
            const Row talk = piece.list(i, "$");
            event.seriesStages[piece.id(0)].talks.push_back(talk.id(0));
            event.talks[talk.id(0)] =
                CPPMyStd::dateToUnixTime(CPPMyStd::strReplace(talk.text(1), "++", ":"));
        }
    }
}

// Reads the event's kind and, for a series, the columns after it. Returns false for any other
// event.
bool readSeries(EventAdventureData& event, const Row& row, std::size_t column)
{
    // A row that ends with the kind describes a plain event, whatever the kind says.
    if (row.size() > column + 1) event.kind = row.number(column);
    if (event.kind != define("EVENT_FLG_SERIES")) return false;
    event.seriesMode = row.number(column + 1);
    readStages(event, row, column + 2);
    readTalkIds(event, row, column + 3);
    return true;
}

void readRanking(EventAdventureData& event, const Row& row)
{
    for (const Row& boost : row.rows(5, "_", ":")) {
        if (boost.id(0) != 0) event.boosts[boost.id(0)] = boost.number(1);
    }
    event.ranking = row.flag(6);
    event.trade = row.flag(7);
    event.tradeWindow = readWindow(row, 8);
    event.rewardList = row.flag(10);
    event.summon = row.flag(11);
    event.secondRowBoosts = row.flag(12);
    event.pointDetail = row.flag(13);
}

}  // namespace

EventAdventureData readEvent(const Row& row)
{
    EventAdventureData event;
    event.id = row.id(0);
    event.window = readWindow(row, 1);
    event.guerrillaWindows = readGuerrillaWindows(row.list(3, "_"));
    if (!event.guerrillaWindows.empty()) engine::log("%u:ゲリラ", event.id);
    if (readSeries(event, row, 4)) return event;
    event.talks[event.id] = 0;
    if (event.kind == define("EVENT_FLG_RANKING")) readRanking(event, row);
    return event;
}

EventAdventureData readPastEvent(const Row& row)
{
    const Row first = row.list(0, "$");
    EventAdventureData event;
    event.eventAreaIds = first.ids(1, "_");
    if (!event.eventAreaIds.empty()) event.id = event.eventAreaIds.front();
    if (!readSeries(event, row, 1)) event.talks[event.id] = first.date(0);
    return event;
}
