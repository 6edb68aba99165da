#include "Classes/PictureBook/EventGallery.h"

#include <algorithm>

#include "Classes/MasterData/DialogData.h"
#include "GameLibs/GameData/Records.h"

using std::ranges::any_of;

namespace {

// The states of a dungeon, as the server numbers them.
constexpr int kEntered = 2;
constexpr int kCleared = 3;

constexpr int kScenes[] = {talkScene::kEntry, talkScene::kBoss, talkScene::kClear, talkScene::kHero,
                           talkScene::kRareMonster};

bool isRare(int scene)
{
    return scene >= talkScene::kHero;
}

}  // namespace

// --- The player's progress

unsigned EventGallery::seriesOf(unsigned areaId) const
{
    return static_cast<unsigned>(valueAt(areas, areaId).seriesParent);
}

// A stage may count more steps than it lists dungeons or talks.
std::vector<EventGallery::Step> EventGallery::stepsOf(unsigned seriesId) const
{
    std::vector<Step> steps;
    for (const auto& [number, stage] : valueAt(events, seriesId).seriesStages) {
        const std::size_t count =
            std::min({std::size_t{stage.stageCount}, stage.dungeonIds.size(), stage.talks.size()});
        for (std::size_t i = 0; i < count; ++i) {
            steps.push_back({stage.dungeonIds[i], stage.talks[i]});
        }
    }
    return steps;
}

// The scenes at the boss and after the dungeon need its clear, the others only an entry.
bool EventGallery::hasPassed(unsigned dungeon, int scene) const
{
    const bool needsClear = scene == talkScene::kBoss || scene == talkScene::kClear;
    return valueAt(dungeonStates, dungeon) >= (needsClear ? kCleared : kEntered);
}

// Whether the player has met a rare character who speaks in that scene.
bool EventGallery::hasMet(unsigned talk, int scene) const
{
    return any_of(rareCharacters, [&](const _RareCharaList& rare) {
        return rare.areaId == talk && (rare.rareKind == 0) == (scene == talkScene::kHero) &&
               metCharacters.contains(rare.charaId);
    });
}

// Whether a dungeon of one of the event's areas has led to a scene without rare characters, in the
// event's own talk or in one of the series.
bool EventGallery::hasReached(unsigned eventId, unsigned areaId, unsigned seriesId, int scene) const
{
    const bool inEvent = hasLines(eventId, scene);
    const bool inSeries = any_of(stepsOf(seriesId), [&](const Step& step) {
        return hasLines(step.talk, scene) && hasPassed(step.dungeon, scene);
    });
    return any_of(valueAt(areas, areaId).dungeons, [&](unsigned dungeon) {
        // Meant so: after a dungeon's clear, only the event's own talk counts for later scenes.
        if (scene == talkScene::kEntry) return hasPassed(dungeon, scene) && (inEvent || inSeries);
        return hasPassed(dungeon, scene) ? inEvent : inSeries;
    });
}

bool EventGallery::hasReachedRare(unsigned eventId, int scene) const
{
    const bool hasEntered = any_of(valueAt(areas, eventId).dungeons,
                                   [&](unsigned dungeon) { return hasPassed(dungeon, scene); });
    if (!hasEntered) return false;
    if (hasLines(eventId, scene)) return hasMet(eventId, scene);
    return any_of(stepsOf(seriesOf(eventId)), [&](const Step& step) {
        return hasLines(step.talk, scene) && hasMet(step.talk, scene);
    });
}

// --- The menu's row

bool EventGallery::eventButtonCheck() const
{
    return any_of(kScenes, [this](int scene) {
        const auto hasScene = [&](const auto& event) { return hasLines(event.first, scene); };
        return any_of(events, hasScene) && eventCheck(scene);
    });
}

// Whether the player has reached this scene of any event. For the menu an event belongs to the
// series of its first area; for the list of events, in openCheck(), each area has its own.
bool EventGallery::eventCheck(int scene) const
{
    return any_of(events, [&](const auto& event) {
        const unsigned id = event.first;
        if (isRare(scene)) return hasReachedRare(id, scene);
        return any_of(event.second.eventAreaIds,
                      [&](unsigned area) { return hasReached(id, area, seriesOf(id), scene); });
    });
}

// --- The events and their scenes

bool EventGallery::openCheck(unsigned eventId) const
{
    return any_of(valueAt(events, eventId).eventAreaIds, [&](unsigned area) {
        return any_of(kScenes, [&](int scene) {
            return !isRare(scene) && hasReached(eventId, area, seriesOf(area), scene);
        });
    });
}

bool EventGallery::openCheckNormal(unsigned eventId, int scene) const
{
    return !any_of(valueAt(events, eventId).eventAreaIds, [&](unsigned area) {
        return any_of(valueAt(areas, area).dungeons, [&](unsigned dungeon) {
            return isRare(scene) ? hasMet(eventId, scene) : hasPassed(dungeon, scene);
        });
    });
}

std::vector<EventGallery::Row> EventGallery::listScenes(unsigned eventId) const
{
    std::vector<Row> rows;
    if (seriesOf(eventId) == 0) {
        for (const int scene : kScenes) {
            if (hasLines(eventId, scene))
                rows.push_back({eventId, scene, !openCheckNormal(eventId, scene)});
        }
        return rows;
    }
    // Steps that share a talk share its rows, which any of them opens.
    for (const Step& step : stepsOf(seriesOf(eventId))) {
        for (const int scene : kScenes) {
            if (!hasLines(step.talk, scene)) continue;
            auto row = std::ranges::find_if(rows, [&](const Row& listed) {
                return listed.talk == step.talk && listed.scene == scene;
            });
            if (row == rows.end()) row = rows.insert(row, {step.talk, scene});
            if (!isRare(scene) && hasPassed(step.dungeon, scene)) row->isOpen = true;
        }
    }
    return rows;
}
