#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// --- Areas: entries of the day, and those that open for a price

enum Entries : std::size_t { kEnteredArea, kEntryCount, kEntryDay };

// The player's entries into limited areas, after those of earlier days were dropped.
Table& todaysEntries(Call& call)
{
    Table& entries = call.player().table("entries");
    const std::string today = dayText(call.now);
    std::erase_if(entries, [&](const Row& row) { return text(row, kEntryDay) != today; });
    return entries;
}

Fields selectEntries(Call& call)
{
    std::vector<std::string> counts;
    for (const Row& row : todaysEntries(call)) {
        counts.push_back(row[kEnteredArea] + ":" + row[kEntryCount]);
    }
    return {std::to_string(counts.size()), join(counts, "@")};
}

Fields countEntry(Call& call)
{
    const Row first{call.field("area_id"), "0", dayText(call.now)};
    increase(findOrAdd(todaysEntries(call), kEnteredArea, first), kEntryCount);
    return {};
}

// Opens the area for a while. Returns false when it is open already.
bool openForAWhile(Call& call, const Row& area)
{
    const std::string type = call.data.define("ITEM_EFFECT_TYPE_AREA_OPEN");
    Table& effects = call.player().table("effects");
    const bool isOpen = std::ranges::any_of(effects, [&](const Row& effect) {
        return text(effect, effect::kType) == type && text(effect, effect::kTarget) == area[0] &&
               readDate(text(effect, effect::kUntil)) >= call.now;
    });
    if (isOpen) return false;
    effects.push_back({"0", std::to_string(nextNumber(effects)), area[area::kOpenPrice], type,
                       area[0], dateText(call.now + number(area, area::kOpenSeconds))});
    return true;
}

// The game asks again when the reply got lost, so an area that is open already costs nothing. The
// reply names the tables that the game should reload: the player's record, weapons, items.
Fields openArea(Call& call)
{
    const Row area = find(call.table(area::kTable), call.field("area_id"));
    const auto price = readGoods(text(area, area::kOpenPrice), call.data);
    if (area.empty() || price.empty()) throw Refusal{"PARAM_ERROR", {"nothing to open"}};
    const bool isForRun = area[area::kOpenType] != call.data.define("AREA_OPEN_TYPE_TIME_RELEASE");
    if (isForRun || openForAWhile(call, area)) Belongings(call).pay(price);
    const auto has = [&](bool (*isMeant)(const Goods&)) {
        return std::any_of(price.begin(), price.end(), isMeant) ? "1" : "0";
    };
    return {has([](const Goods& goods) { return goods.id == "0"; }),
            has([](const Goods& goods) { return goods.kind == "WEAPON"; }),
            has([](const Goods& goods) { return goods.kind == "ITEM"; })};
}

// --- Quests of the monsters

// Rows as "1@...@..." joined by "_"; "0" when there is none.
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

// The number of stages in one difficulty of a quest; 0 when there is no such difficulty.
long countStages(const Table& plans, const std::string& group, long difficulty)
{
    for (const Row& plan : plans) {
        if (plan[questPlan::kGroup] == group && number(plan, questPlan::kDifficulty) == difficulty)
            return std::ssize(cut(plan[questPlan::kDungeons], ':'));
    }
    return 0;
}

// True when the quest's first row keeps the difficulties after this one closed.
bool isCappedAt(const Table& plans, const std::string& group, long difficulty)
{
    return std::ranges::any_of(plans, [&](const Row& plan) {
        return plan[questPlan::kGroup] == group && number(plan, questPlan::kCap) == difficulty;
    });
}

// A quest opens with the first monster of its group. Returns the groups that have opened.
Row openNewQuests(Call& call, const Table& plans)
{
    const Table kinds = call.table(monsterKind::kTable);
    Table& quests = call.player().table("quests");
    Row opened;
    for (const Row& seen : call.table("player/monsters_seen")) {
        const std::string group = text(find(kinds, seen[0]), monsterKind::kGroup);
        if (!countStages(plans, group, 1) || find(quests, quest::kGroup, group)) continue;
        quests.push_back({group, "1", "0"});
        call.player().table("quest_stages").push_back({group, "1", "0", "0"});
        opened.push_back(group);
    }
    return opened;
}

// A quest whose stages are all cleared goes on to its next difficulty. Returns "group:difficulty".
Row openHarderQuests(Call& call, const Table& plans)
{
    Table& stages = call.player().table("quest_stages");
    Row opened;
    for (Row& quest : call.player().table("quests")) {
        const std::string& group = quest[quest::kGroup];
        const long difficulty = number(quest, quest::kDifficulty);
        const bool isCleared = std::ranges::any_of(stages, [&](const Row& stage) {
            return stage[questStage::kGroup] == group &&
                   number(stage, questStage::kDifficulty) == difficulty &&
                   number(stage, questStage::kCleared) >= countStages(plans, group, difficulty);
        });
        if (!isCleared || !countStages(plans, group, difficulty + 1)) continue;
        if (isCappedAt(plans, group, difficulty)) continue;
        increase(quest, quest::kDifficulty);
        stages.push_back({group, quest[quest::kDifficulty], "0", "0"});
        opened.push_back(group + ":" + quest[quest::kDifficulty]);
    }
    return opened;
}

Fields releaseQuests(Call& call)
{
    const Table plans = call.table(questPlan::kTable);
    const auto field = [](const Row& opened) { return opened.empty() ? "0" : join(opened, "@"); };
    return {field(openNewQuests(call, plans)), field(openHarderQuests(call, plans))};
}

// The talk of one stage, a field for each scene: its number, then speaker, side and text of each
// line.
Fields talkOfQuest(Call& call)
{
    enum : std::size_t { kDifficulty, kStage, kScene, kSpeaker, kSide, kText };
    const std::string group = std::to_string(number(call.field("tribe_id")));
    Fields reply;
    std::string scene;
    for (const Row& line : call.table("quests/talks/" + group)) {
        if (line[kDifficulty] != call.field("difficulty") || line.at(kStage) != call.field("stage"))
            continue;
        if (reply.empty() || line.at(kScene) != scene) reply.push_back(scene = line[kScene]);
        reply.back() += "@" + join({line.at(kSpeaker), line.at(kSide), line.at(kText), "0"}, "@");
    }
    return reply;
}

}  // namespace

Scripts adventureScripts()
{
    return {
        {"/user_adventure/select.php", fields("#player/dungeons 0 player/dungeons")},
        {"/user_event_adventure/select.php",
         fields("#player/event_dungeons 0 player/event_dungeons")},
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
