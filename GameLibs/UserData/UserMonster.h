#pragma once

#include <vector>

#include "GameLibs/UserData/OwnedTable.h"
#include "GameLibs/UserData/Records/UserMonsterData.h"

// The monsters that the player owns: user.monsters.find(uniqueId).level.
class UserMonster : public OwnedTable<_UserMonsterData>
{
public:
    explicit UserMonster(UserData& user);

    // Also requests the quests that the monsters open.
    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Requests. Poll each check once a frame: true when the server has agreed and the other
    // affected tables are reloaded. The screen applies the changes to the monsters themselves.

    // Evolves the base monster by one of its recipes.
    void evolUserMonster(unsigned baseId, unsigned recipeId);
    bool checkEvolUserMonster();
    // True when the recipe had expired by the time the server got the request.
    bool isEvolutionExpired() const { return _evolExtra; }

    void composeUserMonster(unsigned baseId, const std::vector<unsigned>& materials);
    bool checkComposeUserMonster();

    void sellUserMonster(const std::vector<unsigned>& uniqueIds);
    bool checkSellUserMonster();

    // True when the server had carried out the last of these changes before its reply was lost. The
    // result has then been loaded, and the screen books nothing.
    bool wasDoneBefore() const { return _wasDoneBefore; }

    // Has the server add monsters, which get unique ids there, and loads the table again. No screen
    // asks for it.
    void addMonsterData(const std::vector<_UserMonsterData>& monsters);
    bool checkMonsterAddRequestData();

    // --- Changes that are made at once, and sent to the server

    void favoriteUserMonster(unsigned uniqueId, bool favorite);

    // Equips a weapon; a `weaponId` of 0 takes it off.
    void setAtkWeaponID(unsigned uniqueId, unsigned weaponId);
    void setDefWeaponID(unsigned uniqueId, unsigned guardId);
    struct Equipment
    {
        unsigned uniqueId = 0;
        unsigned weaponId = 0;
        unsigned guardId = 0;
    };
    void setWeapons(const std::vector<Equipment>& equipment);
    // Takes the equipment off all monsters. Poll the check once a frame: true when the server has
    // replied.
    void removeAllWeapons();
    bool checkRemoveAllWeapons();

    // --- Changes that the server has made already. With `send` it is told to delete the monsters.

    void removeUserMonster(unsigned uniqueId, bool send = false) { eraseSlot({uniqueId}, send); }
    // Removes monsters, such as a fusion's materials, up to the first that the player doesn't own.
    void eraseSlot(const std::vector<unsigned>& uniqueIds, bool send = false);
    void addPlus(unsigned uniqueId, int plus);
    void setSkillID(unsigned uniqueId, unsigned skillId);
    // `styleId` is the id of the monster whose look this monster wears; 0: its own.
    void setStyleID(unsigned uniqueId, unsigned styleId);
    // Turns the monster into another kind, whose highest level may be lower.
    void changeMonsterID(unsigned uniqueId, unsigned monsterId);

    // Also reads other players' monsters, which the server sends in the same format.
    _UserMonsterData readRecord(const Row& row) const override;

private:
    void noteChange(const Reply& reply);
    bool checkChange();

    Exchange _evolution{{.path = "/user_monster/evol.php",
                         .tag = "UserMonsterEvol",
                         .reply = Content::none(),
                         .pays = true}};
    Exchange _fusion{{.path = "/user_monster/compose.php",
                      .tag = "UserMonsterCompose",
                      .reply = Content::none(),
                      .pays = true}};
    Exchange _sale{{.path = "/user_monster/sell.php",
                    .tag = "UserMonsterSell",
                    .reply = Content::none(),
                    .pays = true}};
    Exchange _unequipping{"/user_monster/remove_all_equipment.php", "UserMonsterAllRemove",
                          Content::none()};
    Exchange _insertion{"/user_monster/insert.php", "UserMonsterInsert", Content::none()};
    bool _evolExtra = false;  // the evolution's reply had more than its result code
    bool _wasDoneBefore = false;
};
