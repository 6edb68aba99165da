#pragma once

#include <cstdint>
#include <vector>

#include "GameLibs/UserData/PlayerDetails.h"
#include "GameLibs/UserData/Records/GuestUserData.h"
#include "GameLibs/UserData/UnionRequest.h"
#include "GameLibs/UserData/UserTable.h"

// The other players: the union's members, applicants, and strangers.
class UserUnion : public ServerTable
{
public:
    explicit UserUnion(UserData& user);

    // Requests the lists that the start of the game and each entry to a dungeon need.
    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Lists. Poll each check once a frame: true when the list has arrived, with the presents
    // that its players wish for.

    using Players = std::vector<_GuestUserData>;

    // Requests `limit` members, or all for 0. The guest dates tell which members can be a guest
    // again.
    void getFriend(int limit = 0, bool withGuestDates = false);
    bool checkGetFriendRequestData();
    const Players& friends() const { return _friends; }
    // The number of all members, which a `limit` doesn't reduce.
    int friendTotal() const { return _friendTotal; }
    // The members who have logged in lately.
    Players getGetFriendDataLoginLimit() const;

    // Requests the players to whom the player has applied.
    void getApplyUser();
    bool checkGetApplyUser();
    const Players& applyList() const { return _applyList; }

    // Requests a page, from 1, of the players who have applied to the player.
    void getAppliedUser(int page);
    bool checkGetAppliedUser();
    const Players& appliedList() const { return _appliedList; }
    // Requests the number of applicants on all pages.
    void getAppliedUserCount();
    bool checkGetAppliedUserCount();
    int appliedCount() const { return _appliedCount; }
    bool newAppliedFlag = false;  // more applicants than this device last saw; home shows that once

    // Requests up to thirty strangers of about the player's level.
    void getOther();
    bool checkGetOtherRequestData();
    const Players& others() const { return _others; }
    void deleteOtherData(std::uint32_t ownId);

    // The player found by the search by id.
    _GuestUserData unionUserData;

    // Also completes the lists that screens keep themselves.
    PlayerDetails details;

    // --- Requests. Poll each check once a frame: true when the server has agreed and the lists are
    // updated. When the server refuses, a popup tells the player why, and closing the popup gives
    // up all open requests.

    // Sends an application to a player, and reloads the list of sent applications.
    void applyFriend(std::uint32_t ownId) { _application.ask(ownId); }
    bool checkApplyRequestData();
    void cancelApply(std::uint32_t ownId) { _withdrawal.ask(ownId); }
    bool checkCancelApply();
    void answerApplied(std::uint32_t ownId, bool accept);
    bool checkAnswerApplied();
    void deleteFriendData(std::uint32_t ownId) { _removal.ask(ownId); }
    bool checkDeleteFriendRequestData();
    void giveUpRequests();

private:
    bool checkFriendPresentReqestData() { return details.checkPresentData(_friends); }
    bool checkApplyPresentRequestData() { return details.checkPresentData(_applyList); }
    bool checkAppliedPresentRequestData() { return details.checkPresentData(_appliedList); }
    void setAppliedCount(int count);
    void removeApplicant(std::uint32_t ownId, bool accepted);

    UserData& _user;

    Players _friends;
    int _friendTotal = 0;
    Players _applyList;
    Players _appliedList;
    int _appliedCount = 0;
    Players _others;

    Exchange _friendSelect{"/user_friend/select_all.php", "GetFriend", Content::records(4, 37)};
    Exchange _applySelect{"/user_friend/select_apply_all.php", "GetApplyUser",
                          Content::records(5, 33)};
    Exchange _appliedSelect{"/user_friend/select_apply_all.php", "GetAppliedUser",
                            Content::records(5, 33)};
    Exchange _appliedCountSelect{"/user_friend/select_apply_count.php", "SelectAppliedCount",
                                 Content::fields(1)};
    Exchange _otherSelect{"/user_friend/select_others_all.php", "GetOther",
                          Content::counted(3, 28)};

    // The other account has been deleted. Who wanted to end something with it has got that.
    static constexpr std::string_view kPlayerGone = "SERVER_RETURN_CODE_DATA_NONE";

    UnionRequest _application{{.path = "/user_friend/insert.php",
                               .tag = "Apply",
                               .reply = Content::none(),
                               .handles = {kPlayerGone},
                               .ignoresCommonProcessing = true},
                              "friend_own_id",
                              true};
    UnionRequest _withdrawal{{.path = "/user_friend/apply_cancel.php",
                              .tag = "CancelApply",
                              .reply = Content::none(),
                              .handles = {kPlayerGone}},
                             "friend_own_id"};
    UnionRequest _acceptance{{.path = "/user_friend/apply_yes.php",
                              .tag = "AnswerAppliedYes",
                              .reply = Content::none(),
                              .handles = {kPlayerGone}},
                             "apply_own_id",
                             true};
    UnionRequest _rejection{{.path = "/user_friend/apply_no.php",
                             .tag = "AnswerAppliedNo",
                             .reply = Content::none(),
                             .handles = {kPlayerGone}},
                            "apply_own_id"};
    UnionRequest _removal{{.path = "/user_friend/delete.php",
                           .tag = "DeleteFriend",
                           .reply = Content::none(),
                           .handles = {kPlayerGone}},
                          "friend_own_id"};
};
