#pragma once

#include <array>
#include <bitset>
#include <optional>
#include <vector>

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
        int sort = 0;           // 0: as the monsters came
        std::bitset<7> hidden;  // by type, from 1
    };
    View& view(ListKind list) { return _views[static_cast<std::size_t>(list)]; }
    // Hides all types, or shows all that have a place there.
    void filterAllON(ListKind list) { view(list).hidden = kAllTypes; }
    void filterAllOFF(ListKind list) { view(list).hidden = UserLand().view(list).hidden; }

    // --- Choices. Monsters by their unique ids; 0 is none.

    unsigned detail = 0;  // the monster whose details are shown
    int equipping = 0;    // the kind of item: its weapon or its guard
    bool detailFromParty = false;
    bool detailReadOnly = false;
    unsigned preview = 0;  // the kind of monster that the details show in place of its own

    int partyPlace = 0;  // the one that is being filled
    bool partySecondRow = false;

    unsigned fusionBase = 0;  // also of an evolution
    std::vector<unsigned> materials;
    bool explainsFusion = false;
    unsigned evolution = 0;  // the recipe; while there are several, the base's kind of monster

    std::vector<unsigned> sale;
    unsigned newSpecial = 0;  // the monster that gets one
    unsigned avatar = 0;
    int itemKind = 0;
    int itemIndex = 0;  // in the list of all that the player has

    // The lists' scroll offsets; empty until a list has been scrolled.
    std::optional<float> partyScroll;
    std::optional<float> weaponScroll;
    std::optional<float> guardScroll;

private:
    static constexpr unsigned kAllTypes = 0b1111110;
    static constexpr unsigned kHumans = 0b1000000;

    // Humans are no base of a fusion; the picture book begins with what came first.
    std::array<View, 10> _views{{{0, kHumans}, {}, {}, {}, {}, {}, {}, {1, 0}}};
};
