#pragma once

#include <map>
#include <string>

#include "standin/server/Call.h"

// The server's scripts by path. Each subject has a list in a file of its own, and a new script is a
// line there. A new list is named here and in Scripts.cpp, in the order of the alphabet.
namespace standin {

using Scripts = std::map<std::string, Script>;

// The player's progress in areas, events and the monsters' quests.
Scripts adventureScripts();

// The enemies of a run, and its rewards.
Scripts dungeonScripts();

// Adventures for a limited time.
Scripts eventScripts();

// Mails, presents, titles.
Scripts giftScripts();

// Monsters, weapons, parties.
Scripts monsterScripts();

// Defines, settings, notices, campaigns, prices, master tables.
Scripts newsScripts();

// Other players: allies and strangers, cheers, invitations and reviews.
Scripts othersScripts();

// The player's own record, and the daily log-in.
Scripts playerScripts();

// The two slots, and serial codes.
Scripts prizeScripts();

// The market's shops.
Scripts shopScripts();

// Summons.
Scripts summonScripts();

// The tutorial, the panel missions and the beginner's flags.
Scripts tutorialScripts();

// Items, and making and refining them.
Scripts workshopScripts();

// The scripts of all lists.
const Scripts& scripts();

}  // namespace standin
