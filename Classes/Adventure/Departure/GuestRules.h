#pragma once

#include <ctime>
#include <string>
#include <vector>

#include "GameLibs/UserData/Records/GuestUserData.h"

class MasterData;
class Reply;
class UserData;
struct _AreaData;

// The rules that choose the other players whose leader can be a run's guest.

using Guests = std::vector<_GuestUserData>;

// Up to 15 allies whose leaders have rested, then strangers: at most 30 that the area admits.
Guests drawGuests(const UserData& user, const _AreaData& area, std::time_t now);
// The candidates that the area admits, each with the skill that its leader has as a guest.
Guests checkGuestRestrict(Guests candidates, const _AreaData& area, const MasterData& master);

// The fields of the search for players of about this level whom the area admits.
std::string guestSearchFields(int level, unsigned areaId);
// Up to 30 players of the search's reply, drawn at random.
Guests readGuestSearch(const Reply& reply);

// The castle's steward as a guest, for a list without players. His own id is 0.
_GuestUserData createGuestDummy(const UserData& user);

// "05分前", for a log-in so many seconds ago.
std::string lastLoginText(std::time_t seconds);
