#include <algorithm>

#include "standin/server/Belongings.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr long kStones = 5;  // for one summon
constexpr long kGold = 75;   // for each level of the player, and one more

bool isOn(const Call& call, const Row& row, std::size_t from)
{
    return readDate(text(row, from)) <= call.now && call.now <= readDate(text(row, from + 1));
}

// What the ten at once cost, in percent.
long discount(const Call& call, const std::string& kind, const std::string& slot)
{
    for (const Row& row : call.table("settings/8")) {
        const bool isMeant = text(row, 4) == kind || text(row, 4) == kind + "_" + slot;
        if (isMeant && isOn(call, row, 1)) return number(row, 3);
    }
    return 100;
}

Goods price(Call& call, const std::string& kind, bool isTen)
{
    const long share = isTen ? 10 * discount(call, kind, call.field("collabo_index")) : 100;
    const std::string gold = call.data.define("GACHA_TYPE_GAME_MONEY");
    if (kind != gold && kind != call.data.define("GACHA_TYPE_GAME_MONEY_10"))
        return {"REAL_MONEY", "0", kStones * share / 100};

    // The first one is free now and then.
    std::string* const free = call.player().column("user_data", "8");
    if (kind == gold && free && number(*free) > 0) {
        *free = std::to_string(number(*free) - 1);
        return {"GAME_MONEY", "0", 0};
    }
    const long level = number(call.player().value("user_chara", chara::kLevel));
    const long most = number(call.data.define("GACHA_GAME_MONEY_PAY_MAX"));
    return {"GAME_MONEY", "0", std::min(kGold * (level + 1), most) * share / 100};
}

// Eleven for the price of ten, at times.
int count(const Call& call, const std::string& kind, bool isTen)
{
    const Row offers = find(call.table("settings/4"), "stones");
    const bool isEleven =
        kind == call.data.define("GACHA_TYPE_REAL_MONEY_10") && isOn(call, offers, 7);
    return !isTen ? 1 : isEleven ? 11 : 10;
}

std::string draw(Call& call, const std::vector<std::string>& monsters)
{
    long sum = 0;
    for (const std::string& monster : monsters) {
        sum += number(cut(monster, ':'), 1);
    }
    long left = static_cast<long>(call.random() % static_cast<unsigned long>(std::max(sum, 1L)));
    for (const std::string& monster : monsters) {
        left -= number(cut(monster, ':'), 1);
        if (left < 0) return cut(monster, ':')[0];
    }
    throw Refusal{"DATA_NONE", {"nobody comes"}};
}

Fields summon(Call& call)
{
    const std::string kind = call.field("gacha_id");
    const std::string slot = std::to_string(number(call.field("collabo_index")));
    for (const Row& offer : call.table("summons")) {
        const Row kinds = cut(offer[0], '_');
        if ((kind != kinds[0] && kind != text(kinds, 1)) || (offer[1] != "0" && offer[1] != slot))
            continue;
        const bool isTen = kind != kinds[0];
        Belongings belongings(call);
        const std::string ticket = call.field("ticket_id");
        belongings.pay({number(ticket) ? Goods{"ITEM", ticket} : price(call, kind, isTen)});

        std::vector<std::string> numbers;
        Fields answer{"", std::to_string(count(call, kind, isTen)), "0"};
        for (int i = count(call, kind, isTen); i > 0; --i) {
            belongings.addMonster({draw(call, cut(offer[2], '_'))});
            const Row& monster = call.player().table("monsters").back();
            numbers.push_back(monster[1]);
            answer.push_back(monster[2] + "@" + monster[6] + "@0");
        }
        // No steps; and the ten at once stay as cheap as they are.
        answer.insert(answer.end(),
                      {"0", "0", join(numbers, "@"), join({"1", "1", slot + ":1"}, "@")});
        return answer;
    }
    throw Refusal{"PARAM_ERROR", {"no such summon"}};
}

}  // namespace

Scripts summonScripts()
{
    return {{"/gacha/gacha.php", summon}};
}

}  // namespace standin
