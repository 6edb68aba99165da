#pragma once

#include <string>
#include <vector>

#include "GameLibs/UserData/OwnedTable.h"
#include "GameLibs/UserData/UserMonsterData.h"

// The monsters that the player owns: user.monsters.find(uniqueId).level.
class UserMonster : public OwnedTable<_UserMonsterData>
{
public:
    explicit UserMonster(UserData& user);

    // With the quests that the monsters open.
    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Requests. Once a frame: true when the server has agreed, and what that changes elsewhere
    // is here. What becomes of the monsters, the screen shows and does.

    // By one of the base's recipes.
    void evolUserMonster(unsigned baseId, unsigned recipeId);
    bool checkEvolUserMonster();
    // The recipe was no longer on when the server heard of it.
    bool isEvolutionExpired() const { return _evolutionExpired; }

    void composeUserMonster(unsigned baseId, const std::vector<unsigned>& materials);
    bool checkComposeUserMonster();

    void sellUserMonster(const std::vector<unsigned>& uniqueIds);
    bool checkSellUserMonster();

    // --- Changes that are made at once. The server is told.

    void favoriteUserMonster(unsigned uniqueId, bool favorite);

    // 0 takes it off.
    void setAtkWeaponID(unsigned uniqueId, unsigned weaponId);
    void setDefWeaponID(unsigned uniqueId, unsigned guardId);
    struct Equipment
    {
        unsigned uniqueId = 0;
        unsigned weaponId = 0;
        unsigned guardId = 0;
    };
    void setWeapons(const std::vector<Equipment>& equipment);
    // From all monsters. Once a frame: true when the server knows.
    void removeAllWeapons();
    bool checkRemoveAllWeapons();

    // --- Changes that the server has made already

    void addPlus(unsigned uniqueId, int plus);
    void setSkillID(unsigned uniqueId, unsigned skillId);
    // The id of the monster whose look it wears; 0: its own.
    void setStyleID(unsigned uniqueId, unsigned styleId);
    // It becomes another monster, which may not know so high a level.
    void changeMonsterID(unsigned uniqueId, unsigned monsterId);

    // The server tells the monsters of others in the same way.
    _UserMonsterData readRecord(const Row& row) const override;

private:
    std::string writeRecord(const _UserMonsterData& monster) const override;

    Exchange _evolution{"/user_monster/evol.php", "UserMonsterEvol"};
    Exchange _fusion{"/user_monster/compose.php", "UserMonsterCompose"};
    Exchange _sale{"/user_monster/sell.php", "UserMonsterSell"};
    Exchange _unequipping{"/user_monster/remove_all_equipment.php", "UserMonsterAllRemove"};
    bool _evolutionExpired = false;
};
