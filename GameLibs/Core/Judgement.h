#pragma once

#include <string>
#include <string_view>

#include "GameLibs/Core/Request.h"

// What the player is shown because of a reply.
enum class Notice {
    None,
    VersionUp,
    Maintenance,
    LockOut,      // the account is in use on another device, and no game screen runs
    BackToTitle,  // the same in the running game
    UnionFull,
    UnionFullMayExtend,  // the same with a button that leads to the extension
    FriendUnionFull,
    UnionApplyCancel,
    UnionAlready,
    UnionApplyAlready,
    PlayerGone,
    ConnectError  // shows the result code or the HTTP status
};
// The code of a ConnectError when no complete reply has arrived.
inline constexpr int kNoReply = 998;

// What the server link has to know of the running game to judge a reply.
struct Situation
{
    enum Phase {
        Startup,  // before the first screen of the game
        Playing,
        Battle,
        Outside  // on the way to the title, or in the opening
    };

    Phase phase = Startup;
    bool loading = false;         // the start-up load runs
    bool otherDevice = false;     // the account is known to be in use on another device
    bool mayExtendUnion = false;  // the status area is shown, and the union can be extended
    bool errorShown = false;      // the shared popup shows a ConnectError
    bool versionUpShown = false;
    // Maintenance or LockOut once the scene of that notice has replaced the game.
    Notice ending = Notice::None;
};

// How the reply to a request arrived.
struct Arrival
{
    int status = 200;         // the HTTP status; negative when no complete reply came
    std::string_view result;  // the define name of its result code; "" when it has none
    bool isRepeated = false;  // the request had been sent before
    int earlierLosses = 0;    // earlier tries that the server may have carried out
};

// The decision on how a reply is handled.
struct Judgement
{
    enum class Fate {
        Filed,      // the reply is stored for the caller
        Failed,     // the request waits for Retry
        Repeated,   // the request is sent again after a pause
        Postponed,  // the request is sent again once the server has replied to another
        Refused,    // the exchange is over, without a reply
        Kept        // the caller keeps waiting, since its screen is about to be replaced
    };

    Fate fate = Fate::Filed;
    bool reported = false;  // an error report goes to the server
    Notice notice = Notice::None;

    bool operator==(const Judgement&) const = default;
};

Judgement judge(const Request& request, const Arrival& arrival, const Situation& situation);
// Returns true when the caller handles a result code itself, which goes by its define name.
bool isHandled(const Request& request, std::string_view result);

// The define name behind a result code, for codes that are treated in a way of their own.
std::string_view resultName(int code);

// --- Defined in PopUps/ServerNotices.cpp, which knows the popup and the scenes

Situation situation();
// `text` is the maintenance message, or what a connection error says beside its code.
void showServerNotice(Notice notice, int code, const std::string& text);
// Called when the player has pressed Retry. With `reopensConnecting`, the connecting popup that the
// error had replaced comes back.
void endConnectError(bool reopensConnecting);
