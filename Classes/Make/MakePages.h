#pragma once

#include "Classes/Make/MakeRules.h"
#include "GameLibs/Pictures/ItemRows.h"
#include "GameLibs/Pictures/Stats.h"

struct _UserWeaponData;

// The pieces from which the workshop's pages, popups and rows are put together.

// --- Texts

// "×3", and nothing for a single piece.
std::string productCountText(int count);
// "01:02:05".
std::string durationText(std::time_t seconds);

// --- Pages

// The middle of a screen's panel of that height, and of the button below it.
engine::Vec panelPlace(float height);
engine::Vec panelButtonPlace();
// The middle of the panel that stands in place of an empty list of recipes or weapons to refine.
engine::Vec emptyListPlace();

// Heights are parts of the page's height.
void addItemName(engine::Node& page, const _ItemData& item, float height);
void addPageText(engine::Node& page, const std::string& text, float height);

// An item's icon on the left of a page and its figures on the right.
struct ItemSummary
{
    const _ItemData& item;
    std::string mark;  // on the icon
    WeaponPower power{item.attack, item.defence};
};
ItemSummary summaryOf(const UserData& user, const _UserWeaponData& weapon);

struct ShownSummary
{
    engine::Sprite* icon;
    Stats stats;
};
ShownSummary addItemSummary(engine::Node& page, const ItemSummary& summary, float height);
// Writes "（+12）" behind a figure.
void addChange(ExLabel& figure, int change);

// --- Rows

// The row of an owned weapon, with its plus value.
ItemRow createWeaponRow(const UserData& user, unsigned weaponId);
// Marks an equipped weapon and shows its wearer. Returns false for a free weapon.
bool markWearer(const ItemRow& row, const UserData& user, unsigned weaponId);
// Adds a price under the row's upper edge, at the part `x` of its width, and moves the stars down.
void addRowPrice(const ItemRow& row, int gold, float x);
