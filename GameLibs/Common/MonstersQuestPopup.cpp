#include "GameLibs/Common/MonstersQuestPopup.h"

#include <cmath>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/GoodsNames.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Sprite.h"

using namespace engine;
using CPPMyStd::strReplace;

namespace {

constexpr TextStyle kTextStyle = whiteText(14);
constexpr float kTextMargin = 14;
constexpr float kButtonClearance = 70;  // points; places the button below the large frame

struct Page
{
    std::string text;
    bool large = false;  // a reward, on the large frame
};

const std::string& monsterName(unsigned id)
{
    return MasterData::getInstance().monsters.find(id).name;
}

// --- The rewards of a cleared difficulty

// The family's gain in power since the previous difficulty, in percent.
int powerPercent(unsigned tribe, int step)
{
    const MonstersQuestMaster& quests = MasterData::getInstance().monstersQuests;
    const auto power = [&](int at) {
        return quests.getCompleteBonus(tribe, MonstersQuestMaster::kPower, at);
    };
    const double growth = power(step) - (step < 2 ? 0 : power(step - 1) - 1);
    constexpr double kNoise = 1e-6;  // or 1.4 * 10 would be rounded up to 15
    return static_cast<int>(std::ceil(growth * 10 - kNoise)) * 10 - 100;
}

std::vector<std::string> createViewReward(unsigned tribe, int difficulty)
{
    const MonstersQuestMaster& quests = MasterData::getInstance().monstersQuests;
    std::vector<std::string> texts;
    for (const auto& [kind, id] :
         quests.getMonstersQuestDataTribeGroup(tribe, static_cast<unsigned>(difficulty)).rewards) {
        const GoodsName goods = findGoodsName(kind, static_cast<unsigned>(id));
        texts.push_back(
            strReplace(strReplace(popupText("MonstersQuestRewardItem"), "%item%", goods.name),
                       "%num%", "1" + goods.unit));
    }
    const int step = difficulty + 1;
    if (const int percent = powerPercent(tribe, step); percent > 0) {
        texts.push_back(strReplace(popupText("MonstersQuestRewardTypeStatus"), "%percent%",
                                   std::to_string(percent)));
    }
    const double skills = quests.getCompleteBonus(tribe, MonstersQuestMaster::kUrSkill, step);
    if (skills > 0) {
        std::ostringstream number;
        number << skills;
        texts.push_back(
            strReplace(popupText("MonstersQuestRewardTypeSkill"), "%step%", number.str()));
    }
    return texts;
}

std::vector<Page> clearPages(unsigned tribe, int difficulty)
{
    const bool finished =
        UserData::getInstance().monstersQuest.getUserMonstersQuestData(tribe).allCleared;
    const std::string story = finished ? ""
                                       : strReplace(popupText("MonstersQuestClearStoryNum"),
                                                    "%convert%", std::to_string(difficulty));
    std::string base = popupText(finished ? "MonstersQuestFinishBase" : "MonstersQuestClearBase");
    base = strReplace(base, "%clearStory%", story);
    base = strReplace(base, "%add%",
                      popupText(finished ? "MonstersQuestClearAddComp" : "MonstersQuestClearAdd"));
    std::vector<Page> pages;
    for (const std::string& reward : createViewReward(tribe, difficulty)) {
        const std::string own = strReplace(reward, "%monster%", monsterName(tribe));
        pages.push_back({strReplace(base, "%reward%", own), true});
    }
    return pages;
}

// --- One popup after the other

void createNewReleasePopup(const std::string& message)
{
    CommonPopUp::getInstance().createMessage(message, {PopUpButton::Close}, kTextStyle);
}

void createAllStageClearPopup(const std::string& message)
{
    const auto frame = createPicture("popupBg2.png");
    const auto [width, height] = frame->size();
    ExLabel* const text = frame->add(ExLabel::createWithStyle(message, kTextStyle));
    text->setPosition(width / 2, height / 2);
    LayoutUtility::fitWidth(*text, width - 2 * kTextMargin);
    CommonPopUp& popup = openPopupWith(frame);
    popup.createButton({PopUpButton::Close});
    popup.setButtonPosSet(0, 0, std::floor(popup.frame().position().y - height + kButtonClearance));
}

void showPage(const Page& page)
{
    if (page.large) {
        createAllStageClearPopup(page.text);
    } else {
        createNewReleasePopup(page.text);
    }
}

bool mayShowPopups()
{
    const UserData& user = UserData::getInstance();
    return user.tutorial.isDone() && !isLoginStampDue(user.me, user.tutorial);
}

void show(Node& screen, bool withRewards, const Call<>& after)
{
    UserMonstersQuest& quests = UserData::getInstance().monstersQuest;
    std::vector<Page> pages;
    if (mayShowPopups()) {
        if (withRewards) {
            pages = clearPages(std::exchange(quests.lastClearQuestId, 0),
                               std::exchange(quests.lastClearStageIndex, 0));
        }
        // Without a reward, new quests wait until the panel mission has been shown.
        if (!pages.empty() || !GameData::getInstance().panelMissionAchieved) {
            for (const unsigned tribe : quests.takeReleaseNotifications()) {
                pages.push_back({strReplace(popupText("MonstersQuestRelease"), "%convert%",
                                            monsterName(tribe))});
            }
        }
    }
    if (pages.empty()) return after();
    showPages(&screen, {.count = pages.size(),
                        .show = [pages](std::size_t page, PopUpButton) { showPage(pages[page]); },
                        .closed = after});
}

}  // namespace

void MonstersQuestPopup::viewNewReleasePopup(Node& screen, Call<> after)
{
    show(screen, false, after);
}

void MonstersQuestPopup::viewNewReleaseAndAllStageClearPopup(Node& screen, Call<> after)
{
    show(screen, true, after);
}
