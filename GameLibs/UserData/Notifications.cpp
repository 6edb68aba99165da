#include "GameLibs/UserData/Notifications.h"

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr const char* kMadeMessage = "アイテムの作成が完了しました";
constexpr const char* kRecoveredMessage = "行動値が全回復しました";
constexpr const char* kRecoveredKey = "act";
constexpr const char* kLaunchCaption = "起動";

}  // namespace

std::string makingKey(std::size_t slot)
{
    return "make" + std::to_string(slot);
}

std::vector<DatFileUtil::MakeNotifyData> makingsUnderWay(const std::vector<_MakeSlotData>& slots,
                                                         std::time_t now)
{
    std::vector<DatFileUtil::MakeNotifyData> makings;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (slots[i].recipeId > 0 && slots[i].finish > now)
            makings.push_back({makingKey(i), slots[i].finish});
    }
    return makings;
}

std::vector<Notification> pendingNotifications(
    const _UserBaseData& me, const _UserSetting& settings,
    const std::vector<DatFileUtil::MakeNotifyData>& makings, std::time_t now)
{
    std::vector<Notification> pending;
    const auto add = [&](std::time_t due, const char* message, const std::string& key) {
        if (due > now) pending.push_back({static_cast<int>(due - now), message, key});
    };
    if (settings.makeNotices) {
        for (const DatFileUtil::MakeNotifyData& making : makings) {
            add(making.time, kMadeMessage, making.key);
        }
    }
    const std::time_t missing = me.actionPointMax - me.actionPoints;
    if (settings.actionNotices && missing > 0)
        add(me.recoveredAt + missing * define("ACTPT_REC_TIME"), kRecoveredMessage, kRecoveredKey);
    return pending;
}

void rearmNotifications(const UserData& user)
{
    const std::time_t now = GameData::getInstance().getSystemTime();
    ObjCMyStd::cancelLocalNotification(kRecoveredKey);
    for (const auto& [delay, message, key] :
         pendingNotifications(user.me, user.settings, DatFileUtil::readMakeNotify(now), now)) {
        ObjCMyStd::setLocalNotification(delay, message, kLaunchCaption, key);
    }
}
