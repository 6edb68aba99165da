#include "GameLibs/Common/MonstersQuestPopup.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "tests/GameLibs/PopUps/PopUpStage.h"

using namespace engine;

namespace {

// Groups 5, 6 and 7 have a quest. Each cleared difficulty of 5 brings more than the one before.
constexpr const char* kQuests =
    "1\t5\t1\t0\t1\t0\t8:200_6:6\t1:1.2_2:2\t0\n"
    "2\t5\t2\t0\t1\t0\t0\t1:1.6\t0\n"
    "3\t5\t3\t0\t1\t0\t0\t1:1.6\t0\n";

class QuestPopupTest : public PopUpStage
{
protected:
    void SetUp() override
    {
        PopUpStage::SetUp();
        loadDefines("USER_MAIL_DISTRIBUTION_TYPE_ITEM@8,USER_MAIL_DISTRIBUTION_TYPE_MONSTER@6");
        MasterData::getInstance().monstersQuests.take(kQuests);
        user().tutorial.tutorialNum = 7;
    }

    static UserData& user() { return UserData::getInstance(); }

    void release(const std::string& groups)
    {
        setReply("/user_monsters_quest/release_check.php", "1," + groups + ",0");
        user().monstersQuest.checkMonstersQuestReleaseData();
        ASSERT_TRUE(
            stepUntil([] { return user().monstersQuest.checkCheckMonstersQuestReleaseData(); }));
    }

    // Reads and closes popup after popup; returns how many there were.
    int read()
    {
        int popups = 0;
        for (steps(2); popup.state() == CommonPopUp::Open && popups < 10; steps(2)) {
            ++popups;
            for (float y = 60; popup.pressed() == PopUpButton::None && y < 240; y += 20) {
                tap({160, y});
            }
        }
        return popups;
    }

    int ended = 0;
    const Call<> after{scene.get(), [this] { ++ended; }};
};

}  // namespace

TEST_F(QuestPopupTest, TellsOfEachNewQuestOnce)
{
    release("5@7@6");
    MonstersQuestPopup::viewNewReleasePopup(*scene, after);
    EXPECT_EQ(ended, 0);
    EXPECT_EQ(read(), 3);
    EXPECT_EQ(ended, 1);
    MonstersQuestPopup::viewNewReleasePopup(*scene, after);
    EXPECT_EQ(ended, 2);
    steps(20);
    EXPECT_EQ(popup.state(), CommonPopUp::Closed);
}

TEST_F(QuestPopupTest, WaitsForTheTutorialAndThePanelMission)
{
    release("5");
    user().tutorial.tutorialNum = 6;
    MonstersQuestPopup::viewNewReleasePopup(*scene, after);
    user().tutorial.tutorialNum = 7;
    GameData::getInstance().panelMissionAchieved = true;
    MonstersQuestPopup::viewNewReleasePopup(*scene, after);
    EXPECT_EQ(ended, 2);
    EXPECT_TRUE(popup.isClosed());
    GameData::getInstance().panelMissionAchieved = false;
    MonstersQuestPopup::viewNewReleasePopup(*scene, after);
    EXPECT_EQ(read(), 1);
}

// Difficulty 1 brings an item, a monster, power and a skill; 2 brings more power; 3 nothing.
TEST_F(QuestPopupTest, TellsOfEachRewardBeforeNewQuests)
{
    const std::pair<int, int> rewards[] = {{1, 4}, {2, 1}, {3, 0}};
    for (const auto& [difficulty, popups] : rewards) {
        user().monstersQuest.lastClearQuestId = 5;
        user().monstersQuest.lastClearStageIndex = difficulty;
        MonstersQuestPopup::viewNewReleaseAndAllStageClearPopup(*scene, after);
        EXPECT_EQ(read(), popups) << difficulty;
    }
    release("6");
    user().monstersQuest.lastClearQuestId = 5;
    user().monstersQuest.lastClearStageIndex = 2;
    MonstersQuestPopup::viewNewReleaseAndAllStageClearPopup(*scene, after);
    EXPECT_EQ(read(), 2);
    EXPECT_EQ(ended, 4);
}
