#include "GameLibs/PopUps/SimplePopUp.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr float kFigureFromMiddle = 0.2f;  // of the frame's width
constexpr float kButtonBelow = 0.25f;      // of the window's height

}  // namespace

SimplePopUp::SimplePopUp(std::uint8_t darkness)
    : ColorLayer(kBlack, darkness), _frame(add(make<Sprite>(Texture::load("popupBg.png"))))
{
    _frame->setPosition(size().width / 2, size().height / 2);
}

RunningFigure& SimplePopUp::addConnecting()
{
    addText(popupText("NowConnect"), whiteText(11));
    const auto [width, height] = _frame->size();
    RunningFigure* const figure = _frame->add(RunningFigure::createFilling());
    figure->setPosition(width / 2 + width * kFigureFromMiddle, height / 2);
    return *figure;
}

void SimplePopUp::addText(const std::string& text, const TextStyle& style, Vec place)
{
    const auto [width, height] = _frame->size();
    _frame->add(ExLabel::createWithStyle(text, style))
        ->setPosition(Vec{width / 2, height / 2} + place);
}

void SimplePopUp::addButton(const std::string& caption, Call<> press, float below)
{
    const Vec place = _frame->position() - Vec{0, below > 0 ? below : size().height * kButtonBelow};
    add(make<Menu>())
        ->add(LayoutUtility::createPushScaleMenuItem({"cellBg.png", caption}, std::move(press),
                                                     place));
}

void SimplePopUp::popIn()
{
    for (const Ref<Node>& child : children()) {
        LayoutUtility::popIn(child.get() == _frame ? *_frame : *child->children().front());
    }
}
