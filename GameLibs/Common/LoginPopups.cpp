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
constexpr Vec kDaysLeftPlace{70, 72};

const SettingTables& settings()
{
    return GameData::getInstance().settings;
}

int dayInRow()
{
    return settings().conLogin.dayOf(UserData::getInstance().me.loginDays);
}

template <class Bonus>
const Bonus* bonusOf(const std::vector<Bonus>& bonuses, int day)
{
    const auto bonus = std::ranges::find(bonuses, day, &Bonus::day);
    return bonus == bonuses.end() ? nullptr : &*bonus;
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
    addLabel(card, name, kRewardNameStyle, kNamePlace);
}

void nextPopCreate()
{
    const auto& days = settings().conLogin.days;
    const int today = dayInRow();
    const auto next =
        std::ranges::find_if(days, [today](const _ConLoginData& day) { return day.day > today; });
    addLabel(openCard("ConLoginBonus"), std::to_string(next == days.end() ? 0 : next->day - today),
             yellowText(11), kDaysLeftPlace, pivot::kRight);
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
    addReward(openCard("LoginBonus"), type, value, "");
}

void LoginPopups::clearPopCreate()
{
    Node& card = openCard("ConLoginBonusClear");
    if (const _ConLoginData* const bonus = bonusOf(settings().conLogin.days, dayInRow())) {
        addReward(
            card, bonus->type, bonus->value,
            LoginRewards::createNameSimple(bonus->type, bonus->value, MasterData::getInstance()));
    }
}

void LoginPopups::consecutivePopCreate()
{
    if (bonusOf(settings().conLogin.days, dayInRow())) {
        clearPopCreate();
    } else {
        nextPopCreate();
    }
}

void LoginPopups::totalLoginPopCreate(unsigned position)
{
    const int days = UserData::getInstance().loginBonus.records().at(position);
    Node& card = openCard("TotalLoginBonusClear");
    addLabel(card, generalText("SingleTotal") + std::to_string(days) + generalText("ClearTotalDay"),
             redText(11), kDaysPlace);
    if (const Bonusdata* const bonus =
            bonusOf(settings().totalLoginBonus[position - 1].bonuses, days)) {
        addReward(card, bonus->type, bonus->value,
                  LoginRewards::createName(bonus->type, bonus->value, MasterData::getInstance()));
    }
}
