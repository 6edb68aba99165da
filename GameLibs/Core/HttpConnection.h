#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>

#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Reply.h"
#include "GameLibs/Core/Request.h"
#include "engine/Http.h"
#include "engine/Ref.h"

// The one way to the game server: sends requests under a tag, judges each reply once, files what
// its caller is to see, and sends again what has failed. For the main thread and the loader.
class HttpConnection : public engine::Object
{
public:
    static HttpConnection& getInstance();

    static std::string createURL(std::string_view path);
    // A form straight to a script, past all that is done here for the rest: its sender alone looks
    // at the answer.
    static void post(std::string_view path, std::string userAgent, std::string body,
                     engine::Call<const engine::http::Reply&> onReply, std::string tag = {});

    // Who asks, from now on.
    void setPlayer(std::string userAgent, std::uint32_t ownId);

    void connect(Request request);
    // Nothing of the answer matters, not even whether it comes.
    void connectAsync(Request request);
    // A picture; its bytes are filed as field 1. One that isn't awaited may be missing.
    void connectImage(std::string path, std::string tag, bool awaited = true);

    // The reply, once it has been filed; null before. Looking changes nothing.
    std::shared_ptr<const Reply> getRequestData(const std::string& tag) const;
    void deleteRequestData(const std::string& tag);
    // No reply will come: the server has refused, and the player knows or need not know.
    bool isRefused(const std::string& tag) const;

    // Sends again all that has failed since it was last sent. Whoever waited behind a popup that an
    // error has replaced finds it again, if wanted.
    void connectRetry(bool reopensConnecting = true);
    // Forgets what has failed and what is still on its way: the player has left the game or changed
    // the account.
    void forgetFailed();

    // Where the store offers the new version; "" until the server has told.
    std::string updateUrl() const;

private:
    enum class State { Sent, Answered, Refused, Failed };

    // The last request under a tag, as it went out.
    struct Sent
    {
        Request request;
        std::string userAgent;
        std::uint32_t ownId = 0;
        unsigned number = 0;  // tells its answer from that to an earlier one
        State state = State::Sent;
        std::shared_ptr<const Reply> reply;
    };

    void send(Request request, bool listens);
    Sent* find(const std::string& tag, unsigned number);

    void completed(const engine::http::Reply& answer, unsigned number);
    void carryOut(const Sent& sent, const Arrival& arrival, int code,
                  const std::shared_ptr<const Reply>& reply);
    void settle(const Sent& sent, State state, std::shared_ptr<const Reply> reply = nullptr);
    void show(Notice notice, const Situation& now, int code, const std::string& text);
    void errorReport(const std::string& body, const Sent& sent) const;
    void repeatLater(const Sent& sent, bool inBattle, int steps);

    mutable std::mutex _mutex;  // for all below; the main thread alone sets the player
    std::map<std::string, Sent> _sent;
    std::string _userAgent;
    std::uint32_t _ownId = 0;
    unsigned _number = 0;
    std::string _updateUrl;

    // An error took the place of a popup that was open. Main thread.
    bool _reopenConnecting = false;
};

// A question that one place asks again and again, with its state: not asked, waiting, answered.
class Exchange
{
public:
    Exchange(std::string path, std::string tag)
        : Exchange(Request{.path = std::move(path), .tag = std::move(tag)})
    {
    }
    explicit Exchange(Request request) : _request(std::move(request)) {}

    void ask(std::string fields = {},
             std::source_location caller = std::source_location::current());
    // From the next question on.
    void ignoreCommonProcessing(bool ignores) { _request.ignoresCommonProcessing = ignores; }

    // Once a frame. Hands a reply to `parse` when it has come, and forgets it then; true while
    // nothing is waited for.
    template <class Parse>
    bool check(Parse parse)
    {
        if (const auto reply = take()) parse(*reply);
        return !_waiting;
    }

private:
    std::shared_ptr<const Reply> take();

    Request _request;
    bool _waiting = false;
};
