#include "Classes/Adventure/Departure/GuestRules.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/OtherPlayers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

constexpr std::size_t kMostAllies = 15;
constexpr std::size_t kMostGuests = 30;

// Fields of a search's record.
constexpr std::size_t kLeaderUniqueIdField = 2;
constexpr std::size_t kLeaderField = 5;

constexpr unsigned kStewardSkill = 1;

constexpr std::time_t kMostDays = 3;  // an older log-in shows no hours

}  // namespace

Guests drawGuests(const UserData& user, const _AreaData& area, std::time_t now)
{
    Guests guests = checkGuestRestrict(
        getRandGuestData(user.unions.getGetFriendDataLoginLimit(), kMostAllies, now), area,
        user.master);
    const Guests strangers = checkGuestRestrict(
        getRandGuestData(user.unions.others(), kMostGuests - guests.size()), area, user.master);
    guests.insert(guests.end(), strangers.begin(), strangers.end());
    return guests;
}

Guests checkGuestRestrict(Guests candidates, const _AreaData& area, const MasterData& master)
{
    if (area.restrictionKind == define("MEMBER_RESTRICT_TYPE_CHARA_TYPE")) engine::log("種族制限");
    std::erase_if(candidates, [&](const _GuestUserData& guest) {
        return breaksMemberRestrict(area, master.monsters.find(guest.leader.monsterId),
                                    guest.leader.level);
    });
    for (_GuestUserData& guest : candidates) {
        guest.leader.skillId =
            static_cast<unsigned>(master.skills.find(guest.leader.skillId).guestSkillId);
    }
    return candidates;
}

std::string guestSearchFields(int level, unsigned areaId)
{
    return levelSpanFields(level) + "&area_id=" + std::to_string(areaId);
}

Guests readGuestSearch(const Reply& reply)
{
    Guests found;
    for (const Row& listed : reply.listed()) {
        const PlayerRow record(listed);
        if (record.id(0) == 0) continue;
        found.push_back(readPlayer(record, kLeaderField));
        found.back().leaderUniqueId = record.id(kLeaderUniqueIdField);
    }
    return getRandGuestData(std::move(found), kMostGuests);
}

_GuestUserData createGuestDummy(const UserData& user)
{
    const _CharacterData& steward = user.master.monsters.find(attendant::kSteward);
    const int level = std::min(user.me.level, steward.maxLevel);
    _GuestUserData guest;
    guest.name = steward.name;
    guest.level = level;
    guest.leader = {.monsterId = attendant::kSteward,
                    .level = level,
                    .skillId = kStewardSkill,
                    .weaponId = attendant::kStewardWeapon};
    guest.atkWeapon.itemId = attendant::kStewardWeapon;
    return guest;
}

std::string lastLoginText(std::time_t seconds)
{
    using CPPMyStd::createTimeString;
    seconds = std::max<std::time_t>(seconds, 0);
    if (seconds < kSecondsPerHour)
        return createTimeString(seconds, CPPMyStd::kMinutes) + generalText("MinutesAgo");
    if (seconds < kMostDays * kSecondsPerDay)
        return createTimeString(seconds, CPPMyStd::kAllHours) + generalText("HoursAgo");
    return std::to_string(kMostDays) + generalText("Day") + generalText("Ormore");
}
