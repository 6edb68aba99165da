#include "standin/server/Belongings.h"
#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// Columns of "user_data"
constexpr const char* kMaterialSpins = "7";
constexpr const char* kLoginDays = "10";
constexpr const char* kLoginSpins = "11";

template <class Choices>
auto pickOne(Call& call, const Choices& choices)
{
    if (choices.empty()) throw Refusal{"DATA_NONE", {"no prizes"}};
    return choices[call.random() % choices.size()];
}

void useSpin(Call& call, const char* column)
{
    std::string& spins = call.player().value("user_data", column);
    if (number(spins) < 1) throw Refusal{"PARAM_ERROR", {"no spins left"}};
    spins = std::to_string(number(spins) - 1);
}

// A player above every tier gets the prizes of the highest.
Fields spinLoginSlot(Call& call)
{
    useSpin(call, kLoginSpins);
    const long days = number(call.player().value("user_data", kLoginDays));
    Row prizes;
    for (const Row& tier : call.table("settings/24")) {
        prizes = cut(text(tier, 1), '_');
        if (days <= number(cut(text(tier, 2), '-'), 1)) break;
    }
    const std::string prize = pickOne(call, prizes);
    Belongings(call).add(readGoods(prize, call.data).at(0));
    return cut(prize, ':');
}

Fields spinMaterialSlot(Call& call)
{
    useSpin(call, kMaterialSpins);
    const std::string item = pickOne(call, call.table("material-slot")).at(0);
    Belongings(call).add({"ITEM", item});
    return {item};
}

Fields redeemCode(Call& call)
{
    const Row code = find(call.table("serial-codes"), call.field("serial_id"));
    if (code.empty()) throw Refusal{"ADVANCED_REGISTRATION_SIRIAL_ERROR", {"no such code"}};
    if (text(code, 1) < workOutDate("now as %Y%m%d%H%M", call.now))
        throw Refusal{"SERIAL_DATE_ERROR", {"expired", text(code, 1)}};
    Table& used = call.player().table("serial_codes");
    if (find(used, 0, code[0])) throw Refusal{"SERIAL_SIMPLE_ERROR", {"used already"}};

    used.push_back({code[0]});
    for (const Goods& goods : readGoods(text(code, 2), call.data)) {
        Belongings(call).send(text(code, 3), "コードの入力、#nありがとうございます。", goods);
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
