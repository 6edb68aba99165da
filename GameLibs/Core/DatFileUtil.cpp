#include "GameLibs/Core/DatFileUtil.h"

#include <cstdlib>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/SavedFiles.h"
#include "engine/Files.h"

namespace {

template <class Record>
Record read(const std::string& name)
{
    Record record{};
    CPPMyStd::readRecord(name, record);
    return record;
}

}  // namespace

namespace DatFileUtil {

StartupData readStartupData()
{
    StartupData data;
    if (CPPMyStd::readRecord(savedFile::kStartup, data)) return data;
    // An earlier launch has written a file that can't be read now: opening and naming mustn't begin
    // again.
    const bool isThere =
        CPPMyStd::getFileSize(savedFile::kStartup) >= static_cast<int>(sizeof data);
    return isThere ? StartupData{.firstLaunch = 0, .opening = 0} : data;
}

bool writeStartupData(const StartupData& data)
{
    return CPPMyStd::writeRecord(savedFile::kStartup, data);
}

bool isAdventureRunning()
{
    return engine::files::size(engine::files::writableFolder() + savedFile::kRunDungeon)
               .value_or(0) > 0;
}

std::uint32_t readEpisode2StartupData()
{
    return read<std::uint32_t>(savedFile::kChapter2Opened);
}

std::uint32_t readEpisode3StartupData()
{
    return read<std::uint32_t>(savedFile::kChapter3Opened);
}

std::uint32_t readEpisode4StartupData()
{
    return read<std::uint32_t>(savedFile::kChapter4Opened);
}

bool writeEpisode2StartupData(std::uint32_t reached)
{
    return CPPMyStd::writeRecord(savedFile::kChapter2Opened, reached);
}

bool writeEpisode3StartupData(std::uint32_t reached)
{
    return CPPMyStd::writeRecord(savedFile::kChapter3Opened, reached);
}

bool writeEpisode4StartupData(std::uint32_t reached)
{
    return CPPMyStd::writeRecord(savedFile::kChapter4Opened, reached);
}

LastRegistData readLastRegist()
{
    return read<LastRegistData>(savedFile::kNewestMail);
}

bool writeLastRegist(const LastRegistData& data)
{
    return CPPMyStd::writeRecord(savedFile::kNewestMail, data);
}

int readAppliedList()
{
    return read<int>(savedFile::kUnionApplicants);
}

bool writeAppliedList(int count)
{
    return CPPMyStd::writeRecord(savedFile::kUnionApplicants, count);
}

bool isPanelBoardKnown()
{
    return read<int>(savedFile::kPanelBoardSeen) != 0;
}

bool writePanelBoardKnown()
{
    return CPPMyStd::writeRecord(savedFile::kPanelBoardSeen, 1);
}

std::vector<MakeNotifyData> readMakeNotify(std::time_t now)
{
    std::vector<MakeNotifyData> list;
    const std::string text = CPPMyStd::readFile(savedFile::kWorkshopNotices).value_or("");
    for (const std::string_view entry : CPPMyStd::split(text, "#n")) {
        const auto parts = CPPMyStd::split(entry, "#t");
        if (parts.size() < 2) continue;
        const std::time_t time = std::atol(std::string(parts[1]).c_str());
        if (time > now) list.push_back({std::string(parts[0]), time});
    }
    return list;
}

bool writeMakeNotify(const std::vector<MakeNotifyData>& list)
{
    std::string text;
    for (const MakeNotifyData& entry : list) {
        text += entry.key + "#t" + std::to_string(entry.time) + "#n";
    }
    return CPPMyStd::writeFile(savedFile::kWorkshopNotices, text);
}

}  // namespace DatFileUtil
