#include "GameLibs/Common/MemberButton.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr Vec kIconPlace{30, 30};
constexpr float kIconScale = 0.88f;
constexpr float kTextLeft = 55;
constexpr float kTextRight = 152;
constexpr float kNameY = 44;
constexpr float kHeldActionY = 29.5f;
constexpr float kTapActionY = 15;
constexpr float kActionWidth = 66;
constexpr float kCostRight = 138;
constexpr Vec kInvitationPlace{102, 57};
constexpr Vec kFirstMarkPlace{10, 10};
constexpr float kMarkSpacing = 15;
constexpr float kMarkScale = 0.7f;
constexpr float kPressedScale = 0.96f;

constexpr TextStyle kHeldActionStyle{10, {30, 97, 198}, kWhite};
constexpr const char* kMarkPictures[] = {"iconPalsy.png", "iconLongPalsy.png", "iconFatigue.png",
                                         "iconFaintness.png", "iconDespair.png"};

}  // namespace

MemberButton::MemberButton(const Face& face) : Sprite(Texture::load(face.picture))
{
    _fill = addOverlay("battleButtonChargeMask.png");
    addAt(*this, face.icon, kIconPlace)->setScale(kIconScale);
    if (!face.name.empty()) {
        ExLabel* const name =
            addLabel(*this, face.name, yellowText(11), {kTextLeft, kNameY}, pivot::kLeft);
        LayoutUtility::fitWidth(*name, kTextRight - kTextLeft);
        _tapCost = addAction(face.tapAction + "：", whiteText(10), kTapActionY);
    }
    if (!face.heldAction.empty()) {
        _chargeCost = addAction(face.heldAction + ":", kHeldActionStyle, kHeldActionY);
    }

    _mask = addOverlay("battleButtonMask.png");
    _coolGlow = addOverlay("battleButtonMask2.png");
    _costGlow = addOverlay("battleButtonMask1.png");
    _invitation = addLabel(*this, generalText("LongPushInvocation"), redText(10), kInvitationPlace);
    _cannotAct = addPicture(*this, "iconX.png", kIconPlace);
    for (int mark = 0; mark < kMarks; ++mark) {
        _marks[mark] = addPicture(*this, kMarkPictures[mark], kFirstMarkPlace);
        _marks[mark]->setScale(kMarkScale);
    }
    show({});
}

ExLabelNumber* MemberButton::addAction(const std::string& name, const TextStyle& style, float y)
{
    LayoutUtility::fitWidth(*addLabel(*this, name, style, {kTextLeft, y}, pivot::kLeft),
                            kActionWidth);
    addLabel(*this, generalText("Pt"), whiteText(10), {kCostRight + 1, y}, pivot::kLeft);
    ExLabelNumber* const cost =
        addAt(*this, ExLabelNumber::create(0, yellowText(11)), {kCostRight, y});
    cost->setAnchor(pivot::kRight);
    return cost;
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
