#pragma once

#include <string>

// What the server link has to know of the running game to judge a reply.
struct Situation
{
    int scene = 0;  // 0 until the first screen of the game
    int subScreen = 0;
    bool loading = false;      // the start-up load runs
    bool otherDevice = false;  // it is known that the account is in use elsewhere
    bool mayExtendUnion = false;
};

// What the player is shown because of a reply.
enum class Notice {
    None,
    VersionUp,
    Maintenance,
    LockOut,      // the account is in use on another device, and no game screen runs
    BackToTitle,  // the same in the running game
    UnionFull,
    FriendUnionFull,
    UnionApplyCancel,
    UnionAlready,
    UnionApplyAlready,
    ConnectError
};

// Provided by the game above the link.
Situation situation();
void give(Notice notice, int code, const std::string& message);
