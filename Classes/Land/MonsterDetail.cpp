#include "Classes/Land/MonsterDetail.h"

#include <algorithm>

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/MonsterShowcase.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/MonsterSheet.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// The icons of weapon and guard on the panel.
constexpr float kWeaponPart = 0.25f;  // of the panel's width
constexpr float kGuardPart = 0.75f;
constexpr float kEquipmentBottom = 117.5f;

}  // namespace

void MonsterDetail::init()
{
    log("_slot:%d", static_cast<int>(_user.land.selectedUniqueId));
    if (monster().monsterId == 0) return openScreen(place::kMonsterMenu);
    if (cameFrom() != place::kEquip) _user.land.detailOpener = cameFrom();

    const _CharacterData& kind = shownKind();
    untilLeft(addMonsterMarks(*_stage, kind,
                              _user.monstersQuest.getUserMonstersQuestData(kind.group).allCleared));
    // The count of monsters would lie under the marks.
    if (Node* const count = monsterNumFrame(*_stage)) count->setVisible(false);
    _stage->addHeadline(createNameHeadlineLabel(kind));
    showMonsterAlone(*_stage, _user.land.preview != 0 ? kind.id : shownMonster(monster()),
                     weaponImage(monster()));

    const auto create = [this](std::size_t) {
        const Ref<Sprite> panel = createPanel();
        _panel = panel.get();
        return panel;
    };
    _pane = add(
        RowList::create(this, {.count = [] { return 1; },
                               .create = create,
                               .chosen = [this](std::size_t) { touchPanel(_pane->touchPoint()); },
                               .rowHeight = createPicture("monsterDetail.png")->size().height,
                               .align = RowList::Align::Top}));
    _pane->setTouchedScale(1);
    addReturnButton({this, [this] { pushReturnButton(); }});
}

void MonsterDetail::leave()
{
    if (Node* const count = monsterNumFrame(*_stage)) count->setVisible(true);
    _user.land.preview = 0;
    _user.land.detailReadOnly = false;
}

const _CharacterData& MonsterDetail::shownKind() const
{
    return _master.monsters.find(_user.land.preview != 0 ? _user.land.preview
                                                         : monster().monsterId);
}

Ref<Sprite> MonsterDetail::createPanel() const
{
    const _UserMonsterData& own = monster();
    const _CharacterData& kind = shownKind();
    const bool isPreview = _user.land.preview != 0;
    const int plus = isPreview || kind.type == define("MONSTER_TYPE_HUMAN") ? 0 : own.plus;
    const int level = std::min(own.level, kind.maxLevel);
    const MonsterPowerQuery power{.plus = plus, .monsterId = kind.id};
    return createDetailSprite(
        {.icon = createIcon(kind, isPreview ? 0 : own.styleId),
         .level = level,
         .maxLevel = kind.maxLevel,
         .attack = getAtk(_user, _user.land.selectedUniqueId, power),
         .defence = getDef(_user, _user.land.selectedUniqueId, power),
         .plus = plus,
         .plusMax = getPlusMax(_master.monsters, kind.id),
         .experience = own.exp,
         .nextExperience = _master.monsterExpNeeded(kind.id, level),
         .urSkill = _master.urSkills.find(getUrSkillID(_user, kind.id)),
         .skill = _master.skills.find(own.skillId),
         .weapon = describeEquipment(_master, _user.weapons.find(own.weaponId)),
         .guard = describeEquipment(_master, _user.weapons.find(own.guardId))});
}

// `point` is in the window.
void MonsterDetail::touchPanel(Vec point)
{
    if (_user.land.detailReadOnly || !_panel) return;
    const Size iconSize = createItemIcon({})->size();
    for (const auto& [part, kind] :
         {std::pair{kWeaponPart, _ItemData::Weapon}, std::pair{kGuardPart, _ItemData::Guard}}) {
        const Rect icon{part * _panel->size().width - iconSize.width / 2, kEquipmentBottom,
                        iconSize.width, iconSize.height};
        if (!icon.contains(_panel->fromWindow(point))) continue;
        playSound(sound::kPress);
        _user.land.equipping = kind;
        openScreen(place::kEquip);
    }
}

// In a visit from the party check, a member's details lead back there. Those of a monster that may
// become one lead back to the list.
void MonsterDetail::pushReturnButton()
{
    const Place opener = _user.land.detailOpener;
    if (opener != place::kSelectParty && returnToStartCheck()) {
        playSound(sound::kCancel);
    } else {
        returnScene(opener);
    }
}
