#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// --- Areas: entries of the day, and those that open for a price

Fields selectEntries(Call& call)
{
    const std::string today = dateText(call.now).substr(0, 10);
    std::vector<std::string> counts;
    Table& entries = call.player().table("entries");
    std::erase_if(entries, [&](const Row& row) { return text(row, 2) != today; });
    for (const Row& area : entries) {
        counts.push_back(area[0] + ":" + area.at(1));
    }
    return {std::to_string(counts.size()), join(counts, "@")};
}

Fields countEntry(Call& call)
{
    selectEntries(call);  // drops yesterday's
    Table& entries = call.player().table("entries");
    const std::string area = call.field("area_id");
    Row* row = find(entries, 0, area);
    if (!row) row = &entries.emplace_back(Row{area, "0", dateText(call.now).substr(0, 10)});
    set(*row, 1, number(*row, 1) + 1);
    return {};
}

// The reply names the tables that the game should reload: the player's record, weapons, items.
Fields openArea(Call& call)
{
    const Row area = find(call.table("master/0"), call.field("area_id"));
    const auto price = readGoods(text(area, 15), call.data);
    if (area.empty() || price.empty()) throw Refusal{"PARAM_ERROR", {"nothing to open"}};
    Belongings(call).pay(price);
    if (area[14] == call.data.define("AREA_OPEN_TYPE_TIME_RELEASE")) {
        Table& effects = call.player().table("effects");
        effects.push_back({"0", std::to_string(nextNumber(effects)), area[15],
                           call.data.define("ITEM_EFFECT_TYPE_AREA_OPEN"), area[0],
                           dateText(call.now + number(area, 16))});
    }
    const auto has = [&](bool (*isMeant)(const Goods&)) {
        return std::any_of(price.begin(), price.end(), isMeant) ? "1" : "0";
    };
    return {has([](const Goods& goods) { return goods.id == "0"; }),
            has([](const Goods& goods) { return goods.kind == "WEAPON"; }),
            has([](const Goods& goods) { return goods.kind == "ITEM"; })};
}

Fields insertEventDungeons(Call& call)
{
    Table& dungeons = call.player().table("event_dungeons");
    for (int i = 0; !call.list("param" + std::to_string(i)).empty(); ++i) {
        const auto wish = call.list("param" + std::to_string(i));
        if (!find(dungeons, 1, wish[0])) dungeons.push_back({"0", wish[0], text(wish, 1)});
    }
    return {"1"};
}

// --- Quests of the monsters

// Rows as "1@...@..." joined by "_"; the game takes "0" for none.
std::string questRows(const Table& rows)
{
    std::vector<std::string> records;
    for (const Row& row : rows) {
        records.push_back("1@" + join(row, "@"));
    }
    return records.empty() ? "0" : join(records, "_");
}

Fields selectQuests(Call& call)
{
    return {questRows(call.table("player/quests")), questRows(call.table("player/quest_stages"))};
}

std::size_t stages(const Table& quests, const std::string& group, long difficulty)
{
    for (const Row& quest : quests) {
        if (quest[1] == group && number(quest, 2) == difficulty) return cut(quest[4], ':').size();
    }
    return 0;
}

// True when the quest's first row keeps the difficulties after this one closed.
bool isCappedAt(const Table& quests, const std::string& group, long difficulty)
{
    constexpr std::size_t kCap = 8;
    return std::ranges::any_of(quests, [&](const Row& quest) {
        return quest[1] == group && number(quest, kCap) == difficulty;
    });
}

// A quest opens with the first monster of its group, and goes on when a difficulty is done.
Fields releaseQuests(Call& call)
{
    const Table master = call.table("master/15");
    const Table kinds = call.table("master/2");
    Table& quests = call.player().table("quests");
    Table& done = call.player().table("quest_stages");

    std::vector<std::string> released;
    for (const Row& seen : call.table("player/monsters_seen")) {
        const std::string group = text(find(kinds, seen[0]), 2);
        if (!stages(master, group, 1) || find(quests, 0, group)) continue;
        quests.push_back({group, "1", "0"});
        done.push_back({group, "1", "0", "0"});
        released.push_back(group);
    }
    std::vector<std::string> harder;
    for (Row& quest : quests) {
        const long difficulty = number(quest, 1);
        const auto isNow = [&](const Row& row) {
            return row[0] == quest[0] && number(row, 1) == difficulty;
        };
        const auto stage = std::find_if(done.begin(), done.end(), isNow);
        const bool isDone =
            stage != done.end() &&
            number(*stage, 2) >= static_cast<long>(stages(master, quest[0], difficulty));
        if (!isDone || !stages(master, quest[0], difficulty + 1)) continue;
        if (isCappedAt(master, quest[0], difficulty)) continue;
        set(quest, 1, difficulty + 1);
        done.push_back({quest[0], std::to_string(difficulty + 1), "0", "0"});
        harder.push_back(quest[0] + ":" + quest[1]);
    }
    return {released.empty() ? "0" : join(released, "@"), harder.empty() ? "0" : join(harder, "@")};
}

// The scenes of one stage: who, at which side, and the text of each line.
Fields talkOfQuest(Call& call)
{
    const std::string group = std::to_string(number(call.field("tribe_id")));
    Fields answer;
    std::string scene;
    for (const Row& line : call.table("quests/talks/" + group)) {
        if (line[0] != call.field("difficulty") || line.at(1) != call.field("stage")) continue;
        if (answer.empty() || line.at(2) != scene) answer.push_back(scene = line[2]);
        answer.back() += "@" + line.at(3) + "@" + line.at(4) + "@" + line.at(5) + "@0";
    }
    return answer;
}

}  // namespace

Scripts adventureScripts()
{
    return {
        {"/user_adventure/select.php", fields("#player/dungeons 0 player/dungeons")},
        {"/user_event_adventure/select.php",
         fields("#player/event_dungeons 0 player/event_dungeons")},
        {"/user_event_adventure/insert.php", insertEventDungeons},
        {"/user_event_ranking/select.php", fields("#player/rankings 0 player/rankings")},
        {"/user_event_series/select.php", fields("#player/series 0 player/series")},
        {"/user_adventure_limit/select.php", selectEntries},
        {"/user_adventure_limit/update.php", countEntry},
        {"/user_adventure_result/use_open_item.php", openArea},

        {"/user_monsters_quest/select.php", selectQuests},
        {"/user_monsters_quest/release_check.php", releaseQuests},
        {"/monsters_quest/dialog.php", talkOfQuest},
    };
}

}  // namespace standin
