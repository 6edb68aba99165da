#pragma once

#include <ctime>
#include <string>
#include <vector>

#include "GameLibs/Core/DatFileUtil.h"

class UserData;
struct _MakeSlotData;
struct _UserBaseData;
struct _UserSetting;

// The phone's local notifications: "the workshop has finished" and "the action points are full".

struct Notification
{
    int delay = 0;  // seconds from now
    std::string message;
    std::string key;
    bool operator==(const Notification&) const = default;
};

// Names one of the workshop's slots, counted from 0, in the phone's notifications.
std::string makingKey(std::size_t slot);

// When the workshop's slots will be finished, as they are saved for their notifications.
std::vector<DatFileUtil::MakeNotifyData> makingsUnderWay(const std::vector<_MakeSlotData>& slots,
                                                         std::time_t now);

// The notifications that the settings allow and that aren't due yet. `now` is the server's time.
std::vector<Notification> pendingNotifications(
    const _UserBaseData& me, const _UserSetting& settings,
    const std::vector<DatFileUtil::MakeNotifyData>& makings, std::time_t now);

// The phone can only cancel all notifications at once, so this cancels all and arms the pending
// ones again. Call it after a change to the action points, the saved makings or the two settings.
void rearmNotifications(const UserData& user);
