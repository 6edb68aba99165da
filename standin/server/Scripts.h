#pragma once

#include <map>
#include <string>

#include "standin/server/Call.h"

// Which script answers how. Each area of the game has its own list, so that a new script is a line
// in one of them.
namespace standin {

using Scripts = std::map<std::string, Script>;

Scripts newsScripts();    // defines, settings, notices, campaigns, prices, master tables
Scripts eventScripts();   // adventures for a limited time
Scripts playerScripts();  // the player's own record

// All of them.
const Scripts& scripts();

}  // namespace standin
