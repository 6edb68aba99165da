#pragma once

#include <atomic>
#include <cstdint>
#include <ctime>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Reply.h"
#include "GameLibs/Core/Request.h"
#include "engine/Http.h"
#include "engine/Ref.h"

// The one way to the game server: sends requests under a tag, judges each reply once
// (Judgement.h), stores it for the caller, and repeats failed requests. Used by the main thread and
// the start-up loader. Screens normally use Exchange, below, or Connecting.h.
class HttpConnection : public engine::Object
{
public:
    static HttpConnection& getInstance();

    // The address of a path on the game server, with blanks and the like encoded.
    static std::string createURL(std::string_view path);
    // Posts a form without judging, storing or retrying: only `onReply` sees the reply. For
    // `patience`, see engine::http::Request.
    static void post(std::string_view path, std::string userAgent, std::string body,
                     engine::Call<engine::http::Reply&> onReply, std::string tag = {},
                     double patience = 0);

    // Sets the account that later requests are sent for.
    void setPlayer(std::string userAgent, std::uint32_t ownId);

    void connect(Request request);
    // Fetches a picture, which may be missing; its bytes are stored as field 1.
    void connectImage(std::string path, std::string tag);

    // The stored reply, or null while there is none. It stays until deleteRequestData().
    std::shared_ptr<const Reply> getRequestData(const std::string& tag) const;
    void deleteRequestData(const std::string& tag);
    // True when the request was refused and no reply will be stored.
    bool isRefused(const std::string& tag) const;

    // Sends the failed requests again, in the order in which they first went out. With
    // `reopensConnecting`, a connecting popup that the error had replaced comes back.
    void connectRetry(bool reopensConnecting = true);
    // For downloads, which aren't requests of this class: opens the error popup. The download
    // goes on when retryCount() has grown. Main thread only.
    void showDownloadError(int code);
    // How often the player has pressed Retry.
    unsigned retryCount() const { return _retryCount; }
    // Drops failed and pending requests: the player has left the game or changed the account.
    void forgetFailed();

    // The page of the new version that the server has named, or else the game's in the store.
    std::string updateUrl() const;

private:
    enum class State { Sent, Filed, Refused, Failed, Postponed };

    // The last request under a tag, as it went out.
    struct _ConnectionData
    {
        Request request{.path = {}, .tag = {}, .reply = Content::none()};
        std::string userAgent;
        std::uint32_t ownId = 0;
        unsigned number = 0;        // counts all requests; a reply to an earlier number is dropped
        unsigned firstNumber = 0;   // its number before any repeat, which orders the retries
        std::time_t firstTime = 0;  // when it first went out, by Clock::uptime()
        int losses = 0;             // tries so far that the server may have carried out
        int pause = 0;              // in steps, before its last repetition outside of battles
        State state = State::Sent;
        std::shared_ptr<const Reply> reply;
    };

    void send(Request request, const _ConnectionData* repeated = nullptr);
    _ConnectionData* find(const std::string& tag, unsigned number);
    std::vector<_ConnectionData> requestsIn(State state) const;

    void onHttpRequestCompleted(engine::http::Reply& response, unsigned number);
    void responseFailure(const engine::http::Reply& response, const _ConnectionData& sent);
    void carryOut(_ConnectionData sent, Arrival arrival, int code,
                  const std::shared_ptr<const Reply>& reply);
    void setState(const _ConnectionData& sent, State state,
                  std::shared_ptr<const Reply> reply = nullptr);
    void errorReport(const std::string& body, const _ConnectionData& sent) const;
    void repeatLater(const _ConnectionData& sent, bool inBattle, int steps);
    void sendPostponed();

    mutable std::mutex _mutex;  // guards the members below; only the main thread sets the player
    std::map<std::string, _ConnectionData> _requestMap;
    std::string _userAgent;
    std::uint32_t _ownId = 0;
    unsigned _requestCount = 0;
    std::string _updateUrl;

    std::atomic<unsigned> _retryCount = 0;
};

// A request that its owner can send many times, and whether its reply is still awaited.
class Exchange
{
public:
    Exchange(std::string path, std::string tag, Content reply)
        : Exchange(
              Request{.path = std::move(path), .tag = std::move(tag), .reply = std::move(reply)})
    {
    }
    explicit Exchange(Request request) : _request(std::move(request)) {}

    void ask(std::string fields = {},
             std::source_location caller = std::source_location::current());
    // Applies from the next ask() on.
    void ignoreCommonProcessing(bool ignores) { _request.ignoresCommonProcessing = ignores; }
    void setDispensable(bool dispensable) { _request.dispensable = dispensable; }

    // Poll once a frame. Hands the reply to `parse` once, when it has come. Returns true while no
    // reply is awaited: also before ask(), and after a refusal.
    template <class Parse = void (*)(const Reply&)>
    bool check(Parse parse = [](const Reply&) {})
    {
        if (const auto reply = take()) parse(*reply);
        return !_waiting;
    }

private:
    std::shared_ptr<const Reply> take();

    Request _request;
    bool _waiting = false;
};

// A picture that is fetched from the server, where it may be missing.
class PictureExchange
{
public:
    // Asks for the picture at once.
    PictureExchange(const std::string& path, std::string tag);
    PictureExchange(const PictureExchange&) = delete;
    PictureExchange& operator=(const PictureExchange&) = delete;
    ~PictureExchange();

    // Poll once a frame. Hands the picture's bytes to `take` once, or "" when there is no picture.
    // Returns true from then on.
    template <class Take>
    bool check(Take take)
    {
        if (_isDone) return true;
        const std::optional<std::string> bytes = receive();
        if (bytes) take(*bytes);
        return _isDone;
    }

private:
    std::optional<std::string> receive();

    const std::string _tag;
    bool _isDone = false;
};
