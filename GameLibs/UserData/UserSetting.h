#pragma once

#include <string>

// The player's settings, as the server keeps them.
struct _UserSetting
{
    std::string password;  // for taking the account to another device
    bool reviewed = false;
    std::string reviewedVersion;
    bool transferBlocked = false;

    bool music = false;
    bool effects = false;

    // Notifications of the phone
    bool makeNotice = false;
    bool actionPointNotice = false;
    bool eventNotice = false;

    bool readDialogue = false;  // shows dialogue again that was read before

    std::string clientText;  // what the phone keeps in "1.dat"
};
