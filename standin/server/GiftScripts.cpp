#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr std::size_t kAtOnce = 10;  // of mails or presents

// Opens one gift, or the first ten, for the player. A table has what it gives in the columns
// kind, id and amount; money has its amount in place of the id. A gift without room stays in the
// table.
Script openFrom(const std::string& table, std::size_t kind, std::size_t amount)
{
    return [=](Call& call) {
        const bool all = call.field("all") == "1";
        Table& gifts = call.player().table(table);
        if (!all && !find(gifts, 1, call.field("id"))) throw Refusal{"DATA_NONE", {"not here"}};

        Belongings belongings(call);
        Table left;
        for (std::size_t i = 0; i < gifts.size(); ++i) {
            const Row& gift = gifts[i];
            const std::string name = kindName(gift[kind], call.data);
            const Goods goods{name, gift[kind + 1],
                              number(gift, isMoney(name) ? kind + 1 : amount)};
            const bool isMeant = all ? i < kAtOnce : gift[1] == call.field("id");
            if (isMeant && !belongings.isFull(goods))
                belongings.add(goods);
            else
                left.push_back(gift);
        }
        gifts = left;
        return Fields();
    };
}

// Allies thank with something from their own shelf, if the player has wished for something.
void thank(Call& call, const std::string& ally, const std::string& icon)
{
    const Row friendly = find(call.table("others"), ally);
    for (const std::string wish : {"2", "3", "4"}) {
        const std::string* const wished = call.player().column("wishes", wish);
        const Row thing = cut(wished ? *wished : "0", ':');
        if (friendly.empty() || thing.size() < 3) continue;
        Table& box = call.player().table("presents");
        box.push_back({call.field("own_id"), std::to_string(nextNumber(box)), ally,
                       "おかえしです。おそろいですね！", thing[0], thing[1], "0", thing[2], icon,
                       friendly[1]});
        return;
    }
}

// Records joined by "_": receiver, sender, message, kind, id, amount, the sender's icon, name ...
Fields sendPresents(Call& call)
{
    for (const std::string& record : cut(call.field("param"), '_')) {
        const Row present = cut(record, ',');
        const Row leader = cut(text(find(call.table("others"), present[0]), 6), ':');
        thank(call, present[0], leader[0]);
    }
    return {};
}

Fields throwPresentsAway(Call& call)
{
    for (const std::string& id : call.list("ids")) {
        std::erase_if(call.player().table("presents"),
                      [&](const Row& row) { return row[1] == id; });
    }
    return {};
}

Fields countPresents(Call& call)
{
    Table& sent = call.player().table("presents_sent");
    for (const std::string& id : call.list("send_id")) {
        Row* row = find(sent, 1, id);
        if (!row) row = &sent.emplace_back(Row{"0", id, "0"});
        set(*row, 2, number(*row, 2) + 1);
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
    const auto wish = call.list("param0");
    Table& rows = call.player().table("making_titles");
    Row* row = find(rows, 1, text(wish, 0));
    if (!row) row = &rows.emplace_back(Row{"0", text(wish, 0), ""});
    (*row)[2] = text(wish, 1);
    return {};
}

}  // namespace

Scripts giftScripts()
{
    return {
        {"/user_mail/select.php", fields("#player/mails 0 player/mails")},
        {"/user_mail/open.php", openFrom("mails", 4, 7)},

        {"/user_present/update.php", updateColumns("wishes")},
        {"/user_present_send/select.php", fields("#player/presents_sent 0 player/presents_sent")},
        {"/user_present_send/update.php", countPresents},
        {"/user_present_box/select.php", fields("#player/presents 0 player/presents")},
        {"/user_present_box/insert.php", sendPresents},
        {"/user_present_box/open.php", openFrom("presents", 4, 7)},
        {"/user_present_box/delete.php", throwPresentsAway},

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
