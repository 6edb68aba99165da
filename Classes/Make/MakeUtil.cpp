#include "Classes/Make/MakeUtil.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// Fields of both replies.
constexpr std::size_t kItemsChanged = 1;
constexpr std::size_t kWeaponsChanged = 2;

// An empty list sends no field.
std::string listField(const std::string& name, const std::set<unsigned>& ids)
{
    return ids.empty() ? "" : "&" + name + "=" + CPPMyStd::join(ids);
}

}  // namespace

void MakeUtil::materialConsume(unsigned blendId, const std::set<unsigned>& weaponIds)
{
    _consume.ask("&blend_id=" + std::to_string(blendId) + listField("del_weapon_id", weaponIds));
}

void MakeUtil::sellItemDelete(unsigned itemId, int count)
{
    _sale.ask("&type=" + std::to_string(define("USER_MAIL_DISTRIBUTION_TYPE_ITEM")) +
              "&target_id=" + std::to_string(itemId) + "&num=" + std::to_string(count));
}

void MakeUtil::sellItemDelete(const std::set<unsigned>& weaponIds)
{
    _sale.ask("&type=" + std::to_string(define("USER_MAIL_DISTRIBUTION_TYPE_WEAPON")) +
              listField("target_id", weaponIds));
}

bool MakeUtil::check(Exchange& exchange)
{
    const bool hasReplied = exchange.check([this](const Reply& reply) {
        _reloadsItems = reply.flag(kItemsChanged) || !reply.isWhole();
        _reloadsWeapons = reply.flag(kWeaponsChanged) || !reply.isWhole();
        if (_reloadsItems) _user.items.select();
        if (_reloadsWeapons) _user.weapons.select();
    });
    return hasReplied && checkUpdateOther();
}

bool MakeUtil::checkUpdateOther()
{
    return (!_reloadsItems || _user.items.checkSelect()) &&
           (!_reloadsWeapons || _user.weapons.checkSelect());
}
