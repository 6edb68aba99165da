#include <algorithm>
#include <cstdlib>

#include "standin/server/Belongings.h"
#include "standin/server/Days.h"
#include "standin/server/Entry.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// A run through a dungeon is fixed when it begins; the game tells its code again at the end.
enum Run : std::size_t {
    kDungeon,
    kQuest,
    kExperience,
    kSecondExperience,
    kHero,
    kCode,
    kPoints,  // the action points before they were spent, and since when
    kSince
};

constexpr long kDone = 3;  // state of a dungeon
constexpr const char* kGoldenSparrow = "100121";

bool happens(Call& call, unsigned percent)
{
    return call.random() % 100 < percent;
}

template <class List>
const auto& anyOf(Call& call, const List& list)
{
    return list[call.random() % list.size()];
}

// --- Setting out

// Each enemy has boxes with common, fine and rare things (master/02-monsters.txt).
std::vector<std::string> boxes(Call& call, const Row& enemy)
{
    constexpr unsigned kChances[] = {40, 15, 10};
    std::vector<std::string> found;
    const std::size_t lists = cut(text(enemy, 16), '_').size();
    for (std::size_t i = 0; i < std::min(lists, std::size(kChances)); ++i) {
        const Row things = cut(text(enemy, 17 + i), '_');
        if (number(things, 0) > 0 && happens(call, kChances[i]))
            found.push_back(anyOf(call, things));
    }
    return found;
}

// "3_0_120_100001:2@100004:1_1:2:0:50": number, rare, experience, enemies, boxes.
std::string stage(Call& call, const Row& plan, int number, bool isLast,
                  const std::string& experience)
{
    const Table kinds = call.table("master/2");
    std::vector<std::string> enemies;
    std::vector<std::string> treasures{"1:2:0:" + text(plan, 5)};
    // In an event with a ranking, a tenth of the experience lies there as points.
    const std::string ranking =
        text(find(call.table("master/0"), text(find(call.table("master/4"), plan.at(0)), 1)), 6);
    if (standin::number(ranking))
        treasures.push_back("2:5:" + ranking + ":" +
                            std::to_string(standin::number(experience) / 10));
    const auto meet = [&](const std::string& enemy, long count) {
        enemies.push_back(enemy + ":" + std::to_string(count));
        const auto more = boxes(call, find(kinds, enemy));
        treasures.insert(treasures.end(), more.begin(), more.end());
    };
    const bool isRare = !isLast && happens(call, 3);
    if (isLast)
        meet(plan.at(2), standin::number(plan, 3));
    else
        meet(anyOf(call, cut(plan.at(1), ':')), 1 + static_cast<long>(call.random() % 3));
    if (isRare) meet(kGoldenSparrow, 1);
    return join({std::to_string(number), isRare ? "1" : "0", experience, join(enemies, "@"),
                 join(treasures, "@")},
                "_");
}

Row neededDungeon(const Call& call, const std::string& id)
{
    const Row dungeon = find(call.table("master/4"), id);
    if (dungeon.empty()) throw Refusal{"PARAM_ERROR", {"no dungeon " + id}};
    return dungeon;
}

// An event's dungeons close with it.
void checkEvent(const Call& call, const Row& dungeon)
{
    const Row area = find(call.table("master/0"), dungeon[1]);
    if (number(area, 0) < 1000) return;
    const Row event = find(call.table("events/current"), area[0]);
    if (event.empty() || call.now < readDate(event[1]) || readDate(event[2]) < call.now)
        throw Refusal{"EVENT_DUNGEN_END_ERROR", {"over"}};
}

// The quest of the monsters that a run belongs to, "101_2", and where it stands.
Row* questStage(Call& call, const std::string& quest)
{
    const Row parts = cut(quest, '_');
    for (Row& row : call.player().table("quest_stages")) {
        if (row[0] == parts[0] && row[1] == text(parts, 1)) return &row;
    }
    return nullptr;
}

std::string quest(Call& call)
{
    const std::string group = call.field("tribe_id");
    const Row* const row = find(call.player().table("quests"), 0, group);
    return call.field("monsters_quest_flg") == "1" && row ? group + "_" + row->at(1) : "0";
}

// Which stage of the monsters' quest is tried from now on: group, difficulty and number.
std::string beginQuestStage(Call& call, const std::string& quest)
{
    Row* const stage = questStage(call, quest);
    if (!stage) return "0@0@0";
    set(*stage, 3, number(*stage, 2) + 1);
    return stage->at(0) + "@" + stage->at(1) + "@" + stage->at(3);
}

Fields enterDungeon(Call& call)
{
    const Row dungeon = neededDungeon(call, call.field("param"));
    checkEvent(call, dungeon);
    const std::string quest = standin::quest(call);
    const long points = number(call.player().value("user_chara", chara::kActionPoints));
    if (points < entryCost(call, dungeon, quest != "0")) throw Refusal{"ACTPT_ERROR", {"tired"}};
    noteEntry(call, dungeon);

    const Row plan = find(call.table("stages"), dungeon[0]);
    const bool hasTwoParties = number(dungeon, 25) > 0;
    const double more = std::max(std::atof(call.field("skill_exp_up").c_str()), 1.0);
    const long each = static_cast<long>(static_cast<double>(number(plan, 4)) * more);
    const std::string experience =
        std::to_string(each) + (hasTwoParties ? ":" + std::to_string(each / 2) : "");
    const int stages = static_cast<int>(std::max(number(dungeon, 8), 1L));
    const long total = each * stages;
    const long second = hasTwoParties ? each / 2 * stages : 0;

    const bool meetsHero = number(dungeon, 21) > 0 && happens(call, 20);
    std::vector<std::string> code{
        std::to_string(total) + (hasTwoParties ? ":" + std::to_string(second) : ""),
        meetsHero ? "1" : "0"};
    for (int i = 1; i <= stages; ++i) {
        code.push_back(stage(call, plan, i, i == stages, experience));
    }
    call.player().table("run") = {{dungeon[0], quest, std::to_string(total), std::to_string(second),
                                   meetsHero ? dungeon[21] : "0", join(code, ",")}};

    call.player().table("guest") = {
        {"leader", call.field("guest_monster_id"), call.field("union_own_id")}};
    call.player().table("continued").clear();

    const Row* const entries = find(call.player().table("entries"), 0, dungeon[1]);
    const long bonus = happens(call, 15) ? 1 + static_cast<long>(call.random() % 6) : 0;
    Fields answer = code;
    answer.insert(answer.begin() + 2, {std::to_string(bonus), entries ? entries->at(1) : "0"});
    answer.push_back(beginQuestStage(call, quest));
    return answer;
}

Fields spendActionPoints(Call& call)
{
    Table& runs = call.player().table("run");
    if (runs.empty()) throw Refusal{"PARAM_ERROR", {"not on the way"}};
    Row& run = runs[0];
    // The game repeats the request when the reply got lost.
    if (run.size() > kSince) return {run[kPoints], run[kSince]};
    std::string& points = call.player().value("user_chara", chara::kActionPoints);
    const Fields before{points, call.player().value("user_chara", chara::kActionPointsSince)};
    const long cost = entryCost(call, neededDungeon(call, run[kDungeon]), run[kQuest] != "0");
    if (number(points) < cost) return before;  // the game says so, and turns back
    run.insert(run.end(), before.begin(), before.end());
    points = std::to_string(number(points) - cost);
    return before;
}

// --- Falling

Fields countGameOver(Call& call)
{
    call.player().table("continued").clear();
    return {};
}

// The game asks again when the reply got lost, so each game over is charged only once.
Fields goOn(Call& call)
{
    Table& continued = call.player().table("continued");
    if (!continued.empty()) return {};
    continued = {{"paid"}};
    const std::string item = call.field("revival_item_id");
    Belongings(call).pay({number(item) ? Goods{"ITEM", item} : Goods{"REAL_MONEY"}});
    return {};
}

// --- Coming home

void addExperience(Call& call, long gain)
{
    Player& player = call.player();
    std::string& level = player.value("user_chara", chara::kLevel);
    std::string& experience = player.value("user_chara", chara::kExperience);
    const Table levels = call.table("levels/1");
    const Table growth = call.table("levels/6");
    long sum = number(experience) + gain;
    while (number(level) < number(call.data.define("USER_CHARA_LV_MAX"))) {
        const long needed = number(find(levels, level), 2);
        if (needed <= 0 || sum < needed) break;
        sum -= needed;
        level = std::to_string(number(level) + 1);
        std::string& points = player.value("user_chara", chara::kActionPoints);
        std::string& most = player.value("user_chara", chara::kMostActionPoints);
        most = std::to_string(number(most) + number(find(growth, level), 1));
        points = std::to_string(std::max(number(points), number(most)));
    }
    experience = std::to_string(sum);
}

void train(Call& call, Row& monster, long gain)
{
    const Row kind = find(call.table("master/2"), monster[2]);
    const long tribe = number(kind, 6) % 1000;
    const bool isUltra = number(kind, 8) >= 5;
    const std::string key =
        std::to_string(tribe + (isUltra ? number(call.data.define("MONSTER_TYPE_MAX")) : 0));
    const Row needed = cut(text(find(call.table("master/7"), key), 1), ':');
    long level = number(monster, 3);
    long sum = number(monster, 4) + gain;
    while (level < number(kind, 14)) {
        const long next = number(needed, static_cast<std::size_t>(level - 1));
        if (next <= 0 || sum < next) break;
        sum -= next;
        ++level;
    }
    set(monster, 3, level);
    set(monster, 4, level < number(kind, 14) ? sum : 0);
}

void trainParties(Call& call, const Row& run)
{
    const long party = number(call.player().value("user_chara", chara::kParty));
    for (const Row& slot : call.player().table("parties")) {
        if ((number(slot, 0) - 1) / 4 != party) continue;
        for (const std::size_t row : {1, 2}) {
            Row* const monster = find(call.player().table("monsters"), 1, slot[row]);
            if (monster)
                train(call, *monster, number(run, row == 1 ? kExperience : kSecondExperience));
        }
    }
}

struct Loot
{
    long gold = 0;
    long points = 0;  // of an event's ranking
};

// Boxes hold gold (2), items and weapons (3), a monster with so many fusions (4), or points (5).
void takeTreasure(Call& call, const Row& box, Loot& loot)
{
    const std::string id = text(box, 2);
    const long amount = number(box, 3);
    Belongings belongings(call);
    switch (number(box, 1)) {
        case 2:
            loot.gold += amount;
            return belongings.add({"GAME_MONEY", "0", amount});
        case 3: {
            const long kind = number(find(call.table("master/6"), id), 3);
            return belongings.add({kind == 2 || kind == 3 ? "WEAPON" : "ITEM", id, amount});
        }
        case 4:
            return belongings.addMonster({id, "1", "0", std::to_string(amount)});
        case 5:
            loot.points += amount;
    }
}

// The game skips the talk of a hero or rare monster that the player has met.
void recordMeeting(Call& call, const std::string& character)
{
    Table& met = call.player().table("heroes");
    if (number(character) && !find(met, 0, character)) met.push_back({character});
}

Loot takeTreasures(Call& call, const std::string& code)
{
    Loot loot;
    const Row stages = cut(code, ',');
    for (std::size_t i = 2; i < stages.size(); ++i) {
        const Row stage = cut(stages[i], '_');
        if (number(stage, 1)) recordMeeting(call, kGoldenSparrow);
        for (const std::string& box : cut(text(stage, 4), '@')) {
            takeTreasure(call, cut(box, ':'), loot);
        }
    }
    return loot;
}

// True when this was the first time. The next dungeon opens.
bool markDone(Call& call, const Row& dungeon)
{
    const bool isEvent = number(dungeon, 1) >= 1000;
    Table& states = call.player().table(isEvent ? "event_dungeons" : "dungeons");
    Row* state = find(states, 1, dungeon[0]);
    if (!state) state = &states.emplace_back(Row{"0", dungeon[0], "0"});
    const bool isFirst = number(*state, 2) != kDone;
    set(*state, 2, kDone);
    const std::string next = dungeon[19];
    if (number(next) && !find(states, 1, next)) states.push_back({"0", next, "1"});
    return isFirst;
}

// Points of a ranking, and how often a stage of a series has been done.
void countEvent(Call& call, const Row& dungeon, long points)
{
    const Row area = find(call.table("master/0"), dungeon[1]);
    if (number(area, 6)) {
        Table& rankings = call.player().table("rankings");
        Row* ranking = find(rankings, 0, area[6]);
        if (!ranking) ranking = &rankings.emplace_back(Row{area[6], "0", "0"});
        for (const std::size_t column : {1, 2}) {
            set(*ranking, column, number(*ranking, column) + points);
        }
    }
    if (number(area, 7)) {
        Table& all = call.player().table("series");
        Row* series = find(all, 1, area[7]);
        if (!series) series = &all.emplace_back(Row{"0", area[7], "", ""});
        Row stages = cut((*series)[2], '_');
        std::erase(stages, "");
        auto stage = std::find_if(stages.begin(), stages.end(), [&](const std::string& piece) {
            return cut(piece, ':')[0] == dungeon[6];
        });
        if (stage == stages.end()) stage = stages.insert(stages.end(), dungeon[6] + ":0");
        *stage = dungeon[6] + ":" + std::to_string(number(cut(*stage, ':'), 1) + 1);
        (*series)[2] = join(stages, "_");
    }
}

// True for the last stage of a difficulty, which brings its rewards.
bool advanceQuest(Call& call, const std::string& quest)
{
    Row* const stage = questStage(call, quest);
    if (!stage) return false;
    set(*stage, 2, number(*stage, 2) + 1);
    bool isLast = true;
    for (const Row& row : call.table("master/15")) {
        if (row[1] != stage->at(0)) continue;
        if (number(row, 2) > number(*stage, 1)) isLast = false;
        if (row[2] != stage->at(1)) continue;
        if (number(*stage, 2) < static_cast<long>(cut(row[4], ':').size())) return false;
        for (const Goods& reward : readGoods(row[6], call.data)) {
            Belongings(call).add(reward);
        }
    }
    if (isLast) {
        // A finished quest stands one above its last difficulty, whose bonus only counts then.
        Row& progress = *find(call.player().table("quests"), 0, stage->at(0));
        set(progress, 1, number(*stage, 1) + 1);
        set(progress, 2, 1);
    }
    return true;
}

Fields finishDungeon(Call& call)
{
    Table& runs = call.player().table("run");
    if (runs.empty()) throw Refusal{"ALREADY_DUNGEON_CLEAR_ERROR", {"counted before"}};
    const Row run = runs[0];
    if (call.field("code") != run.at(kCode)) throw Refusal{"PARAM_ERROR", {"another run"}};
    runs.clear();

    const Row dungeon = neededDungeon(call, run[kDungeon]);
    addExperience(call, number(run, kExperience));
    trainParties(call, run);
    const Loot loot = takeTreasures(call, run[kCode]);
    countEvent(call, dungeon, loot.points);
    recordMeeting(call, run[kHero]);
    call.player().table("guest").push_back({"share", std::to_string(loot.gold / 2)});
    if (run[kQuest] != "0") return {"0", advanceQuest(call, run[kQuest]) ? "1" : "0", "0"};
    const long stones = markDone(call, dungeon) ? 1 : 0;
    Belongings(call).add({"REAL_MONEY", "0", stones});
    return {"0", "0", std::to_string(stones)};
}

// The entry names an ally by id, but a stranger only by the leader's monster.
bool wasGuest(Call& call, const std::string& id)
{
    const Row guest = find(call.table("player/guest"), "leader");
    if (!text(guest, 2).empty()) return guest[2] == id;
    const Row other = find(call.table("others"), id);
    return !other.empty() && cut(text(other, 6), ':')[0] == text(guest, 1);
}

// The game names both the guest and the gold: they count once, and within what the run allows.
Fields rewardGuest(Call& call)
{
    const Row share = find(call.table("player/guest"), "share");
    const std::string id = call.field("where_own_id");
    if (share.empty() || number(id) == 0) return {};  // rewarded before, or the steward
    const long gold = number(call.field("add_guest_reward_game_money"));
    if (!wasGuest(call, id) || gold < 0 || gold > number(share, 1))
        throw Refusal{"PARAM_ERROR", {"not this run's reward"}};
    call.player().table("guest").clear();

    Table& rewards = call.player().table("guest_rewards");
    Row* reward = find(rewards, 0, id);
    if (!reward) reward = &rewards.emplace_back(Row{id, "0"});
    set(*reward, 1, number(*reward, 1) + gold);
    return {};
}

// An item is used up together with the effect that the entry has registered, and so only once.
Fields useBattleItems(Call& call)
{
    for (const std::string& used : call.list("consume_data")) {
        const Row item = cut(used, ':');  // effect type and id
        const auto isItsEffect = [&](const Row& effect) {
            return text(effect, 3) == item[0] && text(effect, 2) == text(item, 1);
        };
        if (std::erase_if(call.player().table("effects"), isItsEffect) > 0)
            Belongings(call).add({"ITEM", item[1], -1});
    }
    return {};
}

}  // namespace

Scripts dungeonScripts()
{
    return {
        {"/user_adventure_result/entry.php", inTime(enterDungeon)},
        {"/user_item_effect/insert.php", confirmBattleItems},
        {"/user_adventure_result/use_actpt.php", inTime(spendActionPoints)},
        {"/user_adventure_result/add_game_over_count.php", countGameOver},
        {"/user_adventure_result/continue.php", goOn},
        {"/user_adventure_result/clear.php", finishDungeon},
        {"/user_adventure_result/use_battle_item.php", useBattleItems},
        {"/user_data/add_guest_reward_game_money.php", rewardGuest},
    };
}

}  // namespace standin
