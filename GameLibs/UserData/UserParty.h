#pragma once

#include <map>

#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/Records/UserMonsterData.h"
#include "GameLibs/UserData/UserTable.h"

// The player's parties. A parameter `second` selects the second row.
class UserParty : public UserTable
{
public:
    explicit UserParty(UserData& user)
        : UserTable(user, {.path = "/user_party/select.php",
                           .tag = "UserPartySelect",
                           .reply = Content::such(isWhole)})
    {
    }

    const _PartyData& data() const { return _parties; }

    // --- The members of the selected party

    int getPartyMonsterNum(bool second = false) const;
    // The members by unique id.
    std::map<unsigned, _UserMonsterData> getPartyMonsterData(bool second = false) const;
    int getAverageLv(bool second = false) const;

    // --- Changes. Each is sent to the server.

    // Selects a party, 0 to 4. Its leader represents the player from now on.
    void setSelectPartyNum(int party);
    // Puts a monster in place 0 to 3 of the selected party; a `uniqueId` of 0 empties the place.
    void setPartyMonsterStatus(int place, unsigned uniqueId, bool second = false);
    // Empties the places whose monster the operator has taken back: with it, the server would
    // refuse each departure.
    void emptyLostPlaces();
    // Opens the fourth place of every party. Poll the check once a frame.
    void partyLockFree();
    bool checkPartyLockFree() { return _lockFree.check(); }

    // Sends the selected party to the server again before a run. Poll the check once a frame.
    void updateSelectParty();
    bool checkUpdateSelectPartyRequestData();

private:
    static bool isWhole(const Reply& reply);
    void read(const Reply& reply) override;

    static constexpr const char* kUpdateScript = "/user_party/update.php";

    _PartyData _parties;
    Exchange _lockFree{Request{.path = kUpdateScript,
                               .tag = "UserPartyUpdateLockFree",
                               .reply = Content::none(),
                               .awaited = false}};
    Exchange _selection{"/user_party/update_select_party.php", "UserPartyUpdateSelectParty",
                        Content::none()};
};
