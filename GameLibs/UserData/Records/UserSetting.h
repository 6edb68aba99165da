#pragma once

#include <string>

// The player's settings, which the server keeps. Switches are 0 or 1.
struct _UserSetting
{
    std::string password;
    int reviewed = 0;        // the player has reviewed the game in its store
    int transferLocked = 0;  // the title's menu doesn't offer to move the account
    int music = 0;
    int effects = 0;        // sound effects
    int makeNotices = 0;    // notify when the workshop has finished
    int actionNotices = 0;  // notify when the action points are full
    int eventNotices = 0;
    std::string clientText;  // a copy of savedFile::kClientText
    std::string reviewedVersion;
    int repeatDialogues = 0;  // show talks again that the player has read
};
