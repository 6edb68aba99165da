#pragma once

#include <source_location>
#include <string>
#include <string_view>
#include <vector>

// A caller that acts on every refusal itself names this one code.
inline constexpr std::string_view kAnyRefusal = "*";

// One question to a script of the game server.
struct Request
{
    std::string path;         // "/user_data/select.php"
    std::string tag;          // a later request under the same tag replaces this one
    std::string fields = {};  // each "&name=value"; free text through CPPMyStd::urlEncode

    // Result codes that the caller acts on itself, by define name. Success always reaches it; any
    // other code ends in the popup that offers a retry.
    std::vector<std::string_view> handles = {};
    // A refusal of something that nobody waits for is logged and forgotten.
    bool awaited = true;
    // The server leaves out what it does beside other requests. Always so in a battle.
    bool ignoresCommonProcessing = false;
    bool asNobody = false;   // without the player's id and user agent
    bool isPicture = false;  // a file, not a script

    std::source_location caller = std::source_location::current();
};
