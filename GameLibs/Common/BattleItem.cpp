#include "GameLibs/Common/BattleItem.h"

#include <memory>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"

namespace {

constexpr float kSpeedUpFactor = 2;

std::unique_ptr<BattleItem> instance;

void itemEffectBattleSpeedUp(float factor)
{
    engine::director().setAllSpeedFactor(factor);
}

}  // namespace

BattleItem& BattleItem::getInstance()
{
    if (!instance) instance = std::make_unique<BattleItem>();
    return *instance;
}

void BattleItem::delInstance()
{
    if (instance && !instance->_active.empty()) itemEffectBattleSpeedUp(1);
    instance = nullptr;
}

int BattleItem::speedUpType()
{
    return define("ITEM_EFFECT_TYPE_BATTLE_SPEED_UP");
}

std::vector<unsigned> BattleItem::itemIds()
{
    return MasterData::getInstance().items.getItemSelectIDVector(_ItemData::SpecialItem, 0,
                                                                 {speedUpType()});
}

// --- Confirming

void BattleItem::battleItemEffectConfirmed(const std::vector<unsigned>& itemIds)
{
    _confirmed.clear();
    for (const unsigned id : itemIds) {
        itemEffectToType(id, MasterData::getInstance().items.find(id).category);
    }
}

void BattleItem::reConfirmedBattleItemEffect()
{
    const UserItemEffect& effects = UserData::getInstance().items.effects;
    for (const UseItemEffectData& effect : effects.getActiveItemEffectType(speedUpType())) {
        itemEffectToType(Row(effect.text, ":").id(0), effect.type);
    }
}

// Confirms the item under its effect type.
void BattleItem::itemEffectToType(unsigned itemId, int effectType)
{
    _confirmed[effectType] = {itemId, effectType == speedUpType() ? kSpeedUpFactor : 0};
}

// --- The server

// Effect type and item id of each confirmed item, such as "4:200102", joined by ",".
std::string BattleItem::confirmedList() const
{
    std::string list;
    for (const auto& [type, effect] : _confirmed) {
        if (!list.empty()) list += ",";
        list += std::to_string(type) + ":" + std::to_string(effect.itemId);
    }
    return list;
}

void BattleItem::connectConfirmedItem()
{
    _confirmation.ask("&confirmed_data=" + confirmedList());
}

bool BattleItem::checkConnectConfirmeItem()
{
    return _confirmation.check();
}

void BattleItem::connectConsumeUseItem()
{
    for (const auto& [type, effect] : _confirmed) {
        UserData::getInstance().items.setItemData(effect.itemId, -1);
    }
    sendUnawaited({.path = "/user_adventure_result/use_battle_item.php",
                   .tag = "ConsumeBattleItem",
                   .reply = Content::none(),
                   .fields = "&consume_data=" + confirmedList()});
}

// --- In the battle

void BattleItem::ableBattleItem(int effectType)
{
    const auto effect = _confirmed.find(effectType);
    if (effect == _confirmed.end() || effectType != speedUpType()) return;
    if (_active.insert(effectType).second) itemEffectBattleSpeedUp(effect->second.factor);
}

void BattleItem::disableBattleItem(int effectType)
{
    if (_active.erase(effectType) > 0) itemEffectBattleSpeedUp(1);
}
