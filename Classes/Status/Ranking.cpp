#include "Classes/Status/Ranking.h"

#include <algorithm>

#include "Classes/Status/StatusRules.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Binary.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/ScrollBar.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// From the headline
constexpr Vec kPrevOffset{-140, 0};
constexpr Vec kTopOffset{-96, 0};
constexpr Vec kNextOffset{140, 0};

// Within a row's picture
constexpr Vec kIconPlace{32, 29};
constexpr Vec kRankPlace{64, 39};
constexpr Vec kPointsPlace{288, 39};
constexpr Vec kNamePlace{64, 19};
constexpr float kNameWidth = 224;

constexpr Vec kTotalizingTextPlace{0, 30};

// The rewards
constexpr float kFrameBelowTop = 100;
constexpr float kTallFrameBelowTop = 140;
constexpr float kFrameInset = 7.5f;
constexpr float kBarInset = 10;  // between the pictures and the frame

Ref<Node> createRow(const EventRanking& entry, const UserData& user)
{
    using CPPMyStd::createNumberWithComma;
    const Ref<Sprite> row =
        createPicture(entry.ownId == user.me.ownId ? "cellBg9.png" : picture::kRow);
    addAt(*row, createIcon(user.master.monsters.find(entry.characterId)), kIconPlace);
    addLabel(*row, createNumberWithComma(entry.rank) + generalText("Order"), yellowText(16),
             kRankPlace, pivot::kLeft);
    addLabel(*row, createNumberWithComma(entry.points) + generalText("NumUnit"), whiteText(14),
             kPointsPlace, pivot::kRight);
    LayoutUtility::fitWidth(*addLabel(*row, generalText("LandName") + ":" + entry.name,
                                      purpleText(12), kNamePlace, pivot::kLeft),
                            kNameWidth);
    return row;
}

// The downloaded pictures, one below the other; without any, its height is 0.
Ref<Node> createRewardColumn(unsigned rankingId, float width)
{
    const std::string stem = "image/ranking_event/reward/" + std::to_string(rankingId) + "_";
    const auto column = make<Node>();
    float height = 0;
    for (int number = 1;; ++number) {
        const Ref<Sprite> picture =
            Binary::createSprite(stem + std::to_string(number) + ".png", true);
        if (!picture) break;
        addAt(*column, picture, {width / 2, -height})->setAnchor(pivot::kTop);
        height += picture->size().height;
    }
    for (const Ref<Node>& picture : column->children()) {
        picture->setPosition(picture->position() + Vec{0, height});
    }
    column->setSize(width, height);
    return column;
}

}  // namespace

// --- The ranking

void Ranking::init()
{
    addHeadline(generalText("Ranking"));
    addReturnButtonToArea(place::kDungeonSelect);
    const auto& rankings = _user.adventure.eventRankingLists;
    if (const auto found = rankings.find(_user.adventure.chosenRankingId());
        found != rankings.end())
        _rows = found->second;
    if (_rows.empty()) return viewTotalizePopUp();
    addPageButtons();
    createTable(findRankingPage(_rows, _user.me.ownId));
}

void Ranking::addPageButtons()
{
    Menu& menu = *addAt(*this, make<Menu>(), headlinePlace());
    _prevButton = addButton(
        menu,
        {.image = "eventRankingPrevButton.png", .pressedImage = "eventRankingPrevButtonPop.png"},
        kPrevOffset, {this, [this] { createTable(_page - 1); }});
    _nextButton = addButton(
        menu,
        {.image = "eventRankingNextButton.png", .pressedImage = "eventRankingNextButtonPop.png"},
        kNextOffset, {this, [this] { createTable(_page + 1); }});
    addButton(menu, {"eventRankingTopButton.png"}, kTopOffset, {this, [this] { pushTopButton(); }});
}

void Ranking::pushTopButton()
{
    if (_page > 0) createTable(0);
}

void Ranking::createTable(std::size_t page)
{
    log("page:%zu, _eventRankingData.size():%zu", page, _rows.size());
    _page = page;
    const std::size_t first = page * kRankingPageRows;
    const std::size_t count = std::min(kRankingPageRows, _rows.size() - first);
    _prevButton->setVisible(page > 0);
    _nextButton->setVisible(first + count < _rows.size());
    if (_list) remove(_list);
    _list = add(RowList::create(
        this,
        {.count = [count] { return count; },
         .create = [this, first](std::size_t row) { return createRow(_rows[first + row], _user); },
         .space = contentSpace()}));
}

void Ranking::viewTotalizePopUp()
{
    playSound(sound::kPress);
    showNotice(popupText("RankingTotalization"),
               {this, [this] { _game.requestScene(place::kDungeonSelect); }}, PopUpButton::Return,
               sound::kCancel, {.place = kTotalizingTextPlace});
}

// --- The rewards

void RewardList::init()
{
    addHeadline(generalText("RewardList"));
    addReturnButtonToArea(place::kDungeonSelect);
    const float top = size().height - (isTallScreen() ? kTallFrameBelowTop : kFrameBelowTop);
    Sprite& frame = *addPicture(*this, "rewardFrame.png", {size().width / 2, top}, pivot::kTop);

    const Size window{frame.size().width, frame.size().height - 2 * kFrameInset};
    const Ref<Node> column = createRewardColumn(_user.adventure.chosenRankingId(), window.width);
    if (column->children().empty()) {
        addLabel(frame, "報酬準備中...", whiteText(18), middleOf(frame));
        return;
    }
    ScrollView* const view = addAt(frame, make<ScrollView>(window, column), {0, kFrameInset});
    ScrollBar::addTo(*view, kBarInset);
}
