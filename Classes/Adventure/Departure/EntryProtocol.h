#pragma once

#include <array>
#include <string>

class PartySkills;
class Reply;
class UserData;
struct UserAdventureData;

// The request with which the server fixes a whole run in advance, and its reply.

// The skills of party and guest that the server takes into account.
struct EntrySkills
{
    // The skills' additions to the chance of a stage bonus, in thousandths, and to each of its six
    // kinds.
    std::array<float, 7> stageBonus{};
    std::array<float, 3> factors{1, 1, 1};  // experience, drops, gold
};
EntrySkills findEntrySkills(const PartySkills& skills);

// The request's fields for the chosen dungeon and guest.
std::string entryFields(const UserAdventureData& run, const EntrySkills& skills);

// False for a success that breaks off between two stages: a run without its boss can't be cleared.
bool isWholeEntry(const Reply& reply);
// Stores a successful reply: the run, its stage bonus, and the area's or the quest's entry count.
void readEntry(const Reply& reply, UserData& user);
