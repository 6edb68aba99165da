#include "GameLibs/Common/PickBar.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kBarHeight = 64;
constexpr float kButtonScale = 0.8f;
// As parts of the bar's size.
constexpr float kGoldHeight = 0.65f;
constexpr float kCountHeight = 0.35f;
constexpr float kButtonGap = 0.55f;

}  // namespace

Rect PickBar::spaceAbove()
{
    const Rect space = listSpace();
    return {space.x, space.y + kBarHeight, space.width, space.height - kBarHeight};
}

PickBar::PickBar(const std::string& countCaption, Call<> clear, Call<> ok, float figuresX)
{
    Sprite* const frame =
        addPicture(*this, "sellFrame.png", {listSpace().width / 2, kFooterHeight}, pivot::kBottom);
    _gold = addCaptionedFigure(*frame, generalText("TotalMoney"), "0",
                               LayoutUtility::placeOn(*frame, {figuresX, kGoldHeight}));
    _count = addCaptionedFigure(*frame, countCaption, "0",
                                LayoutUtility::placeOn(*frame, {figuresX, kCountHeight}));

    Menu* const menu = addAt(*frame, make<Menu>(), middleOf(*frame));
    const auto add = [menu](const char* key, Call<> press) {
        MenuItem* const button = addButton(
            *menu, {"sellClearButton.png", generalText(key), whiteText(11)}, {}, std::move(press));
        button->setScale(kButtonScale);
        return button;
    };
    add("Clear", std::move(clear));
    _ok = add("OK", std::move(ok));
    _ok->setEnabled(false);
    menu->layOutRow(kButtonGap * frame->size().width);
}

void PickBar::show(std::int64_t gold, const std::string& count, bool isOkEnabled)
{
    _gold->setString(CPPMyStd::createNumberWithComma(gold));
    _count->setString(count);
    _ok->setEnabled(isOkEnabled);
}
