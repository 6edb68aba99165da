#pragma once

#include <optional>

#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "engine/Menu.h"

class BattleItemButtons;
class ExLabelNumber;

// The last look at party and guest before a run. The player can change the party, switch battle
// items on, and leave. A popup names any obstacle to leaving (StartRules.h).
class StartCheck : public SubScene
{
public:
    void init() override;
    void proc() override;
    bool touchBegan(const engine::Touch& touch) override;

private:
    enum class Departure {
        NotYet,
        Confirmed,  // in a popup that is still closing
        UnderWay
    };

    void addBoostFrame();
    void partyViewInit();
    PartyPowerQuery powerQuery() const;
    bool isIdle() const { return _departure == Departure::NotYet; }

    void chooseMember(PartySlots::Slot slot);
    void showMember(unsigned uniqueId);
    bool goToLand(Place screen);

    void pushDecision();
    void viewPartySpacePopUp();
    void viewSubPartySpacePopUp();
    void viewNoneSubLeaderPopUp();
    void viewRestrictPopUp(const std::vector<RestrictData>& members);
    void viewRestrictPopUpMonstersQuest(const std::vector<RestrictData>& wanted);
    void viewItemEffectTimeup();
    void awaitAnswer(const std::vector<PopUpButton>& buttons, engine::Vec offset = {});
    void answer(PopUpButton pressed);

    void toDungeonEntry();
    void toDungeonEntrySender();

    UserAdventureData& _run = _user.adventure.adventureData;
    std::optional<TypePowerUp> _powerUp;
    Departure _departure = Departure::NotYet;

    PartySlots* _slots = nullptr;
    engine::Node* _partyView = nullptr;
    engine::MenuItem* _leaveButton = nullptr;
    engine::Menu* _listButton = nullptr;
    ReturnButton* _returnButton = nullptr;
    BattleItemButtons* _items = nullptr;
    engine::Weak<ExLabelNumber> _boost;
};
