#include "GameLibs/Core/Judgement.h"

#include <algorithm>
#include <iterator>

#include "GameLibs/Core/DefineData.h"
#include "engine/Http.h"

namespace http = engine::http;

namespace {

enum class Kind {
    Success,
    VersionUp,
    Maintenance,
    OtherDevice,
    Refusal,          // filed for a caller that lists it in Request::handles
    ReportedRefusal,  // a Refusal that also sends an error report
    Limit,            // one of the union's limits, each with a popup of its own
    Error             // handled like an unknown code, but the popup has a text for it
};

struct Result
{
    std::string_view name;
    Kind kind;
    Notice notice = Notice::None;
};

constexpr Result kResults[] = {
    {"SERVER_RETURN_CODE_SUCCESS", Kind::Success},
    {"SERVER_RETURN_CODE_VERSION_UP", Kind::VersionUp, Notice::VersionUp},
    {"SERVER_RETURN_CODE_MAINTENANCE", Kind::Maintenance, Notice::Maintenance},
    {"SERVER_RETURN_CODE_PLURAL_DEVICE_ERROR", Kind::OtherDevice},
    {"SERVER_RETURN_CODE_DATA_NONE", Kind::ReportedRefusal},
    {"SERVER_RETURN_CODE_PARAM_ERROR", Kind::ReportedRefusal},
    {"SERVER_RETURN_CODE_PASS_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_PASS_LEN_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_WORD_NONE_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_WORD_LEN_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_WORD_NG_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_ADVANCED_REGISTRATION_SIRIAL_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_ADVANCED_REGISTRATION_SIRIAL_USE_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_ADVANCED_REGISTRATION_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_SERIAL_SIMPLE_SERIAL_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_SERIAL_SIMPLE_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_SERIAL_UNIQUE_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_SERIAL_DATE_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_EVENT_DUNGEN_END_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_ALREADY_DUNGEON_CLEAR_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_ACTPT_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_EVENT_TRADE_ITEM_DATE_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_YELL_FINISHED_ERROR", Kind::Refusal},
    {"SERVER_RETURN_CODE_MY_FRIEND_MAX_ERROR", Kind::Limit, Notice::UnionFull},
    {"SERVER_RETURN_CODE_YOU_FRIEND_MAX_ERROR", Kind::Limit, Notice::FriendUnionFull},
    {"SERVER_RETURN_CODE_ALREADY_APPLY_CANCEL_ERROR", Kind::Limit, Notice::UnionApplyCancel},
    {"SERVER_RETURN_CODE_FRIEND_FINISHED_ERROR", Kind::Limit, Notice::UnionAlready},
    {"SERVER_RETURN_CODE_ALREADY_APPLY_ERROR", Kind::Limit, Notice::UnionApplyAlready},
    {"SERVER_RETURN_CODE_APPPACK_ERROR", Kind::Error},
};

using Fate = Judgement::Fate;

// How often a picture that breaks off again after Retry is fetched without asking the player.
constexpr int kPictureRepeats = 2;

// One error popup at a time; a request that fails behind it goes out again with the same Retry.
Judgement failure(const Situation& situation, bool reported)
{
    if (situation.errorShown) return {Fate::Failed};
    return {Fate::Failed, reported, Notice::ConnectError};
}

// A request that the player can do without was lost.
Fate fateOfDispensable(const Request& request, const Arrival& arrival)
{
    if (request.awaited) {
        // A screen waits no longer for a late reply, on which the server may still be working.
        const bool isGivenUp = arrival.isRepeated || arrival.status == http::kTooLate;
        return isGivenUp ? Fate::Refused : Fate::Repeated;
    }
    // What no screen waits for is still sent after a tunnel.
    if (arrival.isRepeated && arrival.status == http::kNotSent) return Fate::Postponed;
    return arrival.earlierLosses > 0 ? Fate::Refused : Fate::Repeated;
}

Judgement judgeTransport(const Request& request, const Arrival& arrival, const Situation& situation)
{
    // A try in a tunnel, where no server is reached, doesn't count.
    const bool isLostAgain = arrival.earlierLosses > 0 && arrival.status != http::kNotSent;
    if (request.isImage && (arrival.status > 0 || isLostAgain)) {
        const bool isFetchedAgain =
            arrival.status == http::kBrokenOff && arrival.earlierLosses <= kPictureRepeats;
        return {isFetchedAgain ? Fate::Repeated : Fate::Refused};
    }
    if (request.dispensable) return {fateOfDispensable(request, arrival)};
    // The server may have charged the player each time, so he is asked before it gets a third try.
    const bool mayCostAgain = request.acts && isLostAgain;
    if (situation.phase == Situation::Startup ||
        (situation.phase == Situation::Battle && !mayCostAgain))
        return {Fate::Repeated};
    return failure(situation, false);
}

Judgement judgeUnknown(const Request& request, const Situation& situation)
{
    if (request.dispensable) {
        // The player plays on, but the server's operator gets a report, except for data mining.
        const bool isDataMining = request.tag.find("DataMining") != std::string::npos;
        return {Fate::Refused, !isDataMining};
    }
    if (!request.awaited) {
        // A change has no content. It isn't refused: something on the way has replied, such as a
        // hotspot with its log-in page, so the change is lost like one without a reply.
        const bool isLost = request.reply.isNone() && situation.phase != Situation::Startup;
        if (!isLost) return {Fate::Refused, true};
        if (situation.phase == Situation::Battle) return {Fate::Repeated};
    }
    return failure(situation, true);
}

Judgement judgeOtherDevice(const Request& request, const Situation& situation)
{
    if (situation.ending == Notice::LockOut) return {Fate::Refused};
    const bool isInGame =
        situation.phase == Situation::Playing || situation.phase == Situation::Battle;
    // While the game loads, a request for another scene would be ignored.
    if (isInGame && !situation.loading) return {Fate::Kept, false, Notice::BackToTitle};
    if (situation.otherDevice) {
        // The start-up that leads to the transfer sends more requests, and mustn't wait for ever.
        return situation.phase == Situation::Startup ? judgeUnknown(request, situation)
                                                     : Judgement{Fate::Kept};
    }
    return {Fate::Kept, false, Notice::LockOut};
}

}  // namespace

std::string_view resultName(int code)
{
    const DefineData& defines = DefineData::getInstance();
    // The reply that brings the defines has to be understood without them.
    if (!defines.isLoaded()) return code == 1 ? kResults[0].name : "";
    const auto* result = std::ranges::find_if(
        kResults, [&](const Result& each) { return defines.find(each.name) == code; });
    return result == std::end(kResults) ? "" : result->name;
}

bool isHandled(const Request& request, std::string_view result)
{
    return std::ranges::any_of(request.handles, [&](std::string_view name) {
        return name == result || name == kAnyRefusal;
    });
}

Judgement judge(const Request& request, const Arrival& arrival, const Situation& situation)
{
    if (arrival.status / 100 != 2) return judgeTransport(request, arrival, situation);
    const auto* result = std::ranges::find(kResults, arrival.result, &Result::name);
    if (result == std::end(kResults)) return judgeUnknown(request, situation);

    const bool reported = result->kind == Kind::ReportedRefusal;
    switch (result->kind) {
        case Kind::Success:
            return {Fate::Filed};
        case Kind::VersionUp:
            return {Fate::Filed, false, situation.versionUpShown ? Notice::None : result->notice};
        case Kind::OtherDevice:
            return judgeOtherDevice(request, situation);
        case Kind::Refusal:
        case Kind::ReportedRefusal:
            if (isHandled(request, result->name)) return {Fate::Filed, reported};
            if (!request.awaited || request.dispensable) return {Fate::Refused, reported};
            return failure(situation, true);
        case Kind::Limit:
            if (result->notice == Notice::UnionFull && situation.mayExtendUnion) {
                return {Fate::Refused, false, Notice::UnionFullMayExtend};
            }
            return {Fate::Refused, false, result->notice};
        case Kind::Maintenance:
            if (situation.ending == result->notice) return {Fate::Refused};
            return {Fate::Kept, false, result->notice};
        case Kind::Error:
            return judgeUnknown(request, situation);
    }
    return {};
}
