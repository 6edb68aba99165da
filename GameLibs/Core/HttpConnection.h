#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "GameLibs/Core/Reply.h"
#include "engine/Http.h"

// One question to a script of the game server.
struct Request
{
    std::string path;         // "/user_data/select.php"
    std::string tag;          // a later request under the same tag replaces this one
    std::string fields = {};  // each "&name=value"; free text through CPPMyStd::urlEncode

    // Result codes that the caller acts on itself, by define name. Success always reaches it; any
    // other code ends in the popup that offers a retry.
    std::vector<std::string_view> handles = {};
    // A refusal of something that nobody waits for is logged and forgotten.
    bool awaited = true;
    bool ignoresCommonProcessing = false;
    bool asNobody = false;  // without the player's id and user agent

    std::source_location caller = std::source_location::current();
};

// The one way to the game server: sends requests under a tag, judges each reply once, files what
// its caller is to see, and sends again what has failed. For the main thread and the loader.
class HttpConnection : public engine::Object
{
public:
    static HttpConnection& getInstance();

    static std::string createURL(std::string_view path);
    // Who asks, from now on.
    void setPlayer(std::string userAgent, std::uint32_t ownId);

    void connect(Request request);
    // A picture; its bytes are filed as field 1.
    void connectImage(std::string path, std::string tag);

    // The reply, once it has been filed. Looking changes nothing.
    std::optional<Reply> getRequestData(const std::string& tag) const;
    void deleteRequestData(const std::string& tag);

    // Sends again all that has failed since it was last sent.
    void connectRetry();
    // Forgets what has failed: the player has left the game or changed the account.
    void forgetFailed();

    // Where the store offers the new version; "" until the server has told.
    std::string updateUrl() const;
};

// A question that one place asks again and again, with its state: not asked, waiting, answered.
class Exchange
{
public:
    Exchange(std::string path, std::string tag) : _path(std::move(path)), _tag(std::move(tag)) {}

    void ask(std::string fields = {});

    // Once a frame. Hands a reply to `parse` when it has come, and forgets it then; true while
    // nothing is waited for.
    template <class Parse>
    bool check(Parse parse)
    {
        if (!_waiting) return true;
        const auto reply = HttpConnection::getInstance().getRequestData(_tag);
        if (!reply) return false;
        _waiting = false;
        HttpConnection::getInstance().deleteRequestData(_tag);
        parse(*reply);
        return true;
    }

private:
    std::string _path;
    std::string _tag;
    bool _waiting = false;
};
