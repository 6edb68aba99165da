#pragma once

#include "Classes/Adventure/AdventureVisit.h"
#include "Classes/Adventure/Departure/GuestRules.h"
#include "GameLibs/Common/Summon/NewMonsters.h"
#include "GameLibs/SubScene.h"

// The other players whose leader can join the party for this run. A tap takes one along to the
// start check; a long press shows the leader's details.
class GuestList : public SubScene
{
public:
    explicit GuestList(AdventureVisit& visit) : _guests(visit.guests) {}
    void init() override;

private:
    void setGuestList();
    void findGuests();
    void getTmpOther(unsigned areaId);
    void createTable();
    engine::Ref<engine::Node> createRow(const _GuestUserData& guest) const;
    void choose(const _GuestUserData& guest);
    void showStatus(const _GuestUserData& guest);

    UserAdventureData& _run = _user.adventure.adventureData;
    Guests& _guests;
    NewMonsters _newMonsters;
};
