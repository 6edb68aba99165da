#include "GameLibs/UserData/Rules/PartySkills.h"

#include "tests/GameLibs/UserData/UserStage.h"

namespace {

using PartySkillsTest = UserStage;
using Values = std::array<float, 4>;

constexpr auto kProduct = PartySkills::Product;
constexpr auto kSum = PartySkills::Sum;

}  // namespace

TEST_F(PartySkillsTest, SkillsWithOneEffectWorkTogether)
{
    master.skills.take(
        "1\t0\t\t7\t1_3\t1.2\t0\t5\t0.05\n"
        "2\t0\t\t7\t3\t1.5\t1.1\t0\t0\n"
        "3\t0\t\t8\t3\t9\t9\t9\t9");
    // Monster 14 has no skill.
    setReply("/user_monster/select.php",
             "1,4,0,0@11@1@1@0@0@1,0@12@1@1@0@0@2,0@13@1@1@0@0@3,0@14@1@1@0@0@0@@@@@");
    load(user.monsters);
    const PartySkills row(user, {11, 12, 13, 14});
    const PartySkills both(user, {11, 12, kLockedSlot, 0}, {.skillId = 1});
    const PartySkills guest(user, {}, {.skillId = 1});

    struct
    {
        const char* what;
        Values found, values;
    } const cases[] = {
        {"product", row.getSkillProsessVariation(kProduct, 7), {1.2f * 1.5f, 1.1f, 5, 0.05f}},
        {"sum", row.getSkillProsessVariation(kSum, 7), {1.2f + 1.5f, 1.1f, 5, 0.05f}},
        {"any sub-kind in its list", row.getSkillProsessVariation(kSum, 7, 1), {1.2f, 0, 5, 0.05f}},
        {"for each place", guest.getSkillProsessVariation(kSum, 7, 3, 4), {4.8f, 0, 20, 0.2f}},
        {"twice there", both.getSkillProsessVariation(kSum, 7, 1), {2.4f, 0, 10, 0.1f}},
        {"none", row.getSkillProsessVariation(kProduct, 6), {1, 1, 1, 1}},
        {"nobody", PartySkills().getSkillProsessVariation(kSum, 7), {}},
    };
    for (const auto& [what, found, values] : cases) {
        EXPECT_EQ(found, values) << what;
    }

    EXPECT_EQ(row.checkSkillProsess(7), 2);
    EXPECT_EQ(row.checkSkillProsess(7, 3), 1);  // 3 is only the second sub-kind of skill 1
    EXPECT_EQ(both.checkSkillProsess(7, 1), 2);
    EXPECT_EQ(guest.checkSkillProsess(8), 0);
}
