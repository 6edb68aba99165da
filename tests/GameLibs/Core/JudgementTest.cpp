#include "GameLibs/Core/Judgement.h"

#include <gtest/gtest.h>

#include "engine/Http.h"

using engine::http::kBrokenOff;
using engine::http::kNotSent;
using engine::http::kTooLate;
using Fate = Judgement::Fate;

namespace {

const Situation kStart{.phase = Situation::Startup};
const Situation kHome{.phase = Situation::Playing};

const Situation kBattle{.phase = Situation::Battle};
const Situation kLoading{.phase = Situation::Playing, .loading = true};
const Situation kError{.phase = Situation::Playing, .errorShown = true};

struct Case
{
    std::string what;
    std::string code;  // "SERVER_RETURN_CODE_" left out; or as in `arrival`
    Situation situation;
    Judgement expected;
    Request request = {.path = "/a.php", .tag = "A", .reply = Content::none()};
};

}  // namespace

TEST(JudgementTest, EveryReplyLeadsThePlayerOn)
{
    const Request handling{
        .path = "/a.php",
        .tag = "A",
        .reply = Content::none(),
        .handles = {"SERVER_RETURN_CODE_WORD_NG_ERROR", "SERVER_RETURN_CODE_DATA_NONE"}};
    const Request handlingAll{
        .path = "/a.php", .tag = "A", .reply = Content::none(), .handles = {kAnyRefusal}};
    const Request unawaited{
        .path = "/a.php", .tag = "A", .reply = Content::none(), .awaited = false};
    const Request unawaitedList{
        .path = "/a.php", .tag = "A", .reply = Content::fields(1), .awaited = false};
    const Request picture{
        .path = "/a.png", .tag = "A", .reply = Content::none(), .awaited = false, .isImage = true};
    const Request dispensable{.path = "/a.php",
                              .tag = "A",
                              .reply = Content::none(),
                              .awaited = false,
                              .dispensable = true};
    Request awaitedDispensable = dispensable;
    awaitedDispensable.awaited = true;
    Request statistics = dispensable;
    statistics.tag = "DataMining_A";

    const Judgement filed{Fate::Filed};
    const Judgement refused{Fate::Refused};
    const Judgement error{Fate::Failed, false, Notice::ConnectError};
    const Judgement reportedError{Fate::Failed, true, Notice::ConnectError};
    const Judgement behindTheError{Fate::Failed};

    Situation versionUpShown = kHome;
    versionUpShown.versionUpShown = true;
    Situation known = kStart;
    known.otherDevice = true;
    Situation leaving = known;
    leaving.phase = Situation::Outside;
    Situation closed = kStart;
    closed.ending = Notice::Maintenance;
    Situation lockedOut = kStart;
    lockedOut.ending = Notice::LockOut;
    Situation extendable = kHome;
    extendable.mayExtendUnion = true;

    const std::vector<Case> cases = {
        // No reply, or an error of the web server
        {"lost at the start", "lost", kStart, {Fate::Repeated}},
        {"lost in the game", "lost", kHome, error},
        {"lost behind an error", "lost", kError, behindTheError},
        {"lost in a battle", "lost", kBattle, {Fate::Repeated}},
        {"lost while loading", "lost", kLoading, error},
        {"lost, though nobody waits", "lost", kHome, error, unawaited},
        {"lost, but dispensable", "lost", kHome, {Fate::Repeated}, dispensable},
        {"the same, lost again", "lost again", kHome, refused, dispensable},
        {"the same from a slow server", "too late", kHome, {Fate::Repeated}, dispensable},
        {"the same from a slow server, awaited", "too late", kHome, refused, awaitedDispensable},
        {"the same in a tunnel", "not sent", kHome, {Fate::Postponed}, dispensable},
        {"the same in a tunnel, awaited", "not sent", kHome, refused, awaitedDispensable},
        {"a script that is missing", "missing", kHome, error},
        {"a picture that is missing", "missing", kLoading, refused, picture},
        {"a picture that is lost", "lost", kLoading, error, picture},
        {"a picture that is lost again", "lost again", kLoading, {Fate::Repeated}, picture},
        {"a picture that is lost for good", "lost for good", kLoading, refused, picture},
        {"a picture that hangs", "too late", kLoading, error, picture},
        {"a picture that hangs again", "too late again", kLoading, refused, picture},
        {"a picture after Retry in a tunnel", "not sent", kLoading, error, picture},

        {"success", "SUCCESS", kError, filed},
        {"version-up", "VERSION_UP", kHome, {Fate::Filed, false, Notice::VersionUp}},
        {"version-up again", "VERSION_UP", versionUpShown, filed},
        {"maintenance", "MAINTENANCE", kBattle, {Fate::Kept, false, Notice::Maintenance}},
        {"maintenance, as shown", "MAINTENANCE", closed, refused},
        {"maintenance for who is locked out",
         "MAINTENANCE",
         lockedOut,
         {Fate::Kept, false, Notice::Maintenance}},

        // The account is in use on another device
        {"other device, as shown", "PLURAL_DEVICE_ERROR", lockedOut, refused},
        {"other device at the start",
         "PLURAL_DEVICE_ERROR",
         kStart,
         {Fate::Kept, false, Notice::LockOut}},
        {"other device, as known", "PLURAL_DEVICE_ERROR", known, reportedError},
        {"the same, though nobody waits",
         "PLURAL_DEVICE_ERROR",
         known,
         {Fate::Refused, true},
         unawaited},
        {"other device, on the way out", "PLURAL_DEVICE_ERROR", leaving, {Fate::Kept}},
        {"other device while loading",
         "PLURAL_DEVICE_ERROR",
         kLoading,
         {Fate::Kept, false, Notice::LockOut}},
        {"other device in a battle",
         "PLURAL_DEVICE_ERROR",
         kBattle,
         {Fate::Kept, false, Notice::BackToTitle}},

        // Refusals
        {"one the caller handles", "WORD_NG_ERROR", kHome, filed, handling},
        {"one to be reported", "DATA_NONE", kHome, {Fate::Filed, true}, handling},
        {"one among all", "YELL_FINISHED_ERROR", kHome, filed, handlingAll},
        {"another one", "PARAM_ERROR", kHome, reportedError, handling},
        {"one more behind the error", "PASS_ERROR", kError, behindTheError},
        {"one that nobody waits for", "PASS_ERROR", kHome, refused, unawaited},
        {"the same, reported", "DATA_NONE", kHome, {Fate::Refused, true}, unawaited},

        // Limits of unions

        {"full, but extendable",
         "MY_FRIEND_MAX_ERROR",
         extendable,
         {Fate::Refused, false, Notice::UnionFullMayExtend}},
        {"full for good", "MY_FRIEND_MAX_ERROR", kHome, {Fate::Refused, false, Notice::UnionFull}},
        {"theirs is full",
         "YOU_FRIEND_MAX_ERROR",
         kHome,
         {Fate::Refused, false, Notice::FriendUnionFull}},
        {"withdrawn",
         "ALREADY_APPLY_CANCEL_ERROR",
         kHome,
         {Fate::Refused, false, Notice::UnionApplyCancel}},
        {"already there",
         "FRIEND_FINISHED_ERROR",
         kHome,
         {Fate::Refused, false, Notice::UnionAlready}},
        {"applied already",
         "ALREADY_APPLY_ERROR",
         kHome,
         {Fate::Refused, false, Notice::UnionApplyAlready}},

        // Codes without a meaning here
        {"unknown", "unknown", kHome, reportedError},
        {"unknown in a battle", "unknown", kBattle, reportedError},
        {"unknown behind an error", "unknown", kError, behindTheError},
        {"unknown to all who handle all", "unknown", kHome, reportedError, handlingAll},
        {"unknown at the start", "unknown", kStart, reportedError},
        {"unknown, though nobody waits", "unknown", kStart, {Fate::Refused, true}, unawaited},
        {"unknown to a change", "unknown", kHome, reportedError, unawaited},
        {"unknown to a change in a battle", "unknown", kBattle, {Fate::Repeated}, unawaited},
        {"unknown to a list that may be missing",
         "unknown",
         kHome,
         {Fate::Refused, true},
         unawaitedList},
        {"unknown, but dispensable", "unknown", kHome, {Fate::Refused, true}, dispensable},
        {"unknown to statistics", "unknown", kHome, refused, statistics},
    };
    for (const Case& each : cases) {
        const std::string name = "SERVER_RETURN_CODE_" + each.code;
        const Arrival arrival = each.code == "lost"             ? Arrival{kBrokenOff, ""}
                                : each.code == "lost again"     ? Arrival{kBrokenOff, "", true, 1}
                                : each.code == "lost for good"  ? Arrival{kBrokenOff, "", true, 3}
                                : each.code == "not sent"       ? Arrival{kNotSent, "", true, 3}
                                : each.code == "too late"       ? Arrival{kTooLate, ""}
                                : each.code == "too late again" ? Arrival{kTooLate, "", true, 1}
                                : each.code == "missing"        ? Arrival{404, ""}
                                : each.code == "unknown"        ? Arrival{200, ""}
                                                                : Arrival{200, name};
        const Judgement judgement = judge(each.request, arrival, each.situation);
        EXPECT_EQ(judgement.fate, each.expected.fate) << each.what;
        EXPECT_EQ(judgement.reported, each.expected.reported) << each.what;
        EXPECT_EQ(judgement.notice, each.expected.notice) << each.what;
    }
}
