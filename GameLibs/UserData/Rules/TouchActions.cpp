#include "GameLibs/UserData/Rules/TouchActions.h"

#include <string>
#include <vector>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Core/ToInt.h"
#include "GameLibs/GameData/SettingData.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

using Button = TouchActionSettingData;
using Draw = std::function<int(int, int)>;

using enum TouchActionSettingData::Kind;

constexpr int kLowCost = 5;  // gauge points
constexpr int kHighCost = 10;
constexpr int kLastRarityWithoutUltimate = 4;

// --- The buttons saved on the device

constexpr std::size_t kButtons = 6;
// The cost of a charge isn't among them, on purpose: a resumed battle charges the full one.
constexpr int Button::* kSavedFields[] = {&Button::actionKind, &Button::actionUsePoint,
                                          &Button::urSkillCost, &Button::commandId};

// The saved numbers of a resumed battle; empty without such a battle, or when they were lost.
std::vector<int> readSaved(const char* file)
{
    if (!DatFileUtil::isAdventureRunning()) return {};
    const std::string text = CPPMyStd::readFile(file).value_or("");
    const Row row(text, ",");
    if (row.size() <= kButtons * std::size(kSavedFields)) return {};
    std::vector<int> numbers;
    for (std::size_t i = 0; i < row.size(); ++i) {
        numbers.push_back(row.number(i));
    }
    return numbers;
}

void restore(std::vector<Button>& buttons, const std::vector<int>& saved)
{
    auto number = saved.begin();
    if (number == saved.end()) return;
    for (Button& button : buttons) {
        for (const auto field : kSavedFields) {
            button.*field = *number++;
        }
    }
}

void save(const char* file, const std::vector<Button>& buttons)
{
    std::string text;
    for (const Button& button : buttons) {
        for (const auto field : kSavedFields) {
            text += std::to_string(button.*field) + ",";
        }
    }
    engine::log("%s", text.c_str());
    CPPMyStd::writeFile(file, text);
}

// --- Costs and patterns

// The cost less `percent`. Single precision decides the last point: 5 less 20 % are 3.
int reduced(int cost, int percent)
{
    return toInt(static_cast<float>(cost) * (static_cast<float>(100.0 - percent) * 0.01f));
}

// Draws one of an area's patterns by their weights in thousandths. A pattern has a kind for each
// member and the guest: "1:3:2:0:3".
std::string_view drawPattern(const CommandArray& commands, const Draw& draw)
{
    int rest = draw(0, 999);
    std::size_t pick = 0;
    for (; pick + 1 < commands.probability.size(); ++pick) {
        rest -= static_cast<int>(commands.probability[pick]);
        if (rest < 0) break;
    }
    engine::log("targetArrayNo=%d", static_cast<int>(pick));
    if (pick >= commands.commandAllocation.size()) return {};
    return commands.commandAllocation[pick];
}

// The normal action and its cost for a kind of the pattern.
Button drawAction(int kind, const Draw& draw)
{
    switch (kind) {
        case 0:
            return {.actionKind = draw(Attack, Drink), .actionUsePoint = kLowCost * draw(1, 2)};
        case 1:
            return {.actionKind = Attack, .actionUsePoint = kLowCost};
        case 2:
            return {.actionKind = Attack, .actionUsePoint = kHighCost};
        case 3:
            return {.actionKind = Drink, .actionUsePoint = kLowCost};
        case 4:
            return {.actionKind = Drink, .actionUsePoint = kHighCost};
        default:
            return {.actionUsePoint = kLowCost};
    }
}

// --- Buttons

// An area's discount is meant to work differently from button to button. Its part for ultimates
// makes charging cheaper for the hero and the guest, and changes nothing in a battle for the
// members. The command of a weapon or guard is cheaper for the guest only.

// Gives the button the command of the weapon or the guard. Returns false when neither has one.
bool takeCommand(Button& button, const MasterData& master, unsigned weapon, unsigned guard)
{
    const int first = master.items.find(weapon).commandId;
    const int second = master.items.find(guard).commandId;
    const bool takesFirst = first > 0 && (second <= 0 || button.actionKind == Attack);
    button.commandId = takesFirst ? first : std::max(second, 0);
    if (button.commandId == 0) return false;
    const _CommandData& command = master.commands.find(button.commandId);
    button.actionKind = command.actionKind;
    button.actionUsePoint = command.cost;
    return true;
}

// Some special skills fix their monster's action, or choose it by the monster's stronger stat.
void takeSpecialAction(Button& button, const _SkillData& skill, int attack, int defence)
{
    if (skill.effect != _SkillData::Action) return;
    const int wanted = skill.subKind();
    const int best = attack > defence ? Attack : Drink;
    button.actionKind = wanted == Attack || wanted == Drink ? wanted : best;
}

void takeUltimate(Button& button, const MasterData& master, unsigned urSkillId)
{
    const _UrSkillData& ultimate = master.urSkills.find(urSkillId);
    button.urSkillId = static_cast<int>(urSkillId);
    button.urSkillCost = ultimate.chargeSeconds;
    button.chargeActionUsePoint = ultimate.chargeCost;
}

// The hero's button.
Button firstButton(const _GageCostBonus& discount)
{
    return {.actionKind = Drink,
            .actionUsePoint = reduced(kLowCost, discount.reduceAttacks),
            .urSkillId = 1,
            .chargeActionUsePoint = reduced(kHighCost, discount.reduceUr),
            .urSkillCost = 5};
}

int discountOf(const Button& button, const _GageCostBonus& discount)
{
    return button.actionKind == Drink ? discount.reduceDrinks : discount.reduceAttacks;
}

Button createTouchActionTmp(const UserData& user, unsigned uniqueId, int kind,
                            const _GageCostBonus& discount, const Draw& draw)
{
    const MasterData& master = user.master;
    const _UserMonsterData& member = user.monsters.find(uniqueId);
    Button button = drawAction(kind, draw);
    const bool hasCommand = takeCommand(button, master, user.weapons.find(member.weaponId).itemId,
                                        user.weapons.find(member.guardId).itemId);
    if (!hasCommand)
        button.actionUsePoint = reduced(button.actionUsePoint, discountOf(button, discount));
    takeSpecialAction(button, master.skills.find(member.skillId),
                      getAtk(user, uniqueId, {.inAdventure = true}),
                      getDef(user, uniqueId, {.inAdventure = true}));
    if (master.monsters.find(member.monsterId).rarity > kLastRarityWithoutUltimate) {
        takeUltimate(button, master, getUrSkillID(user, member.monsterId));
        button.urSkillCost = reduced(button.urSkillCost, discount.reduceUr);
    }
    return button;
}

Button guestButton(const UserData& user, int kind, const _GageCostBonus& discount, const Draw& draw)
{
    const MasterData& master = user.master;
    const _GuestUserData& guest = user.adventure.adventureData.guestData;
    Button button = drawAction(kind, draw);
    if (guest.isSteward()) {
        button.actionKind = Drink;
    } else {
        takeCommand(button, master, guest.atkWeapon.itemId, guest.defWeapon.itemId);
    }
    const _PartyData::Row& row = user.parties.data().row();
    takeSpecialAction(button, master.skills.find(guest.leader.skillId),
                      getGuestAtk(user, row, {.skills = false, .inAdventure = true}),
                      getGuestDef(user, row, {.skills = false, .inAdventure = true}));
    button.actionUsePoint = reduced(button.actionUsePoint, discountOf(button, discount));

    const _CharacterData& monster = master.monsters.find(guest.leader.monsterId);
    if (monster.rarity > kLastRarityWithoutUltimate) {
        // Intended: unlike in getUrSkillID(), the quest's bonus is rounded down, and a skill that
        // doesn't exist isn't replaced.
        const double ahead = master.monstersQuests.getCompleteBonus(
            monster.group, MonstersQuestMaster::kUrSkill, guest.monstersQuestStep);
        takeUltimate(button, master, static_cast<unsigned>(monster.urSkillId + ahead));
        button.chargeActionUsePoint = reduced(button.chargeActionUsePoint, discount.reduceUr);
    }
    return button;
}

}  // namespace

void setTouchAction(UserData& user, const SettingTables& settings, const Draw& draw)
{
    UserAdventureData& run = user.adventure.adventureData;
    const Row pattern(drawPattern(settings.commandArray.find(run.selectAreaId), draw), ":");
    const _GageCostBonus discount =
        findCostBonus(settings.gageCostBonus, static_cast<int>(run.selectAreaId));

    // Saved numbers already include the discount, and what isn't saved goes without it.
    const auto create = [&](bool second) {
        const std::vector<int> saved =
            readSaved(second ? savedFile::kRunSecondButtons : savedFile::kRunButtons);
        const _GageCostBonus unapplied = saved.empty() ? discount : _GageCostBonus();
        const _PartyData::Row& row = user.parties.data().row(second);
        std::vector<Button> buttons{firstButton(unapplied)};
        for (std::size_t place = 0; place < row.size(); ++place) {
            buttons.push_back(createTouchActionTmp(user, memberIn(row[place]),
                                                   pattern.number(place), unapplied, draw));
        }
        buttons.push_back(guestButton(user, pattern.number(row.size()), unapplied, draw));
        restore(buttons, saved);
        return buttons;
    };

    run.touchActions = create(false);
    save(savedFile::kRunButtons, run.touchActions);
    run.subTouchActions.clear();
    if (!run.useSubParty) return;
    run.subTouchActions = create(true);
    run.subTouchActions.front() = run.touchActions.front();
    run.subTouchActions.back() = run.touchActions.back();
    save(savedFile::kRunSecondButtons, run.subTouchActions);
}
