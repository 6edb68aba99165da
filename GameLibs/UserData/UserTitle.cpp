#include "GameLibs/UserData/UserTitle.h"

#include <string>

void UserTitle::read(const Reply& reply)
{
    _titles.clear();
    for (const Row& record : reply.listed()) {
        _titles.insert(record.id(1));
    }
}

void UserTitle::addTitleData(unsigned titleId, bool tellServer)
{
    if (!_titles.insert(titleId).second || !tellServer) return;
    const std::string id = std::to_string(titleId);
    HttpConnection::getInstance().connect({.path = "/user_title/insert.php",
                                           .tag = "userTitleInsert" + id,
                                           .fields = "&param=" + id,
                                           .awaited = false,
                                           .ignoresCommonProcessing = true});
}

void UserTitle::addReached(std::span<const TitleThreshold> thresholds, int number)
{
    for (const TitleThreshold& threshold : thresholds) {
        if (number >= threshold.least) addTitleData(threshold.titleId);
    }
}
