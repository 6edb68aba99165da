#include "Classes/Battle/Show/ActionGameView.h"

#include "Classes/Battle/Show/Flourishes.h"
#include "GameLibs/Widgets/ScreenTools.h"

using battle::ActionGame;
using namespace engine;

namespace {

constexpr std::uint8_t kShadeOpacity = 128;
// Heights from the middle of the layer.
constexpr float kTitleRise = 98;
constexpr float kGaugeRise = 50;
constexpr float kButtonDrop = 42;

constexpr int kGaugeSteps = 1000;
constexpr float kHalfSeconds = 0.2f;  // for each half of the button's picture

}  // namespace

ActionGameView::ActionGameView(ActionGame::Kind game)
    : ColorLayer(kBlack, kShadeOpacity, belowBattleView())
{
    const Vec middle = middleOf(*this);
    const char* const title =
        game == ActionGame::Dodge ? "actionDodgeFont.png" : "actionHitRepeatedly.png";
    addPicture(*this, title, middle + Vec{0, kTitleRise})
        ->run(repeatForever(jumpBy(0.75f, {}, -10)));

    Sprite* const base = addPicture(*this, "actionGagueBase.png", middle + Vec{0, kGaugeRise});
    _gauge = base->add(Gauge::create("actionGague.png", kGaugeSteps, kGaugeSteps));
    _gauge->setPosition(middleOf(*base) - Vec{_gauge->size().width / 2, 0});

    createActionButton();
}

void ActionGameView::createActionButton()
{
    _button = addPicture(*this, "actionButton.png", middleOf(*this) - Vec{0, kButtonDrop});
    const Size half{_button->size().width / 2, _button->size().height};
    const auto showHalf = [this, half](int index) {
        const auto show = [this, half, index] { _button->setPart(sheetCell(half, 2, index)); };
        return sequence(call(this, show), wait(kHalfSeconds));
    };
    _button->setPart(sheetCell(half, 2, 0));
    run(repeatForever(sequence(showHalf(0), showHalf(1))));
}

void ActionGameView::setGauge(float share)
{
    _gauge->setValue(static_cast<int>(share * kGaugeSteps), kGaugeSteps);
}
