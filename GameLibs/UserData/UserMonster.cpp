#include "GameLibs/UserData/UserMonster.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// The server's columns 6 and 7 of a monster hold the unique ids of its weapon and its guard.
std::string weaponColumn(unsigned uniqueId)
{
    return ",6:" + std::to_string(uniqueId);
}

std::string guardColumn(unsigned uniqueId)
{
    return ",7:" + std::to_string(uniqueId);
}

// `subject` makes the tag differ from that of other changes, which a retry must not drop.
void sendEquipment(const std::string& subject, const std::vector<std::string>& changes)
{
    sendUnawaited({.path = "/user_monster/update.php",
                   .tag = "UserMonsterUpdate" + subject,
                   .reply = Content::none(),
                   .fields = numbered("param", changes)});
}

}  // namespace

// A reply without a count is an error, not an empty table.
UserMonster::UserMonster(UserData& user)
    : OwnedTable(user, {.path = "/user_monster/select.php",
                        .tag = "UserMonsterSelect",
                        .reply = Content::counted(3, 12)})
{
}

_UserMonsterData UserMonster::readRecord(const Row& row) const
{
    return {
        .monsterId = row.id(2),
        .level = row.number(3),
        .exp = row.number(4),
        .plus = row.number(5),
        .skillId = row.id(6),
        .weaponId = row.id(7),
        .guardId = row.id(8),
        .styleId = row.id(10),
        .favorite = row.flag(11),
    };
}

void UserMonster::select(bool ignoresCommonProcessing)
{
    OwnedTable::select(ignoresCommonProcessing);
    _user.monstersQuest.checkMonstersQuestReleaseData();
}

bool UserMonster::checkSelect()
{
    return OwnedTable::checkSelect() && _user.monstersQuest.checkCheckMonstersQuestReleaseData();
}

// --- Requests

void UserMonster::evolUserMonster(unsigned baseId, unsigned recipeId)
{
    if (baseId == 0 || recipeId == 0) return;
    _evolExtra = false;
    _evolution.ask("&base_id=" + std::to_string(baseId) + "&evol_id=" + std::to_string(recipeId));
}

bool UserMonster::checkEvolUserMonster()
{
    const auto accepted = [this](const Reply& reply) {
        _evolExtra = reply.size() > 1;
        noteChange(reply);
    };
    return _evolution.check(accepted) && checkChange();
}

void UserMonster::composeUserMonster(unsigned baseId, const std::vector<unsigned>& materials)
{
    if (baseId == 0 || materials.empty()) return;
    _fusion.ask("&base_id=" + std::to_string(baseId) + "&compose_ids=" + CPPMyStd::join(materials) +
                "&ultra=1");
}

bool UserMonster::checkComposeUserMonster()
{
    const auto accepted = [this](const Reply& reply) {
        noteChange(reply);
        _user.monstersQuest.checkMonstersQuestReleaseData();
    };
    return _fusion.check(accepted) && checkChange() &&
           _user.monstersQuest.checkCheckMonstersQuestReleaseData();
}

void UserMonster::sellUserMonster(const std::vector<unsigned>& uniqueIds)
{
    if (!uniqueIds.empty()) _sale.ask("&ids=" + CPPMyStd::join(uniqueIds));
}

bool UserMonster::checkSellUserMonster()
{
    return _sale.check([this](const Reply& reply) { noteChange(reply); }) && checkChange();
}

void UserMonster::noteChange(const Reply& reply)
{
    _user.selectStampAndMail();
    _wasDoneBefore = !reply.isWhole();
    if (_wasDoneBefore) _user.selectDataLoad({this, &_user.dataColumns, &_user.items});
}

bool UserMonster::checkChange()
{
    return _user.checkStampAndMail() && _user.checkSelectDataLoad();
}

void UserMonster::addMonsterData(const std::vector<_UserMonsterData>& monsters)
{
    std::vector<std::string> records;
    for (const _UserMonsterData& monster : monsters) {
        records.push_back(CPPMyStd::join(std::array<std::int64_t, 5>{
            monster.monsterId, monster.level, monster.exp, monster.plus, monster.skillId}));
    }
    _insertion.ask(numbered("param", records));
}

bool UserMonster::checkMonsterAddRequestData()
{
    return _insertion.check([this](const Reply&) { select(); }) && checkSelect();
}

// --- Changes that are made at once

void UserMonster::favoriteUserMonster(unsigned uniqueId, bool favorite)
{
    _UserMonsterData* const monster = change(uniqueId);
    if (!monster) return;
    monster->favorite = favorite;
    const std::string id = std::to_string(uniqueId);
    sendUnawaited({.path = "/user_monster/favorite.php",
                   .tag = "UserMonsterFavorite" + id,
                   .reply = Content::none(),
                   .fields = "&unique_id=" + id + "&favorite=" + (favorite ? "1" : "0")});
}

void UserMonster::setAtkWeaponID(unsigned uniqueId, unsigned weaponId)
{
    _UserMonsterData* const monster = change(uniqueId);
    if (!monster) return;
    monster->weaponId = weaponId;
    const std::string id = std::to_string(uniqueId);
    sendEquipment("Weapon" + id, {id + weaponColumn(weaponId)});
}

void UserMonster::setDefWeaponID(unsigned uniqueId, unsigned guardId)
{
    _UserMonsterData* const monster = change(uniqueId);
    if (!monster) return;
    monster->guardId = guardId;
    const std::string id = std::to_string(uniqueId);
    sendEquipment("Guard" + id, {id + guardColumn(guardId)});
}

void UserMonster::setWeapons(const std::vector<Equipment>& equipment)
{
    std::string subject;
    std::vector<std::string> changes;
    for (const Equipment& piece : equipment) {
        _UserMonsterData* const monster = change(piece.uniqueId);
        if (!monster) continue;
        monster->weaponId = piece.weaponId;
        monster->guardId = piece.guardId;
        subject += "," + std::to_string(piece.uniqueId);
        changes.push_back(std::to_string(piece.uniqueId) + weaponColumn(piece.weaponId) +
                          guardColumn(piece.guardId));
    }
    if (!changes.empty()) sendEquipment(subject, changes);
}

void UserMonster::removeAllWeapons()
{
    for (auto& [uniqueId, monster] : _records) {
        monster.weaponId = 0;
        monster.guardId = 0;
    }
    _unequipping.ask();
}

bool UserMonster::checkRemoveAllWeapons()
{
    return _unequipping.check();
}

// --- Changes that the server has made already

void UserMonster::eraseSlot(const std::vector<unsigned>& uniqueIds, bool send)
{
    std::vector<unsigned> erased;
    for (const unsigned uniqueId : uniqueIds) {
        if (_records.erase(uniqueId) == 0) break;
        engine::log("composeID:%u", uniqueId);
        erased.push_back(uniqueId);
    }
    if (send && !erased.empty())
        sendDeletion("/user_monster/delete.php", "UserMonsterDelete", erased);
}

void UserMonster::addPlus(unsigned uniqueId, int plus)
{
    _UserMonsterData* const monster = change(uniqueId);
    if (!monster) return;
    monster->plus =
        std::min(monster->plus + plus, getPlusMax(_master.monsters, monster->monsterId));
}

void UserMonster::setSkillID(unsigned uniqueId, unsigned skillId)
{
    if (_UserMonsterData* const monster = change(uniqueId)) monster->skillId = skillId;
}

void UserMonster::setStyleID(unsigned uniqueId, unsigned styleId)
{
    if (_UserMonsterData* const monster = change(uniqueId)) monster->styleId = styleId;
}

void UserMonster::changeMonsterID(unsigned uniqueId, unsigned monsterId)
{
    _UserMonsterData* const monster = change(uniqueId);
    if (!monster) return;
    const int maxLevel = _master.monsters.find(monsterId).maxLevel;
    if (monster->level >= maxLevel) {
        monster->level = maxLevel;
        monster->exp = 0;
    }
    monster->monsterId = monsterId;
    monster->plus = 0;
}
