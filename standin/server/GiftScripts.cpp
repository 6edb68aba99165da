#include "standin/server/Belongings.h"
#include "standin/server/Days.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr std::size_t kAtOnce = 10;  // of mails or presents

// Columns of mails and presents alike. Money has its amount in place of the id.
enum Gift : std::size_t { kGiftKind = 4, kGiftId, kGiftAmount = 7 };

// Opens one gift, or the first ten. A gift for which the player has no room stays in the table.
Script openFrom(const std::string& table)
{
    return [=](Call& call) {
        const bool all = call.field("all") == "1";
        Table& gifts = call.player().table(table);
        if (all ? gifts.empty() : !find(gifts, kKey, call.field("id")))
            throw Refusal{"DATA_NONE", {"not here"}};

        Belongings belongings(call);
        Table left;
        for (std::size_t i = 0; i < gifts.size(); ++i) {
            const Row& gift = gifts[i];
            const std::string kind = kindName(gift[kGiftKind], call.data);
            const Goods goods{kind, gift[kGiftId],
                              number(gift, isMoney(kind) ? kGiftId : kGiftAmount)};
            const bool isMeant = all ? i < kAtOnce : gift[kKey] == call.field("id");
            if (isMeant && !belongings.isFull(goods))
                belongings.add(goods);
            else
                left.push_back(gift);
        }
        gifts = left;
        return Fields();
    };
}

// The ally who got a present sends the player's first wish in return, if there is one.
void returnPresent(Call& call, const Row& ally)
{
    const std::string icon = cut(ally.at(other::kLeader), ':').front();
    for (const char* const column : {"2", "3", "4"}) {
        const Row wish = cut(call.player().value("wishes", column), ':');  // kind, id and count
        if (wish.size() < 3) continue;
        Table& box = call.player().table("presents");
        box.push_back({call.field("own_id"), std::to_string(nextNumber(box)), ally[other::kId],
                       "おかえしです。おそろいですね！", wish[0], wish[1], "0", wish[2], icon,
                       ally[other::kName]});
        return;
    }
}

// The field "param" has a record for each present, which begins with the receiver.
Fields sendPresents(Call& call)
{
    for (const Row& present : cutRows(call.field("param"), '_', ',')) {
        const Row receiver = find(call.table(other::kTable), present[0]);
        if (!receiver.empty()) returnPresent(call, receiver);
    }
    return {};
}

Fields discardPresents(Call& call)
{
    for (const std::string& id : call.list("ids")) {
        std::erase_if(call.player().table("presents"),
                      [&](const Row& present) { return present[kKey] == id; });
    }
    return {};
}

Fields countPresents(Call& call)
{
    constexpr std::size_t kSent = 2;
    Table& sent = call.player().table("presents_sent");
    for (const std::string& id : call.list("send_id")) {
        increase(findOrAdd(sent, kKey, {"0", id, "0"}), kSent);
    }
    return {};
}

Fields insertTitle(Call& call)
{
    Belongings(call).add({"TITLE", call.field("param")});
    return {};
}

// "2,101": the second row of weapons, of which the first and the third have been made.
Fields updateMakingTitles(Call& call)
{
    const auto progress = call.list("param0");
    const Row row{"0", text(progress, 0), text(progress, 1)};
    findOrAdd(call.player().table("making_titles"), kKey, row) = row;
    return {};
}

}  // namespace

Scripts giftScripts()
{
    return {
        {"/user_mail/select.php", fields("#player/mails 0 player/mails")},
        {"/user_mail/open.php", openFrom("mails")},

        {"/user_present/update.php", updateColumns("wishes")},
        {"/user_present_send/select.php",
         inTime(fields("#player/presents_sent 0 player/presents_sent"))},
        {"/user_present_send/update.php", countPresents},
        {"/user_present_box/select.php", fields("#player/presents 0 player/presents")},
        {"/user_present_box/insert.php", sendPresents},
        {"/user_present_box/open.php", openFrom("presents")},
        {"/user_present_box/delete.php", discardPresents},

        {"/user_title/select.php", fields("#player/titles 0 player/titles")},
        {"/user_title/insert.php", insertTitle},
        {"/user_title_progress_make_weapon/select.php",
         fields("#player/making_titles 0 player/making_titles")},
        {"/user_title_progress_make_weapon/update.php", updateMakingTitles},
        {"/user_avatar/select.php", fields("#player/avatars 0 player/avatars")},
        {"/user_rare_character/select.php", fields("#player/heroes 0 player/heroes")},
    };
}

}  // namespace standin
