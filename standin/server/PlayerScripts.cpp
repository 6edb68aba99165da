#include "standin/server/Belongings.h"
#include "standin/server/Days.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

Fields registerPlayer(Call& call)
{
    const std::uint32_t id = call.players.nextId();
    call.players.player(id, call.now);
    return {std::to_string(id)};
}

Fields checkPassword(Call& call)
{
    const auto id = static_cast<std::uint32_t>(number(call.field("where_own_id")));
    if (!call.players.knows(id)) throw Refusal{"PASS_ERROR"};
    const std::string& password =
        call.players.player(id, call.now).value(setting::kTable, setting::kPassword);
    if (password.empty() || password != call.field("pass")) throw Refusal{"PASS_ERROR"};
    return {};
}

// Replies the inquiry's id.
Fields registerInquiry(Call& call)
{
    return {"", std::to_string(call.now)};
}

// True when the period of free recoveries that the request names holds now, and has one left.
bool hasFreeHeal(const Call& call, long taken)
{
    enum : std::size_t { kFrom = 1, kFreeHeals = 3, kPeriod };
    const std::string period = call.field("set_free_setting");
    for (const Row& row : call.table("settings/17")) {
        if (text(row, kPeriod) == period)
            return taken < number(row, kFreeHeals) && isWithinDates(row, kFrom, call.now);
    }
    return false;
}

// Adds a full bar of action points: for free, for an item or for a stone, in this order.
Fields healActionPoints(Call& call)
{
    std::string& taken = call.dataColumn(userData::kFreeHealsUsed);
    long stones = 0;
    if (hasFreeHeal(call, number(taken))) {
        increase(taken);
    } else if (const std::string item = call.field("heal_actpt_item_id"); number(item) > 0) {
        Belongings(call).pay({{"ITEM", item}});
    } else {
        stones = 1;
        Belongings(call).pay({{"REAL_MONEY", "0", stones}});
    }
    increase(call.charaColumn(chara::kActionPoints),
             number(call.charaColumn(chara::kMostActionPoints)));
    return {std::to_string(stones), taken};
}

// The extensions by kind, from 1: the level's column, the table of prices, the define of the last
// level.
struct Extension
{
    const char* column;
    const char* levels;
    const char* lastLevel;
};
constexpr Extension kExtensions[] = {
    {chara::kWorkshop, "levels/3", "USER_CHARA_MAKE_LV_MAX"},
    {chara::kWorkshopSpeed, "levels/5", "USER_CHARA_SHORTEN_LV_MAX"},
    {chara::kGauge, "levels/2", "USER_CHARA_ARDYGAUGE_LV_MAX"},
    {chara::kMonsterBox, "levels/4", "USER_CHARA_MONSTER_LV_MAX"},
    {chara::kUnion, "levels/7", "USER_CHARA_UNION_LV_MAX"},
};

Fields extend(Call& call)
{
    const long kind = number(call.field("param"));
    if (kind < 1 || kind > std::ssize(kExtensions)) throw Refusal{"PARAM_ERROR", {"no such kind"}};
    const Extension& extension = kExtensions[kind - 1];
    std::string& level = call.charaColumn(extension.column);
    if (number(level) >= number(call.data.define(extension.lastLevel)))
        throw Refusal{"PARAM_ERROR", {"the last level"}};
    Belongings(call).pay(
        {{"REAL_MONEY", "0", number(find(call.table(extension.levels), level), 1)}});
    increase(level);
    return {};
}

// Mails the gifts of the milestones that the player's collection has newly reached, and lists them.
Fields rewardCollection(Call& call)
{
    const long seen = std::ssize(call.player().table("monsters_seen"));
    Table& rewarded = call.player().table("book_rewards");
    Fields reply{"0", std::to_string(seen)};
    for (const Row& reward : call.table("book-rewards")) {
        const std::string milestone = text(reward, 0);
        if (number(milestone) > seen || find(rewarded, 0, milestone)) continue;
        rewarded.push_back({milestone});
        for (const Goods& gift : readGoods(text(reward, 1), call.data)) {
            Belongings(call).send("図鑑のごほうび", milestone + "種の魔物に会いました。", gift);
            const std::string value = isMoney(gift.kind) ? std::to_string(gift.amount) : gift.id;
            reply.push_back(join({milestone, kindNumber(gift.kind, call.data), value}, "@"));
        }
    }
    reply[0] = std::to_string(reply.size() - 2);
    return reply;
}

}  // namespace

Scripts playerScripts()
{
    return {
        {"/regist/regist.php", registerPlayer},
        {"/user_setting/pass_check.php", checkPassword},
        {"/transfer/transfer.php", fields("")},
        {"/inquiry/regist.php", registerInquiry},
        {"/user_data/update.php", updateColumns(userData::kTable)},
        {"/user_data/use_heal_actpt_item.php", inTime(healActionPoints)},
        {"/user_chara/update.php", updateColumns(chara::kTable)},
        {"/user_chara/extension.php", extend},
        {"/user_setting/select.php", selectColumns(setting::kTable)},
        {"/user_setting/update.php", updateColumns(setting::kTable)},
        {"/user_picture_book/check_count.php", rewardCollection},
        {"/user_apppack/select.php", fields("#player/packs player/packs")},
        {"/user_login_bonus/select.php", inTime(fields("#player/log_ins 0 player/log_ins"))},
    };
}

}  // namespace standin
