#pragma once

#include <functional>

#include "Classes/Make/MakeRules.h"
#include "GameLibs/Pictures/ItemRows.h"
#include "GameLibs/Pictures/Stats.h"
#include "engine/Menu.h"

struct _UserWeaponData;

// The pieces from which the workshop's pages, popups and rows are put together.

// --- Texts

// "×3", and nothing for a single piece.
std::string productCountText(int count);
// "01:02:05".
std::string durationText(std::time_t seconds);

// --- Pages

// An empty page of the popup's size, and the popup with such a page in it.
engine::Ref<engine::Node> createPage();
void openPopUp(const engine::Ref<engine::Node>& page);
// Puts a Return button under the popup.
void awaitReturn(engine::Call<> pressed);

// The middle of a screen's panel of that height, and of the button below it.
engine::Vec panelPlace(float height);
engine::Vec panelButtonPlace();
// Stands in place of an empty list. `textHeight` is a part of the panel's height.
void addEmptyListPanel(engine::Node& screen, const std::string& text, float textHeight);
inline constexpr float kNoItemTextHeight = 0.7f;

// Heights are parts of the page's height.
void addItemName(engine::Node& page, const _ItemData& item, float height);
void addPageText(engine::Node& page, const std::string& text, float height);
// Writes "caption：" left of the place and the value right of it; returns the value.
ExLabel* addFigure(engine::Node& page, const std::string& caption, const std::string& value,
                   engine::Vec part, const TextStyle& captionStyle = whiteText(11));
// A stone with "×" and the count, beginning at the place.
void addStonePrice(engine::Node& page, int stones, engine::Vec place);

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
// Says that the weapon is equipped and shows by whom. Returns false for a free weapon.
bool markWearer(const ItemRow& row, const UserData& user, unsigned weaponId);
// Adds a price to the upper right corner, and moves the stars below it.
void addRowPrice(const ItemRow& row, int gold);
void greyOut(engine::Node& row);
