#pragma once

#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/Http.h"
#include "engine/Ref.h"

// Fetches files from the game server, one after the other. A failed request is repeated a second
// later. One thread uses a fetcher, the main one or a worker. Replies arrive on the main thread, so
// only the main thread may free a fetcher.
class Fetcher : public engine::Object
{
public:
    // Stores a fetched file. A failure to store is not retried: fetching again wouldn't help.
    using Keep = std::function<void(const std::string& name, const std::string& content)>;
    // What to do about a file that the server refuses or lacks.
    enum class Missing {
        AskAgain,
        Skip,
        AskPlayer  // after some repeats the error popup opens, and the file waits for Retry
    };

    // Starts fetching these files of a folder on the server, and drops the previous list.
    void start(std::string folder, std::vector<std::string> names, Keep keep,
               Missing missing = Missing::AskAgain);
    // Advances by one step; returns true while nothing is left to fetch.
    bool check();

    // The number of the file being fetched, from 1.
    int position() const;
    int count() const { return static_cast<int>(_names.size()); }

private:
    void ask();
    void receive(engine::http::Reply&& reply, unsigned request);
    bool waitsForRetry();
    bool takeReply(const engine::http::Reply& reply) const;

    std::string _folder;
    std::vector<std::string> _names;
    Keep _keep;
    Missing _missing = Missing::AskAgain;

    std::size_t _next = 0;  // index into _names of the file being fetched
    bool _asked = false;
    std::uint64_t _pauseEnd = 0;  // the director's step at which a failed request is repeated

    std::mutex _mutex;      // guards the members below, which the main thread writes too
    unsigned _request = 0;  // counts the requests, to tell a stale reply from the awaited one
    std::optional<engine::http::Reply> _reply;
    int _refusals = 0;                    // replies without the current file in a row
    std::optional<unsigned> _retryCount;  // HttpConnection::retryCount() while Retry is awaited
};
