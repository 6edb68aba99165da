#pragma once

#include <vector>

#include "GameLibs/SubScene.h"

// The owned weapons or guards (UserLand::equipping) for the monster of the details page. One is put
// on after a look at its figures, and is taken from the monster that wore it.
class Equip : public SubScene
{
public:
    void init() override;

private:
    bool isWeapon() const { return _user.land.equipping == _ItemData::Weapon; }
    unsigned wornBy(const _UserMonsterData& monster) const;
    std::vector<unsigned> wearersOf(unsigned piece) const;
    void setWorn(unsigned uniqueId, unsigned piece);

    engine::Ref<engine::Node> createRow(unsigned piece) const;
    void viewEquipCheckPopUp(unsigned piece);
    void putOn(unsigned piece);
    void pushRemoveEquip();

    std::vector<unsigned> _pieces;  // unique ids
};
