#include "GameLibs/UserData/UserUnion.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/OtherPlayers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

constexpr int kFriendsAtStart = 15;
constexpr std::size_t kMostOthers = 30;

// The columns of another player's profile. The last five, the extension levels, aren't read.
constexpr const char* kMemberColumns = "&column_no=1,2,3,6,16,7,8,10,9,11";
constexpr const char* kStrangerColumns = "&column_no=1,2,3,6,16";

// The piece of a record at which the leading monster begins.
constexpr std::size_t kLeaderOfFriend = 13;
constexpr std::size_t kLeaderOfApplicant = 10;
constexpr std::size_t kLeaderOfStranger = 6;

_GuestUserData readFriend(const Row& record)
{
    _GuestUserData player = readPlayer(record, kLeaderOfFriend);
    player.friendFlag = true;
    player.guestTime = record.date(10);
    player.loginTime = record.date(11);
    player.loginLimitFlag = record.flag(12);
    player.replyFlag = record.number(36) != 0;
    return player;
}

_GuestUserData readApplicant(const Row& record)
{
    return readPlayer(record, kLeaderOfApplicant);
}

_GuestUserData readStranger(const Row& record)
{
    _GuestUserData player = readPlayer(record, kLeaderOfStranger);
    player.leaderUniqueId = record.id(2);
    player.loginTime = record.date(5);
    return player;
}

UserUnion::Players readPlayers(const Reply& reply, std::size_t first,
                               _GuestUserData (*read)(const Row&))
{
    UserUnion::Players players;
    for (const Row& record : reply.records(first)) {
        if (record.id(0) != 0) players.push_back(read(PlayerRow(record)));
    }
    return players;
}

void remove(UserUnion::Players& players, std::uint32_t ownId)
{
    std::erase_if(players, [=](const _GuestUserData& player) { return player.ownId == ownId; });
}

}  // namespace

UserUnion::UserUnion(UserData& user) : details(user), _user(user)
{
}

void UserUnion::select(bool)
{
    getOther();
    getFriend(kFriendsAtStart, true);
    getApplyUser();
    getAppliedUserCount();
}

bool UserUnion::checkSelect()
{
    const bool isComplete = checkGetFriendRequestData() && checkGetApplyUser() &&
                            checkGetAppliedUserCount() && checkGetOtherRequestData();
    _loaded = _loaded || isComplete;
    return isComplete;
}

// --- Members

void UserUnion::getFriend(int limit, bool withGuestDates)
{
    const std::string fields = kMemberColumns + ("&limit=" + std::to_string(limit)) +
                               "&guest_date_flg=" + (withGuestDates ? "1" : "0");
    engine::log("friendPOst:%s", fields.c_str());
    _friendSelect.ask(fields);
}

bool UserUnion::checkGetFriendRequestData()
{
    return _friendSelect.check([this](const Reply& reply) {
        _friendTotal = reply.number(3);
        _friends = readPlayers(reply, 4, readFriend);
        details.getPresentData(_friends);
    }) && checkFriendPresentReqestData();
}

UserUnion::Players UserUnion::getGetFriendDataLoginLimit() const
{
    Players players;
    std::ranges::copy_if(_friends, std::back_inserter(players), &_GuestUserData::loginLimitFlag);
    return players;
}

// --- Applications

void UserUnion::getApplyUser()
{
    _applySelect.ask(kMemberColumns + std::string("&apply=0"));
}

bool UserUnion::checkGetApplyUser()
{
    return _applySelect.check([this](const Reply& reply) {
        _applyList = readPlayers(reply, 5, readApplicant);
        details.getPresentData(_applyList);
    }) && checkApplyPresentRequestData();
}

void UserUnion::getAppliedUser(int page)
{
    newAppliedFlag = false;
    _appliedSelect.ask(kMemberColumns + ("&apply=1&page=" + std::to_string(page)));
}

bool UserUnion::checkGetAppliedUser()
{
    return _appliedSelect.check([this](const Reply& reply) {
        setAppliedCount(reply.number(1));
        _appliedList = readPlayers(reply, 5, readApplicant);
        details.getPresentData(_appliedList);
    }) && checkAppliedPresentRequestData();
}

void UserUnion::getAppliedUserCount()
{
    _appliedCountSelect.ask("&apply=1");
}

bool UserUnion::checkGetAppliedUserCount()
{
    return _appliedCountSelect.check([this](const Reply& reply) {
        const int seen = DatFileUtil::readAppliedList();
        setAppliedCount(reply.number(1));
        engine::log("localAppliedNum:%d _appliedMaxNum:%d", seen, _appliedCount);
        if (_appliedCount > seen) newAppliedFlag = true;
    });
}

// Every change is saved: compared with an older count, new applicants would be missed, or those
// that the player has seen in the list would count as new.
void UserUnion::setAppliedCount(int count)
{
    _appliedCount = count;
    DatFileUtil::writeAppliedList(count);
}

// --- Strangers

void UserUnion::getOther()
{
    const std::string fields =
        kStrangerColumns + levelSpanFields(_user.me.level) + "&get_login_date=1";
    engine::log("post:%s", fields.c_str());
    _otherSelect.ask(fields);
}

bool UserUnion::checkGetOtherRequestData()
{
    return _otherSelect.check([this](const Reply& reply) {
        _others = getRandGuestData(readPlayers(reply, 3, readStranger), kMostOthers);
        details.getMonsterData(_others);
    }) && details.checkMonsterData(_others);
}

void UserUnion::deleteOtherData(std::uint32_t ownId)
{
    remove(_others, ownId);
}

// --- Requests

bool UserUnion::checkApplyRequestData()
{
    return _application.check([this](std::uint32_t) { getApplyUser(); });
}

bool UserUnion::checkCancelApply()
{
    return _withdrawal.check([this](std::uint32_t ownId) { remove(_applyList, ownId); });
}

void UserUnion::answerApplied(std::uint32_t ownId, bool accept)
{
    (accept ? _acceptance : _rejection).ask(ownId);
}

bool UserUnion::checkAnswerApplied()
{
    return _acceptance.check([this](std::uint32_t ownId) { removeApplicant(ownId, true); }) &&
           _rejection.check([this](std::uint32_t ownId) { removeApplicant(ownId, false); });
}

void UserUnion::removeApplicant(std::uint32_t ownId, bool accepted)
{
    // The counts cover all players; the list holds only the page loaded last.
    setAppliedCount(std::max(_appliedCount - 1, 0));
    if (accepted) ++_friendTotal;
    const auto applicant = std::ranges::find(_appliedList, ownId, &_GuestUserData::ownId);
    if (applicant != _appliedList.end()) {
        if (accepted) {
            applicant->friendFlag = true;
            // Who could be a guest as a stranger still can.
            const auto stranger = std::ranges::find(_others, ownId, &_GuestUserData::ownId);
            applicant->loginLimitFlag = stranger != _others.end();
            if (applicant->loginLimitFlag) applicant->loginTime = stranger->loginTime;
            _friends.push_back(*applicant);
        }
        _appliedList.erase(applicant);
    }
    if (accepted) deleteOtherData(ownId);
}

bool UserUnion::checkDeleteFriendRequestData()
{
    return _removal.check([this](std::uint32_t ownId) {
        remove(_friends, ownId);
        --_friendTotal;
    });
}

void UserUnion::giveUpRequests()
{
    for (UnionRequest* request :
         {&_application, &_withdrawal, &_acceptance, &_rejection, &_removal}) {
        request->giveUp();
    }
}
