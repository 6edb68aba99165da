#pragma once

#include <cstddef>
#include <ctime>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Core/Reply.h"
#include "GameLibs/UserData/GuestUserData.h"

class UserWeapon;

// Another player, as all lists of players tell it: who it is, and from that piece on whom it leads
// into battle and what that monster carries.
_GuestUserData readPlayer(const Row& record, std::size_t leader);

// Gives the player the weapon and the guard among records of the weapon table.
void readLeaderEquipment(_GuestUserData& player, const std::vector<Row>& records,
                         const UserWeapon& weapons);

// The fields that ask the server for strangers of about this level.
std::string levelSpanFields(int level);

// So many of them by chance, or all if there are no more. With the time only those who can help
// again, which may leave fewer.
std::vector<_GuestUserData> getRandGuestData(std::vector<_GuestUserData> players, std::size_t most,
                                             std::optional<std::time_t> now = {});
