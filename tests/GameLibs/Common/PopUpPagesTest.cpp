#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Common/TutorialPopup.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/GameLibs/PopUps/PopUpStage.h"
#include "tests/GameLibs/Read.h"

using namespace engine;

namespace {

class PopUpPagesTest : public PopUpStage
{
protected:
    static UserData& user() { return UserData::getInstance(); }

    bool reads(const std::string& text)
    {
        return read(popup.frame()).find(text) != std::string::npos;
    }

    int ended = 0;
    const Call<> end{scene.get(), [this] { ++ended; }};
};

}  // namespace

TEST_F(PopUpPagesTest, ATutorialIsLeafedThroughToItsEnd)
{
    constexpr const char* kTitles[] = {"市場", "魔王石を買う", "魔物を召喚する"};
    const struct
    {
        int page;
        std::size_t button;  // the first one turns back, where there is another
    } visits[] = {{0, 0}, {1, 0}, {0, 0}, {1, 1}, {2, 0}, {1, 1}, {2, 1}};
    createTutorialPopup(*scene, Topic::Market, end);
    for (const auto& [page, button] : visits) {
        EXPECT_EQ(ended, 0);
        EXPECT_TRUE(reads(kTitles[page])) << page;
        EXPECT_TRUE(reads(popupText("TutorialPopup6_" + std::to_string(page)))) << page;
        pressWhenOpen(button);
    }
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(stepUntil([this] { return isClosed(); }));
}

TEST_F(PopUpPagesTest, APageComesBackAfterAnErrorOfTheServers)
{
    createTutorialPopup(*scene, Topic::Stones, end);
    steps(2);
    popup.cover();
    popup.createConnectError(500, "");
    pressWhenOpen(0);  // try again
    ASSERT_TRUE(stepUntil([this] { return reads(popupText("TutorialPopup3_0")); }));
    pressWhenOpen(0);
    EXPECT_EQ(ended, 1);
}

TEST_F(PopUpPagesTest, EachThirdMissionBringsSomething)
{
    constexpr Vec kLowButton{160, 90};
    loadDefines("USER_DATA_GAME_MONEY_MAX@999999");
    user().tutorial.tutorialFlgMission.set(0).set(7);
    createPanelAction(*scene, end);
    EXPECT_EQ(ended, 1);  // nothing to show

    asked();
    achievePanelMission(mission::kUnion);
    achievePanelMission(mission::kUnion);
    waitForReplies();
    const auto told = asked();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_TRUE(told[0].path == "/tutorial/tutorial_mission.php" &&
                told[0].body.ends_with("&param=3"));

    achievePanelMission(mission::kLogin);  // before the board could show the third
    setReply("/user_data/select.php", "1,42,0@10000" + std::string(26, '@'));
    createPanelAction(*scene, end);
    EXPECT_TRUE(DatFileUtil::isPanelBoardKnown());
    steps(2);
    popup.cover();  // by an error, before the opening panel's button has come
    popup.createConnectError(500, "");
    pressWhenOpen(0);
    for (const char* text : {"PanelOpneGet", "MissionContent6", "Mission3Compleate"}) {
        steps(100);  // until the panel is open
        EXPECT_TRUE(reads(text[0] == 'P' ? generalText(text) : popupText(text))) << text;
        tap(kLowButton);
        steps(1);
    }
    EXPECT_TRUE(stepUntil([this] { return ended == 2; }));
    EXPECT_EQ(user().me.gold, 10'000);
}
