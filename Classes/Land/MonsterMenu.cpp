#include "Classes/Land/MonsterMenu.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/IconButton.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

struct MonsterMenu::Entry
{
    const char* key;  // names the caption and, behind "icon", the picture
    float captionScale;
    Place goal;
};

namespace {

constexpr MonsterMenu::Entry kEntries[] = {
    {"PartyOrganization", 0.85f, place::kEditParty},
    {"EquipmentChange", 1, place::kSelectEquip},
    {"Compose", 1, place::kCompose},
    {"Evolution", 1, place::kEvol},
    {"StyleChange", 0.7f, place::kSelectStyle},
    {"SpecialChange", 1, place::kSpecial},
    {"MonsterSale", 0.75f, place::kSellMonster},
    {"MonsterBox", 0.7f, place::kMonsterList},
};

constexpr unsigned kEvolutionSwitch = 0;    // the server offers evolution by sending this recipe
constexpr Vec kFreeLightPart{0.08f, 0.7f};  // of the button's size

}  // namespace

void MonsterMenu::init()
{
    _stage->addHeadline(generalText("Monster"));
    addPartyCharacter(*_stage, false);

    const bool hasEvolution = _master.evolutions.find(kEvolutionSwitch).from != 0;
    for (const Entry& entry : kEntries) {
        if (entry.goal != place::kEvol || hasEvolution) _entries.push_back(&entry);
    }
    add(RowList::create(
        this, {.count = [this] { return _entries.size(); },
               .create = [this](std::size_t index) { return createButton(*_entries[index]); },
               .chosen = [this](std::size_t index) { choose(*_entries[index]); },
               .columns = 2,
               .align = RowList::Align::Top}));
    addReturnButton({this, [this] { pushReturnButton(); }});
}

Ref<Node> MonsterMenu::createButton(const Entry& entry) const
{
    const std::string key = entry.key;
    const Ref<Sprite> button =
        createIconButtonFace({generalText(key), "icon" + key + ".png", entry.captionScale});
    if (entry.goal == place::kSpecial &&
        freeSkillChangesLeft(_game.settings.skillChangeFree, _user.me.freeSkillChanges,
                             _game.getSystemTime()) > 0)
        addAt(*button, make<AlterationSine>(), LayoutUtility::placeOn(*button, kFreeLightPart));
    return button;
}

void MonsterMenu::choose(const Entry& entry)
{
    if (isCurtainClosing()) return;
    playSound(sound::kPress);
    if (entry.goal != place::kSelectStyle) return openScreen(entry.goal);
    behindCurtain([this] { openScreen(place::kSelectStyle); });
}

void MonsterMenu::pushReturnButton()
{
    if (isCurtainClosing()) return;
    removeMonsterNumFrame(*_stage);
    returnScene(place::kLandMenu);
}
