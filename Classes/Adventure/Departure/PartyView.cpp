#include "Classes/Adventure/Departure/PartyView.h"

#include "GameLibs/Common/PartyList.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Common/PartyStatusPopup.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/SkillLabels.h"
#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Gauge.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// On either panel, from its lower left corner.
constexpr float kSlotX[] = {42, 102, 154, 206};
constexpr float kGuestX = 272;
constexpr float kHeadingY = 156;
constexpr float kMainRowY = 123;
constexpr TextStyle kGuestStyle{11, {240, 120, 255}};

// With one party.
constexpr Vec kGaugeOffset{2, 4};  // on an icon
constexpr float kTotalsY = 80;
constexpr float kAttackX = 86;  // where the caption ends and the number begins
constexpr float kDefenceX = 216;
constexpr Vec kPlatePlace{158, 42};
// On the guest's plate.
constexpr float kCaptionEnd = 62;
constexpr float kSkillNameY = 41;
constexpr float kSkillInfoTop = 32;
constexpr float kPlateMargin = 8;
constexpr float kPlateEdge = 3;  // below the text

// With two parties.
constexpr float kSubRowY = 42;
constexpr Vec kRibbonOffset{-24, 35};  // from the row's first icon to the ribbon's left end

Sprite* addMember(Node& panel, PartySlots& slots, const UserData& user, PartySlots::Slot slot)
{
    const auto index = static_cast<std::size_t>(slot.index);
    Sprite* const icon = addAt(panel, viewIcon(user.parties.data().row(slot.isSub)[index], true),
                               {kSlotX[index], slot.isSub ? kSubRowY : kMainRowY});
    slots.watch(*icon, slot);
    return icon;
}

void addGuest(Node& panel, const UserData& user)
{
    addLabel(panel, generalText("Guest"), kGuestStyle, {kGuestX, kHeadingY});
    addAt(panel, createViewIcon(user.adventure.adventureData.guestData.leader),
          {kGuestX, kMainRowY});
}

void addGuestPlate(Node& panel, const UserData& user)
{
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    const _SkillData& skill = user.master.skills.find(guest.leader.skillId);
    Sprite& plate = *addPicture(
        panel, guest.friendFlag ? "unionPlateUnion.png" : "unionPlateNot.png", kPlatePlace);
    const auto addLine = [&](const std::string& caption, const Ref<ExLabel>& text, float y,
                             float anchorY) {
        addLabel(plate, caption, whiteText(11), {kCaptionEnd, y}, {1, anchorY});
        addAt(plate, text, {kCaptionEnd, y})->setAnchor(0, anchorY);
    };
    const float width = plate.size().width - kCaptionEnd - kPlateMargin;
    const Ref<ExLabel> name = createSkillNameLabel(skill);
    addLine(generalText(guest.friendFlag ? "Union" : "Guest") + "：", name, kSkillNameY, 0.5f);
    LayoutUtility::fitWidth(*name, width);
    const Ref<ExLabel> info = createSkillInfoLabel(skill);
    addLine(generalText("Effect") + "  ：", info, kSkillInfoTop, 1);
    info->fitDimensions({width, kSkillInfoTop - kPlateEdge});
}

}  // namespace

Ref<Sprite> createOnePartyView(const UserData& user, PartySlots& slots,
                               const PartyPowerQuery& power)
{
    const Ref<Sprite> panel = createPicture("partyBg.png");
    addLabel(*panel, generalText("Ace"), yellowText(11), {kSlotX[0], kHeadingY});
    addLabel(*panel, generalText("Member"), whiteText(11), {kSlotX[2], kHeadingY});
    const _PartyData::Row& row = user.parties.data().row();
    for (int i = 0; i < _PartyData::kPlaces; ++i) {
        Sprite* const icon = addMember(*panel, slots, user, {i, false});
        const _UserMonsterData& member =
            user.monsters.find(memberIn(row[static_cast<std::size_t>(i)]));
        if (member.monsterId == 0) continue;
        const int needed = user.master.monsterExpNeeded(member.monsterId, member.level);
        addAt(*icon, ExpGauge::create(member.exp, needed), kGaugeOffset);
    }
    addGuest(*panel, user);
    addPartyTotal(*panel, "Atk", getTotalAtk(user, row, power), {kAttackX, kTotalsY});
    addPartyTotal(*panel, "Def", getTotalDef(user, row, power), {kDefenceX, kTotalsY});
    addGuestPlate(*panel, user);
    return panel;
}

Ref<Sprite> createTwoPartyView(const UserData& user, PartySlots& slots, Call<> pushStatus)
{
    const Ref<Sprite> panel = createPicture("partyBg2.png");
    for (const bool isSub : {false, true}) {
        addPicture(*panel, partyRibbon(isSub),
                   Vec{kSlotX[0], isSub ? kSubRowY : kMainRowY} + kRibbonOffset, pivot::kLeft);
        for (int i = 0; i < _PartyData::kPlaces; ++i) {
            addMember(*panel, slots, user, {i, isSub});
        }
    }
    addGuest(*panel, user);
    addPartyStatusButton(*panel->add(make<Menu>()), {kGuestX, kSubRowY}, std::move(pushStatus));
    return panel;
}
