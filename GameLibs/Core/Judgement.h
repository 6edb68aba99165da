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
    ConnectError  // with the code; kNoAnswer when nothing came at all
};
inline constexpr int kNoAnswer = 998;

// What the server link has to know of the running game to judge a reply.
struct Situation
{
    int scene = 0;  // 0 until the first screen of the game
    int subScreen = 0;
    bool loading = false;         // the start-up load runs
    bool otherDevice = false;     // it is known that the account is in use elsewhere
    bool mayExtendUnion = false;  // the player's union has room left to buy
    bool popupOpen = false;
    bool errorShown = false;  // by that popup
    bool versionUpShown = false;
    // Maintenance or LockOut: that scene has taken the game's place already.
    Notice ending = Notice::None;

    bool isBattle() const { return scene == 1 && subScreen == 8; }
};

// How the reply to a request arrived.
struct Arrival
{
    int status = 200;         // of the transport; negative when no complete reply came
    std::string_view result;  // the define name of its result code; "" when it has none
};

// The decision on how a reply is handled.
struct Judgement
{
    enum class Fate {
        Filed,     // for its caller
        Failed,    // waits for the player to press Retry
        Repeated,  // goes out again by itself
        Refused,   // the exchange is over, without a reply
        Kept       // its caller goes on waiting: the screen is about to go
    };

    Fate fate = Fate::Filed;
    bool reported = false;  // to the developers
    Notice notice = Notice::None;

    bool operator==(const Judgement&) const = default;
};

Judgement judge(const Request& request, const Arrival& arrival, const Situation& situation);

// The define name behind a result code, for codes that are treated in a way of their own.
std::string_view resultName(int code);

// --- Provided by the game above the link

Situation situation();
// `text` is the maintenance message, or what a connection error says beside its code.
void give(Notice notice, int code, const std::string& text);
// The player has pressed Retry: the error is over. `reopensConnecting`: somebody still waits behind
// the popup that it had replaced.
void retried(bool reopensConnecting);
