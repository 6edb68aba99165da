#include "GameLibs/GameData/Infomation.h"

#include <cstdint>

#include "GameLibs/Core/CPPMyStd.h"

namespace {

// The file that holds the version of the notice that the player has read.
std::string readMarkFile(const Infomation::InfoData& info)
{
    return "info_read_" + std::to_string(info.id) + ".dat";
}

bool isUnread(const Infomation::InfoData& info)
{
    std::int32_t version = 0;
    return !CPPMyStd::readRecord(readMarkFile(info), version) || version < info.version;
}

Infomation::InfoData readNotice(const Row& row)
{
    const Row date = row.list(4, "__");
    Infomation::InfoData info{.id = row.number(0),
                              .version = row.number(1),
                              .displayKind = row.number(2),
                              .date = std::string(date.text(0)),
                              .time = std::string(date.text(1)),
                              .title = std::string(row.text(5)),
                              .body = {}};
    for (std::size_t column = 6; column < row.size(); ++column) {
        info.body.emplace_back(row.text(column));
    }
    return info;
}

}  // namespace

std::time_t Infomation::InfoData::published() const
{
    return CPPMyStd::dateToUnixTime(CPPMyStd::strReplace(date, ":", "-") + " " + time);
}

bool Infomation::InfoData::wasOpened() const
{
    return CPPMyStd::getFileSize(readMarkFile(*this)) > 0;
}

void Infomation::createInfoData()
{
    _exchange.ask();
}

bool Infomation::checkInfoRequestData()
{
    return _exchange.check([this](const Reply& reply) {
        _infoList.clear();
        for (const Row& row : reply.listed(2)) {
            _infoList.push_back(readNotice(row));
        }
    });
}

void Infomation::readInfo(std::size_t index)
{
    if (index >= _infoList.size() || !isUnread(_infoList[index])) return;
    const std::int32_t version = _infoList[index].version;
    CPPMyStd::writeRecord(readMarkFile(_infoList[index]), version);
}
