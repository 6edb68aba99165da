#pragma once

#include <string>
#include <string_view>

#include "GameLibs/UserData/Records/GuestUserData.h"

// A present of the catalogue, or a wish.
struct Present
{
    // From "kind:id:count" and two optional numbers. The empty wish "0" gives kind 0.
    static Present read(std::string_view text);

    // Equipment (kind 4) and all other items (8) share a table.
    bool isItem() const { return kind == 4 || kind == 8; }
    bool isMonster() const { return kind == 6; }
    // A wish matches by kind and id, whatever its count.
    bool isAmong(const Wishes& wishes) const;

    int kind = 0;
    unsigned id = 0;
    int count = 0;
    // The game only passes these on to the server.
    int extra1 = 1;
    int extra2 = 0;
};
