#include "GameLibs/Common/PickBar.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kHeight = 64;
constexpr float kButtonScale = 0.8f;
// As parts of the bar's size.
constexpr Vec kGoldPart{0.48f, 0.65f};
constexpr Vec kCountPart{0.48f, 0.35f};
constexpr float kButtonGap = 0.55f;

ExLabel* addFigure(Node& frame, const std::string& caption, Vec part)
{
    const Vec place = LayoutUtility::placeOn(frame, part);
    addLabel(frame, caption + "：", whiteText(11), place, pivot::kRight);
    return addLabel(frame, "0", yellowText(11), place, pivot::kLeft);
}

}  // namespace

Rect PickBar::spaceAbove()
{
    const Rect space = listSpace();
    return {space.x, space.y + kHeight, space.width, space.height - kHeight};
}

PickBar::PickBar(const std::string& countCaption, Call<> clear, Call<> ok)
{
    Sprite* const frame =
        addPicture(*this, "sellFrame.png", {listSpace().width / 2, kFooterHeight}, pivot::kBottom);
    _gold = addFigure(*frame, generalText("TotalMoney"), kGoldPart);
    _count = addFigure(*frame, countCaption, kCountPart);

    Menu* const menu = addAt(*frame, make<Menu>(), middleOf(*frame));
    const auto add = [menu](const char* key, Call<> press) {
        MenuItem* const button = addButton(
            *menu, {"sellClearButton.png", generalText(key), whiteText(14)}, {}, std::move(press));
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
