#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class UserPartyTest : public UserStage
{
protected:
    void SetUp() override
    {
        UserStage::SetUp();
        // Place n, from 1, holds the monster 10 n in the first rows, and 10 n + 1000 in the second.
        std::string reply = "1,20,0,2";
        for (const int more : {0, 1000}) {
            if (more) reply += ",20";
            for (int place = 1; place <= 20; ++place) {
                reply += ",0@" + std::to_string(place) + "@" + std::to_string(10 * place + more);
            }
        }
        setReply("/user_party/select.php", reply);
        load(user.parties);
        asked();
    }

    UserParty& parties = user.parties;
};

using Places = _PartyData::Row;

}  // namespace

TEST_F(UserPartyTest, ReadsTwoRowsOfFivePartiesAndSelectsOne)
{
    EXPECT_EQ(parties.data().row(), (Places{90, 100, 110, 120}));
    EXPECT_EQ(parties.data().row(true), (Places{1090, 1100, 1110, 1120}));
    parties.setSelectPartyNum(3);
    EXPECT_EQ(parties.data().row(), (Places{130, 140, 150, 160}));
    EXPECT_EQ(told("/user_chara/update.php"),
              std::vector<std::string>{"&column_no=3,18&param=130,3&common_proc_ignore_flgs=1"});
}

TEST_F(UserPartyTest, PlacesThatWereNotSentAreEmpty)
{
    setReply("/user_party/select.php",
             "1,5,0,0,0@1@10,0@2@20,0@3@30,0@4@40,0@5@3000000050,1,0@1@60");
    load(parties);
    EXPECT_EQ(parties.data().main, (std::array<Places, 5>{{{10, 20, 30, 40}, {3000000050}}}));
    EXPECT_EQ(parties.data().sub, (std::array<Places, 5>{{{60}}}));
}

TEST_F(UserPartyTest, TellsTheServerWhoStandsWhere)
{
    const std::string path = "/user_party/update.php";
    parties.setPartyMonsterStatus(1, 5512);
    parties.setPartyMonsterStatus(0, 0, true);
    EXPECT_EQ(parties.data().main[2], (Places{90, 5512, 110, 120}));
    EXPECT_EQ(parties.data().sub[2], (Places{0, 1100, 1110, 1120}));
    EXPECT_EQ(told(path), (std::vector<std::string>{"&param0=10,5512", "&paramSub0=9,0"}));

    parties.partyLockFree();
    EXPECT_EQ(parties.data().main[4], (Places{170, 180, 190, 0}));
    EXPECT_EQ(parties.data().sub[0], (Places{1010, 1020, 1030, 0}));
    EXPECT_EQ(told(path),
              std::vector<std::string>{
                  "&param0=4,0&param1=8,0&param2=12,0&param3=16,0&param4=20,0"
                  "&paramSub0=4,0&paramSub1=8,0&paramSub2=12,0&paramSub3=16,0&paramSub4=20,0"});
    EXPECT_TRUE(parties.checkPartyLockFree());

    loadDefines("SERVER_RETURN_CODE_PARAM_ERROR@11");
    setReply(path, "11");  // a refusal ends the wait, too
    parties.partyLockFree();
    EXPECT_TRUE(stepUntil([this] { return parties.checkPartyLockFree(); }));
}

TEST_F(UserPartyTest, NobodyStandsOnEmptyAndLockedPlaces)
{
    setReply("/user_monster/select.php", "1,2,0,0@31@301@10,0@3000000047@302@15@@@@@@@@");
    load(user.monsters);
    asked();
    const Places places{31, 0, 3000000047, kLockedSlot};
    for (std::size_t i = 0; i < places.size(); ++i) {
        parties.setPartyMonsterStatus(static_cast<int>(i), places[i]);
    }
    EXPECT_EQ(parties.getPartyMonsterNum(), 2);
    EXPECT_EQ(parties.getAverageLv(), 12);
    EXPECT_EQ(parties.getPartyMonsterData().at(3000000047).monsterId, 302u);

    const std::string path = "/user_party/update_select_party.php";
    const std::string main = "&party=2&slot_ids=9,11&monster_ids=31,3000000047";
    parties.setPartyMonsterStatus(1, 31, true);  // the player has none of the others
    parties.updateSelectParty();
    EXPECT_FALSE(parties.checkUpdateSelectPartyRequestData());
    EXPECT_EQ(told(path), std::vector<std::string>{main + "&sub_slot_ids=10&sub_monster_ids=31"});
    EXPECT_EQ(parties.data().row(true), (Places{0, 31, 0, 0}));
    EXPECT_TRUE(parties.checkUpdateSelectPartyRequestData());

    for (int place = 0; place < 4; ++place) {
        parties.setPartyMonsterStatus(place, 0, true);
    }
    EXPECT_EQ(parties.getAverageLv(true), 0);
    parties.updateSelectParty();
    EXPECT_EQ(told(path), std::vector<std::string>{main});
}
