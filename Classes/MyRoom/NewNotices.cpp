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

// A notice from the future is news on its day. If it were announced before, it would hide all
// others until then.
News newsOf(const GameData& game)
{
    News news;
    for (const Infomation::InfoData& notice : game.notices.infoList()) {
        const std::time_t published = notice.published();
        const bool isDue = published <= game.getSystemTime();
        if (notice.wasOpened() || published <= game.settings.infoNoticeTime || !isDue) continue;
        ++news.count;
        news.newest = std::max(news.newest, static_cast<std::int32_t>(published));
    }
    return news;
}

bool isAnnounced(const GameData& game, const News& news)
{
    std::int32_t newest = 0;
    return CPPMyStd::readRecord(savedFile::kNewestNotice, newest) && newest >= news.newest &&
           newest <= game.getSystemTime();
}

}  // namespace

bool infoNoticeReservation(const GameData& game)
{
    const News news = newsOf(game);
    return news.count > 0 && !isAnnounced(game, news);
}

int infoNoticeCheck(const GameData& game)
{
    const News news = newsOf(game);
    if (isAnnounced(game, news)) return 0;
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
