#include "GameLibs/UserData/UserMake.h"

#include <algorithm>
#include <array>
#include <iterator>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr std::size_t kFirstSlotField = 3;

// A workshop has at least one slot.
bool isWhole(const Reply& reply)
{
    return reply.number(1) > 0 && Content::counted(kFirstSlotField, 8).isWholeIn(reply);
}

}  // namespace

UserMake::UserMake(UserData& user)
    : UserTable(
          user,
          {.path = "/user_make/select.php", .tag = "MakeSelect", .reply = Content::such(isWhole)})
{
}

void UserMake::read(const Reply& reply)
{
    _slots.clear();
    const auto slotCount = static_cast<std::size_t>(defineLimit("USER_CHARA_MAKE_LV_MAX"));
    for (const Row& record : reply.records(kFirstSlotField)) {
        if (_slots.size() == slotCount) break;
        _slots.push_back({
            .recipeId = record.number(2),
            .count = record.number(7),
            .finish = static_cast<std::time_t>(record.id(3)),
            .attackBonus = record.number(5),
            .defenceBonus = record.number(6),
        });
    }
}

void UserMake::setMakeSlot(int index, const _MakeSlotData& slot, bool tellServer)
{
    if (index < 0 || index >= std::ssize(_slots)) return;
    _slots[static_cast<std::size_t>(index)] = slot;
    if (!tellServer) return;
    const std::array<std::time_t, 6> values{index + 1,        slot.recipeId,     slot.finish,
                                            slot.attackBonus, slot.defenceBonus, slot.count};
    _update.ask("&param=" + CPPMyStd::join(values));
}

bool UserMake::checkMakeSlot()
{
    return _update.check();
}

void UserMake::setMakeReleaseList(const std::vector<unsigned>& recipes)
{
    std::ranges::copy_if(recipes, std::inserter(_recipes, _recipes.end()),
                         [](unsigned recipe) { return recipe != 0; });
}

std::vector<unsigned> UserMake::getMakeReleaseList(int kind, int category) const
{
    std::vector<unsigned> recipes;
    std::ranges::copy_if(_recipes, std::back_inserter(recipes), [&](unsigned id) {
        const _BlendData& recipe = _master.blends.find(id);
        return recipe.kind == kind && (category == 0 || recipe.category == category);
    });
    return recipes;
}
