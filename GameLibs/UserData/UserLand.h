#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "GameLibs/GameData/Place.h"
#include "GameLibs/GameData/ServerTable.h"

// The lists of monsters. Each is sorted and filtered in its own way.
enum class ListKind {
    FusionBase,
    Materials,
    Equipment,
    Party,
    Specials,
    Sale,
    Box,
    PictureBook,
    Evolution,
    Styles
};

// The figure by which the automatic organisation ranks monsters.
enum class OrganizeMode { None, Attack, Defence };

// The state that the monster screens keep while the player moves between them. The server knows
// nothing of it; it begins anew whenever the player's data are loaded.
class UserLand : public ServerTable
{
public:
    void select(bool) override { *this = UserLand(); }
    bool checkSelect() override { return true; }

    // --- Lists

    struct View
    {
        int sort = 0;           // 0: in the order of acquisition
        std::bitset<7> hidden;  // by type, from 1
    };
    View& view(ListKind list) { return _views[static_cast<std::size_t>(list)]; }
    // Hides all types, or shows all that the list allows.
    void filterAllON(ListKind list) { view(list).hidden = kAllTypes; }
    void filterAllOFF(ListKind list) { view(list).hidden = UserLand().view(list).hidden; }
    // Like filterAllOFF(), and sorts the picture book as at first. No screen calls it.
    void initFilter(ListKind list)
    {
        filterAllOFF(list);
        view(ListKind::PictureBook).sort = UserLand().view(ListKind::PictureBook).sort;
    }

    // --- Choices. Monsters by their unique ids; 0 is none.

    unsigned selectedUniqueId = 0;  // the monster whose details are shown
    int equipping = 0;              // _ItemData::Weapon or _ItemData::Guard
    Place detailOpener;             // the screen that the details lead back to
    bool detailReadOnly = false;
    unsigned preview = 0;  // a monster id that the details show instead of the monster's own

    int partyPlace = 0;  // the place that is being filled
    bool partySecondRow = false;
    OrganizeMode organizeMode = OrganizeMode::None;

    unsigned fusionBase = 0;  // also the base of an evolution
    std::vector<unsigned> materials;
    unsigned evolution = 0;  // the chosen recipe's id

    std::vector<unsigned> sale;
    unsigned newSpecial = 0;  // the monster that gets a special skill
    unsigned avatar = 0;
    int itemKind = 0;
    std::size_t itemIndex = 0;  // in the list of makeHaveItem()

    // How far the lists are scrolled down, in points.
    float partyScroll = 0;
    float weaponScroll = 0;
    float guardScroll = 0;

private:
    static constexpr std::size_t kLists = static_cast<std::size_t>(ListKind::Styles) + 1;
    static constexpr unsigned kAllTypes = 0b1111110;
    static constexpr unsigned kHumans = 0b1000000;  // can't be the base of a fusion

    static std::array<View, kLists> sortFilterInit()
    {
        std::array<View, kLists> views;
        views[static_cast<std::size_t>(ListKind::FusionBase)].hidden = kHumans;
        views[static_cast<std::size_t>(ListKind::PictureBook)].sort = 1;
        return views;
    }

    std::array<View, kLists> _views = sortFilterInit();
};
