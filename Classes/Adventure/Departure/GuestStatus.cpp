#include "Classes/Adventure/Departure/GuestStatus.h"

#include "GameLibs/Common/MonsterShowcase.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/MonsterSheet.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/Widgets/RowList.h"

using namespace engine;

namespace {

// The sub-kinds of a skill that strengthens equipment.
enum Piece { kWeapon = 1, kGuard };

MonsterSheet::Equipment equipmentOf(const MasterData& master, const _UserWeaponData& piece,
                                    Piece place, const _SkillData& skill)
{
    MonsterSheet::Equipment equipment = describeEquipment(master, piece);
    if (skill.effect == _SkillData::Equipment && skill.subKind() == place) {
        equipment.attack += static_cast<int>(skill.values[0]);
        equipment.defence += static_cast<int>(skill.values[1]);
    }
    return equipment;
}

}  // namespace

void GuestStatus::init()
{
    if (_monster.id == 0) return openScreen(place::kGuestList);

    const auto& quest = _master.monstersQuests.getMonstersQuestDataTribeGroup(_monster.group);
    untilLeft(addMonsterMarks(*_stage, _monster, std::ssize(quest) < _guest.monstersQuestStep));
    _stage->addHeadline(createNameHeadlineLabel(_monster));
    showMonsterAlone(*_stage, shownMonster(_guest.leader),
                     _master.items.find(_guest.atkWeapon.itemId).image);

    add(RowList::createPane(createPanel(), RowList::Align::Top));
    addReturnButton(place::kGuestList);
}

Ref<Sprite> GuestStatus::createPanel() const
{
    const _UserMonsterData& leader = _guest.leader;
    const _SkillData& skill = _master.skills.find(leader.skillId);
    const _PartyData::Row& party = _user.parties.data().row();
    const GuestPowerQuery alone{.partySkills = false, .inAdventure = true};
    const unsigned urSkill = getUrSkillID(_master, _monster.id, _guest.monstersQuestStep);
    return createDetailSprite(
        {.icon = createIcon(_monster, leader.styleId),
         .level = leader.level,
         .maxLevel = _monster.maxLevel,
         .attack = getGuestAtk(_user, party, alone),
         .defence = getGuestDef(_user, party, alone),
         .plus = _monster.type == define("MONSTER_TYPE_HUMAN") ? 0 : leader.plus,
         .plusMax = getPlusMax(_master.monsters, _monster.id),
         .experience = leader.exp,
         .nextExperience = _master.monsterExpNeeded(_monster.id, leader.level),
         .urSkill = _master.urSkills.find(urSkill),
         .skill = skill,
         .weapon = equipmentOf(_master, _guest.atkWeapon, kWeapon, skill),
         .guard = equipmentOf(_master, _guest.defWeapon, kGuard, skill)});
}
