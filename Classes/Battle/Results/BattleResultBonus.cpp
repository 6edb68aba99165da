#include "Classes/Battle/Results/BattleResultBonus.h"

#include "Classes/Battle/Results/ResultLayout.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kTextHeightPart = 0.55f;  // of the plate
constexpr float kStoneScale = 0.7f;

constexpr struct
{
    unsigned dungeon;
    Place story;
} kStories[] = {
    {20, place::kEpisode1},      {125, place::kEpisode2},     {223, place::kEpisode3},
    {329, place::kEpisode4},     {420, place::kEpisode5},     {535, place::kEpilogue},
    {618, place::kEpisode2of2},  {720, place::kEpisode2of3},  {818, place::kEpisode2of4},
    {919, place::kEpisode2of5},  {1025, place::kEpilogue2},   {1119, place::kEpisode3of2},
    {1219, place::kEpisode3of3}, {1322, place::kEpisode3of4}, {1426, place::kEpisode3of5},
    {1532, place::kEpisode3of6}, {1617, place::kEpilogue3},   {1715, place::kEpisode4of2},
    {1815, place::kEpisode4of3}, {1915, place::kEpisode4of4}, {2015, place::kEpisode4of5},
    {2120, place::kEpilogue4},
};

// The story scene that follows a first clear, if the dungeon has one.
std::optional<Place> storyAfter(const UserAdventureData& run)
{
    if (run.givenUp || run.clearStoneNum == 0) return {};
    for (const auto& [dungeon, story] : kStories) {
        if (dungeon == run.selectDungeonId) return story;
    }
    return {};
}

}  // namespace

void BattleResultBonus::init()
{
    const int stones = _run.clearStoneNum;
    if (!_run.clearStonesLoaded) addStoneNum(_user.me, stones);
    showResultFrame();

    Sprite* const plate = addPicture(*this, picture::kPanel, resultPanelPlace());
    const Vec middle = middleOf(*plate);
    addAt(*plate, ExLabel::createWithStyle(popupText("ResultBonus"), whiteText(11)),
          {middle.x, plate->size().height * kTextHeightPart});
    const std::string count = "×" + CPPMyStd::createNumberWithComma(stones);
    addAt(*plate, ExLabel::createSmallNumberString(count, yellowText(11)), middle)
        ->setAnchor(pivot::kLeft);
    addPicture(*plate, picture::kStone, middle, pivot::kRight)->setScale(kStoneScale);

    _nextItem = addNextButton(*this, {this, [this] { nextButton(); }});
}

void BattleResultBonus::nextButton()
{
    beginFarewell(storyAfter(_run));
}
