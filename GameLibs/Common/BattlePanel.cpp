#include "GameLibs/Common/BattlePanel.h"

#include <string>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Heights count from the row of counters.
constexpr float kExpX = 18;
constexpr float kFirstTreasureX = 120;
constexpr float kTreasureSpacing = 53;
constexpr float kTimesX = 20;  // from the box
constexpr float kCountX = 28;
constexpr float kButtonsY = 8;
constexpr int kColumns = 2;
constexpr Vec kGaugePlace{8, -222};  // beside the retire button
constexpr Vec kTallGaugePlace{44, -226};

constexpr float kSpecialTextSize = 12;
constexpr float kUltimateTextSize = 11;

constexpr int kLeaderSlot = 1;

float countersY()
{
    return display().windowSize().height / 2 + tallScreenOffset();
}

_UserMonsterData monsterOf(const UserData& user, bool second, int member)
{
    if (member == kGuestSlot) return user.adventure.adventureData.guestData.leader;
    return user.monsters.find(user.parties.data().row(second)[member - 1]);
}

// A special skill may turn a command that strikes into a drink, or a healing one into a strike.
std::string tapActionName(const MasterData& master, const TouchActionSettingData& action)
{
    const _CommandData& command = master.commands.find(action.commandId);
    if (command.id != 0 && command.actionKind == action.actionKind) return command.name;
    return generalText(action.actionKind == TouchActionSettingData::Attack ? "Attak" : "Drink");
}

MemberButton::Face faceOf(const UserData& user, bool second, int member,
                          const TouchActionSettingData& action)
{
    const MasterData& master = user.master;
    if (member == kHeroSlot) {
        const _CharacterData& hero = master.monsters.find(Cast::kHero);
        return {.picture = "battleButtonArdy.png",
                .icon = user.me.avatarId > kUsualAvatar ? createAvatarIcon(user.me.avatarId)
                                                        : createIcon(hero),
                .name = createNameHeadlineLabel(hero),
                .tapAction = tapActionName(master, action),
                .heldAction = generalText("BattleSpecial"),
                .heldActionSize = kSpecialTextSize};
    }

    const _UserMonsterData& owned = monsterOf(user, second, member);
    const _CharacterData& monster = master.monsters.find(owned.monsterId);
    const std::string role = member == kLeaderSlot  ? "Ace"
                             : member == kGuestSlot ? "Guest"
                                                    : "Member";
    const bool charges = action.urSkillId != 0;
    return {.picture = "battleButton" + role + (charges ? "Charge.png" : ".png"),
            .icon = createIcon(monster, owned.styleId),
            .name = owned.monsterId != 0 ? createNameHeadlineLabel(monster) : nullptr,
            .tapAction = tapActionName(master, action),
            .heldAction = charges ? master.urSkills.find(action.urSkillId).name : "",
            .heldActionSize = kUltimateTextSize};
}

}  // namespace

BattlePanel::BattlePanel(const UserData& user)
{
    const bool twoParties = user.adventure.adventureData.useSubParty;
    addCounters();
    createButtonLayer(user, false);
    if (twoParties) createButtonLayer(user, true);
    showParty(0);
    _gauge = addAt(*this, ArdyGauge::create(0, user.levels.heroGauge(user.me.level), twoParties),
                   (isTallScreen() ? kTallGaugePlace : kGaugePlace) + Vec{0, countersY()});
}

void BattlePanel::addCounters()
{
    const float y = countersY();
    const ExLabel* const caption =
        addLabel(*this, generalText("EXP") + "：", yellowText(11), {kExpX, y}, pivot::kLeft);
    _expLabel =
        addNumber(*this, 0, whiteText(11), {kExpX + caption->size().width, y}, pivot::kLeft);

    for (int kind = 0; kind < treasure::kBoxKinds; ++kind) {
        const Vec place = treasurePlace(kind);
        addPicture(*this, "treasureIcon" + std::to_string(kind) + ".png", place);
        addLabel(*this, "×", whiteText(11), place + Vec{kTimesX, 0});
        _treasureLabels[kind] =
            addNumber(*this, 0, whiteText(11), place + Vec{kCountX, 0}, pivot::kLeft);
    }
}

// The rarest kind stands on the left.
Vec BattlePanel::treasurePlace(int kind)
{
    const auto column = static_cast<float>(treasure::kBoxKinds - 1 - kind);
    return {kFirstTreasureX + kTreasureSpacing * column, countersY()};
}

void BattlePanel::createButtonLayer(const UserData& user, bool second)
{
    const UserAdventureData& run = user.adventure.adventureData;
    std::vector<TouchActionSettingData> actions = second ? run.subTouchActions : run.touchActions;
    actions.resize(kButtons);

    auto& buttons = _buttons.emplace_back();
    for (int member = 0; member < kButtons; ++member) {
        const TouchActionSettingData& action = actions[member];
        MemberButton* const button = add(make<MemberButton>(faceOf(user, second, member, action)));
        const auto column = static_cast<float>(member % kColumns);
        const auto row = static_cast<float>(member / kColumns);
        button->setPosition(button->size().width * (column + 0.5f),
                            countersY() + kButtonsY - button->size().height * (row + 1));
        button->show({.tapCost = action.actionUsePoint, .chargeCost = action.chargeActionUsePoint});
        buttons[member] = button;
    }
}

void BattlePanel::showParty(int party)
{
    _party = party;
    for (int each = 0; each < std::ssize(_buttons); ++each) {
        for (MemberButton* const button : _buttons[each]) {
            button->setVisible(each == party);
        }
    }
}

std::optional<int> BattlePanel::buttonAt(Vec windowPoint) const
{
    for (int member = kButtons - 1; member >= 0; --member) {
        if (button(member).holds(windowPoint)) return member;
    }
    return std::nullopt;
}
