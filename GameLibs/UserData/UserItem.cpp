#include "GameLibs/UserData/UserItem.h"

#include <algorithm>
#include <cstdint>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/UserData.h"

void UserItem::select(bool ignoresCommonProcessing)
{
    UserTable::select(ignoresCommonProcessing);
    if (!effects.isLoaded()) effects.select(ignoresCommonProcessing);
}

bool UserItem::checkSelect()
{
    return UserTable::checkSelect() && effects.checkSelect();
}

void UserItem::read(const Reply& reply)
{
    _held.clear();
    for (const Row& record : reply.records(3)) {
        const unsigned itemId = record.id(1);
        _user.make.setMakeReleaseList(_master.items.find(itemId).recipes);
        if (isCounted(itemId)) _held[itemId] = record.number(2);
    }
}

bool UserItem::isCounted(unsigned itemId) const
{
    const int kind = _master.items.find(itemId).kind;
    return kind == _ItemData::Material || kind == _ItemData::SpecialItem;
}

bool UserItem::checkItemProssess(unsigned itemId, int count) const
{
    const auto held = _held.find(itemId);
    return held != _held.end() && held->second >= count;
}

bool UserItem::hasRoom(unsigned itemId, std::int64_t count) const
{
    return getItemNum(itemId) + count <= defineLimit("USER_ITEM_NUM_MAX");
}

bool UserItem::checkItemOver(unsigned itemId, int count) const
{
    return !isCounted(itemId) || (_held.contains(itemId) && !hasRoom(itemId, count));
}

std::map<unsigned, int> UserItem::getHaveItemDataMap(int kind) const
{
    std::map<unsigned, int> items;
    for (const auto& [itemId, count] : _held) {
        if (count > 0 && _master.items.find(itemId).kind == kind) items.emplace(itemId, count);
    }
    return items;
}

UserItem::Stock UserItem::findStock(int effectType) const
{
    Stock stock;
    for (const unsigned id :
         _user.master.items.getItemSelectIDVector(_ItemData::SpecialItem, 0, {effectType})) {
        const int held = getItemNum(id);
        if (held > 0 && stock.firstId == 0) stock.firstId = id;
        stock.count += held;
    }
    return stock;
}

void UserItem::setItemData(unsigned itemId, int change)
{
    if (!isCounted(itemId)) return;
    const auto [held, isNew] = _held.try_emplace(itemId, std::max(change, 0));
    if (isNew) {
        _user.make.setMakeReleaseList(_master.items.find(itemId).recipes);
    } else {
        const std::int64_t sum = std::int64_t{held->second} + change;
        held->second =
            static_cast<int>(std::clamp<std::int64_t>(sum, 0, defineLimit("USER_ITEM_NUM_MAX")));
    }
}
