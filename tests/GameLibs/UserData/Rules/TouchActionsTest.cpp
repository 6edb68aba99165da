#include "GameLibs/UserData/Rules/TouchActions.h"

#include <array>
#include <deque>

#include "tests/GameLibs/UserData/UserStage.h"

namespace {

// The numbers of each button, in the order of its record.
using Buttons = std::vector<std::array<int, 6>>;

// Spears bring the command 7, to attack, and shields 8, to drink. Dragons have an ultimate skill.
// The special skill 1 makes its monster drink, and skill 2 chooses the action by the stronger stat.
class TouchActionsTest : public UserStage
{
protected:
    void SetUp() override
    {
        UserStage::SetUp();
        master.monsters.take(
            "10\tdrake\t10\t0\t0\t2\t2\t0\t4\t\t20\t10\t0\t0\t9\n"
            "11\tdragon\t11\t0\t0\t2\t2\t0\t5\t\t20\t20\t0\t0\t9\t0\t0\t0\t0\t0\t0\t71");
        master.items.take(
            "501\t0\t0\t2\t0\tspear\t\t\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t7\n"
            "601\t0\t0\t3\t0\tshield\t\t\t0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t8");
        master.commands.take("7\tstab\t\t1\t1\t12\n8\tsip\t\t2\t1\t15");
        master.skills.take("1\t0\t\t10\t2\n2\t0\t\t10\t0");
        master.urSkills.take("71\tfire\t30\t60\t20\n72\tinferno\t40\t70\t30");
        master.monstersQuests.take("1\t11\t1\t0\t1\t0\t0:0\t2:1.5");
        setReply("/user_weapon/select.php", "1,2,0,0@1@501@2,0@2@601@3@@@@@@");
        load(user.weapons);
        // Unique id, kind, level, -, -, skill, weapon, guard.
        setReply("/user_monster/select.php",
                 "1,4,0,0@1@10@1@0@0@0@1@2,0@2@10@1@0@0@2,0@3@11@1@0@0@1,0@4@11@1@0@0@2@@@@@");
        load(user.monsters);
        selectParty({1, 2, 3, 0}, {4, 1, kLockedSlot, 0});

        run.selectAreaId = 5;
        run.guestData = {.leader = {.monsterId = 11, .level = 1},
                         .atkWeapon = user.weapons.find(1),
                         .monstersQuestStep = 2};
        settings.commandArray.common = {{300, 700}, {"1:3:2:0:3", "3:4:9:1:0"}};
        settings.gageCostBonus = {
            {.area = 5, .reduceAttacks = 99, .reduceDrinks = 99, .reduceUr = 99},
            {.area = 5, .reduceAttacks = 20, .reduceDrinks = 40, .reduceUr = 50},
            {.area = 6, .reduceAttacks = 99, .reduceDrinks = 99, .reduceUr = 99}};
    }

    // Sets the buttons with these random numbers; every further draw is the highest possible.
    void set(std::deque<int> lots)
    {
        setTouchAction(user, settings, [&lots](int, int highest) {
            if (lots.empty()) return highest;
            const int lot = lots.front();
            lots.pop_front();
            return lot;
        });
    }
    static Buttons read(const std::vector<TouchActionSettingData>& buttons)
    {
        Buttons numbers;
        for (const TouchActionSettingData& b : buttons) {
            numbers.push_back({b.commandId, b.actionKind, b.actionUsePoint, b.urSkillId,
                               b.chargeActionUsePoint, b.urSkillCost});
        }
        return numbers;
    }

    SettingTables settings;
    UserAdventureData& run = user.adventure.adventureData;
};

}  // namespace

TEST_F(TouchActionsTest, PatternsWeaponsAndSkillsMakeTheButtons)
{
    const Buttons first = {
        {0, 2, 3, 1, 5, 5},
        {7, 1, 12, 0, 0, 0},    // the spear's command fits the pattern, and isn't cheaper
        {0, 1, 2, 0, 0, 0},     // drinks by its pattern, but is best at attacking
        {0, 2, 7, 71, 20, 15},  // the other way round
        {0, 1, 7, 0, 0, 0},     // an empty place, with a random action
        {7, 1, 9, 72, 15, 40},
    };
    set({299, 1, 2});
    EXPECT_EQ(read(run.touchActions), first);
    EXPECT_TRUE(run.subTouchActions.empty());
    EXPECT_EQ(CPPMyStd::readFile("23.dat"), "2,3,5,0,1,12,0,7,1,2,0,0,2,7,15,0,1,7,0,0,1,9,40,7,");

    // The other pattern, without a discount.
    run.selectAreaId = 7;
    set({300});
    EXPECT_EQ(read(run.touchActions), (Buttons{{0, 2, 5, 1, 10, 5},
                                               {8, 2, 15, 0, 0, 0},
                                               {0, 1, 10, 0, 0, 0},
                                               {0, 2, 5, 71, 20, 30},
                                               {0, 1, 5, 0, 0, 0},
                                               {7, 1, 12, 72, 30, 40}}));
}

TEST_F(TouchActionsTest, TheStewardOnlyBringsDrinks)
{
    run.guestData.leader.monsterId = 3;
    set({299});
    EXPECT_EQ(read(run.touchActions).back(), (std::array{0, 2, 2, 0, 0, 0}));
}

TEST_F(TouchActionsTest, AResumedBattleHasTheSameButtons)
{
    run.useSubParty = true;
    set({299, 1, 2});
    const Buttons main = read(run.touchActions);
    const Buttons second = read(run.subTouchActions);
    EXPECT_EQ(second, (Buttons{main[0],
                               {0, 2, 3, 71, 20, 15},
                               {8, 2, 15, 0, 0, 0},
                               {0, 1, 7, 0, 0, 0},
                               {0, 2, 5, 0, 0, 0},
                               main[5]}));

    CPPMyStd::writeFile("11.dat", "battle");
    const std::string kept = CPPMyStd::readFile("23.dat").value_or("");
    set({999, 2, 1});
    // Only charging has its full price again.
    Buttons expected = main;
    expected[0][4] = 10;
    expected[5][4] = 30;
    EXPECT_EQ(read(run.touchActions), expected);
    EXPECT_EQ(CPPMyStd::readFile("23.dat"), kept);
    EXPECT_EQ(read(run.subTouchActions)[1], second[1]);
    EXPECT_EQ(read(run.subTouchActions)[5], expected[5]);

    // Buttons whose file is cut or missing are drawn again.
    CPPMyStd::writeFile("23.dat", "2,3,5,0,1");
    CPPMyStd::deleteFile("26.dat");
    set({299, 1, 2});
    EXPECT_EQ(read(run.touchActions), main);
    EXPECT_EQ(read(run.subTouchActions), second);
}
