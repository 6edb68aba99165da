#include "GameLibs/UserData/Rules/ExtensionRules.h"

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr int kLockedMakeSlot = -1;

// The define of an extension's last level.
const char* lastLevelOf(ExtensionKind kind)
{
    switch (kind) {
        case ExtensionKind::MakeSlots:
            return "USER_CHARA_MAKE_LV_MAX";
        case ExtensionKind::MonsterBox:
            return "USER_CHARA_MONSTER_LV_MAX";
        case ExtensionKind::MakeTime:
            return "USER_CHARA_SHORTEN_LV_MAX";
        case ExtensionKind::Gauge:
            return "USER_CHARA_ARDYGAUGE_LV_MAX";
        case ExtensionKind::Union:
            return "USER_CHARA_UNION_LV_MAX";
    }
    return "";
}

}  // namespace

// A level that the table lacks can't be raised either, nor one whose next value it lacks.
bool isAtMaximum(const UserData& user, ExtensionKind kind)
{
    const int level = user.me.extension(kind);
    const bool needsNextValue = kind != ExtensionKind::MakeSlots;
    return level < 1 || level >= defineLimit(lastLevelOf(kind)) ||
           level + (needsNextValue ? 1 : 0) > user.master.extension(kind).maxLevel();
}

int extensionPrice(const UserData& user, ExtensionKind kind)
{
    return user.master.extension(kind).at(user.me.extension(kind)).price;
}

void extend(UserData& user, ExtensionKind kind)
{
    const int level = user.me.extension(kind) + 1;
    addStoneNum(user.me, -extensionPrice(user, kind));
    user.setExtensionData(kind, level);
    if (kind == ExtensionKind::MakeSlots) openMakeSlots(user.make, level);
}

void openMakeSlots(UserMake& make, int count)
{
    for (int index = 0; index < std::ssize(make.slots()); ++index) {
        _MakeSlotData slot = make.slots()[static_cast<std::size_t>(index)];
        if (index >= count) {
            slot.recipeId = kLockedMakeSlot;
        } else if (slot.recipeId == kLockedMakeSlot) {
            slot.recipeId = 0;
        }
        make.setMakeSlot(index, slot, false);
    }
}
