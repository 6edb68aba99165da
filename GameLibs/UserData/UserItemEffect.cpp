#include "GameLibs/UserData/UserItemEffect.h"

#include <algorithm>

void UserItemEffect::read(const Reply& reply)
{
    _effects.clear();
    for (const Row& record : reply.listed()) {
        _effects.push_back({
            .text = std::string(record.text(2)),
            .type = record.number(3),
            .targetId = record.id(4),
            .expiry = record.date(5),
        });
    }
}

std::vector<UseItemEffectData> UserItemEffect::getActiveItemEffectType(int type) const
{
    std::vector<UseItemEffectData> effects;
    std::ranges::copy_if(_effects, std::back_inserter(effects),
                         [type](const UseItemEffectData& effect) { return effect.type == type; });
    return effects;
}

std::optional<std::time_t> UserItemEffect::isActiveEffect(int type, unsigned targetId) const
{
    std::optional<std::time_t> expiry;
    for (const UseItemEffectData& effect : _effects) {
        if (effect.type != type || effect.targetId != targetId) continue;
        expiry = std::max(expiry, std::optional(effect.expiry));
    }
    return expiry;
}

void UserItemEffect::sortUserItemEffect(std::time_t now)
{
    std::erase_if(_effects, [now](const UseItemEffectData& effect) { return effect.expiry < now; });
}
