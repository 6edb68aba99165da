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

// An account moves to another device in two steps: its password opens it for the next request from
// the same address.
Fields checkPassword(Call& call)
{
    const auto id = static_cast<std::uint32_t>(number(call.field("where_own_id")));
    if (!call.players.knows(id)) throw Refusal{"PASS_ERROR"};
    const std::string* const password =
        call.players.player(id, call.now).column("user_setting", "2");
    if (!password || password->empty() || *password != call.field("pass"))
        throw Refusal{"PASS_ERROR"};
    call.players.openForTransfer(id, call.address, call.now);
    return {};
}

Fields transfer(Call& call)
{
    const auto id = static_cast<std::uint32_t>(number(call.field("own_id")));
    if (!call.players.transfer(id, call.address, call.now)) throw Refusal{"PASS_ERROR"};
    return {};
}

// The number under which the player's question will be found.
Fields registerInquiry(Call& call)
{
    return {"", std::to_string(call.now)};
}

// Whether the window of free recoveries that the game names has one left.
bool isFree(const Call& call, long taken)
{
    const std::string window = call.field("set_free_setting");
    for (const Row& row : call.table("settings/17")) {
        if (text(row, 4) == window) return taken < number(row, 3);
    }
    return false;
}

// All action points at once, for a free turn, an item or a stone, in this order.
Fields healActionPoints(Call& call)
{
    Player& player = call.player();
    std::string& taken = player.value("user_data", "27");
    std::string& points = player.value("user_chara", chara::kActionPoints);
    long stones = 0;
    if (isFree(call, number(taken))) {
        taken = std::to_string(number(taken) + 1);
    } else if (const std::string item = call.field("heal_actpt_item_id"); number(item) > 0) {
        Belongings(call).pay({{"ITEM", item}});
    } else {
        stones = 1;
        Belongings(call).pay({{"REAL_MONEY", "0", stones}});
    }
    points = std::to_string(number(points) +
                            number(player.value("user_chara", chara::kMostActionPoints)));
    return {std::to_string(stones), taken};
}

// An extension, from 1 on: its column in the player's record, and its levels.
struct Extension
{
    const char* column;
    const char* levels;
    const char* most;
};
constexpr Extension kExtensions[] = {
    {"7", "levels/3", "USER_CHARA_MAKE_LV_MAX"},
    {"9", "levels/5", "USER_CHARA_SHORTEN_LV_MAX"},
    {"10", "levels/2", "USER_CHARA_ARDYGAUGE_LV_MAX"},
    {"8", "levels/4", "USER_CHARA_MONSTER_LV_MAX"},
    {"11", "levels/7", "USER_CHARA_UNION_LV_MAX"},
};

Fields extend(Call& call)
{
    const long kind = number(call.field("param"));
    if (kind < 1 || kind > std::ssize(kExtensions)) throw Refusal{"PARAM_ERROR", {"no such kind"}};
    const Extension& extension = kExtensions[kind - 1];
    std::string& level = call.player().value("user_chara", extension.column);
    if (number(level) >= number(call.data.define(extension.most)))
        throw Refusal{"PARAM_ERROR", {"the last level"}};
    Belongings(call).pay(
        {{"REAL_MONEY", "0", number(find(call.table(extension.levels), level), 1)}});
    level = std::to_string(number(level) + 1);
    return {};
}

// Mails the gifts of the milestones that the player's collection has newly reached, and lists them.
Fields rewardCollection(Call& call)
{
    const long seen = std::ssize(call.player().table("monsters_seen"));
    Table& rewarded = call.player().table("book_rewards");
    Fields answer{"0", std::to_string(seen)};
    for (const Row& reward : call.table("book-rewards")) {
        const std::string milestone = text(reward, 0);
        if (number(milestone) > seen || find(rewarded, 0, milestone)) continue;
        rewarded.push_back({milestone});
        for (const Goods& gift : readGoods(text(reward, 1), call.data)) {
            Belongings(call).send("図鑑のごほうび", milestone + "種の魔物に会いました。", gift);
            const std::string value = isMoney(gift.kind) ? std::to_string(gift.amount) : gift.id;
            answer.push_back(join({milestone, kindNumber(gift.kind, call.data), value}, "@"));
        }
    }
    answer[0] = std::to_string(answer.size() - 2);
    return answer;
}

}  // namespace

Scripts playerScripts()
{
    return {
        {"/regist/regist.php", registerPlayer},
        {"/user_setting/pass_check.php", checkPassword},
        {"/transfer/transfer.php", transfer},
        {"/inquiry/regist.php", registerInquiry},
        {"/user_data/update.php", updateColumns("user_data")},
        {"/user_data/use_heal_actpt_item.php", inTime(healActionPoints)},
        {"/user_chara/update.php", updateColumns("user_chara")},
        {"/user_chara/extension.php", extend},
        {"/user_setting/select.php", selectColumns("user_setting")},
        {"/user_setting/update.php", updateColumns("user_setting")},
        {"/user_picture_book/check_count.php", rewardCollection},
        {"/user_apppack/select.php", fields("#player/packs player/packs")},
        {"/user_login_bonus/select.php", inTime(fields("#player/log_ins 0 player/log_ins"))},
    };
}

}  // namespace standin
