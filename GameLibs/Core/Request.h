#pragma once

#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "GameLibs/Core/Content.h"

// In Request::handles: the caller handles every refusal itself.
inline constexpr std::string_view kAnyRefusal = "*";

// One request to a script of the game server.
struct Request
{
    std::string path;  // "/user_data/select.php"
    std::string tag;   // a later request under the same tag replaces this one
    // A success that holds less is a failed request, and offered for Retry; see also `pays`.
    Content reply;
    std::string fields = {};  // each "&name=value"; free text through CPPMyStd::urlEncode

    // Result codes that the caller handles itself, by define name: only those that Judgement.cpp
    // lists as refusals, so a new one needs a row there. Success always reaches the caller; any
    // other code opens the error popup with Retry.
    std::vector<std::string_view> handles = {};
    // False: no screen waits for the reply, so a refusal is only logged.
    bool awaited = true;
    // The player can do without this request, or the game sends it again at a later visit or
    // launch. If the server fails, it is repeated once at most; then he plays on and isn't told.
    bool dispensable = false;
    // The server skips its side work for this request, such as the log-in stamp. Always so during a
    // run through a dungeon.
    bool ignoresCommonProcessing = false;
    bool asNobody = false;  // sent without the player's id and user agent
    bool isImage = false;   // a GET of a file instead of a POST to a script
    // The server has acted once it replies with a success, so the request must not be repeated. The
    // caller gets even a success that holds too little, and then, by Reply::isBookable(), reloads
    // what the request changes instead of booking it.
    bool pays = false;
    // The server changes something each time that it gets this request, which a battle therefore
    // repeats only once without asking the player. Without `acts`, `pays` or Content::none(), a
    // request that gets lost is sent a second time in silence.
    bool acts = false;

    std::source_location caller = std::source_location::current();  // for log and error report
};
