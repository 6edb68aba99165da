#include "GameLibs/Common/MemberButton.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kIconPart{0.18f, 0.5f};  // of the button's size

// In points from the button's lower left corner.
constexpr float kTextLeft = 55;
constexpr float kTextRight = 152;

constexpr float kHeldActionY = 29.5f;
constexpr float kTapActionY = 15;
constexpr float kActionWidth = 66;
constexpr float kCostRight = 138;
constexpr Vec kInvitationPlace{102, 60};
constexpr Vec kFirstMarkPlace{10, 10};
constexpr float kMarkSpacing = 15;

constexpr float kNameDrop = 7;  // points below the button's top
constexpr float kNameScale = 0.85f;
constexpr float kHeldActionScale = 0.8f;
constexpr float kMarkScale = 0.5f;
constexpr float kPressedScale = 0.96f;

constexpr Color kHeldActionBlue{30, 97, 198};
constexpr const char* kMarkPictures[] = {"iconPalsy.png", "iconLongPalsy.png", "iconFatigue.png",
                                         "iconFaintness.png", "iconDespair.png"};

// Scales a label, and further down if it would still be wider than `width` points.
void shrink(Node& label, float scale, float width)
{
    label.setScale(std::min(scale, width / std::max(1.0f, label.size().width)));
}

}  // namespace

MemberButton::MemberButton(const Face& face) : Sprite(Texture::load(face.picture))
{
    _fill = addOverlay("battleButtonChargeMask.png");
    const Vec iconPlace = LayoutUtility::placeOn(*this, kIconPart);
    addAt(*this, face.icon, iconPlace);
    if (face.name) {
        addAt(*this, face.name, {(kTextLeft + kTextRight) / 2, size().height - kNameDrop})
            ->setAnchor(pivot::kTop);
        shrink(*face.name, kNameScale, kTextRight - kTextLeft);
        shrink(*addLabel(*this, face.tapAction + "：", whiteText(10), {kTextLeft, kTapActionY},
                         pivot::kLeft),
               1, kActionWidth);
        _tapCost = addCost(kTapActionY);
    }
    if (!face.heldAction.empty()) addHeldAction(face);

    _mask = addOverlay("battleButtonMask.png");
    _coolGlow = addOverlay("battleButtonMask2.png");
    _costGlow = addOverlay("battleButtonMask1.png");
    _invitation = addLabel(*this, generalText("LongPushInvocation"), redText(10), kInvitationPlace);
    _cannotAct = addPicture(*this, "iconX.png", iconPlace);
    for (int mark = 0; mark < kMarks; ++mark) {
        _marks[mark] = addPicture(*this, kMarkPictures[mark], kFirstMarkPlace);
        _marks[mark]->setScale(kMarkScale);
    }
    show({});
}

void MemberButton::addHeldAction(const Face& face)
{
    ExLabel* const label =
        addLabel(*this, face.heldAction + ":", {face.heldActionSize, kHeldActionBlue, kWhite},
                 {kTextLeft + kActionWidth, kHeldActionY}, pivot::kRight);
    shrink(*label, kHeldActionScale, kActionWidth);
    _chargeCost = addCost(kHeldActionY);
}

ExLabelNumber* MemberButton::addCost(float y)
{
    addLabel(*this, generalText("Pt"), whiteText(10), {kCostRight + 1, y}, pivot::kLeft);
    return addNumber(*this, 0, yellowText(11), {kCostRight, y}, pivot::kRight);
}

Sprite* MemberButton::addOverlay(const char* picture)
{
    return addPicture(*this, picture, {0, 0}, pivot::kBottomLeft);
}

void MemberButton::fillUp(Sprite& overlay, float share) const
{
    const float height = size().height * std::clamp(share, 0.0f, 1.0f);
    overlay.setVisible(height > 0);
    overlay.setPart({0, size().height - height, size().width, height});
}

void MemberButton::show(const Look& look)
{
    if (_tapCost) _tapCost->setNumber(look.tapCost);
    if (_chargeCost) _chargeCost->setNumber(look.chargeCost);
    fillUp(*_mask, look.masked);
    fillUp(*_fill, look.charged);
    setScale(look.pressed ? kPressedScale : 1);
    _invitation->setVisible(look.invitesLongPush);
    _cannotAct->setVisible(look.cannotAct);
    _coolGlow->setVisible(look.glow == Glow::CoolTime);
    _costGlow->setVisible(look.glow == Glow::Cost);

    Vec place = kFirstMarkPlace;
    for (int mark = 0; mark < kMarks; ++mark) {
        _marks[mark]->setVisible(look.marks[mark]);
        _marks[mark]->setPosition(place);
        if (look.marks[mark]) place.x += kMarkSpacing;
    }
}
