#include "Classes/MyRoom/HomePopups.h"

#include <functional>
#include <string>
#include <vector>

#include "GameLibs/Common/LoginPopups.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"

using namespace engine;

namespace {

constexpr TextStyle kTitleStyle{11, {108, 204, 255}};
constexpr float kLineHeight = 25;

void addLine(const std::string& text, const TextStyle& style, float y)
{
    CommonPopUp::getInstance().addChildEx(ExLabel::create(text, style), {0, y});
}

}  // namespace

void createInfoMailNoticePopup(int newNotices, bool hasNewMail)
{
    CommonPopUp::getInstance().popupSafeCreate();
    float y = 2 * kLineHeight;
    if (newNotices > 0) {
        if (!hasNewMail) y = kLineHeight;
        addLine(generalText("AddInfo"), kTitleStyle, y);
        addLine(std::to_string(newNotices) + generalText("UnreadInfo"), whiteText(11),
                y - kLineHeight);
        y = 0;
    }
    if (hasNewMail) {
        const std::size_t mails = UserData::getInstance().mail.records().size();
        addLine(generalText("AddMail"), kTitleStyle, y);
        addLine(std::to_string(mails) + generalText("UnreadMail"), whiteText(11), y - kLineHeight);
        addLine(popupText("DeleteMailAttention"), whiteText(9), y - 2 * kLineHeight);
    }
    awaitClose({}, PopUpButton::Close, kNoSound);
}

bool isLoginBonusDue()
{
    const int stamp = UserData::getInstance().me.loginStamp;
    return stamp > 0 && stamp >= define("LOGIN_STAMP_MOVIE_OFF");
}

void createLoginBonuPopup(Node& screen)
{
    std::vector<std::function<void()>> pages;
    if (LoginPopups::hasConsecutivePop()) pages.emplace_back(LoginPopups::consecutivePopCreate);
    for (const unsigned total : LoginPopups::getTotalLoginID()) {
        pages.emplace_back([total] { LoginPopups::totalLoginPopCreate(total); });
    }
    const auto close = [] { UserData::getInstance().markLoginStampSeen(); };
    if (pages.empty()) return close();

    const auto show = [pages](std::size_t page, PopUpButton onward) {
        pages[page]();
        CommonPopUp::getInstance().createButton({onward});
    };
    showPages(&screen, {.count = pages.size(),
                        .show = show,
                        .closed = close,
                        .turningSound = kNoSound,
                        .closingSound = kNoSound});
}
