#include "GameLibs/UserData/Rules/Power.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "GameLibs/Core/ToInt.h"
#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/PartySkills.h"
#include "GameLibs/UserData/UserData.h"

namespace {

// Also the index of a special skill's value for that stat.
enum Stat : std::size_t { Attack, Defence };

// The bonuses that can raise the power of a monster.
enum Step {
    Quest,    // the bonus of the family's quest, rounded down
    QuestUp,  // the same, rounded up
    // The monster's own skill, by effect
    OwnItself,
    OwnArmed,
    OwnForTribe,
    OwnForSkills,
    OwnForParty,  // a skill for the party, applied to its owner alone; rounded down
    // All skills of the party and the guest
    PartyTribe,
    PartyRarity,
    PartyDark,
    PartyAttack,
    PartyAll,
    PartyGuest,
    Stage,
    Area,
};
using Steps = std::vector<Step>;

// Each step rounds to a whole number, so the order of the steps decides the last digits. Weapon and
// guard are added last. Each table has a list for attack and one for defence.
const Steps kMonsterInAdventure[] = {
    {OwnItself, PartyAttack, OwnForTribe, OwnForSkills, PartyTribe, PartyRarity, OwnArmed,
     PartyDark, Stage, QuestUp, Area},
    {OwnItself, QuestUp, OwnForTribe, OwnForSkills, PartyTribe, PartyRarity, OwnArmed, PartyDark,
     PartyAll, Area},
};
const Steps kMonsterElsewhere[] = {
    {OwnItself, OwnForParty, OwnArmed, QuestUp, Area},
    {OwnItself, QuestUp, OwnForParty, OwnArmed, Area},
};
const Steps kMember[] = {
    {Quest, OwnItself, OwnForSkills, PartyTribe, PartyRarity, OwnArmed, OwnForTribe, PartyDark,
     PartyAttack, Area},
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyTribe, PartyRarity, PartyDark, PartyAttack,
     OwnArmed, Area},
};
const Steps kGuestInTotal[] = {
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyTribe, PartyRarity, OwnArmed, PartyDark,
     PartyAttack, PartyGuest, Area},
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyTribe, PartyRarity, PartyDark, PartyAttack,
     OwnArmed, PartyGuest, Area},
};
const Steps kGuestAlone[] = {
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyTribe, PartyRarity, PartyDark, PartyAttack,
     PartyGuest, OwnArmed, Stage, Area},
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyTribe, PartyRarity, PartyDark, PartyAttack,
     PartyGuest, OwnArmed, Area},
};
const Steps kStewardAlone[] = {
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyAttack, PartyGuest, OwnArmed, Stage, Area},
    {Quest, OwnItself, OwnForSkills, OwnForTribe, PartyAttack, PartyGuest, OwnArmed, Area},
};

int raise(int value, float factor)
{
    return toInt(std::ceil(static_cast<float>(value) * factor));
}

// --- The bonuses of stage and area

float stageFactor(const UserData& user)
{
    return user.adventure.adventureData.stageBonus == StageBonus::Attack ? 1.5f : 1.0f;
}

double areaFactor(Stat stat, const _CharacterData& monster, const TypePowerUp* powerUp)
{
    enum Mode { kAttackOnly = 1, kDefenceOnly, kBoth };
    if (!powerUp) return 1;
    const auto rateIf = [stat](int mode, bool applies, int rate) {
        const bool counts = mode == kBoth || mode == (stat == Attack ? kAttackOnly : kDefenceOnly);
        return counts && applies && rate != 0 ? rate : 1.0;
    };
    return rateIf(powerUp->typeMode, powerUp->types.contains(monster.tribe()), powerUp->typeRate) *
           rateIf(powerUp->idMode, powerUp->ids.contains(monster.group), powerUp->idRate);
}

// --- A monster's equipment

int weaponPower(int own, int item, int plus, int bonus)
{
    const float factor = 1.0f + static_cast<float>(plus) * 0.05f;
    return toInt(std::floor(static_cast<float>(1.0 * own + item) * factor) + 1.0 * bonus);
}

struct Equipment
{
    double sum = 0;    // a whole number
    float factor = 1;  // of a skill for this category of weapon
};

Equipment equip(Stat stat, const ItemMaster& items, const _SkillData& skill,
                const _UserWeaponData& weapon, const _UserWeaponData& guard)
{
    Equipment equipment;
    const float value = skill.values[stat];
    const auto add = [&](const _UserWeaponData& piece, int place) {
        if (piece.itemId == 0) return;
        equipment.sum += stat == Attack ? getAtk(items, piece) : getDef(items, piece);
        if (skill.effect == _SkillData::Equipment && skill.subKind() == place)
            equipment.sum += toInt(value);
        const bool fitsSkill = skill.effect == _SkillData::Armed &&
                               skill.subKind() == items.find(piece.itemId).category;
        if (fitsSkill && value > 0) equipment.factor *= value;
    };
    add(weapon, 1);
    add(guard, 2);
    return equipment;
}

// --- The bonus of the family's quest

// The bonus is a step ahead of the difficulty once all its stages are cleared.
int questStep(const UserData& user, unsigned family)
{
    const UserMonstersQuestData& progress = user.monstersQuest.getUserMonstersQuestData(family);
    const unsigned difficulty = progress.difficulty;
    const unsigned cleared =
        user.monstersQuest.getUserMonstersQuestStageData(family, difficulty).cleared;
    const _monstersQuestMasterData& quest =
        user.master.monstersQuests.getMonstersQuestDataTribeGroup(family, difficulty);
    const bool ahead = cleared >= quest.dungeons.size() && !progress.allCleared;
    return toInt(1.0 * difficulty + ahead);
}

// --- The steps

// The monsters that fight side by side, and the query about their power.
struct Company
{
    const UserData& user;
    Stat stat;
    bool withSkills;
    const TypePowerUp* powerUp;
    _PartyData::Row row{};
    _UserMonsterData guest{};
    PartySkills skills{};   // counted by the effect ForSkills
    PartySkills effects{};  // the source of the party's factors
    bool inAdventure = false;

    const _SkillData& skillOf(const _UserMonsterData& monster) const
    {
        return user.master.skills.find(withSkills ? monster.skillId : 0);
    }
    int countTribe(int tribe) const;
    float partyFactor(int effect, int subKind) const
    {
        if (!withSkills) return 1;
        return effects.getSkillProsessVariation(PartySkills::Product, effect, subKind)[stat];
    }
};

int Company::countTribe(int tribe) const
{
    const auto belongs = [&](const _UserMonsterData& monster) {
        return monster.monsterId != 0 &&
               user.master.monsters.find(monster.monsterId).tribe() == tribe;
    };
    int count = belongs(guest);
    for (const unsigned slot : row) {
        count += belongs(user.monsters.find(memberIn(slot)));
    }
    return count;
}

// One monster of a Company, with its own values.
struct Fighter
{
    const _CharacterData& monster;
    int level;
    int plus;
    const _SkillData& skill;
    Equipment equipment;
    int questStep;
};

float ownFactor(Step step, const Fighter& fighter, const Company& company)
{
    const _CharacterData& monster = fighter.monster;
    const int effect = fighter.skill.effect;
    const int subKind = fighter.skill.subKind();
    const float value = fighter.skill.values[company.stat];
    const auto valueIf = [value](bool works) { return works && value != 0 ? value : 1; };
    const auto valueFor = [value](int others) { return 1 + value * static_cast<float>(others); };

    if (step == OwnItself) return valueIf(effect == _SkillData::Itself && subKind == 1);
    if (step == OwnForTribe && effect == _SkillData::ForTribe)
        return valueFor(company.countTribe(subKind));
    if (step == OwnForSkills && effect == _SkillData::ForSkills) {
        const int bearers = company.skills.checkSkillProsess(subKind);
        return bearers > 0 ? valueFor(bearers - 1) : 1;
    }
    if (step == OwnForParty) {
        const bool isOfTribe =
            subKind == monster.tribe() || (subKind == _SkillData::kDark && monster.isDark());
        return valueIf((effect == _SkillData::Tribe && isOfTribe) ||
                       (effect == _SkillData::Rarity && subKind == monster.rarity) ||
                       (effect == _SkillData::Everybody && subKind == 1));
    }
    return 1;
}

float factor(Step step, const Fighter& fighter, const Company& company)
{
    const _CharacterData& monster = fighter.monster;
    const auto forGroup = [&company](int effect, int group) {
        constexpr int kLastGroup = 6;  // both of the tribes and of the rarities
        return group >= 1 && group <= kLastGroup ? company.partyFactor(effect, group) : 1;
    };
    switch (step) {
        case OwnArmed:
            return fighter.equipment.factor;
        case PartyTribe:
            return forGroup(_SkillData::Tribe, monster.tribe());
        case PartyRarity:
            return forGroup(_SkillData::Rarity, monster.rarity);
        case PartyDark:
            return monster.isDark() ? company.partyFactor(_SkillData::Tribe, _SkillData::kDark) : 1;
        case PartyAttack:
            return company.partyFactor(_SkillData::Everybody, 1);
        case PartyAll:  // only helps monsters that have a skill themselves
            return fighter.skill.id != 0 ? company.partyFactor(_SkillData::Everybody, 0) : 1;
        case PartyGuest:
            return company.partyFactor(_SkillData::Guest, 0);
        case Stage:
            return company.inAdventure ? stageFactor(company.user) : 1;
        default:
            return ownFactor(step, fighter, company);
    }
}

int power(const Fighter& fighter, const Company& company, const Steps (&steps)[2])
{
    const _CharacterData& monster = fighter.monster;
    const double quest = company.user.master.monstersQuests.getCompleteBonus(
        monster.group, MonstersQuestMaster::kPower, fighter.questStep);
    const auto base = company.stat == Attack ? getMonsterAtk : getMonsterDef;
    int value = base(monster, fighter.level, fighter.plus);
    for (const Step step : steps[company.stat]) {
        if (step == Quest) {
            value = toInt(value * quest);
        } else if (step == QuestUp) {
            value = toInt(std::ceil(value * quest));
        } else if (step == Area) {
            value = toInt(value * areaFactor(company.stat, monster, company.powerUp));
        } else if (step == OwnForParty) {
            value = toInt(static_cast<float>(value) * factor(step, fighter, company));
        } else {
            value = raise(value, factor(step, fighter, company));
        }
    }
    return toInt(value + fighter.equipment.sum);
}

// --- The monster whose power is calculated

Equipment equipOwned(const Company& company, const _UserMonsterData& owned)
{
    const UserData& user = company.user;
    return equip(company.stat, user.master.items, company.skillOf(owned),
                 user.weapons.find(owned.weaponId), user.weapons.find(owned.guardId));
}

int monsterPower(Stat stat, const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query)
{
    if (uniqueId == 0) return 0;
    Company company{user, stat, query.skills, query.powerUp};
    company.inAdventure = query.inAdventure;
    if (query.inAdventure) {
        const _PartyData& parties = user.parties.data();
        const bool second = std::ranges::count(parties.row(true), uniqueId) > 0;
        // A monster of the second row counts the tribes of its own row, but has the skills of the
        // main one. That is intended.
        company.row = parties.row(second);
        company.guest = user.adventure.adventureData.guestData.leader;
        company.skills = company.effects = PartySkills(user, parties.row(), company.guest);
    }

    const CharacterMaster& monsters = user.master.monsters;
    const _UserMonsterData& owned = user.monsters.find(uniqueId);
    const _CharacterData& monster =
        monsters.find(query.monsterId != 0 ? query.monsterId : owned.monsterId);
    // A single monster takes its quest step from the family of the monster whose id names its
    // group; memberPower() takes it from the group itself.
    const unsigned family = monsters.find(monster.group).group;
    const Fighter fighter{
        .monster = monster,
        .level = std::min(owned.level, monster.maxLevel),
        .plus = query.plus >= 0 ? query.plus : owned.plus,
        .skill = company.skillOf(owned),
        .equipment = query.equipment ? equipOwned(company, owned) : Equipment(),
        .questStep = questStep(user, family),
    };
    const int value =
        power(fighter, company, query.inAdventure ? kMonsterInAdventure : kMonsterElsewhere);
    return value < 0 ? 1 : value;
}

int memberPower(const Company& company, unsigned uniqueId)
{
    const _UserMonsterData& owned = company.user.monsters.find(uniqueId);
    const _CharacterData& monster = company.user.master.monsters.find(owned.monsterId);
    const Fighter fighter{
        .monster = monster,
        .level = owned.level,
        .plus = owned.plus,
        .skill = company.skillOf(owned),
        .equipment = equipOwned(company, owned),
        .questStep = questStep(company.user, monster.group),
    };
    return power(fighter, company, kMember);
}

int guestPower(const Company& company, const Steps (&steps)[2])
{
    const _GuestUserData& guest = company.user.adventure.adventureData.guestData;
    const _SkillData& skill = company.skillOf(guest.leader);
    const MasterData& master = company.user.master;
    const Fighter fighter{
        .monster = master.monsters.find(guest.leader.monsterId),
        .level = guest.leader.level,
        .plus = guest.leader.plus,
        .skill = skill,
        .equipment = equip(company.stat, master.items, skill, guest.atkWeapon, guest.defWeapon),
        .questStep = guest.monstersQuestStep,
    };
    return power(fighter, company, steps);
}

int totalPower(Stat stat, const UserData& user, const _PartyData::Row& row,
               const PartyPowerQuery& query)
{
    Company company{user, stat, query.skills, query.powerUp, row};
    if (query.guest) company.guest = user.adventure.adventureData.guestData.leader;
    company.skills = company.effects = PartySkills(user, row, company.guest);

    double sum = query.guest ? guestPower(company, kGuestInTotal) : 0;
    for (const unsigned slot : row) {
        if (memberIn(slot) != 0) sum += memberPower(company, slot);
    }
    int total = toInt(sum);
    if (stat == Attack) total = raise(total, stageFactor(user));
    return std::max(total, 1);
}

int guestAlone(Stat stat, const UserData& user, const _PartyData::Row& row,
               const GuestPowerQuery& query)
{
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    Company company{user, stat, query.skills, query.powerUp, row, guest.leader};
    company.inAdventure = query.inAdventure;
    company.skills = PartySkills(user, row, guest.leader);
    company.effects = query.partySkills ? company.skills : PartySkills(user, {}, guest.leader);
    return std::max(guestPower(company, guest.isSteward() ? kStewardAlone : kGuestAlone), 1);
}

}  // namespace

int getAtk(const ItemMaster& items, const _UserWeaponData& weapon)
{
    return weaponPower(weapon.attack, items.find(weapon.itemId).attack, weapon.plus,
                       weapon.attackBonus);
}

int getDef(const ItemMaster& items, const _UserWeaponData& weapon)
{
    return weaponPower(weapon.defence, items.find(weapon.itemId).defence, weapon.plus,
                       weapon.defenceBonus);
}

int getAtk(const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query)
{
    return monsterPower(Attack, user, uniqueId, query);
}

int getDef(const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query)
{
    return monsterPower(Defence, user, uniqueId, query);
}

int getTotalAtk(const UserData& user, const _PartyData::Row& row, const PartyPowerQuery& query)
{
    return totalPower(Attack, user, row, query);
}

int getTotalDef(const UserData& user, const _PartyData::Row& row, const PartyPowerQuery& query)
{
    return totalPower(Defence, user, row, query);
}

int getGuestAtk(const UserData& user, const _PartyData::Row& row, const GuestPowerQuery& query)
{
    return guestAlone(Attack, user, row, query);
}

int getGuestDef(const UserData& user, const _PartyData::Row& row, const GuestPowerQuery& query)
{
    return guestAlone(Defence, user, row, query);
}

unsigned getUrSkillID(const UserData& user, unsigned monsterId)
{
    return getUrSkillID(user.master, monsterId,
                        questStep(user, user.master.monsters.find(monsterId).group));
}

unsigned getUrSkillID(const MasterData& master, unsigned monsterId, int questStep)
{
    const _CharacterData& monster = master.monsters.find(monsterId);
    if (monster.urSkillId == 0) return 0;
    const double ahead = master.monstersQuests.getCompleteBonus(
        monster.group, MonstersQuestMaster::kUrSkill, questStep);
    const auto better = static_cast<unsigned>(toInt(monster.urSkillId + std::ceil(ahead)));
    return master.urSkills.find(better).id != 0 ? better : static_cast<unsigned>(monster.urSkillId);
}
