#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "tests/GameLibs/PopUps/PopUpStage.h"

using UnionNoticeTest = PopUpStage;

TEST_F(UnionNoticeTest, ClosesAndGivesUpTheRefusedRequest)
{
    loadDefines(
        "SERVER_RETURN_CODE_MY_FRIEND_MAX_ERROR@23,SERVER_RETURN_CODE_YOU_FRIEND_MAX_ERROR@24,"
        "SERVER_RETURN_CODE_ALREADY_APPLY_CANCEL_ERROR@25,SERVER_RETURN_CODE_FRIEND_FINISHED_ERROR@"
        "26,"
        "SERVER_RETURN_CODE_ALREADY_APPLY_ERROR@27");
    UserUnion& unions = UserData::getInstance().unions;
    for (const char* const code : {"23", "24", "25", "26", "27"}) {
        setReply("/user_friend/apply_yes.php", code);
        unions.answerApplied(5, true);
        pressWhenOpen(0);
        EXPECT_TRUE(stepUntil([this] { return isClosed(); })) << code;
        EXPECT_TRUE(unions.checkAnswerApplied()) << code;
    }
}

TEST_F(UnionNoticeTest, TheRefusalIsNoSuccessAfterRetryEither)
{
    loadDefines("SERVER_RETURN_CODE_ALREADY_APPLY_ERROR@27");
    UserUnion& unions = UserData::getInstance().unions;
    setReply("/user_friend/apply_yes.php", "27");
    unions.answerApplied(5, true);
    connecting(game.get()).until([&unions] { return unions.checkAnswerApplied(); }).then([] {
        ADD_FAILURE() << "goes on as if accepted";
    });
    link.showDownloadError(500);
    waitForReplies();
    pressWhenOpen(0);  // the refusal's Close
    pressWhenOpen(0);  // the error's Retry
    EXPECT_TRUE(stepUntil([this] { return isClosed(); }));
}

TEST_F(UnionNoticeTest, ExtensionLeadsToTheLand)
{
    showServerNotice(Notice::UnionFullMayExtend, 0, "");
    pressWhenOpen(0);
    EXPECT_EQ(GameData::getInstance().requested, place::kExtension);
}
