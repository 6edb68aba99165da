#include "Classes/Land/SelectParty.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/ColumnNumbers.h"

namespace {

constexpr float kRemoveButtonDrop = 5;  // below the stage

}  // namespace

SelectParty::SelectParty()
    : MonsterListScreen(
          {.list = ListKind::Party, .headline = "SelectParty", .back = place::kEditParty})
{
}

void SelectParty::init()
{
    MonsterListScreen::init();
    const UserLand& land = _user.land;
    if (cameFrom() == ownPlace()) addPartyCharacter(*_stage, false);

    const _PartyData::Row& row = _user.parties.data().row(land.partySecondRow);
    if (memberIn(row.at(static_cast<std::size_t>(land.partyPlace))) != 0 && !isLeaderSlot())
        addStageCornerButton(*this, "removeMonsterButton.png", "",
                             {this, [this] { pushRemoveButton(); }}, kRemoveButtonDrop);
}

SelectUtil::Marks SelectParty::marksOf(unsigned uniqueId) const
{
    const bool isMember = MonsterListScreen::marksOf(uniqueId).selected;
    return {.selected = isMember, .mask = isMember ? picture::kIconMask : nullptr};
}

void SelectParty::viewSelectMonster(unsigned uniqueId)
{
    if (isPartyMember(_user.parties.data(), PartyScope::Selected, uniqueId)) return;
    askToChoose(uniqueId, [this, uniqueId] { fillSlot(uniqueId); });
}

void SelectParty::pushRemoveButton()
{
    playSound(sound::kPress);
    fillSlot(0);
}

void SelectParty::fillSlot(unsigned uniqueId)
{
    const UserLand& land = _user.land;
    if (!land.partySecondRow) changePartyMonsterAnimation(*_stage, land.partyPlace, uniqueId);
    _user.parties.setPartyMonsterStatus(land.partyPlace, uniqueId, land.partySecondRow);
    if (isLeaderSlot()) _user.charaUpdate.send({{CharaColumn::Leader, std::to_string(uniqueId)}});
    if (!returnToStartCheck()) openScreen(place::kEditParty);
}

void SelectParty::pushReturnButton()
{
    if (returnToStartCheck()) return playSound(sound::kCancel);
    MonsterListScreen::pushReturnButton();
}
