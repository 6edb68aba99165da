#include "Classes/Battle/Results/BattleResultTreasure.h"

#include <algorithm>
#include <cmath>

#include "Classes/Battle/Results/ResultLayout.h"
#include "Classes/Battle/Results/TreasureIcons.h"
#include "Classes/Battle/Rules/Basics.h"
#include "Classes/Battle/Show/Treasures.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Rules/RunRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// --- The boxes. Their grid hangs from the window's middle.

constexpr int kColumns = 5;
constexpr float kFirstColumnX = 43;
constexpr float kColumnSpacing = 59;
constexpr float kRowSpacing = 72;
constexpr float kLowestRowY = 90;  // above the Next button
constexpr float kBoxY = -6;
constexpr float kIconY = 8;
constexpr float kThrownFromY = -20;

constexpr float kFlightSeconds = 0.3f;
constexpr float kFadeSeconds = 1.5f;  // also the wait before the fade, and before Next
constexpr float kHopHeight = 13;
constexpr float kHopSeconds = 0.2f;
constexpr int kArrivalFramesPerBox = 5;
constexpr int kOpeningFrames = 20;  // for each box, and from the last one to Next

constexpr float kNameLift = 32;
constexpr float kNameOverhang = 24;  // of the name's frame, beyond the window's edge
constexpr Vec kNameOffset{0, -3};
constexpr float kNameMargin = 2 * (kNameOverhang + 4);

// --- The stage

constexpr Vec kGoldFramePlace{150, -69};
constexpr int kGoldFrameZ = 80;
constexpr Vec kCoinOffset{-46, 0};  // from the frame's middle
constexpr Vec kTimesOffset{-24, 0};
constexpr Vec kGoldOffset{-16, 0};
constexpr double kGoldCountFrames = 20;

}  // namespace

void BattleResultTreasure::init()
{
    showResultFrame();
    addGoldFrame();
    addBoxes(_user.adventure.getTreasureData(_run.givenUp ? std::max(_run.endStage, 1) : 0));
    if (_boxes.empty()) createNextButton();
    if (_run.givenUp) {
        addBeatenParty();
        _run.stageResults.clear();
        _boxes.clear();
        run(sequence(wait(kFadeSeconds), call(this, [this] { createNextButton(); })));
    }
    _arrivalFrames = kArrivalFramesPerBox * static_cast<int>(_boxes.size());
    _countdown = kOpeningFrames;
    countGold();
}

void BattleResultTreasure::addBeatenParty()
{
    addResultParty(*_stage, _user);
    _stage->setCharaMotion(kEverybody, Motion::Despair, true);
}

// More rows than there is room for move closer together.
void BattleResultTreasure::addBoxes(const std::vector<GetTreasureData>& treasures)
{
    const int count = static_cast<int>(treasures.size());
    const float top = size().height / 2 + tallScreenOffset();
    const auto gaps = static_cast<float>(std::max((count - 1) / kColumns, 1));
    const float rowSpacing = std::min(kRowSpacing, (top - tallScreenOffset() - kLowestRowY) / gaps);

    for (int i = 0; i < count; ++i) {
        const Vec place{kFirstColumnX + kColumnSpacing * static_cast<float>(i % kColumns),
                        top - rowSpacing * static_cast<float>(i / kColumns)};
        const int kind = std::clamp(treasures[i].boxKind, 1, treasure::kBoxKinds) - 1;
        Sprite* const box =
            addPicture(*this, treasurePicture(kind), {size().width / 2, kThrownFromY});
        box->setScale(0.1f);
        box->run(sequence(
            wait(static_cast<float>(i) / static_cast<float>(count)),
            together(moveTo(kFlightSeconds, place + Vec{0, kBoxY}), scaleTo(kFlightSeconds, 1))));
        if (_run.givenUp)
            box->run(sequence(wait(kFadeSeconds), fadeOut(kFadeSeconds), removeSelf()));
        _boxes.push_back({treasures[i], place + Vec{0, kIconY}, box});
    }
}

void BattleResultTreasure::addGoldFrame()
{
    Sprite* const frame = untilLeft(
        addPicture(*_stage, "goldFrame.png", kGoldFramePlace, pivot::kBottomRight, kGoldFrameZ));
    const Vec middle = middleOf(*frame);
    addPicture(*frame, picture::kGold, middle + kCoinOffset, pivot::kLeft);
    addLabel(*frame, "×", yellowText(11), middle + kTimesOffset);
    _goldLabel = addNumber(*frame, 0, yellowText(11), middle + kGoldOffset, pivot::kLeft);
}

void BattleResultTreasure::leave()
{
    Header::getInstance().initView();
}

// --- Opening

void BattleResultTreasure::proc()
{
    Farewell::proc();
    if (_boxes.empty()) return;
    if (_arrivalFrames > 0) {
        --_arrivalFrames;
    } else if (!_nextItem && --_countdown == 0) {
        isAllOpen() ? createNextButton() : changeIcon();
    }
    countGold();
}

// Opens the next box.
void BattleResultTreasure::changeIcon()
{
    playSound(sound::kSnapOpen);
    Box& box = _boxes[_opened++];
    _countdown = kOpeningFrames;
    if (box.treasure.kind == treasure::kGold) _goldOpened += box.treasure.amount;
    remove(box.picture);
    box.picture = addAt(*this, createTreasureIcon(_master, box.treasure), box.place);
    box.picture->run(
        sequence(moveBy(kHopSeconds, {0, kHopHeight}), moveBy(kHopSeconds, {0, -kHopHeight})));
}

void BattleResultTreasure::countGold()
{
    _goldShown = std::min(_goldShown + _goldOpened / kGoldCountFrames, _goldOpened);
    _goldLabel->setNumber(static_cast<std::int64_t>(_goldShown));
    // After the count the header shows the record's gold, which an area's price or the limit may
    // have changed.
    const bool isCounted = _nextItem && _goldShown == _goldOpened;
    const double gold = _run.entrySnapshot.gold + _goldShown;
    if (isCounted || _boxes.empty()) {
        Header::getInstance().initView();
    } else {
        Header::getInstance().setViewGold(battle::toInt(gold));
    }
}

// --- Fingers

bool BattleResultTreasure::touchBegan(const Touch& touch)
{
    if (isAllOpen()) nameBoxAt(touch.position);
    while (_arrivalFrames == 0 && !isAllOpen()) {
        changeIcon();
    }
    return true;
}

void BattleResultTreasure::touchMoved(const Touch& touch)
{
    if (isAllOpen()) nameBoxAt(touch.position);
}

void BattleResultTreasure::touchEnded(const Touch&)
{
    _named = nullptr;
    if (_nameFrame) _nameFrame->removeFromParent();
}

void BattleResultTreasure::nameBoxAt(Vec point)
{
    const Box* touched = nullptr;
    for (const Box& box : _boxes) {
        const Vec off = point - box.picture->position();
        const Size icon = box.picture->size();
        if (std::abs(off.x) <= icon.width / 2 && std::abs(off.y) <= icon.height / 2) touched = &box;
    }
    if (touched == _named) return;
    if (_nameFrame) _nameFrame->removeFromParent();
    _named = touched;
    if (!touched) return;

    Sprite* const frame = addPicture(*this, "nameFrame2.png", touched->place + Vec{0, kNameLift});
    const float half = frame->size().width / 2;
    const Vec place = frame->position();
    if (place.x < half) frame->setPosition(half - kNameOverhang, place.y);
    if (place.x > size().width - half)
        frame->setPosition(size().width - half + kNameOverhang, place.y);
    ExLabel* const name = addLabel(*frame, treasureName(_master, touched->treasure), whiteText(11),
                                   middleOf(*frame) + kNameOffset);
    LayoutUtility::fitWidth(*name, frame->size().width - kNameMargin);
    _nameFrame = frame;
}

// --- Next

void BattleResultTreasure::createNextButton()
{
    if (!_nextItem) _nextItem = addNextButton(*this, {this, [this] { nextButton(); }});
}

void BattleResultTreasure::nextButton()
{
    playSound(sound::kPress);
    if (!_run.givenUp && _run.firstClear && _run.clearStoneNum >= 1)
        return openScreen(place::kBattleResultBonus);
    beginFarewell();
}
