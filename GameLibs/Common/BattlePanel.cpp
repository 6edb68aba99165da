#include "GameLibs/Common/BattlePanel.h"

#include <string>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Stage/Character.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Heights count from the row of counters.
constexpr float kTallScreenLift = 26;
constexpr float kExpX = 18;
constexpr float kFirstTreasureX = 120;
constexpr float kTreasureSpacing = 53;
constexpr float kTimesX = 16;  // from the box
constexpr float kCountX = 22;
constexpr float kButtonsY = 8;
constexpr int kColumns = 2;
constexpr Vec kGaugePlace{8, -222};  // beside the retire button
constexpr Vec kTallGaugePlace{44, -226};

constexpr int kHero = 0;
constexpr int kLeader = 1;
constexpr int kGuest = 5;
constexpr int kAttack = 1;  // kind of a touch action

float countersY()
{
    return display().windowSize().height / 2 + (isTallScreen() ? kTallScreenLift : 0);
}

const _UserMonsterData& monsterOf(const UserData& user, bool second, int member)
{
    if (member == kGuest) return user.adventure.data.guestData.leader;
    return user.monsters.find(static_cast<unsigned>(user.parties.data().row(second)[member - 1]));
}

std::string tapActionName(const MasterData& master, const TouchActionSettingData& action)
{
    if (action.commandId != 0) return master.commands.find(action.commandId).name;
    return generalText(action.actionKind == kAttack ? "Attak" : "Drink");
}

MemberButton::Face faceOf(const UserData& user, bool second, int member,
                          const TouchActionSettingData& action)
{
    const MasterData& master = user.master;
    if (member == kHero) {
        return {"battleButtonArdy.png", createAvatarIcon(user.me.avatarId),
                master.monsters.find(Cast::kHero).name, tapActionName(master, action),
                generalText("BattleSpecial")};
    }

    const _UserMonsterData& owned = monsterOf(user, second, member);
    const _CharacterData& monster = master.monsters.find(owned.monsterId);
    const std::string role = member == kLeader ? "Ace" : member == kGuest ? "Guest" : "Member";
    const bool charges = action.urSkillId != 0;
    return {"battleButton" + role + (charges ? "Charge.png" : ".png"),
            createIcon(monster, master.monsters.find(owned.styleId).image), monster.name,
            tapActionName(master, action),
            charges ? master.urSkills.find(action.urSkillId).name : ""};
}

}  // namespace

BattlePanel::BattlePanel(const UserData& user)
{
    const bool twoParties = user.adventure.data.useSubParty;
    addCounters();
    createButtonLayer(user, false);
    if (twoParties) createButtonLayer(user, true);
    showParty(0);
    _gauge = addAt(*this, ArdyGauge::create(0, user.levels.heroGauge(user.me.level), twoParties),
                   (isTallScreen() ? kTallGaugePlace : kGaugePlace) + Vec{0, countersY()});
}

void BattlePanel::addCounters()
{
    const auto addNumber = [this](Vec place) {
        ExLabelNumber* const number = addAt(*this, ExLabelNumber::create(0, whiteText(11)), place);
        number->setAnchor(pivot::kLeft);
        return number;
    };
    const float y = countersY();
    const ExLabel* const caption =
        addLabel(*this, generalText("EXP") + "：", yellowText(11), {kExpX, y}, pivot::kLeft);
    _exp = addNumber({kExpX + caption->size().width, y});

    Vec place{kFirstTreasureX, y};
    for (int kind = kTreasureKinds - 1; kind >= 0; --kind) {
        addPicture(*this, "treasureIcon" + std::to_string(kind) + ".png", place);
        addLabel(*this, "×", whiteText(11), place + Vec{kTimesX, 0});
        _treasures[kind] = {place, addNumber(place + Vec{kCountX, 0})};
        place.x += kTreasureSpacing;
    }
}

void BattlePanel::createButtonLayer(const UserData& user, bool second)
{
    const UserAdventureData& run = user.adventure.data;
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
