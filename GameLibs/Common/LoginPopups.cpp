#include "GameLibs/Common/LoginPopups.h"

#include <algorithm>
#include <string>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/LoginRewards.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr TextStyle kRewardNameStyle{11, {108, 204, 255}};

// From the lower left corner of the popup.
constexpr Vec kTextPlace{120, 90};
constexpr Vec kDaysPlace{120, 150};
constexpr Vec kIconPlace{120, 90};
constexpr Vec kNamePlace{120, 60};
constexpr float kNameWidth = 216;
constexpr Vec kDaysLeftPlace{70, 72};

const SettingTables& settings()
{
    return GameData::getInstance().settings;
}

int dayInRow()
{
    return settings().conLogin.dayOf(UserData::getInstance().me.loginDays);
}

// Today's reward for days in a row, or else the next one; null after the last.
const Bonusdata* nextInRow()
{
    const int today = dayInRow();
    const Bonusdata* next = nullptr;
    for (const Bonusdata& reward : settings().conLogin.days) {
        if (reward.day >= today && (!next || reward.day < next->day)) next = &reward;
    }
    return next;
}

Node& openCard(const char* textKey)
{
    const Ref<Sprite> card = createPicture(picture::kPanel);
    openPopupWith(card);
    addLabel(*card, popupText(textKey), whiteText(11), kTextPlace)
        ->setHorizontalAlignment(Align::Center);
    return *card;
}

void addReward(Node& card, int type, int value, const std::string& name)
{
    if (const Ref<Sprite> icon = LoginRewards::createIcon(type, value, MasterData::getInstance()))
        addAt(card, icon, kIconPlace);
    LayoutUtility::fitWidth(*addLabel(card, name, kRewardNameStyle, kNamePlace), kNameWidth);
}

void clearPopCreate(const Bonusdata& reward)
{
    addReward(openCard("ConLoginBonusClear"), reward.type, reward.value,
              LoginRewards::createNameSimple(reward.type, reward.value, MasterData::getInstance()));
}

void nextPopCreate(int daysLeft)
{
    addLabel(openCard("ConLoginBonus"), std::to_string(daysLeft), yellowText(11), kDaysLeftPlace,
             pivot::kRight);
}

}  // namespace

std::vector<unsigned> LoginPopups::getTotalLoginID()
{
    const auto& days = UserData::getInstance().loginBonus.records();
    const std::time_t now = GameData::getInstance().getSystemTime();
    std::vector<unsigned> due;
    while (const unsigned next = findTotalLogin(settings().totalLoginBonus, days, due, now)) {
        due.push_back(next);
    }
    return due;
}

void LoginPopups::popCreate(int type, int value)
{
    const MasterData& master = MasterData::getInstance();
    const bool hasIcon = LoginRewards::createIcon(type, value, master) != nullptr;
    addReward(openCard("LoginBonus"), type, value,
              hasIcon ? "" : LoginRewards::createName(type, value, master));
}

bool LoginPopups::hasConsecutivePop()
{
    return nextInRow() != nullptr;
}

void LoginPopups::consecutivePopCreate()
{
    const Bonusdata& reward = *nextInRow();
    const int daysLeft = reward.day - dayInRow();
    if (daysLeft == 0) {
        clearPopCreate(reward);
    } else {
        nextPopCreate(daysLeft);
    }
}

void LoginPopups::totalLoginPopCreate(unsigned position)
{
    const int days = UserData::getInstance().loginBonus.records().at(position);
    Node& card = openCard("TotalLoginBonusClear");
    addLabel(card, generalText("SingleTotal") + std::to_string(days) + generalText("ClearTotalDay"),
             redText(11), kDaysPlace);
    const auto& bonuses = settings().totalLoginBonus[position - 1].bonuses;
    const auto bonus = std::ranges::find(bonuses, days, &Bonusdata::day);
    if (bonus == bonuses.end()) return;
    addReward(card, bonus->type, bonus->value,
              LoginRewards::createName(bonus->type, bonus->value, MasterData::getInstance()));
}
