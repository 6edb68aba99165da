#include "GameLibs/Widgets/IconButton.h"

#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kFontSize = 18;

// As parts of the button's size.
constexpr Vec kCaptionPart{0.65f, 0.5f};
constexpr float kCaptionWidthPart = 0.6f;
constexpr float kFirstRowDrop = 0.75f;  // of its middle below the stage
constexpr float kRowDistance = 1.2f;

}  // namespace

Ref<Sprite> createIconButtonFace(const IconButton& button)
{
    const Ref<Sprite> face = createPicture(picture::kHalfButton);
    const auto& [iconX, iconAnchorX, captionShift] = button.layout;
    addPicture(*face, button.icon, placeOn(*face, {iconX, 0.5f}), {iconAnchorX, 0.5f});
    ExLabel* const caption = addLabel(
        *face, button.caption, purpleText(std::round(kFontSize * button.captionScale)),
        captionShift ? middleOf(*face) + Vec{*captionShift, 0} : placeOn(*face, kCaptionPart));
    caption->setHorizontalAlignment(Align::Center);
    LayoutUtility::fitWidth(*caption, kCaptionWidthPart * face->size().width);
    return face;
}

MenuItem* addIconButton(Menu& menu, const IconButton& button, Vec place, Call<> press)
{
    const Ref<Sprite> disabled = createIconButtonFace(button);
    disabled->setTintsChildren(true);
    disabled->setColor(LayoutUtility::kDisabledTint);
    const MenuItem::Look look{createIconButtonFace(button), createIconButtonFace(button), disabled};
    return menu.add(LayoutUtility::createPushScaleMenuItem(look, std::move(press), place));
}

Vec iconButtonPlace(std::size_t index)
{
    const float height = createPicture(picture::kHalfButton)->size().height;
    const auto row = static_cast<float>(index / 2);
    return {display().windowSize().width * (index % 2 == 0 ? 0.25f : 0.75f),
            stageBottom() - (kFirstRowDrop + kRowDistance * row) * height};
}
