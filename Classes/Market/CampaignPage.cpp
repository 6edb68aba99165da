#include "Classes/Market/CampaignPage.h"

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"

std::string campaignPageAddress(int id, const std::string& extraFields)
{
    const _UserBaseData& me = UserData::getInstance().me;
    const bool isBeginner =
        GameData::getInstance().getSystemTime() <= me.registeredAt + define("BIGINNER_TIME");
    return HttpConnection::createURL("/campaign/detail.php") + "?id=" + std::to_string(id) +
           extraFields + "&own_id=" + std::to_string(me.ownId) +
           "&beginner_flg=" + (isBeginner ? "1" : "0");
}
