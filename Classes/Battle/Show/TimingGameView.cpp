#include "Classes/Battle/Show/TimingGameView.h"

#include <string>

#include "Classes/Battle/Show/Flourishes.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"

using battle::TimingGame;
using namespace engine;

namespace {

enum Layers { kBarZ = 1, kWordZ, kPerfectZ };

constexpr float kTargetX = (TimingGame::kTargetLeft + TimingGame::kTargetRight) / 2;
constexpr Size kTargetFlash{34, 56};
constexpr std::uint8_t kTargetFlashOpacity = 64;
constexpr float kTapSeconds = 0.05f;

// Heights from the lane's middle.
constexpr float kHeartRise = 48;
constexpr float kHintDrop = 56;
constexpr float kFrameRise = 72;  // the frame is centred between this and the battle's view
constexpr float kWordX = 124;

constexpr Vec kCaptionPlace{36, 26};  // on the result frame
constexpr float kFirstIconX = 92;
constexpr float kIconPitch = 42;

struct Star
{
    float startX;  // as a part of the width
    Vec way;
    float scale;
};
constexpr Star kStars[] = {
    {0.25f, {-60, 70}, 0.5f}, {0.25f, {-70, -20}, 0.7f}, {0.25f, {-20, -70}, 0.3f},
    {0.25f, {20, 90}, 0.7f},  {0.75f, {60, 70}, 0.5f},   {0.75f, {70, -20}, 0.3f},
    {0.75f, {20, -70}, 0.3f}, {0.75f, {-20, 90}, 0.6f},
};

std::string numbered(const char* stem, TimingGame::Judgement judgement)
{
    return stem + std::to_string(static_cast<int>(judgement)) + ".png";
}

}  // namespace

TimingGameView::TimingGameView() : _laneY(size().height * 0.25f - 10)
{
    createSpecialLayer();
}

void TimingGameView::createSpecialLayer()
{
    const float middle = size().width / 2;
    const float top = belowBattleView().height;
    addPicture(*this, "specialDeco.png", {middle, top}, pivot::kTop);
    addPicture(*this, "specialBase.png", {0, _laneY}, pivot::kLeft);
    _heart = addPicture(*this, "specialHeart1.png", {kTargetX, _laneY + kHeartRise});

    addLabel(*this, generalText("TouchTimely"), yellowText(16), {middle, _laneY - kHintDrop})
        ->run(repeatForever(sequence(wait(0.5f), fadeOut(0.4f), fadeIn(0.3f))));

    _resultFrame =
        addPicture(*this, "specialResultFrame.png", {middle, (_laneY + kFrameRise + top) / 2});
    addLabel(*_resultFrame, generalText("Consequence"), whiteText(14), kCaptionPlace);
}

void TimingGameView::follow(const TimingGame& game)
{
    for (std::size_t i = 0; i < game.bars().size(); ++i) {
        const TimingGame::Bar& bar = game.bars()[i];
        if (i == _bars.size()) {
            const std::string picture = "specialBar" + std::to_string(bar.number) + ".png";
            _bars.push_back(addPicture(*this, picture, {}, pivot::kLeft, kBarZ));
        }
        _bars[i]->setPosition(bar.x, _laneY);
        _bars[i]->setVisible(bar.active);
    }
}

void TimingGameView::specialTouchFunc()
{
    const Action blinkOnce = sequence(wait(kTapSeconds), removeSelf());
    addPicture(*_heart, "specialHeart2.png", middleOf(*_heart))->run(blinkOnce);
    const Vec corner{kTargetX - kTargetFlash.width / 2, _laneY - kTargetFlash.height / 2};
    addAt(*this, make<ColorLayer>(kWhite, kTargetFlashOpacity, kTargetFlash), corner, kWordZ)
        ->run(blinkOnce);
}

void TimingGameView::addSpecialResultFont(TimingGame::Judgement judgement)
{
    remove(_word.get());
    _word = addPicture(*this, numbered("specialResultFont", judgement),
                       {kWordX, _laneY + kHeartRise}, pivot::kMiddle, kWordZ);
    _word->run(sequence(scaleTo(0.1f, 1.5f), scaleTo(0.1f, 1), wait(0.1f), removeSelf()));
}

void TimingGameView::addSpecialResultIcon(TimingGame::Judgement judgement, int index)
{
    addPicture(*_resultFrame, numbered("specialResultIcon", judgement),
               {kFirstIconX + kIconPitch * static_cast<float>(index), middleOf(*_resultFrame).y});
}

void TimingGameView::showAllPerfect()
{
    Sprite* const word =
        addPicture(*this, "specialPerfectFont.png", {size().width / 2, size().height / 4},
                   pivot::kMiddle, kPerfectZ);
    word->setScale(3);
    word->run(sequence(together(scaleTo(0.5f, 1), rotateBy(0.5f, 360)),
                       call(this, [this] { createSpecialStar(); }), wait(1), removeSelf()));
    addPicture(*word, "specialPerfectFont2.png", middleOf(*word))
        ->run(sequence(wait(0.2f), fadeOut(0.5f)));
}

void TimingGameView::createSpecialStar()
{
    for (const Star& star : kStars) {
        Sprite* const sprite =
            addPicture(*this, "animationStar.png", {size().width * star.startX, size().height / 4},
                       pivot::kMiddle, kPerfectZ);
        sprite->setScale(star.scale);
        sprite->run(sequence(together(jumpBy(0.5f, star.way, 20), rotateBy(0.5f, 180)),
                             fadeOut(0.2f), removeSelf()));
    }
}
