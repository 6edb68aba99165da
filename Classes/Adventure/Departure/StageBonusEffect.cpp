#include "Classes/Adventure/Departure/StageBonusEffect.h"

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Stage/StageBonus.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr const char* kThunderPicture = "stageBonusThunder.png";
constexpr int kThunderZ = 84;
constexpr int kBannerZ = 85;
constexpr std::uint8_t kFlashOpacity = 128;

// Frames from the preview's start.
constexpr int kStrikeFrame = 29;
constexpr int kBannerFrame = 33;
constexpr int kThunderEndFrame = 41;
constexpr int kReleaseFrame = 59;

// From `frame` on, a sheet shows this cell.
struct Cell
{
    int frame;
    float column;
    float row;
};
constexpr Size kThunderGrid{2, 4};  // columns and rows
constexpr Cell kThunderCells[] = {{kStrikeFrame, 0, 0}, {32, 1, 1}, {33, 0, 1}, {35, 1, 2},
                                  {37, 0, 2},           {39, 1, 3}, {40, 0, 3}};
constexpr Size kBannerGrid{1, 5};
constexpr Cell kBannerCells[] = {{kBannerFrame, 0, 0}, {47, 0, 1}, {49, 0, 2},
                                 {51, 0, 3},           {53, 0, 4}, {54, 0, 0}};

template <std::size_t N>
FrameCues showCells(const Ref<Sprite>& sheet, Size grid, const Cell (&cells)[N])
{
    const float width = sheet->size().width / grid.width;
    const float height = sheet->size().height / grid.height;
    FrameCues cues;
    for (const Cell& cell : cells) {
        const Rect part{cell.column * width, cell.row * height, width, height};
        cues.push_back({cell.frame, [sheet, part] { sheet->setPart(part); }});
    }
    return cues;
}

std::string bannerPicture(StageBonus bonus)
{
    return "stageBonusFont" + std::to_string(static_cast<int>(bonus)) + ".png";
}

}  // namespace

void StageBonusEffect::prepare(StageBonus bonus)
{
    if (bonus != StageBonus::None) Texture::loadAhead({kThunderPicture, bannerPicture(bonus)});
}

StageBonusEffect::StageBonusEffect(ViewAnime& stage, StageBonus bonus)
    : _stage(stage),
      _bonus(bonus),
      _thunder(createPicture(kThunderPicture)),
      _flash(createStageSheet(kWhite, kFlashOpacity, kTallStageHeight)),
      _banner(createPicture(bannerPicture(bonus)))
{
    _banner->setAnchor(pivot::kBottom);
    _timeline.add(showCells(_thunder, kThunderGrid, kThunderCells));
    _timeline.add(showCells(_banner, kBannerGrid, kBannerCells));
    _timeline.add({
        {kStrikeFrame, [this] { strike(); }},
        {kBannerFrame, [this] { addAt(_stage, _banner, {0, -kTallStageHeight / 2}, kBannerZ); }},
        {kThunderEndFrame, [this] { _thunder->removeFromParent(); }},
        {kReleaseFrame, cue::run(_banner, sequence(fadeOut(1), removeSelf()))},
        {kReleaseFrame, [this] { releaseBonus(); }},
    });
}

void StageBonusEffect::strike()
{
    _stage.add(_thunder, kThunderZ);
    _stage.add(_flash, kBannerZ)->run(sequence(blink(0.5f, 3), removeSelf()));
    playSound(sound::kStageBonus);
}

void StageBonusEffect::releaseBonus()
{
    if (!std::exchange(_isReleased, true)) stageBonus(_stage, _bonus);
}

void StageBonusEffect::finish()
{
    _timeline.clear();
    _thunder->removeFromParent();
    _flash->removeFromParent();
    _banner->removeFromParent();
    releaseBonus();
}
