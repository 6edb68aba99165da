// What the player owns in a played test, compared with the server's record and over a restart.

#include <gtest/gtest.h>

#include <sstream>

#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "standin/server/Rows.h"
#include "tests/Classes/WholeGame.h"

namespace {

std::vector<unsigned> allItems()
{
    return MasterData::getInstance().items.idsWhere([](const auto&) { return true; });
}

// What the player owns, as the game shows it, a line for each thing.
std::string belongings()
{
    const UserData& user = WholeGame::user();
    const _UserBaseData& me = user.me;
    std::ostringstream all;
    all << me.name << ", level " << me.level << ", experience " << me.exp << "\ntutorial step "
        << user.tutorial.tutorialNum << "\ngold " << me.gold << "\npaid stones " << me.paidStones
        << "\nfree stones " << me.freeStones << "\nsouls " << me.souls << "\nmedals " << me.medals
        << "\nfree changes of style " << me.freeStyleChanges << "\nfree changes of skill "
        << me.freeSkillChanges << "\nextensions";
    for (const int level : me.extensions) {
        all << ' ' << level;
    }
    for (const auto& [number, monster] : user.monsters.records()) {
        all << "\nmonster " << number << ": " << monster.monsterId << ", level " << monster.level
            << ", experience " << monster.exp << ", plus " << monster.plus << ", skill "
            << monster.skillId << ", style " << monster.styleId;
    }
    for (const auto& [number, weapon] : user.weapons.records()) {
        all << "\nweapon " << number << ": " << weapon.itemId << ", plus " << weapon.plus;
    }
    for (const unsigned id : allItems()) {
        if (const int count = user.items.getItemNum(id)) all << "\nitem " << id << ": " << count;
    }
    return all.str();
}

// What the game tells the server without waiting for a reply: titles, equipment and parties.
std::string arrangements()
{
    const UserData& user = WholeGame::user();
    std::ostringstream all;
    all << "avatar " << user.me.avatarId << "\ntitle " << user.me.titleId << " of";
    for (const unsigned id : user.titles.records()) {
        all << ' ' << id;
    }
    for (const auto& [number, monster] : user.monsters.records()) {
        all << "\nmonster " << number << ": weapon " << monster.weaponId << ", guard "
            << monster.guardId << (monster.favorite ? ", favourite" : "");
    }
    const _PartyData& parties = user.parties.data();
    all << "\nparty " << parties.selected << " of";
    for (const auto* const rows : {&parties.main, &parties.sub}) {
        for (const _PartyData::Row& row : *rows) {
            for (const unsigned monster : row) {
                all << ' ' << monster;
            }
            all << ',';
        }
    }
    return all.str();
}

}  // namespace

void WholeGame::expectSameAfterRestart(bool hearsAll, Caller caller)
{
    step(10);  // requests that nobody waits for leave
    settle(caller);
    const std::string owned = belongings(), arranged = arrangements();
    start(caller);
    const testing::ScopedTrace trace(caller.file_name(), static_cast<int>(caller.line()), "");
    EXPECT_EQ(belongings(), owned);
    if (hearsAll) EXPECT_EQ(arrangements(), arranged);
}

void WholeGame::expectServersBooks(Caller caller) const
{
    using standin::kKey, standin::number;
    namespace own = standin::ownMonster;
    const testing::ScopedTrace trace(caller.file_name(), static_cast<int>(caller.line()), "");
    const UserData& user = WholeGame::user();
    const _UserBaseData& me = user.me;
    EXPECT_EQ(me.gold, record.gold());
    EXPECT_EQ(me.stones(), record.stones());
    EXPECT_EQ(me.paidStones, record.number(userData::kTable, userData::kPaidStones));
    EXPECT_EQ(me.souls, record.number(userData::kTable, userData::kSouls));
    EXPECT_EQ(me.medals, record.number(userData::kTable, userData::kMedals));
    EXPECT_EQ(me.level, record.number(chara::kTable, chara::kLevel));
    EXPECT_EQ(me.exp, record.number(chara::kTable, chara::kExperience));
    EXPECT_EQ(me.actionPointMax, record.number(chara::kTable, chara::kMostActionPoints));

    const standin::Table monsters = record.rows("monsters");
    EXPECT_EQ(user.monsters.records().size(), monsters.size());
    for (const standin::Row& row : monsters) {
        const _UserMonsterData& monster = user.monsters.find(std::stoul(row[kKey]));
        const std::vector<long> booked{monster.monsterId, monster.level,   monster.exp,
                                       monster.plus,      monster.skillId, monster.styleId};
        const std::vector<long> stored{number(row, own::kKind),       number(row, own::kLevel),
                                       number(row, own::kExperience), number(row, own::kPlus),
                                       number(row, own::kSkill),      number(row, own::kStyle)};
        EXPECT_EQ(booked, stored) << "monster " << row[kKey];
    }
    const standin::Table weapons = record.rows("weapons");
    EXPECT_EQ(user.weapons.records().size(), weapons.size());
    for (const standin::Row& row : weapons) {
        const _UserWeaponData& weapon = user.weapons.find(std::stoul(row[kKey]));
        EXPECT_EQ(weapon.itemId, number(row, standin::ownWeapon::kItem)) << "weapon " << row[kKey];
        EXPECT_EQ(weapon.plus, number(row, standin::ownWeapon::kPlus)) << "weapon " << row[kKey];
    }
    for (const unsigned id : allItems()) {
        EXPECT_EQ(user.items.getItemNum(id), record.items(id)) << "item " << id;
    }
    EXPECT_EQ(user.titles.records().size(), record.rows("titles").size());
    EXPECT_EQ(user.avatars.records().size(), record.rows("avatars").size());
    for (const standin::Row& row : record.rows("dungeons")) {
        EXPECT_EQ(user.adventure.dungeonState(std::stoul(row[kKey])),
                  number(row, standin::ownDungeon::kState))
            << "dungeon " << row[kKey];
    }
}
