#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Boosts.h"
#include "standin/server/Days.h"
#include "standin/server/Entry.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// The player's table "run". A run is fixed when it begins; the game sends its code back at the end.
enum Run : std::size_t {
    kDungeon,
    kQuest,  // "group_difficulty"; "0" outside the monsters' quests
    kExperience,
    kSecondExperience,
    kHero,
    kCode,
    kPoints,  // the action points before the entry was paid
    kSince    // their recovery date then
};
// The table "stages".
enum Plan : std::size_t { kEnemies = 1, kBoss, kBossCount, kStageExperience, kStageGold };
// A stage of a run's code, and a treasure box in it.
enum Stage : std::size_t { kIsRare = 1, kTreasures = 4 };
enum Box : std::size_t { kContentKind = 1, kContentId, kAmount };
enum Content : long { Stones = 1, Gold, Item, Monster, Points };

constexpr std::size_t kFirstStagePiece = 2;       // of a run's code
constexpr long kCleared = 3;                      // a dungeon's state
constexpr const char* kGoldenSparrow = "100121";  // the rare enemy

// In percent.
constexpr long kRareChance = 3;
constexpr long kHeroChance = 20;
constexpr long kBoxChances[] = {40, 15, 10};

constexpr long kMostEnemies = 3;  // of an ordinary stage

// --- Entering

// Each enemy has boxes with common, fine and rare things (master/02-monsters.txt).
std::vector<std::string> drawBoxes(Call& call, const Row& enemy, const RunBoosts& boosts)
{
    std::vector<std::string> found;
    const std::size_t lists = cut(text(enemy, monsterKind::kBoxes), '_').size();
    for (std::size_t i = 0; i < std::min(lists, std::size(kBoxChances)); ++i) {
        const Row things = cut(text(enemy, monsterKind::kFirstBox + i), '_');
        if (number(things, 0) == 0 || !call.happens(boosted(kBoxChances[i], boosts.treasure)))
            continue;
        Row box = cut(call.pickOne(things), ':');
        if (number(box, kContentKind) == Gold)
            set(box, kAmount, boosted(number(box, kAmount), boosts.gold));
        found.push_back(join(box, ":"));
    }
    return found;
}

// "3_0_120_100001:2@100004:1_1:2:0:50": number, rare, experience, enemies, boxes.
std::string drawStage(Call& call, const Row& plan, int stage, bool isLast,
                      const std::string& experience, const RunBoosts& boosts)
{
    const Table kinds = call.table(monsterKind::kTable);
    std::vector<std::string> enemies;
    const long gold = boosted(number(plan, kStageGold), boosts.gold);
    std::vector<std::string> treasures{"1:2:0:" + std::to_string(gold)};
    // In an event with a ranking, a box holds a tenth of the plain experience as points.
    const Row dungeon = find(call.table(dungeon::kTable), plan.at(0));
    const std::string ranking =
        text(find(call.table(area::kTable), text(dungeon, dungeon::kArea)), area::kRanking);
    const long points = number(plan, kStageExperience) / 10 + boosts.eventPoints;
    if (number(ranking)) treasures.push_back("2:5:" + ranking + ":" + std::to_string(points));
    const auto meet = [&](const std::string& enemy, long count) {
        enemies.push_back(enemy + ":" + std::to_string(count));
        const auto more = drawBoxes(call, find(kinds, enemy), boosts);
        treasures.insert(treasures.end(), more.begin(), more.end());
    };
    const bool isRare = !isLast && call.happens(boosted(kRareChance, boosts.rareEnemy));
    if (isLast)
        meet(plan.at(kBoss), number(plan, kBossCount));
    else
        meet(call.pickOne(cut(plan.at(kEnemies), ':')), 1 + call.below(kMostEnemies));
    if (isRare) meet(kGoldenSparrow, 1);
    return join({std::to_string(stage), isRare ? "1" : "0", experience, join(enemies, "@"),
                 join(treasures, "@")},
                "_");
}

Row neededDungeon(const Call& call, const std::string& id)
{
    const Row dungeon = find(call.table(dungeon::kTable), id);
    if (dungeon.empty()) throw Refusal{"PARAM_ERROR", {"no dungeon " + id}};
    return dungeon;
}

// "1_from_until_from_until": the hours at which an event's dungeons are open; "0" for all.
bool isOpenNow(const Row& hours, std::time_t now)
{
    bool isOpen = number(hours, 0) == 0;
    for (std::size_t from = 1; from < hours.size(); from += 2) {
        isOpen = isOpen || isWithinDates(hours, from, now);
    }
    return isOpen;
}

// Refuses the dungeon of an event that isn't running.
void checkEvent(const Call& call, const Row& dungeon)
{
    const Row area = find(call.table(area::kTable), dungeon[dungeon::kArea]);
    if (number(area, 0) < area::kFirstEventId) return;
    const Row event = findPresent(call.table(event::kTable), event::kFrom, call.now, area[0]);
    if (!isWithinDates(event, event::kFrom, call.now) ||
        !isOpenNow(cut(text(event, event::kHours), '_'), call.now))
        throw Refusal{"EVENT_DUNGEN_END_ERROR", {"over"}};
}

// The player's progress in a quest, given as "group_difficulty"; null when there is none.
Row* findQuestStage(Call& call, const std::string& quest)
{
    const Row parts = cut(quest, '_');
    for (Row& row : call.player().table("quest_stages")) {
        if (row[questStage::kGroup] == parts[0] && row[questStage::kDifficulty] == text(parts, 1))
            return &row;
    }
    return nullptr;
}

// The quest that the request names, as "group_difficulty"; "0" for an ordinary dungeon.
std::string requestedQuest(Call& call)
{
    const std::string group = call.field("tribe_id");
    const Row* const row = find(call.player().table("quests"), quest::kGroup, group);
    return call.field("monsters_quest_flg") == "1" && row
               ? group + "_" + row->at(quest::kDifficulty)
               : "0";
}

// Records the quest's next stage as tried, and returns it as "group@difficulty@stage".
std::string beginQuestStage(Call& call, const std::string& quest)
{
    Row* const stage = findQuestStage(call, quest);
    if (!stage) return "0@0@0";
    set(*stage, questStage::kTried, number(*stage, questStage::kCleared) + 1);
    return join({stage->at(questStage::kGroup), stage->at(questStage::kDifficulty),
                 stage->at(questStage::kTried)},
                "@");
}

// An ally who comes along can't be a guest again for a while.
void noteGuest(Call& call)
{
    const std::string allyId = call.field("union_own_id");
    call.player().table("guest") = {{"leader", call.field("guest_monster_id"), allyId}};
    if (Row* const ally = find(call.player().table("allies"), ally::kId, allyId))
        ally->at(ally::kLastGuestDate) = dateText(call.now);
}

Fields enterDungeon(Call& call)
{
    const Row dungeon = neededDungeon(call, call.field("param"));
    checkEvent(call, dungeon);
    const std::string quest = requestedQuest(call);
    const long points = number(call.charaColumn(chara::kActionPoints));
    if (points < entryCost(call, dungeon, quest != "0")) throw Refusal{"ACTPT_ERROR", {"tired"}};
    noteEntry(call, dungeon);

    const Row plan = find(call.table("stages"), dungeon[0]);
    const bool hasTwoParties = number(dungeon, dungeon::kHasTwoParties) > 0;
    const RunBoosts boosts = drawBoosts(call, dungeon);
    const long each = boosted(number(plan, kStageExperience), boosts.experience);
    const std::string experience =
        std::to_string(each) + (hasTwoParties ? ":" + std::to_string(each / 2) : "");
    const int stages = static_cast<int>(std::max(number(dungeon, dungeon::kStages), 1L));
    const long total = each * stages;
    const long second = hasTwoParties ? each / 2 * stages : 0;

    const bool meetsHero =
        number(dungeon, dungeon::kHero) > 0 && call.happens(boosted(kHeroChance, boosts.hero));
    std::vector<std::string> code{
        std::to_string(total) + (hasTwoParties ? ":" + std::to_string(second) : ""),
        meetsHero ? "1" : "0"};
    for (int i = 1; i <= stages; ++i) {
        code.push_back(drawStage(call, plan, i, i == stages, experience, boosts));
    }
    call.player().table("run") = {{dungeon[0], quest, std::to_string(total), std::to_string(second),
                                   meetsHero ? dungeon[dungeon::kHero] : "0", join(code, ",")}};

    noteGuest(call);
    call.player().table("continued").clear();

    const Row* const entries = find(call.player().table("entries"), 0, dungeon[dungeon::kArea]);
    Fields reply = code;
    reply.insert(
        reply.begin() + kFirstStagePiece,
        {std::to_string(static_cast<int>(boosts.stageBonus)), entries ? entries->at(1) : "0"});
    reply.push_back(beginQuestStage(call, quest));
    return reply;
}

Fields spendActionPoints(Call& call)
{
    Table& runs = call.player().table("run");
    if (runs.empty()) throw Refusal{"PARAM_ERROR", {"no run"}};
    Row& run = runs[0];
    // The game repeats the request when the reply got lost.
    if (run.size() > kSince) return {run[kPoints], run[kSince]};
    std::string& points = call.charaColumn(chara::kActionPoints);
    const Fields before{points, call.charaColumn(chara::kActionPointsSince)};
    const long cost = entryCost(call, neededDungeon(call, run[kDungeon]), run[kQuest] != "0");
    if (number(points) < cost) return before;  // the game tells the player, and leaves
    run.insert(run.end(), before.begin(), before.end());
    increase(points, -cost);
    return before;
}

// --- Game over

Fields countGameOver(Call& call)
{
    call.player().table("continued").clear();
    return {};
}

// The game asks again when the reply got lost, so each game over is charged only once.
Fields continueRun(Call& call)
{
    Table& continued = call.player().table("continued");
    if (!continued.empty()) return {};
    continued = {{"paid"}};
    const std::string item = call.field("revival_item_id");
    Belongings(call).pay({number(item) ? Goods{"ITEM", item} : Goods{"REAL_MONEY"}});
    return {};
}

// --- The end of a run

void addExperience(Call& call, long gain)
{
    std::string& level = call.charaColumn(chara::kLevel);
    std::string& experience = call.charaColumn(chara::kExperience);
    constexpr std::size_t kNeeded = 2;
    const Table levels = call.table("levels/1");
    const Table growth = call.table(playerLevel::kTable);
    const long last = number(call.data.define("USER_CHARA_LV_MAX"));
    long sum = number(experience) + gain;
    while (number(level) < last) {
        const long needed = number(find(levels, level), kNeeded);
        if (needed <= 0 || sum < needed) break;
        sum -= needed;
        increase(level);
        std::string& points = call.charaColumn(chara::kActionPoints);
        std::string& most = call.charaColumn(chara::kMostActionPoints);
        increase(most, number(find(growth, level), playerLevel::kMoreActionPoints));
        points = std::to_string(std::max(number(points), number(most)));
    }
    experience = std::to_string(number(level) < last ? sum : 0);
}

void train(Call& call, Row& monster, long gain)
{
    const Row kind = find(call.table(monsterKind::kTable), monster[ownMonster::kKind]);
    const long tribe = number(kind, monsterKind::kTribe) % monsterKind::kDarkTribe;
    const bool isUltra = number(kind, monsterKind::kRarity) >= monsterKind::kUltraRare;
    const std::string key =
        std::to_string(tribe + (isUltra ? number(call.data.define("MONSTER_TYPE_MAX")) : 0));
    const Row needed = cut(text(find(call.table("master/7"), key), 1), ':');
    long level = number(monster, ownMonster::kLevel);
    long sum = number(monster, ownMonster::kExperience) + gain;
    while (level < number(kind, monsterKind::kLastLevel)) {
        const long next = number(needed, static_cast<std::size_t>(level - 1));
        if (next <= 0 || sum < next) break;
        sum -= next;
        ++level;
    }
    set(monster, ownMonster::kLevel, level);
    set(monster, ownMonster::kExperience, level < number(kind, monsterKind::kLastLevel) ? sum : 0);
}

void trainParties(Call& call, const Row& run)
{
    for (Row* const monster : Belongings(call).party(partySlot::kMain)) {
        train(call, *monster, number(run, kExperience));
    }
    for (Row* const monster : Belongings(call).party(partySlot::kSub)) {
        train(call, *monster, number(run, kSecondExperience));
    }
}

struct Loot
{
    long gold = 0;
    long points = 0;  // of an event's ranking
};

// A monster's amount is its plus value.
void takeTreasure(Call& call, const Row& box, Loot& loot)
{
    const std::string id = text(box, kContentId);
    const long amount = number(box, kAmount);
    Belongings belongings(call);
    switch (number(box, kContentKind)) {
        case Stones:
            return belongings.add({"REAL_MONEY", "0", amount});
        case Gold:
            loot.gold += amount;
            return belongings.add({"GAME_MONEY", "0", amount});
        case Item: {
            const long kind = number(find(call.table(item::kTable), id), item::kKind);
            const bool isEquipment = kind == item::Weapon || kind == item::Guard;
            return belongings.add({isEquipment ? "WEAPON" : "ITEM", id, amount});
        }
        case Monster:
            return belongings.addMonster({id, "1", "0", std::to_string(amount)});
        case Points:
            loot.points += amount;
    }
}

// The game skips the talk of a hero or rare monster that the player has met.
void recordMeeting(Call& call, const std::string& character)
{
    if (number(character)) findOrAdd(call.player().table("heroes"), 0, {character});
}

Loot takeTreasures(Call& call, const std::string& code)
{
    Loot loot;
    const Row stages = cut(code, ',');
    for (std::size_t i = kFirstStagePiece; i < stages.size(); ++i) {
        const Row stage = cut(stages[i], '_');
        if (number(stage, kIsRare)) recordMeeting(call, kGoldenSparrow);
        for (const std::string& box : cut(text(stage, kTreasures), '@')) {
            takeTreasure(call, cut(box, ':'), loot);
        }
    }
    return loot;
}

// Opens the next dungeon too. Returns true for a first clear.
bool markCleared(Call& call, const Row& dungeon)
{
    const bool isEvent = number(dungeon, dungeon::kArea) >= area::kFirstEventId;
    Table& states = call.player().table(isEvent ? "event_dungeons" : "dungeons");
    Row& state = findOrAdd(states, kKey, {"0", dungeon[0], "0"});
    const bool isFirst = number(state, ownDungeon::kState) != kCleared;
    set(state, ownDungeon::kState, kCleared);
    const std::string next = dungeon[dungeon::kNext];
    if (number(next)) findOrAdd(states, kKey, {"0", next, "1"});
    return isFirst;
}

void addRankingPoints(Call& call, const std::string& rankingId, long points)
{
    Row& ranking = findOrAdd(call.player().table("rankings"), ranking::kId, {rankingId, "0", "0"});
    increase(ranking, ranking::kHeldPoints, points);
    increase(ranking, ranking::kTotalPoints, points);
}

// A series keeps its clears as "group:count" joined by "_".
void countSeriesClear(Call& call, const std::string& seriesId, const std::string& group)
{
    Row& series = findOrAdd(call.player().table("series"), kKey, {"0", seriesId, "", ""});
    Table clears = cutRows(series[series::kClears], '_', ':');
    increase(findOrAdd(clears, 0, {group, "0"}), 1);
    series[series::kClears] = join(joinRows(clears, ":"), "_");
}

void countEvent(Call& call, const Row& dungeon, long points)
{
    const Row area = find(call.table(area::kTable), dungeon[dungeon::kArea]);
    if (number(area, area::kRanking)) addRankingPoints(call, area[area::kRanking], points);
    if (number(area, area::kSeries))
        countSeriesClear(call, area[area::kSeries], dungeon[dungeon::kGroup]);
}

// Returns true for the last stage of a difficulty, whose rewards come by mail.
bool advanceQuest(Call& call, const std::string& quest)
{
    Row* const stage = findQuestStage(call, quest);
    if (!stage) return false;
    increase(*stage, questStage::kCleared);
    const std::string& group = stage->at(questStage::kGroup);
    const long difficulty = number(*stage, questStage::kDifficulty);
    bool isHardest = true;
    for (const Row& plan : call.table(questPlan::kTable)) {
        if (plan[questPlan::kGroup] != group) continue;
        if (number(plan, questPlan::kDifficulty) > difficulty) isHardest = false;
        if (number(plan, questPlan::kDifficulty) != difficulty) continue;
        const long stages = std::ssize(cut(plan[questPlan::kDungeons], ':'));
        if (number(*stage, questStage::kCleared) < stages) return false;
        for (const Goods& reward : readGoods(plan[questPlan::kRewards], call.data)) {
            Belongings(call).send("魔物クエスト達成", "難易度をひとつ、すべてクリアしました。",
                                  reward);
        }
    }
    if (isHardest) {
        // A finished quest stands one above its last difficulty, whose bonus only counts then.
        Row& progress = *find(call.player().table("quests"), quest::kGroup, group);
        set(progress, quest::kDifficulty, difficulty + 1);
        set(progress, quest::kIsFinished, 1);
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
    const long stones = markCleared(call, dungeon) ? 1 : 0;
    Belongings(call).add({"REAL_MONEY", "0", stones});
    return {"0", "0", std::to_string(stones)};
}

// The entry names an ally by id, but a stranger only by the leader's monster.
bool wasGuest(Call& call, const std::string& id)
{
    const Row guest = find(call.table("player/guest"), "leader");
    if (!text(guest, 2).empty()) return guest[2] == id;
    const Row other = find(call.table(other::kTable), id);
    return !other.empty() && cut(text(other, other::kLeader), ':')[0] == text(guest, 1);
}

// The request names guest and gold. The reward is paid once, and only up to half the run's gold.
Fields rewardGuest(Call& call)
{
    const Row share = find(call.table("player/guest"), "share");
    const std::string id = call.field("where_own_id");
    if (share.empty() || number(id) == 0)
        return {};  // rewarded already, or no player was the guest
    const long gold = number(call.field("add_guest_reward_game_money"));
    if (!wasGuest(call, id) || gold < 0 || gold > number(share, 1))
        throw Refusal{"PARAM_ERROR", {"not this run's reward"}};
    call.player().table("guest").clear();

    increase(findOrAdd(call.player().table("guest_rewards"), 0, {id, "0"}), 1, gold);
    return {};
}

// An item is used up together with the effect that the entry has registered, and so only once.
Fields useBattleItems(Call& call)
{
    for (const std::string& used : call.list("consume_data")) {
        const Row item = cut(used, ':');  // effect type and id
        const auto isItsEffect = [&](const Row& effect) {
            return text(effect, effect::kType) == item[0] &&
                   text(effect, effect::kText) == text(item, 1);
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
        {"/user_adventure_result/continue.php", continueRun},
        {"/user_adventure_result/clear.php", finishDungeon},
        {"/user_adventure_result/use_battle_item.php", useBattleItems},
        {"/user_data/add_guest_reward_game_money.php", rewardGuest},
    };
}

}  // namespace standin
