#include "Classes/MyRoom/HomePopups.h"

#include <algorithm>
#include <string>
#include <vector>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/LoginRewards.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpPages.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"

using namespace engine;

namespace {

constexpr TextStyle kTitle{11, {108, 204, 255}};
constexpr float kLine = 25;

// Within the frame of a log-in bonus.
constexpr Vec kText{120, 90};
constexpr Vec kDays{120, 150};
constexpr Vec kIcon{120, 90};
constexpr Vec kName{120, 60};

void addLine(const std::string& text, const TextStyle& style, float height)
{
    CommonPopUp::getInstance().addChildEx(ExLabel::create(text, style), {0, height});
}

// --- The bonuses that are due

const SettingTables& settings()
{
    return GameData::getInstance().settings;
}

std::vector<unsigned> dueTotals()
{
    const auto& days = UserData::getInstance().loginBonus.records();
    const std::time_t now = GameData::getInstance().getSystemTime();
    std::vector<unsigned> due;
    while (const unsigned next = findTotalLogin(settings().totalLogin, days, due, now)) {
        due.push_back(next);
    }
    return due;
}

template <class Bonus>
const Bonus* bonusOf(const std::vector<Bonus>& bonuses, int day)
{
    const auto bonus = std::ranges::find(bonuses, day, &Bonus::day);
    return bonus == bonuses.end() ? nullptr : &*bonus;
}

// --- Their popups

void beginBonus(const char* text)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    popup.addChildEx(Sprite::create("popupBg.png"));
    const auto lines = ExLabel::create(popupText(text), whiteText(11));
    lines->setHorizontalAlignment(Align::Center);
    popup.addChildEx(lines, kText, false);
}

void showReward(const Ref<Sprite>& icon, const std::string& name)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.addChildEx(icon, kIcon, false);
    popup.addChildEx(ExLabel::create(name, kTitle), kName, false);
}

void showDay()
{
    const MasterData& master = MasterData::getInstance();
    const ConLoginSetting& setting = settings().conLogin;
    beginBonus("ConLoginBonusClear");
    const int day = setting.dayOf(UserData::getInstance().me.loginDays);
    if (const _ConLoginData* const bonus = bonusOf(setting.days, day)) {
        showReward(LoginRewards::createIcon(bonus->type, bonus->value, master),
                   LoginRewards::createNameSimple(bonus->type, bonus->value, master));
    }
}

void showTotal(unsigned number)
{
    const MasterData& master = MasterData::getInstance();
    const int days = UserData::getInstance().loginBonus.records().at(number);
    beginBonus("TotalLoginBonusClear");
    const std::string text =
        generalText("SingleTotal") + std::to_string(days) + generalText("ClearTotalDay");
    CommonPopUp::getInstance().addChildEx(ExLabel::create(text, redText(11)), kDays, false);
    const auto& bonuses = settings().totalLogin[number - 1].bonuses;
    if (const Bonusdata* const bonus = bonusOf(bonuses, days)) {
        showReward(LoginRewards::createIcon(bonus->type, bonus->value, master),
                   LoginRewards::createName(bonus->type, bonus->value, master));
    }
}

}  // namespace

void createInfoMailNoticePopup(int newNotices, bool hasNewMail)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    float height = 2 * kLine;
    if (newNotices > 0) {
        if (!hasNewMail) height = kLine;
        addLine(generalText("AddInfo"), kTitle, height);
        addLine(std::to_string(newNotices) + generalText("UnreadInfo"), whiteText(11),
                height - kLine);
        height = 0;
    }
    if (hasNewMail) {
        const std::size_t mails = UserData::getInstance().mail.records().size();
        addLine(generalText("AddMail"), kTitle, height);
        addLine(std::to_string(mails) + generalText("UnreadMail"), whiteText(11), height - kLine);
        addLine(popupText("DeleteMailAttention"), whiteText(9), height - 2 * kLine);
    }
    popup.createButton({PopUpButton::Close});
    popup.onPress({&popup, [](PopUpButton) { playSound(sound::kCancel); }});
}

bool isLoginBonusDue()
{
    const int stamp = UserData::getInstance().me.loginStamp;
    return stamp > 0 && stamp >= define("LOGIN_STAMP_MOVIE_OFF");
}

void createLoginBonusPopups(Node& screen)
{
    const std::vector<unsigned> totals = dueTotals();
    const auto show = [totals](int page) {
        const auto shown = static_cast<std::size_t>(page);
        if (page == 0) {
            showDay();
        } else {
            showTotal(totals[shown - 1]);
        }
        CommonPopUp::getInstance().createButton(
            {shown < totals.size() ? PopUpButton::Next : PopUpButton::Close});
    };
    const auto close = [] {
        UserData& user = UserData::getInstance();
        user.me.loginStamp = 0;
        user.dataUpdate.sendUnawaited({{DataColumn::LoginStamp, "0"}});
    };
    screen.add(make<PopUpPages>(static_cast<int>(totals.size()) + 1, show, Call<>{&screen, close}));
}
