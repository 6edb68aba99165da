#include "Classes/MyRoom/NewNotices.h"

#include <algorithm>
#include <cstdint>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"

namespace {

struct News
{
    std::int32_t count = 0;
    std::int32_t newest = 0;  // the time at which the latest was published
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
    return CPPMyStd::readRecord(savedFile::kNewestNotice, newest) && newest >= news.newest;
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
    CPPMyStd::writeRecord(savedFile::kNewestNotice, news.newest);
    if (!isInfoMarked()) CPPMyStd::writeRecord(savedFile::kNoticeMark, news.count);
    return news.count;
}

bool isInfoMarked()
{
    return CPPMyStd::getFileSize(savedFile::kNoticeMark) > 0;
}

void removeInfoMark()
{
    CPPMyStd::deleteFile(savedFile::kNoticeMark);
}
