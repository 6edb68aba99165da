#include "GameLibs/UserData/Rules/Power.h"

#include "tests/GameLibs/UserData/UserStage.h"

namespace {

// Special skills by id. Drakes, whose power is measured, have those below kTribe; the pages beside
// them have the others.
enum Skill {
    kNone,
    kItself,
    kSpear,
    kArmed,
    kForTribe,
    kForSkills,
    kOfRarity,
    kTribe = 11,
    kRarity,
    kWholeParty,
    kDark,
    kTribeAndDark,
    kGuest,
    kEverybodysGuard,
};

constexpr const char* kSkills =
    "1\t0\t\t1\t1\t1.45\t1.35\n"
    "2\t0\t\t2\t1\t17.5\t12.5\n"
    "3\t0\t\t12\t5\t1.41\t1.44\n"
    "4\t0\t\t14\t2\t0.24\t0.2\n"
    "5\t0\t\t15\t6\t0.24\t0.12\n"
    "6\t0\t\t8\t4\t1.16\t1.25\n"
    "11\t0\t\t6\t2\t1.19\t1.39\n"
    "12\t0\t\t8\t4\t1.37\t1.12\n"
    "13\t0\t\t7\t1\t1.26\t1.28\n"
    "14\t0\t\t6\t11\t1.16\t1.18\n"
    "15\t0\t\t6\t2_11\t1.19\t1.39\n"
    "16\t0\t\t9\t0\t1.32\t1.31\n"
    "17\t0\t\t7\t0\t1.5\t1.5";

// A drake is a dark monster of tribe 2 and rarity 4, from the dragons' family. Pages and gnats have
// no power of their own; gnats are of tribe 2, too.
constexpr unsigned kDrake = 10;
constexpr unsigned kPage = 20;
constexpr unsigned kGnat = 21;
constexpr int kOldDrake = 91;
constexpr int kHatching = 92;  // of level 0
constexpr const char* kMonsters =
    "10\tdrake\t11\t0\t0\t2\t1002\t0\t4\t\t560\t74\t12\t9\t50\t0\t0\t0\t0\t0\t0\t71\n"
    "11\tdragon\t12\t0\t0\t2\t2\t0\t5\n"
    "20\tpage\t20\t0\t0\t2\t3\t0\t1\t\t0\t0\t0\t0\t9\n"
    "21\tgnat\t21\t0\t0\t2\t2\t0\t1\t\t0\t0\t0\t0\t9\n"
    "22\thatching\t22\t0\t0\t2\t2\t0\t1\t\t5\t9\t9\t9\t9\n"
    "3\tsteward\t11\t0\t0\t1\t1002\t0\t4\t\t680\t164\t0\t0\t9";

class PowerTest : public UserStage
{
protected:
    PowerTest() : UserStage("MONSTER_RARITY_TYPE_SUPER_RARE@4,MONSTER_RARITY_TYPE_ULTRA_RARE@5") {}

    void SetUp() override
    {
        UserStage::SetUp();
        master.monsters.take(kMonsters);
        master.skills.take(kSkills);
        master.items.take(
            "501\t0\t0\t2\t5\tspear\t\t\t0\t0\t0\t1\t100\t0\n"
            "601\t0\t0\t3\t6\tshield\t\t\t0\t0\t0\t1\t10\t80");
        // A drake has the bonus of the first difficulty by itself, that of the second in a party,
        // and as a guest that of the third.
        master.monstersQuests.take(
            "1\t11\t1\t0\t1:2\t0\t0:0\t1:1.11\n"
            "2\t11\t2\t0\t1:2\t0\t0:0\t1:1.25_2:0.5\n"
            "3\t11\t3\t0\t1:2\t0\t0:0\t1:1.26\n"
            "4\t12\t2\t0\t1:2:3");
        setReply("/user_monsters_quest/select.php", "1,1@12@2@0_1@11@2@0,1@12@2@2@0_1@11@2@2@0");
        load(user.monstersQuest);

        // One monster for each skill, with the unique id idOf(skill).
        std::string monsters = "1," + std::to_string(kEverybodysGuard - kNone + 3) + ",0";
        for (int skill = kNone; skill <= kEverybodysGuard; ++skill) {
            const std::string id = std::to_string(skill);
            monsters += ",0@" + std::to_string(idOf(skill)) +
                        (skill < kTribe ? "@10@11@0@3@" + id + "@1@2" : "@20@1@0@0@" + id);
        }
        setReply("/user_monster/select.php", monsters + ",0@91@10@60,0@92@22@0@@@@@@@@");
        load(user.monsters);
        setReply("/user_weapon/select.php", "1,2,0,0@1@501@2@2@5@3@0@7@1,0@2@601@3@1@0@20@@@");
        load(user.weapons);
        run.stageBonus = StageBonus::Attack;
    }

    static unsigned idOf(int skill) { return 100 + static_cast<unsigned>(skill); }

    UserAdventureData& run = user.adventure.adventureData;
    // Six times the attack for drakes, and twice the defence.
    const TypePowerUp area{
        .types = {2}, .ids = {11}, .typeMode = 3, .idMode = 1, .typeRate = 2, .idRate = 3};
};

}  // namespace

// The drake alone has attack 827 and defence 311, and carries 132 and 108. For example in a party,
// with a skill for itself: 827, quest 1033, itself 1498, tribe 1783, rarity 2443, dark 2834,
// everybody 3571, area 21426, weapons 21558, stage 32337.
TEST_F(PowerTest, AMonsterGainsStepByStep)
{
    struct
    {
        Skill skill;
        std::vector<int> powers;  // attack and defence: on the land, in the adventure, its party's
    } const cases[] = {
        {kNone, {5640, 800, 19866, 1382, 22383, 1936}},
        {kItself, {8130, 1042, 28722, 2310, 32337, 2580}},
        {kSpear, {5657, 812, 19883, 1752, 22409, 1948}},
        {kArmed, {7908, 1106, 27948, 2456, 31491, 2742}},
        {kForTribe, {5640, 800, 29340, 2396, 33039, 2672}},
        {kForSkills, {5640, 800, 24588, 1936, 27702, 2160}},
        {kOfRarity, {6522, 972, 23010, 2146, 25920, 2396}},
    };
    run.guestData.leader = {.monsterId = kGnat, .level = 1, .skillId = kDark};
    for (const auto& [skill, powers] : cases) {
        const _PartyData::Row row = {idOf(skill), idOf(kTribe), idOf(kRarity), idOf(kWholeParty)};
        selectParty(row);
        std::vector<int> found;
        for (const bool inAdventure : {false, true}) {
            found.push_back(
                getAtk(user, idOf(skill), {.inAdventure = inAdventure, .powerUp = &area}));
            found.push_back(
                getDef(user, idOf(skill), {.inAdventure = inAdventure, .powerUp = &area}));
        }
        found.push_back(getTotalAtk(user, row, {.guest = true, .powerUp = &area}));
        found.push_back(getTotalDef(user, row, {.guest = true, .powerUp = &area}));
        EXPECT_EQ(found, powers) << skill;
    }

    // The bonus of a family whose quests are all done goes no further.
    const _PartyData::Row alone = {idOf(kNone)};
    const int power = getTotalAtk(user, alone);
    setReply("/user_monsters_quest/select.php", "1,1@11@3@1,1@11@3@2@0");
    load(user.monstersQuest);
    EXPECT_EQ(getTotalAtk(user, alone), power);
}

// A drake of the same power, beside pages.
TEST_F(PowerTest, AGuestGainsStepByStep)
{
    struct
    {
        Skill skill;
        std::vector<int> powers;  // attack and defence: the party's, alone, alone in the adventure
    } const cases[] = {
        {kNone, {30474, 2954, 20316, 2954, 30408, 2954}},
        {kItself, {44127, 3948, 29418, 3948, 44064, 3948}},
        {kSpear, {30500, 2966, 20333, 2966, 30425, 2966}},
        {kArmed, {42903, 4206, 28596, 4208, 42828, 4208}},
        {kForTribe, {37782, 3528, 25188, 3528, 37716, 3528}},
        {kForSkills, {29277, 2220, 19518, 2220, 29214, 2220}},
    };
    run.guestData.atkWeapon = user.weapons.find(1);
    run.guestData.defWeapon = user.weapons.find(2);
    run.guestData.monstersQuestStep = 4;
    for (const auto& [skill, powers] : cases) {
        run.guestData.leader = {.monsterId = kDrake, .level = 11, .plus = 3, .skillId = skill};
        const _PartyData::Row row =
            skill == kForSkills
                ? _PartyData::Row{idOf(kTribe), idOf(kDark), idOf(kRarity), idOf(kGuest)}
                : _PartyData::Row{idOf(kTribeAndDark), idOf(kRarity), idOf(kWholeParty),
                                  idOf(kGuest)};
        std::vector<int> found = {getTotalAtk(user, row, {.guest = true, .powerUp = &area}),
                                  getTotalDef(user, row, {.guest = true, .powerUp = &area})};
        for (const bool inAdventure : {false, true}) {
            found.push_back(getGuestAtk(user, row, {.inAdventure = inAdventure, .powerUp = &area}));
            found.push_back(getGuestDef(user, row, {.inAdventure = inAdventure, .powerUp = &area}));
        }
        EXPECT_EQ(found, powers) << skill;
    }
}

TEST_F(PowerTest, AMonsterIsValuedAsAsked)
{
    const auto drake = static_cast<unsigned>(idOf(kItself));
    struct
    {
        unsigned uniqueId;
        MonsterPowerQuery query;
        int attack, defence;
    } const cases[] = {
        {0, {.monsterId = kDrake}, 0, 0},
        {9999, {}, 0, 0},  // not the player's
        {drake, {}, 1465, 575},
        {drake, {.skills = false}, 1050, 454},
        {drake, {.equipment = false}, 1333, 467},
        {drake, {.plus = 0}, 1228, 355},
        {drake, {.monsterId = kGnat}, 132, 108},
        {kOldDrake, {}, 1275, 572},  // counts as level 50, its cap
        {kHatching, {}, 1, 0},       // -4 and 0
    };
    for (const auto& c : cases) {
        EXPECT_EQ(getAtk(user, c.uniqueId, c.query), c.attack) << c.uniqueId;
        EXPECT_EQ(getDef(user, c.uniqueId, c.query), c.defence) << c.uniqueId;
    }
}

TEST_F(PowerTest, InTheAdventureTheSelectedPartyCounts)
{
    const MonsterPowerQuery there{.inAdventure = true};
    // There are three drakes in the second row.
    const auto drake = static_cast<unsigned>(idOf(kForTribe));
    selectParty({}, {kOldDrake, idOf(kForTribe), idOf(kNone), kLockedSlot});
    EXPECT_EQ(getAtk(user, drake, there), 2502);
    EXPECT_EQ(getDef(user, drake, there), 662);

    // The skill kEverybodysGuard raises only defence, and only of monsters with a skill.
    selectParty({idOf(kItself), idOf(kNone), idOf(kEverybodysGuard), kLockedSlot});
    EXPECT_EQ(getAtk(user, idOf(kItself), there), 2131);
    EXPECT_EQ(getDef(user, idOf(kItself), there), 809);
    EXPECT_EQ(getDef(user, idOf(kNone), there), 454);
}

TEST_F(PowerTest, APartyIsValuedAsAsked)
{
    EXPECT_EQ(getTotalAtk(user, {}), 1);
    EXPECT_EQ(getTotalDef(user, {0, kLockedSlot, 0, kLockedSlot}, {.guest = true}),
              1);  // no guest is chosen
    EXPECT_EQ(getTotalAtk(user, {idOf(kItself)}, {.skills = false}), 1748);
    EXPECT_EQ(getTotalDef(user, {idOf(kItself)}, {.skills = false}), 496);
    // Levels above the cap count here.
    EXPECT_EQ(getTotalAtk(user, {kOldDrake}), 2378);
    EXPECT_EQ(getTotalDef(user, {kOldDrake}), 756);
}

TEST_F(PowerTest, TheStewardKeepsOutOfTribesAndRarities)
{
    run.guestData = {.leader = {.monsterId = 3, .level = 11, .plus = 3},
                     .atkWeapon = user.weapons.find(1),
                     .defWeapon = user.weapons.find(2),
                     .monstersQuestStep = 4};
    const _PartyData::Row row = {idOf(kTribeAndDark), idOf(kRarity), idOf(kWholeParty),
                                 idOf(kGuest)};
    EXPECT_EQ(getGuestAtk(user, row), 1866);
    EXPECT_EQ(getGuestDef(user, row), 765);
    EXPECT_EQ(getGuestAtk(user, row, {.partySkills = false}), 1174);
    EXPECT_EQ(getGuestDef(user, row, {.skills = false}), 499);
    EXPECT_EQ(getTotalAtk(user, row, {.guest = true}), 5244);
    EXPECT_EQ(getTotalDef(user, row, {.guest = true}), 1531);
}

TEST_F(PowerTest, RefiningRaisesAWeapon)
{
    struct
    {
        _UserWeaponData weapon;
        int attack, defence;
    } const cases[] = {
        {{.itemId = 501, .plus = 2, .attack = 5, .attackBonus = 7}, 122, 0},
        {{.itemId = 501, .plus = 1}, 104, 0},  // 1.05 is slightly less in single precision
        {{.itemId = 601, .defence = 20, .defenceBonus = 3}, 10, 103},
        {{}, 0, 0},
    };
    for (const auto& [weapon, attack, defence] : cases) {
        EXPECT_EQ(getAtk(master.items, weapon), attack) << weapon.itemId;
        EXPECT_EQ(getDef(master.items, weapon), defence) << weapon.itemId;
    }
}

TEST_F(PowerTest, AQuestBringsABetterUltimateSkillIfThereIsOne)
{
    EXPECT_EQ(getUrSkillID(user, kPage), 0u);
    master.urSkills.take("71\tfire");
    EXPECT_EQ(getUrSkillID(user, kDrake), 71u);
    master.urSkills.take("71\tfire\n72\tinferno");
    EXPECT_EQ(getUrSkillID(user, kDrake), 72u);
}
