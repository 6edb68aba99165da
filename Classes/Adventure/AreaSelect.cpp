#include "Classes/Adventure/AreaSelect.h"

#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Rules/AdventureRules.h"
#include "engine/Log.h"

using namespace engine;
using namespace DatFileUtil;

namespace {

constexpr std::uint32_t kSeen = 1;

constexpr struct
{
    unsigned areaId;
    Place story;
    std::uint32_t (*read)();
    bool (*write)(std::uint32_t);
} kChapterOpenings[] = {
    {26, place::kOpening2, readEpisode2StartupData, writeEpisode2StartupData},
    {41, place::kOpening3, readEpisode3StartupData, writeEpisode3StartupData},
    {67, place::kOpening4, readEpisode4StartupData, writeEpisode4StartupData},
};

// Returns the area's first screen. A chapter's opening is marked as seen before it plays.
Place enterArea(unsigned areaId)
{
    for (const auto& opening : kChapterOpenings) {
        if (opening.areaId != areaId || opening.read() == kSeen) continue;
        opening.write(kSeen);
        return opening.story;
    }
    return place::kDungeonSelect;
}

}  // namespace

void AreaSelect::init()
{
    _record.eventDungeonFlag = false;
    _record.partyChange = false;
    const unsigned continentId = _record.selectContinentId;
    _areas = openAreas(_record, _master, continentId);
    for (const unsigned id : _areas) {
        log("エリア:%d", static_cast<int>(id));
    }

    if (continentId != 0) _stage->resetBg({continentId});
    _stage->removeCharacter(kEverybody);
    _stage->addHeadline(generalText("AreaSelect"));
    showList({.count = [this] { return _areas.size(); },
              .create = [this](std::size_t index) { return createRow(_areas[index]); },
              .chosen = [this](std::size_t index) { choose(_areas[index]); }});
    scrollTakeOver(_list, _record.areaListDepths[continentId]);
    addReturnButton(place::kContinentSelect);

    AdventureUtility::viewEntryPopups(*this, AdventureUtility::EntryPopup::AreaRelease);
}

Ref<Node> AreaSelect::createRow(unsigned areaId) const
{
    const auto row = listRow::create(picture::kRow, _master.areas.find(areaId).name);
    const float left = _record.clearAreaIds.contains(areaId) ? listRow::addClearMark(*row) : 0;
    listRow::addAreaBoost(*row, BoostIcon::Area, areaId, left);
    return row;
}

void AreaSelect::choose(unsigned areaId)
{
    playSound(sound::kPress);
    _record.selectAreaId = areaId;
    openScreen(enterArea(areaId));
}
