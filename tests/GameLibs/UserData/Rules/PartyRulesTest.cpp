#include "GameLibs/UserData/Rules/PartyRules.h"

#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/GameLibs/UserData/UserStage.h"

using PartyRulesTest = UserStage;

TEST_F(PartyRulesTest, SkillsAndEquipmentMakeTheGauge)
{
    // For itself, for everybody, for the gauge's speed, for the field.
    master.skills.take(
        "1\t0\t\t1\t1\t1\t1\t2.5\t1.1\n"
        "2\t0\t\t7\t1\t1\t1\t1.2\t0\n"
        "3\t0\t\t3\t2\t1.5\t0\t0\t0\n"
        "4\t0\t\t4\t0\t0\t1.259\t0\t0");
    master.items.take(
        "501\t0\t0\t2\t5\tstaff\t\t\t0\t0\t0\t1\t0\t0\t0\t7\t1.05\n"
        "601\t0\t0\t3\t6\tshield\t\t\t0\t0\t0\t1\t0\t0\t0\t3\t0");
    master.extensions[static_cast<std::size_t>(ExtensionKind::Gauge)].take("1\t0\t120");
    user.me.extensions.fill(1);
    setReply("/user_weapon/select.php", "1,3,0,0@1@501@2,0@2@501@2,0@3@601@3@@@@@@");
    load(user.weapons);
    setReply("/user_monster/select.php",
             "1,4,0,0@11@1@4@0@0@1@1,0@12@1@5@0@0@2@2@3,0@13@1@9@0@0@3,0@14@1@1@0@0@4@@@@@");
    load(user.monsters);
    selectParty({11, 12, 13, kLockedSlot}, {14});

    // The shield's speed of 0 leaves its wearer without any factor, the staff's too.
    const PartyFigures main = partyFigures(user, false);
    EXPECT_EQ(main.averageLevel, 6);
    EXPECT_EQ(main.gauge, 10 + (7 + 7 + 3) + 6);  // 2.5 is cut to 2, and 2 + 4 * 1.2 to 6
    EXPECT_FLOAT_EQ(main.gaugeSpeed, 2.07f);      // 1.2 * 1.5 * 1.1 * 1.05
    EXPECT_FLOAT_EQ(main.fieldSkill, 1);
    EXPECT_FLOAT_EQ(partyFigures(user, true).fieldSkill, 1.25f);

    _GuestUserData& guest = user.adventure.adventureData.guestData;
    guest.atkWeapon.itemId = 501;
    guest.leader = {.monsterId = 1, .skillId = 1};
    EXPECT_EQ(partyFigures(user, true, true).gauge, 10 + 7);
    guest.leader.monsterId = 3;  // the steward
    EXPECT_EQ(partyFigures(user, true, true).gauge, 10);
}
