#pragma once

#include <cstddef>
#include <ctime>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Core/Reply.h"
#include "GameLibs/UserData/Records/GuestUserData.h"

class UserWeapon;

// A record of another player: own id, name, then a number. The server sends names unescaped, so an
// "@" splits a name into several pieces; this row has them as one piece again.
class PlayerRow : public Row
{
public:
    explicit PlayerRow(const Row& record);
};

// Reads another player from a record of any player list. The leading monster and its equipment
// begin at the piece `leader`.
_GuestUserData readPlayer(const Row& record, std::size_t leader);

// Sets the other player's atkWeapon and defWeapon from records of the weapon table.
void readLeaderEquipment(_GuestUserData& player, const std::vector<Row>& records,
                         const UserWeapon& weapons);

// The fields that ask the server for strangers of about this level.
std::string levelSpanFields(int level);

// Draws `most` players at random, or all if there are no more. With `now`, drops the drawn players
// who can't be a guest again yet, and draws no others for them: intended.
std::vector<_GuestUserData> getRandGuestData(std::vector<_GuestUserData> players, std::size_t most,
                                             std::optional<std::time_t> now = {});
