#pragma once

// The columns of the player's own record that the game changes, by their numbers in the server's
// three tables (see UserColumns.h and ColumnUpdate.h).

namespace DataColumn {
enum { Gold = 3, GuestReward, Tutorial, UserAgent = 14, LoginStamp = 21 };
}
namespace CharaColumn {
enum { Name = 2, Leader, FirstExtension = 7, SellCount = 15, Title, Avatar, Party };
}
namespace SettingColumn {
enum {
    Password = 2,
    Music = 5,
    Effects,
    MakeNotices,
    ActionNotices,
    EventNotices,
    ClientText,
    RepeatDialogues = 12
};
}
