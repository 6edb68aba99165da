#pragma once

#include <string>

// The player's settings, which the server keeps. Switches are 0 or 1.
struct _UserSetting
{
    std::string password;
    int reviewed = 0;        // the game, in its store
    int transferLocked = 0;  // the title's menu doesn't offer to move the account
    int music = 0;
    int effects = 0;
    int makeNotices = 0;    // when the workshop is ready
    int actionNotices = 0;  // when the action points are full
    int eventNotices = 0;
    std::string clientText;
    std::string reviewedVersion;
    int repeatDialogues = 0;  // also those that have been read
};
