#include "GameLibs/PopUps/SimplePopUp.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"
#include "engine/TextBox.h"

using namespace engine;

namespace {

constexpr Vec kFigurePart{0.7f, 0.5f};    // of the frame's size
constexpr float kButtonDropPart = 0.25f;  // of the window's height

}  // namespace

SimplePopUp::SimplePopUp(std::uint8_t darkness)
    : ColorLayer(kBlack, darkness), _frame(addPicture(*this, picture::kPanel, middleOf(*this)))
{
}

void SimplePopUp::onEnter()
{
    director().cancelTouches();
    director().ignoreSecondTap();
    stopTyping();
    receiveTouches(priority::kMenu, true);  // last, and so before the box that was typed into
}

RunningFigure& SimplePopUp::addConnecting()
{
    addText(popupText("NowConnect"), whiteText(11));
    return *addAt(*_frame, RunningFigure::createFilling(),
                  LayoutUtility::placeOn(*_frame, kFigurePart));
}

void SimplePopUp::addText(const std::string& text, const TextStyle& style, Vec part)
{
    addAt(*_frame, ExLabel::createWithStyle(text, style), LayoutUtility::placeOn(*_frame, part));
}

void SimplePopUp::addButton(const std::string& caption, Call<> press, float below)
{
    const Vec place =
        _frame->position() - Vec{0, below > 0 ? below : size().height * kButtonDropPart};
    ::addButton(*add(make<Menu>()), {picture::kRow, caption}, place, std::move(press));
}

void SimplePopUp::popIn()
{
    for (const Ref<Node>& child : children()) {
        LayoutUtility::popIn(child.get() == _frame ? *_frame : *child->children().front());
    }
}
