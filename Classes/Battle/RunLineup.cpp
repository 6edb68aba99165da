#include "Classes/Battle/RunLineup.h"

#include "Classes/Battle/Rules/Marks.h"
#include "Classes/Battle/Rules/Preparation.h"
#include "Classes/Battle/Rules/SkillEffects.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Stage/Character.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PartySkills.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"

using namespace battle;

namespace {

constexpr int kHealingBean = 2;  // as the skill of an avatar

BossKind bossKindOf(const _CharacterData& monster)
{
    switch (monster.presentation) {
        case body::kDragon:
            return BossKind::Dragon;
        case body::kGolem:
            return BossKind::Golem;
        case body::kVajura:
            return BossKind::Vajura;
        case body::kFernand:
            return BossKind::Fernand;
        default:
            return BossKind::Ordinary;
    }
}

SkillSums sumsOf(const PartySkills& skills)
{
    using namespace SkillEffect;
    const auto product = [&](int effect, int subKind) {
        return skills.getSkillProsessVariation(PartySkills::Product, effect, subKind);
    };
    const auto sum = [&](int effect, int subKind) {
        return skills.getSkillProsessVariation(PartySkills::Sum, effect, subKind);
    };
    const int rushSkills = skills.checkSkillProsess(Games, 3);

    SkillSums sums{
        .power = product(Power, kEverybodysPower)[0],
        .special = product(Power, kEverybodysPower)[3],
        .healFactor = product(Power, 0)[1],
        .startsWithFullGauge = skills.checkSkillProsess(Start, kFullGauge) > 0,
        .partyTempo = product(Tempo, 1)[0],
        .enemyTempo = product(Tempo, 2)[0],
        .coolFactor = product(Speed, 1)[0],
        .chargeTime = product(Speed, 2)[0],
        .rushPower = rushSkills > 0 ? 2 * static_cast<float>(rushSkills) : 1,
        .reviveRatio = sum(Revival, 0)[1] / 100,
        .dodgeRate = sum(Luck, 1)[0],
        .criticalRate = sum(Luck, 2)[0],
        .bossDodgeChance = sum(Games, 1)[0],
        .rushChance = sum(Games, 2)[0],
        .reviveChance = sum(Revival, 0)[0],
        .victoryHeal = sum(Healing, 1)[0],
        .chargeHeal = sum(Healing, 2)[0],
    };
    for (int tribe = 1; tribe < std::ssize(sums.tribePower); ++tribe) {
        sums.tribePower[tribe] = product(Power, kHerosPower + tribe)[0];
    }
    // Skills that raise attack and defence may help the gauge as well. One for everybody lengthens
    // it once for each place of the row, as partyFigures() says too.
    for (const int effect :
         {_SkillData::Tribe, _SkillData::Itself, _SkillData::Everybody, _SkillData::Guest}) {
        const int times = effect == _SkillData::Everybody ? _PartyData::kPlaces : 1;
        sums.addedGaugeMax +=
            skills.getSkillProsessVariation(PartySkills::Sum, effect, 0, times)[2];
        sums.gaugeGrowth *= product(effect, 0)[3];
    }
    return sums;
}

class LineupMaker
{
public:
    LineupMaker(const UserData& user, const GameData& game)
        : _user(user),
          _settings(game.settings),
          _powerUp(findPowerUp(_settings.typePowerUp, static_cast<int>(_run.selectAreaId),
                               game.getSystemTime()))
    {
    }

    Lineup make() const;

private:
    PartyLineup partyOf(bool second) const;
    Member monsterMember(const _UserMonsterData& owned, int attack, int defence) const;
    void addButton(Member& member, const TouchActionSettingData& setting) const;
    void addEquipment(PartyLineup& party, unsigned weaponItem, unsigned guardItem) const;
    Enemy enemyOf(unsigned monsterId) const;
    Stage stageOf(const StageResultData& stage, bool isLast) const;

    const UserData& _user;
    const MasterData& _master = _user.master;
    const UserAdventureData& _run = _user.adventure.adventureData;
    const _GuestUserData& _guest = _run.guestData;
    const DungeonData& _dungeon = _master.dungeons.find(_run.selectDungeonId);
    const _AvatarData& _avatar = _master.avatars.find(_user.me.avatarId);
    const SettingTables& _settings;
    const TypePowerUp* const _powerUp;
};

Lineup LineupMaker::make() const
{
    // The main party's skills decide resistances, bean and timing game for both parties.
    const PartySkills skills(_user, _user.parties.data().row(), _guest.leader);
    const auto resistance = [&](Ailment ailment) {
        const auto chance = [&](int subKind) {
            return skills.getSkillProsessVariation(PartySkills::Sum, SkillEffect::Resistance,
                                                   subKind)[0];
        };
        return toInt(chance(static_cast<int>(ailment) + 1) + chance(SkillEffect::kAllAilments));
    };
    const float beanFactor = skills.getSkillProsessVariation(
        PartySkills::Product, SkillEffect::Power, SkillEffect::kOwnPower)[0];
    const TechnicalSetting& technical = _settings.technicalSetting;

    Lineup lineup{
        .parties = {partyOf(false)},
        .hero = {.power = _avatar.power,
                 .beanHeals = _avatar.skillId == kHealingBean,
                 .beanFactor = beanFactor,
                 .easierTiming = skills.checkSkillProsess(SkillEffect::EasierTiming, 1) > 0,
                 .gaugeMax = _user.levels.heroGauge(_user.me.level),
                 .gaugeSpeed = _user.extensionValue(ExtensionKind::Gauge)},
        .resistance = {resistance(Ailment::Poison), resistance(Ailment::Slow),
                       resistance(Ailment::Blind)},
        .technical = {technical.changeLock, technical.recoveryInterval, technical.recoveryRate,
                      technical.hitDivisor},
        .chargedBlow = _master.actions.find(0),
        .landscape = fieldOfBackground(_dungeon.background),
        .hitPointBonus = _run.stageBonus == StageBonus::HitPoints,
        .gaugeBonus = _run.stageBonus == StageBonus::Gauge,
        .damageInterval = define("DAMAGE_INTERVALS"),
        .buttonCoolSteps = define("BUTTON_COOL_TIME"),
        .showsNumbers = isSwitchedOn("DEBUG_VIEW_DAMAGE_NUM"),
    };
    if (_run.useSubParty) lineup.parties.push_back(partyOf(true));
    for (const StageResultData& stage : _run.stageResults) {
        lineup.stages.push_back(stageOf(stage, &stage == &_run.stageResults.back()));
    }
    return lineup;
}

PartyLineup LineupMaker::partyOf(bool second) const
{
    const _PartyData::Row& row = _user.parties.data().row(second);
    PartyLineup party{
        .skills = sumsOf(PartySkills(_user, row, _guest.leader)),
        .totalDefence = getTotalDef(_user, row, {.guest = true, .powerUp = _powerUp}),
    };
    party.members[kHero] = {.present = true, .ultimate = _master.urSkills.find(_avatar.urSkillId)};

    for (int place = 0; place < _PartyData::kPlaces; ++place) {
        const unsigned id = row[place];
        const _UserMonsterData& owned = _user.monsters.find(id);
        if (owned.monsterId == 0) continue;
        const MonsterPowerQuery query{.inAdventure = true, .powerUp = _powerUp};
        party.members[kFirstMonster + place] =
            monsterMember(owned, getAtk(_user, id, query), getDef(_user, id, query));
        addEquipment(party, _user.weapons.find(owned.weaponId).itemId,
                     _user.weapons.find(owned.guardId).itemId);
    }
    const GuestPowerQuery query{.inAdventure = true, .powerUp = _powerUp};
    party.members[kGuest] = monsterMember(_guest.leader, getGuestAtk(_user, row, query),
                                          getGuestDef(_user, row, query));
    if (!_guest.isSteward()) addEquipment(party, _guest.atkWeapon.itemId, _guest.defWeapon.itemId);
    party.gaugeRate *= gaugeRate(_settings.gageCostBonus, static_cast<int>(_run.selectAreaId));

    const auto& settings = second ? _run.subTouchActions : _run.touchActions;
    for (int number = 0; number < kMembers && number < std::ssize(settings); ++number) {
        if (party.members[number].present) addButton(party.members[number], settings[number]);
    }
    party.members[kHero].action.chargeSeconds = _avatar.chargeSeconds;
    return party;
}

Member LineupMaker::monsterMember(const _UserMonsterData& owned, int attack, int defence) const
{
    return {.present = owned.monsterId != 0,
            .monsterId = owned.monsterId,
            .tribe = _master.monsters.find(owned.monsterId).tribe(),
            .attack = attack,
            .defence = defence,
            .skill = _master.skills.find(owned.skillId)};
}

// The hero has no monster, and his setting's skill id only says that his button can be held.
void LineupMaker::addButton(Member& member, const TouchActionSettingData& setting) const
{
    if (member.monsterId != 0) member.ultimate = _master.urSkills.find(setting.urSkillId);
    member.action = {.drinks = setting.actionKind == TouchActionSettingData::Drink,
                     .tapCost = setting.actionUsePoint,
                     .coolSteps = define("BUTTON_COOL_TIME"),
                     .canBeHeld = setting.urSkillId >= 1,
                     .chargeCost = setting.chargeActionUsePoint,
                     .chargeSeconds = member.ultimate.chargeSeconds};
    if (setting.commandId == 0) return;
    const _CommandData& command = _master.commands.find(setting.commandId);
    member.action.commandFactor = command.damageFactor;
    member.action.coolSteps = toInt(command.coolSeconds * double{kStepsPerSecond});
}

void LineupMaker::addEquipment(PartyLineup& party, unsigned weaponItem, unsigned guardItem) const
{
    double speed = 1;
    for (const unsigned id : {weaponItem, guardItem}) {
        const _ItemData& item = _master.items.find(id);
        party.equipmentGaugeMax = toInt(1.0 * party.equipmentGaugeMax + item.gaugeIncrease);
        if (item.id != 0) speed *= item.gaugeSpeed;
    }
    if (speed > 0) party.gaugeRate = static_cast<float>(party.gaugeRate * speed);
}

Enemy LineupMaker::enemyOf(unsigned monsterId) const
{
    const _CharacterData& monster = _master.monsters.find(monsterId);
    Enemy enemy{monsterId, static_cast<int>(monster.group), monster.tribe(), monster.attack,
                monster.defence};
    for (const int id : monster.enemyActions) {
        if (id > 0) enemy.actions.push_back(_master.actions.find(id));
    }
    for (const SpecialData& special : _dungeon.bossSpecials) {
        if (special.monsterId == monsterId) enemy.specials = special.types;
    }
    return enemy;
}

Stage LineupMaker::stageOf(const StageResultData& result, bool isLast) const
{
    Stage stage{.bossKind = isLast ? BossKind::Ordinary : BossKind::None};
    for (const unsigned id : result.enemies) {
        stage.enemies.push_back(enemyOf(id));
        if (stage.bossKind == BossKind::Ordinary && !_run.bossIsHero) {
            stage.bossKind = bossKindOf(_master.monsters.find(id));
        }
    }
    return stage;
}

}  // namespace

Lineup createLineup(const UserData& user, const GameData& game)
{
    return LineupMaker(user, game).make();
}
