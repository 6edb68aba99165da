#pragma once

#include <ctime>
#include <string>
#include <vector>

#include "GameLibs/UserData/GuestUserData.h"

class MasterData;
class Reply;
class UserData;
struct _AreaData;

// Which other players lend their leader for a run.

using Guests = std::vector<_GuestUserData>;

// Up to 15 allies whose leaders have rested, then strangers: at most 30 that the area admits.
Guests drawGuests(const UserData& user, const _AreaData& area, std::time_t now);
// The candidates that the area admits, each with the skill that its leader has as a guest.
Guests checkGuestRestrict(Guests candidates, const _AreaData& area, const MasterData& master);

// The search for players of about this level whom an area admits, and up to 30 of its reply.
std::string guestSearchFields(int level, unsigned areaId);
Guests readGuestSearch(const Reply& reply);

// The castle's steward, who comes along when nobody else does. The own id is 0.
_GuestUserData createGuestDummy(const UserData& user);

// "05分前", for a log-in so many seconds ago.
std::string lastLoginText(std::time_t seconds);
