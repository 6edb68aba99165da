#include "Classes/PictureBook/PictureBookMovie.h"

#include "Classes/PictureBook/TalkRules.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"

namespace {

constexpr char kLockedMovie[] = "0";  // the key of its caption

std::set<int> readReachedChapters()
{
    std::set<int> chapters;
    if (DatFileUtil::readEpisode2StartupData() != 0) chapters.insert(2);
    if (DatFileUtil::readEpisode3StartupData() != 0) chapters.insert(3);
    if (DatFileUtil::readEpisode4StartupData() != 0) chapters.insert(4);
    return chapters;
}

}  // namespace

void PictureBookMovie::init()
{
    _stage->resetBg(kLandBackground);
    _stage->addHeadline(generalText("PictureBookItemType5"));
    keepViewCharacter();

    const std::set<int> chapters = readReachedChapters();
    std::vector<Entry> entries;
    for (const Movie& movie : allMovies()) {
        const Place scene = movie.scene;
        const bool isOpen = checkOpen(movie, _user.adventure.adventureData.clearAreaIds, chapters);
        entries.push_back({openingText(isOpen ? std::to_string(scene.subScreen) : kLockedMovie),
                           isOpen, [this, scene] { selectMovie(scene); }});
    }
    addEntries(std::move(entries));
    addReturnButton(place::kBookMainList);
}

void PictureBookMovie::selectMovie(Place scene)
{
    if (_game.requestScene(scene, GameData::Mask::None)) _game.storyReplay = true;
}
