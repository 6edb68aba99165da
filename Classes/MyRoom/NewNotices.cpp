#include "Classes/MyRoom/NewNotices.h"

#include <algorithm>
#include <cstdint>

#include "GameLibs/Core/CPPMyStd.h"

namespace {

constexpr char kNewestFile[] = "34.dat";  // when the newest one announced was published
constexpr char kMarkFile[] = "35.dat";    // how many there were at the first announcement

struct News
{
    std::int32_t count = 0;
    std::int32_t newest = 0;
};

News newsOf(const GameData& game)
{
    News news;
    for (const Infomation::InfoData& notice : game.notices.infoList()) {
        if (notice.wasOpened() || notice.published() <= game.settings.infoNoticeTime) continue;
        ++news.count;
        news.newest = std::max(news.newest, static_cast<std::int32_t>(notice.published()));
    }
    return news;
}

bool isAnnounced(const News& news)
{
    std::int32_t newest = 0;
    return CPPMyStd::readRecord(kNewestFile, newest) && newest >= news.newest;
}

}  // namespace

bool infoNoticeReservation(const GameData& game)
{
    const News news = newsOf(game);
    return news.count > 0 && !isAnnounced(news);
}

int infoNoticeCheck(const GameData& game)
{
    const News news = newsOf(game);
    if (isAnnounced(news)) return 0;
    CPPMyStd::writeRecord(kNewestFile, news.newest);
    if (!isInfoMarked()) CPPMyStd::writeRecord(kMarkFile, news.count);
    return news.count;
}

bool isInfoMarked()
{
    return CPPMyStd::getFileSize(kMarkFile) > 0;
}

void removeInfoMark()
{
    CPPMyStd::deleteFile(kMarkFile);
}
