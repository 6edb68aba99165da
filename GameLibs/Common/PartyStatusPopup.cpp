#include "GameLibs/Common/PartyStatusPopup.h"

#include <sstream>

#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kPopupLift = 30;
constexpr float kCloseDrop = 72;  // moves the Close button below this larger popup

// The middles of the popup's blocks, in points below the popup's top.
constexpr float kTitleTop = 24;
constexpr float kRowTops[] = {112, 242};
constexpr float kRowTopsWithGuest[] = {88, 184};
constexpr float kGuestTop = 279;

// On a row's block.
constexpr float kFirstFigureY = 62;
constexpr float kFigureDistance = 23;
constexpr float kLeftFiguresEnd = 20;  // right of the middle
constexpr float kRightFiguresInset = 5;
constexpr Vec kRibbonInset{4, -2};  // from the upper left corner

// On the guest's block.
constexpr Vec kStampPlace{6, 68};
constexpr Vec kGuestSkillPlace{104, 68};
constexpr Vec kGuestInfoPlace{12, 54};

template <class Number>
std::string printed(Number number)
{
    std::ostringstream text;
    text << number;
    return text.str();
}

Sprite* addBlock(Node& popup, const char* picture, float top)
{
    return addPicture(popup, picture, {popup.size().width / 2, popup.size().height - top});
}

void addFigures(Node& block, const PartyFigures& figures)
{
    const std::string texts[2][3] = {
        {printed(figures.averageLevel), printed(figures.attack), printed(figures.defence)},
        {printed(figures.gauge), printed(figures.gaugeSpeed), printed(figures.fieldSkill)}};
    const float width = block.size().width;
    const float ends[] = {width / 2 + kLeftFiguresEnd, width - kRightFiguresInset};
    for (std::size_t column = 0; column < std::size(texts); ++column) {
        float y = kFirstFigureY;
        for (const std::string& text : texts[column]) {
            addLabel(block, text, whiteText(14), {ends[column], y}, pivot::kRight);
            y -= kFigureDistance;
        }
    }
}

void addGuestSkill(Node& block, const UserData& user)
{
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    const _SkillData& skill = user.master.skills.find(guest.leader.skillId);
    addPicture(block, guest.friendFlag ? "partyUnionBonusStamp.png" : "partyGuestSkillStamp.png",
               kStampPlace, pivot::kLeft);
    LayoutUtility::fitWidth(
        *addLabel(block, skill.name, yellowText(14), kGuestSkillPlace, pivot::kLeft),
        block.size().width - kGuestSkillPlace.x - kGuestInfoPlace.x);
    addLabel(block, skill.info, whiteText(14), kGuestInfoPlace, pivot::kTopLeft)
        ->setDimensions({block.size().width - 2 * kGuestInfoPlace.x, 0});
}

}  // namespace

void viewPartyStatusPopup(bool withGuest, const TypePowerUp* powerUp)
{
    const UserData& user = UserData::getInstance();
    const Ref<Sprite> page = createPicture("partyInfoPopupBg.png");
    addBlock(*page, "partyInfoString.png", kTitleTop);
    for (const bool isSub : {false, true}) {
        Sprite* const block = addBlock(*page, "partyStatusBase.png",
                                       (withGuest ? kRowTopsWithGuest : kRowTops)[isSub]);
        addPicture(*block, partyRibbon(isSub), Vec{0, block->size().height} + kRibbonInset,
                   pivot::kTopLeft);
        addFigures(*block, partyFigures(user, isSub, withGuest, powerUp));
    }
    if (withGuest) addGuestSkill(*addBlock(*page, "partyBonusBase.png", kGuestTop), user);

    CommonPopUp& popup = openPopupWith(page);
    popup.liftFrame(kPopupLift);
    awaitClose();
    popup.setButtonPosSet(0, 0, kCloseDrop);
}

MenuItem* addPartyStatusButton(Menu& menu, Vec place, Call<> press)
{
    constexpr Color kPressedTint{128, 128, 128};
    constexpr float kPressedScale = 0.95f;
    MenuItem* const button = addButton(menu, {"partyStatusButton.png"}, place, std::move(press));
    button->look().pressed->setColor(kPressedTint);
    button->look().pressed->setScale(kPressedScale);
    return button;
}
