#pragma once

#include <cstddef>
#include <ctime>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Core/Reply.h"
#include "GameLibs/UserData/GuestUserData.h"

class UserWeapon;

// Reads another player from a record of any player list. The leading monster and its equipment
// begin at the piece `leader`.
_GuestUserData readPlayer(const Row& record, std::size_t leader);

// Gives the player the weapon and the guard among records of the weapon table.
void readLeaderEquipment(_GuestUserData& player, const std::vector<Row>& records,
                         const UserWeapon& weapons);

// The fields that ask the server for strangers of about this level.
std::string levelSpanFields(int level);

// Draws `most` players at random, or all if there are no more. Given a time, it keeps only those
// who can be a guest again, which may leave fewer.
std::vector<_GuestUserData> getRandGuestData(std::vector<_GuestUserData> players, std::size_t most,
                                             std::optional<std::time_t> now = {});
