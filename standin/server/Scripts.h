#pragma once

#include <map>
#include <string>

#include "standin/server/Call.h"

// Which script answers how. Each area of the game has its own list, so that a new script is a line
// in one of them.
namespace standin {

using Scripts = std::map<std::string, Script>;

Scripts newsScripts();       // defines, settings, notices, campaigns, prices, master tables
Scripts eventScripts();      // adventures for a limited time
Scripts playerScripts();     // the player's own record, and what the day brings
Scripts monsterScripts();    // monsters, weapons, parties
Scripts workshopScripts();   // items and what is made of them
Scripts adventureScripts();  // how far the player has come
Scripts dungeonScripts();    // what a run meets and brings home
Scripts othersScripts();     // allies and strangers
Scripts giftScripts();       // mails, presents, titles
Scripts shopScripts();
Scripts summonScripts();
Scripts laterScripts();  // not built yet: they answer success, until one of the others has them

// All of them.
const Scripts& scripts();

}  // namespace standin
