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

// Returns the unopened notices; none if all of them have been announced. A notice from the future
// is news on its day. If it were announced before, it would hide all others until then.
News newsOf(const GameData& game)
{
    const std::time_t now = game.getSystemTime();
    News news;
    for (const Infomation::InfoData& notice : game.notices.infoList()) {
        const std::time_t published = notice.published();
        if (notice.wasOpened() || published <= game.settings.infoNoticeTime || published > now)
            continue;
        ++news.count;
        news.newest = std::max(news.newest, static_cast<std::int32_t>(published));
    }
    std::int32_t announced = 0;
    CPPMyStd::readRecord(savedFile::kNewestNotice, announced);
    return announced >= news.newest && announced <= now ? News{} : news;
}

}  // namespace

bool infoNoticeReservation(const GameData& game)
{
    return newsOf(game).count > 0;
}

int infoNoticeCheck(const GameData& game)
{
    const News news = newsOf(game);
    if (news.count == 0) return 0;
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
