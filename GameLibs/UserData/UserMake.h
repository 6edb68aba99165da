#pragma once

#include <set>
#include <vector>

#include "GameLibs/UserData/Records/UserMakeData.h"
#include "GameLibs/UserData/UserTable.h"

// The workshop's slots, and the recipes that the player may use.
class UserMake : public UserTable
{
public:
    explicit UserMake(UserData& user);

    const std::vector<_MakeSlotData>& slots() const { return _slots; }
    // Ignores an index beyond slots().
    void setMakeSlot(int index, const _MakeSlotData& slot, bool tellServer);
    // Poll once a frame: true when the server has stored the slot sent last.
    bool checkMakeSlot();

    // Unlocks recipes for good, as owning an item does.
    void setMakeReleaseList(const std::vector<unsigned>& recipes);
    // The unlocked recipes for one kind of product, and one category unless `category` is 0.
    std::vector<unsigned> getMakeReleaseList(int kind, int category) const;

    MakeChoice choice;

private:
    void read(const Reply& reply) override;

    std::vector<_MakeSlotData> _slots;
    std::set<unsigned> _recipes;
    Exchange _update{"/user_make/update.php", "MakeUpdate", Content::none()};
};
