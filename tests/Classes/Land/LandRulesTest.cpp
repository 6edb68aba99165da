#include <gtest/gtest.h>

#include "Classes/Land/MonsterOrder.h"
#include "Classes/Land/OrganizeRules.h"
#include "Classes/Land/SaleRules.h"
#include "tests/Classes/Land/ListGame.h"

namespace {

using Ids = std::vector<unsigned>;

struct Owned
{
    unsigned kind;
    int level = 1;
    int plus = 0;
    unsigned weapon = 0;
};
struct Piece
{
    unsigned item;
    int attack = 0;  // on top of the item's
    int defence = 0;
};

// Starts the game with only these monsters and pieces, each numbered from 1, and empty parties.
void own(ListGame& game, const std::vector<Owned>& monsters, const std::vector<Piece>& pieces = {},
         const std::vector<std::array<int, 3>>& slots = {})
{
    // Progress in a quest would raise the power of its family.
    game.record.clear("quests");
    game.record.clear("quest_stages");
    game.record.clear("monsters");
    int number = 0;
    for (const Owned& m : monsters) {
        game.record.add("monsters",
                        {0, ++number, m.kind, m.level, 0, m.plus, 0, m.weapon, 0, 0, 0, 0});
    }
    game.record.clear("weapons");
    number = 0;
    for (const Piece& p : pieces) {
        const int kind = p.item > 100'000 ? _ItemData::Guard : _ItemData::Weapon;
        game.record.add("weapons", {0, ++number, p.item, kind, 0, p.attack, p.defence, 0, 0, 0});
    }
    game.record.clear("parties");
    for (int slot = 1; slot <= 20; ++slot) {
        const auto given = std::ranges::find(slots, slot, [](const auto& s) { return s[0]; });
        const std::array<int, 3> row = given == slots.end() ? std::array{slot, 0, 0} : *given;
        game.record.add("parties", {row[0], row[1], row[2]});
    }
    game.start();
}

}  // namespace

TEST(LandRulesTest, SalePrices)
{
    constexpr struct
    {
        int rarity, level, plus, price;
    } kCases[] = {{2, 7, 3, 1392}, {1, 1, 0, 120}, {3, 28, 3, 6912}, {6, 99, 99, 203184}};
    for (const auto& c : kCases) {
        EXPECT_EQ(sellMonsterPrice(c.rarity, c.level, c.plus), c.price) << c.rarity;
    }
}

TEST(LandRulesTest, ListsPutPartyMembersFirstAndKeepTiesInOrder)
{
    ListGame game;
    // Undead but for 4, a devil, and 6, a dark undead. The selected party is 5 and, in its sub row,
    // 2; the second party has 6 and 5.
    own(game, {{101, 9, 2}, {102, 5}, {102, 9, 2}, {141, 1, 0, 1}, {101, 5}, {109, 1, 1}},
        {{10006}}, {{1, 0, 2}, {2, 5, 0}, {5, 6, 0}, {6, 5, 0}});
    const struct
    {
        const char* name;
        UserLand::View view;
        PartyScope first;
        Ids list;
    } cases[] = {
        {"as acquired", {kSortAcquired}, PartyScope::Selected, {5, 2, 1, 3, 4, 6}},
        {"all parties", {kSortAcquired}, PartyScope::All, {5, 6, 2, 1, 3, 4}},
        {"rarity", {kSortRarity}, PartyScope::Selected, {2, 5, 6, 3, 1, 4}},
        {"level", {kSortLevel}, PartyScope::Selected, {5, 2, 1, 3, 4, 6}},
        {"attack, with the weapon", {kSortAttack}, PartyScope::Selected, {2, 5, 4, 6, 3, 1}},
        {"defence", {kSortDefence}, PartyScope::Selected, {2, 5, 6, 3, 1, 4}},
        {"both", {kSortTotal}, PartyScope::Selected, {2, 5, 4, 6, 3, 1}},
        {"plus", {kSortPlus}, PartyScope::Selected, {5, 2, 1, 3, 6, 4}},
        {"no undead, dark or not", {kSortAcquired, 0b10}, PartyScope::All, {4}},
        {"nothing", {kSortLevel, 0b1111110}, PartyScope::All, {}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(SelectUtil::sortMonster(game.user(), c.view, c.first), c.list) << c.name;
    }
}

TEST(LandRulesTest, TheStrongestEightAreRankedWithTheirTies)
{
    ListGame game;
    // Attack 74 for the first six. Of those 3 is the rarest, 4 has a plus value, 1 has the lower
    // monster id, and 6 is newer than its twin 5. The weapon of 9 doesn't count.
    own(game,
        {{101, 15},
         {261, 15},
         {102},
         {201, 15, 2},
         {261, 15},
         {261, 15},
         {105},
         {281, 20},
         {121, 1, 0, 1}},
        {{10007}});
    EXPECT_EQ(computeStrongestParty(game.user(), OrganizeMode::Attack),
              (Ids{7, 3, 4, 1, 6, 5, 2, 8}));
    EXPECT_EQ(computeStrongestParty(game.user(), OrganizeMode::Defence),
              (Ids{7, 8, 4, 3, 6, 5, 2, 1}));
}

TEST(LandRulesTest, LockedSlotsTakeNobodyAndTheRestIsEmptied)
{
    _PartyData parties{.selected = 1};
    parties.main = {{{9, 9, 9, 9}, {7, 0, 8, kLockedSlot}}};
    parties.sub[1] = {0, 6, 5, kLockedSlot};
    const _PartyData filled = fillSelectedParty(parties, {1, 2, 3, 4});
    EXPECT_EQ(filled.main[1], (_PartyData::Row{1, 2, 3, kLockedSlot}));
    EXPECT_EQ(filled.sub[1], (_PartyData::Row{4, 0, 0, kLockedSlot}));
    EXPECT_EQ(filled.main[0], parties.main[0]);
    EXPECT_EQ(membersBeforeGap(parties), Ids{7});
    EXPECT_EQ(membersBeforeGap(filled), (Ids{1, 2, 3, 4}));
}

TEST(LandRulesTest, EquipmentIsRankedInTwoWaysAndHandedOutByType)
{
    ListGame game;
    // A ghost, a dark undead and two undead. Piece 1 is an axe that ghosts can't carry; 2 to 4 have
    // attack 140; 5 has less attack, but more with its defence.
    own(game, {{181}, {109}, {101}, {101}},
        {{10104}, {10404, 7}, {10004}, {10004}, {10204}, {100001}, {100002}});
    const EquipmentRanking byOwnKind = computeStrongestEquip(game.user());
    EXPECT_EQ(byOwnKind.weapons, (Ids{1, 4, 3, 2, 5}));
    EXPECT_EQ(byOwnKind.guards, (Ids{7, 6}));
    EXPECT_EQ(rankByTotalPower(game.user()).weapons, (Ids{1, 5, 3, 4, 2}));

    std::vector<Ids> given;
    for (const auto& e : handOut(game.user(), {1, 2, 3, 4}, byOwnKind)) {
        given.push_back({e.uniqueId, e.weaponId, e.guardId});
    }
    EXPECT_EQ(given, (std::vector<Ids>{{1, 4, 7}, {2, 3, 6}, {3, 1, 0}, {4, 2, 0}}));
}

// A ghost can't carry any of the eight strongest weapons.
TEST(LandRulesTest, WhoCantCarryTheStrongestPiecesGetsTheNextOne)
{
    ListGame game;
    std::vector<Piece> pieces(8, {10107});
    pieces.push_back({10001});
    own(game, {{181}}, pieces);
    EXPECT_EQ(handOut(game.user(), {1}, computeStrongestEquip(game.user())).at(0).weaponId, 9u);
}
