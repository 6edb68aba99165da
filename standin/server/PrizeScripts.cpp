#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

enum Tier : std::size_t { kPrizes = 1, kDays };  // of settings/24; days are "first-last"
enum SerialCode : std::size_t { kValidUntil = 1, kReward, kMailTitle };

void useSpin(Call& call, const char* column)
{
    std::string& spins = call.dataColumn(column);
    if (number(spins) < 1) throw Refusal{"PARAM_ERROR", {"no spins left"}};
    increase(spins, -1);
}

// A player above every tier gets the prizes of the highest.
Fields spinLoginSlot(Call& call)
{
    useSpin(call, userData::kMedals);
    const long days = number(call.dataColumn(userData::kLoginDays));
    Row prizes;
    for (const Row& tier : call.table("settings/24")) {
        prizes = cut(text(tier, kPrizes), '_');
        if (days <= number(cut(text(tier, kDays), '-'), 1)) break;
    }
    const std::string prize = call.pickOne(prizes);
    Belongings(call).add(readGoods(prize, call.data).at(0));
    return cut(prize, ':');
}

Fields spinMaterialSlot(Call& call)
{
    useSpin(call, userData::kMaterialSpins);
    const std::string item = call.pickOne(call.table("material-slot")).at(0);
    Belongings(call).add({"ITEM", item});
    return {item};
}

Fields redeemCode(Call& call)
{
    const Row code = find(call.table("serial-codes"), call.field("serial_id"));
    if (code.empty()) throw Refusal{"ADVANCED_REGISTRATION_SIRIAL_ERROR", {"no such code"}};
    if (text(code, kValidUntil) < workOutDate("now as %Y%m%d%H%M", call.now))
        throw Refusal{"SERIAL_DATE_ERROR", {"expired", text(code, kValidUntil)}};
    Table& used = call.player().table("serial_codes");
    if (find(used, 0, code[0])) throw Refusal{"SERIAL_SIMPLE_ERROR", {"used already"}};

    used.push_back({code[0]});
    for (const Goods& goods : readGoods(text(code, kReward), call.data)) {
        Belongings(call).send(text(code, kMailTitle), "コードの入力、#nありがとうございます。",
                              goods);
    }
    return {};
}

}  // namespace

Scripts prizeScripts()
{
    return {
        {"/login_slot/slot.php", spinLoginSlot},
        {"/material_slot/slot.php", spinMaterialSlot},
        {"/serial_id/advanced_registration.php", redeemCode},
        {"/serial_id/banner_list.php", fields("#serial-banners serial-banners")},
    };
}

}  // namespace standin
