#include "GameLibs/Core/HttpConnection.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/FetchedFiles.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Server.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Log.h"

namespace http = engine::http;

namespace {

// The pause before a lost request is sent again without the player. At the start it doubles while
// the server replies with errors, or all phones together would keep it from recovering.
constexpr int kRepeatSteps = engine::kStepsPerSecond;
constexpr int kLongestRepeatSteps = 8 * engine::kStepsPerSecond;
constexpr int kBattleRepeatSteps = 2 * engine::kStepsPerSecond;
// How many seconds after its first try a postponed request is still sent. If the game told the
// server on the next day that the log-in card was seen, that day's card could be lost.
constexpr std::time_t kLongestPostponed = 3600;

constexpr std::string_view kSuccessResult = "SERVER_RETURN_CODE_SUCCESS";
constexpr const char* kShortSuccess = "the success holds too little";
constexpr int kNoCode = 0;  // the error popup's code for that, or for a web page

// In bytes. All tables of the game together are far smaller, and cutting a reply into its fields
// takes many times its size.
constexpr std::size_t kLongestReply = 16 << 20;
// In seconds, for a reply that nobody misses: all later requests wait for it.
constexpr double kPatience = 10;
constexpr std::size_t kLongestReason = 200;  // bytes, in the log

constexpr const char* kFormHeader =
    "Content-Type: application/x-www-form-urlencoded; charset=utf-8";
constexpr const char* kIgnoreFlag = "&common_proc_ignore_flgs=1";

http::Request scriptCall(const Request& request, const std::string& userAgent, std::uint32_t ownId)
{
    return {
        .method = http::Request::Method::Post,
        .url = HttpConnection::createURL(request.path),
        .headers = {kFormHeader},
        .userAgent = userAgent,
        .body = "own_id=" + std::to_string(ownId) + "&os_type=2" + request.fields +
                (request.ignoresCommonProcessing || DatFileUtil::isAdventureRunning() ? kIgnoreFlag
                                                                                      : ""),
        .tag = request.tag,
        .onlyReads = !request.pays && !request.acts && !request.reply.isNone(),
        .longestReply = kLongestReply,
        .patience = request.dispensable ? kPatience : 0};
}

http::Request pictureCall(const Request& request)
{
    return {.url = HttpConnection::createURL(request.path),
            .headers = {"Content-Type: image/png;"},
            .tag = request.tag};
}

// Scripts easily print a line break after their reply. A closing "\n-\n" stays: an empty last table
// follows it. Tables that were saved on Windows may bring a byte order mark along and end each row
// with "\r", anywhere in the reply: numbers and file names would be spoilt by them.
void tidyUp(std::string& reply)
{
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (reply.find(kByteOrderMark) != reply.npos)
        reply = CPPMyStd::strReplace(reply, kByteOrderMark, "");
    std::erase(reply, '\r');
    while (reply.ends_with('\n') && !reply.ends_with("\n-\n")) {
        reply.pop_back();
    }
}

// Builds the replies that need no judging, because they mean the same in every situation.
std::shared_ptr<Reply> plainReply(const Request& request, const http::Reply& response)
{
    if (request.isImage) return std::make_shared<Reply>(response.status, response.body);
    // A bare "OK" is a success without fields, not even a result code.
    const bool takesBareOk = request.reply.isNone() || request.pays;
    if (response.body != "OK" || !takesBareOk) return nullptr;
    const auto reply = std::make_shared<Reply>("1");
    if (!request.reply.isNone()) reply->markShort();
    return reply;
}

// True for a refusal of a payment that no caller handles, and that every Retry would meet again. A
// run's clear has a code of its own for that: another refusal may pass, and would cost the run.
bool isRefusedForGood(const Request& request, std::string_view result)
{
    return request.pays && request.awaited && !isHandled(request, result) &&
           !isHandled(request, "SERVER_RETURN_CODE_ALREADY_DUNGEON_CLEAR_ERROR") &&
           (result == "SERVER_RETURN_CODE_PARAM_ERROR" || result == "SERVER_RETURN_CODE_DATA_NONE");
}

// Says in the log why a reply can't be used: the server's reason, or whatever stands in place of a
// result code, such as a web page.
std::string complaint(const Reply& reply)
{
    if (reply.body().empty()) return "an empty reply";
    const bool hasCode = reply.code() != kNoCode || reply.text(0) == "0";
    return std::string(reply.text(hasCode ? 1 : 0).substr(0, kLongestReason));
}

void onHttpRequestErrorReportCompleted(const http::Reply& response)
{
    engine::log("tag:%s ResponseCode:%d", response.tag.c_str(), response.status);
    if (response.succeeded()) engine::log("%s", response.body.c_str());
}

bool endsTheGame(Notice notice)
{
    return notice == Notice::Maintenance || notice == Notice::LockOut ||
           notice == Notice::BackToTitle;
}

}  // namespace

HttpConnection& HttpConnection::getInstance()
{
    static const auto link = engine::make<HttpConnection>();
    return *link;
}

std::string HttpConnection::createURL(std::string_view path)
{
    return "http://" + serverHost() + CPPMyStd::urlEncodePath(path);
}

void HttpConnection::post(std::string_view path, std::string userAgent, std::string body,
                          engine::Call<http::Reply&> onReply, std::string tag, double patience)
{
    http::send({.method = http::Request::Method::Post,
                .url = createURL(path),
                .headers = {kFormHeader},
                .userAgent = std::move(userAgent),
                .body = std::move(body),
                .tag = std::move(tag),
                .patience = patience,
                .onReply = std::move(onReply)});
}

void HttpConnection::setPlayer(std::string userAgent, std::uint32_t ownId)
{
    // Requests made for another account must not be retried for this one.
    if (_ownId != 0 && _ownId != ownId) forgetFailed();
    const std::lock_guard lock(_mutex);
    _userAgent = std::move(userAgent);
    _ownId = ownId;
}

void HttpConnection::connect(Request request)
{
    send(std::move(request));
}

void HttpConnection::connectImage(std::string path, std::string tag)
{
    connect({.path = std::move(path),
             .tag = std::move(tag),
             .reply = Content::none(),
             .awaited = false,
             .isImage = true});
}

void HttpConnection::send(Request request, const _ConnectionData* repeated)
{
    http::Request message;
    {
        const std::lock_guard lock(_mutex);
        _ConnectionData& sent = _requestMap[request.tag];
        sent = _ConnectionData();
        sent.request = std::move(request);
        sent.number = ++_requestCount;
        sent.firstNumber = repeated ? repeated->firstNumber : sent.number;
        sent.firstTime = repeated ? repeated->firstTime : engine::gameClock().uptime();
        sent.losses = repeated ? repeated->losses : 0;
        sent.pause = repeated ? repeated->pause : 0;
        if (!sent.request.asNobody && !sent.request.isImage) {
            sent.userAgent = _userAgent;
            sent.ownId = _ownId;
        }
        message = sent.request.isImage ? pictureCall(sent.request)
                                       : scriptCall(sent.request, sent.userAgent, sent.ownId);
        message.onReply = {this, [this, number = sent.number](http::Reply& response) {
                               onHttpRequestCompleted(response, number);
                           }};
    }
    http::send(std::move(message));
}

std::shared_ptr<const Reply> HttpConnection::getRequestData(const std::string& tag) const
{
    const std::lock_guard lock(_mutex);
    const auto sent = _requestMap.find(tag);
    return sent == _requestMap.end() ? nullptr : sent->second.reply;
}

void HttpConnection::deleteRequestData(const std::string& tag)
{
    const std::lock_guard lock(_mutex);
    const auto sent = _requestMap.find(tag);
    if (sent != _requestMap.end()) sent->second.reply = nullptr;
}

bool HttpConnection::isRefused(const std::string& tag) const
{
    const std::lock_guard lock(_mutex);
    const auto sent = _requestMap.find(tag);
    return sent != _requestMap.end() && sent->second.state == State::Refused;
}

std::string HttpConnection::updateUrl() const
{
    const std::lock_guard lock(_mutex);
    return _updateUrl.empty() ? getStoreURL() : _updateUrl;
}

// Returns null when the reply to this request is no longer awaited.
HttpConnection::_ConnectionData* HttpConnection::find(const std::string& tag, unsigned number)
{
    const auto sent = _requestMap.find(tag);
    return sent != _requestMap.end() && sent->second.number == number ? &sent->second : nullptr;
}

// Returns the requests in the order in which they first went out.
std::vector<HttpConnection::_ConnectionData> HttpConnection::requestsIn(State state) const
{
    std::vector<_ConnectionData> found;
    {
        const std::lock_guard lock(_mutex);
        for (const auto& [tag, sent] : _requestMap) {
            if (sent.state == state) found.push_back(sent);
        }
    }
    std::ranges::sort(found, {}, &_ConnectionData::firstNumber);
    return found;
}

// --- Replies

void HttpConnection::onHttpRequestCompleted(http::Reply& response, unsigned number)
{
    _ConnectionData sent;
    {
        const std::lock_guard lock(_mutex);
        const _ConnectionData* const current = find(response.tag, number);
        if (!current) return;
        sent = *current;
    }
    if (!sent.request.isImage) tidyUp(response.body);
    engine::log("ResponseCode:%d", response.status);
    engine::log("ResponseTag:%s", response.tag.c_str());
    if (!response.succeeded()) return responseFailure(response, sent);
    sendPostponed();
    const bool isRepeated = sent.number != sent.firstNumber;
    if (const auto plain = plainReply(sent.request, response)) {
        if (isRepeated) plain->markRepeated();
        return setState(sent, State::Filed, plain);
    }

    const auto reply = std::make_shared<Reply>(response.body);
    if (isRepeated) reply->markRepeated();
    engine::log("ReturnCode:%d", reply->code());
    const std::string_view result = resultName(reply->code());
    if (result == kSuccessResult && !sent.request.reply.isWholeIn(*reply)) {
        if (!sent.request.pays) {
            // The reply itself may hold the player's password, which belongs in no log.
            const auto fault = std::make_shared<Reply>(kShortSuccess);
            return carryOut(sent, {response.status, ""}, kNoCode, fault);
        }
        engine::warn("%s: %s", sent.request.tag.c_str(), kShortSuccess);
        reply->markShort();
    }
    if (sent.losses > 0 && isRefusedForGood(sent.request, result)) {
        // The server has carried out the first request, and now misses what that one has used up.
        engine::warn("%s: done before its reply was lost", sent.request.tag.c_str());
        const auto done = std::make_shared<Reply>("1");
        done->markShort();
        done->markRepeated();
        return setState(sent, State::Filed, done);
    }
    carryOut(sent, {response.status, result}, reply->code(), reply);
}

// The transport has failed, or the web server has replied with an error status.
void HttpConnection::responseFailure(const http::Reply& response, const _ConnectionData& sent)
{
    if (response.isNotFound() && !sent.request.isImage)
        engine::logMissing("No script " + sent.request.path);
    carryOut(sent, {response.status, ""}, response.status < 0 ? kNoReply : response.status,
             nullptr);
}

// Judges a reply, and acts on the judgement. `reply` is null when the transport has failed.
void HttpConnection::carryOut(_ConnectionData sent, Arrival arrival, int code,
                              const std::shared_ptr<const Reply>& reply)
{
    arrival.isRepeated = sent.number != sent.firstNumber;
    arrival.earlierLosses = sent.losses;
    // Once a server was reached, it may have carried the request out, whatever came back.
    if (arrival.result.empty() && arrival.status != http::kNotSent) ++sent.losses;
    const Situation now = situation();
    const bool inBattle = now.phase == Situation::Battle;
    const Judgement judgement = judge(sent.request, arrival, now);
    const std::string_view reason = reply ? reply->text(1) : std::string_view();
    if (judgement.fate != Judgement::Fate::Filed) {
        const std::string shown = reply ? complaint(*reply) : "";
        const std::source_location& caller = sent.request.caller;
        engine::warn("%sHttpError:%d %s (%s, asked for in %s:%u)", sent.request.tag.c_str(), code,
                     shown.c_str(), sent.request.path.c_str(), caller.file_name(), caller.line());
    }
    switch (judgement.fate) {
        case Judgement::Fate::Filed:
            setState(sent, State::Filed, reply);
            break;
        case Judgement::Fate::Failed:
            setState(sent, State::Failed);
            break;
        case Judgement::Fate::Repeated:
            setState(sent, State::Failed);
            if (arrival.status < 0) sent.pause = 0;  // the line is gone
            sent.pause = std::clamp(2 * sent.pause, kRepeatSteps, kLongestRepeatSteps);
            repeatLater(sent, inBattle, inBattle ? kBattleRepeatSteps : sent.pause);
            break;
        case Judgement::Fate::Postponed:
            setState(sent, State::Postponed);
            break;
        case Judgement::Fate::Refused:
            setState(sent, State::Refused);
            break;
        case Judgement::Fate::Kept:
            break;
    }
    if (judgement.reported) errorReport(reply->body(), sent);

    std::string text;
    if (arrival.result == "SERVER_RETURN_CODE_VERSION_UP" && reply->size() > 3) {
        const std::lock_guard lock(_mutex);
        _updateUrl = reply->text(3);
    } else if (arrival.result == "SERVER_RETURN_CODE_MAINTENANCE") {
        text = reason;
    } else if (arrival.result == "SERVER_RETURN_CODE_APPPACK_ERROR") {
        text = "既に購入済みです";
    }
    if (endsTheGame(judgement.notice)) forgetFailed();
    if (judgement.notice != Notice::None) showServerNotice(judgement.notice, code, text);
}

void HttpConnection::setState(const _ConnectionData& sent, State state,
                              std::shared_ptr<const Reply> reply)
{
    const std::lock_guard lock(_mutex);
    _ConnectionData* const current = find(sent.request.tag, sent.number);
    if (!current) return;
    current->state = state;
    current->losses = sent.losses;
    current->reply = std::move(reply);
}

void HttpConnection::errorReport(const std::string& body, const _ConnectionData& sent) const
{
    const std::source_location& caller = sent.request.caller;
    const std::string_view path = caller.file_name();
    post("/error_report/insert.php", sent.userAgent,
         "own_id=" + std::to_string(sent.ownId) + "&type=1&error=" + CPPMyStd::urlEncode(body) +
             "&file=" + std::string(path.substr(path.rfind('/') + 1)) +
             "&line=" + std::to_string(caller.line()) +
             "&date=" __DATE__ "&time=" __TIME__ "&os=2" + kIgnoreFlag,
         {this, onHttpRequestErrorReportCompleted}, "errorReport" + sent.request.tag, kPatience);
}

// --- Retries

void HttpConnection::connectRetry(bool reopensConnecting)
{
    for (_ConnectionData& sent : requestsIn(State::Failed)) {
        sent.request.ignoresCommonProcessing = false;
        send(sent.request, &sent);
    }
    ++_retryCount;
    endConnectError(reopensConnecting);
}

void HttpConnection::showDownloadError(int code)
{
    if (!situation().errorShown) showServerNotice(Notice::ConnectError, code, "");
}

void HttpConnection::forgetFailed()
{
    const std::lock_guard lock(_mutex);
    _requestMap.clear();
}

void HttpConnection::repeatLater(const _ConnectionData& sent, bool inBattle, int steps)
{
    {
        const std::lock_guard lock(_mutex);
        if (!find(sent.request.tag, sent.number)) return;
    }
    // Once the battle has been left, the request waits for Retry. A change is sent all the same,
    // and so is a dispensable request, which never waits for the player.
    const bool isLeft = inBattle && situation().phase != Situation::Battle;
    if (isLeft && sent.request.awaited && !sent.request.dispensable) return;
    if (steps == 0) {
        send(sent.request, &sent);
        return;
    }
    engine::director().onStepEnd(
        {this, [this, sent, inBattle, steps] { repeatLater(sent, inBattle, steps - 1); }});
}

// Called with each reply, which shows that the server can be reached again.
void HttpConnection::sendPostponed()
{
    const std::time_t now = engine::gameClock().uptime();
    for (const _ConnectionData& sent : requestsIn(State::Postponed)) {
        if (now - sent.firstTime < kLongestPostponed) send(sent.request, &sent);
    }
}

// --- Exchange

void Exchange::ask(std::string fields, std::source_location caller)
{
    _request.fields = std::move(fields);
    _request.caller = caller;
    _waiting = true;
    HttpConnection::getInstance().connect(_request);
}

std::shared_ptr<const Reply> Exchange::take()
{
    if (!_waiting) return nullptr;
    HttpConnection& link = HttpConnection::getInstance();
    auto reply = link.getRequestData(_request.tag);
    // The reply may arrive at this very moment: it is then left for the next poll, not deleted.
    if (!reply && !link.isRefused(_request.tag)) return nullptr;
    if (reply && resultName(reply->code()) == "SERVER_RETURN_CODE_VERSION_UP") {
        return nullptr;  // the version-up popup only leads to the store and the title
    }
    _waiting = false;
    link.deleteRequestData(_request.tag);
    return reply;
}

// --- PictureExchange

PictureExchange::PictureExchange(const std::string& path, std::string tag) : _tag(std::move(tag))
{
    HttpConnection::getInstance().connectImage(path, _tag);
}

PictureExchange::~PictureExchange()
{
    HttpConnection::getInstance().deleteRequestData(_tag);
}

std::optional<std::string> PictureExchange::receive()
{
    constexpr int kHttpOk = 200;
    HttpConnection& link = HttpConnection::getInstance();
    const auto reply = link.getRequestData(_tag);
    if (!reply && !link.isRefused(_tag)) return {};
    _isDone = true;
    link.deleteRequestData(_tag);
    if (!reply || reply->code() != kHttpOk || isWebPage(reply->text(1), true)) return "";
    return std::string(reply->text(1));
}
