#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/Call.h"

// Sends HTTP requests one at a time, in order, beside the main thread. The replies arrive on the
// main thread, at most one a step.
namespace engine::http {

// The status when the reply broke off or never began.
inline constexpr int kBrokenOff = -1;
// The status when no server was reached, so that none can have acted.
inline constexpr int kNotSent = -2;
// The status when the reply took too long. The server may still be working on it.
inline constexpr int kTooLate = -3;

struct Reply
{
    std::string tag;
    int status = kBrokenOff;  // negative when no complete reply came
    std::string body;

    bool succeeded() const { return status / 100 == 2; }
    bool isNotFound() const { return status == 404; }
};

struct Request
{
    enum class Method { Get, Post };

    Method method = Method::Get;
    std::string url;
    std::vector<std::string> headers = {};  // "Name: value"
    std::string userAgent = {};
    std::string body = {};  // of a Post
    std::string tag = {};   // comes back with the reply
    // Whether a Post may use a kept connection, where a request that gets lost is repeated in
    // silence. Opening a new one takes another round trip.
    bool onlyReads = false;
    // In bytes, far above the largest archive. A longer reply counts as lost.
    std::size_t longestReply = 256 << 20;
    // How many seconds all later requests may wait for the reply to a Post, at most half of them
    // for the connection; 0: see setTimeouts().
    double patience = 0;
    Call<Reply&> onReply = {};  // may move the reply away
};

// From any thread.
void send(Request request);
// Forgets all requests: none of their replies will arrive.
void cancelAll();
// Whether a reply is still to arrive.
bool isBusy();

// Applies to the requests that haven't been sent yet. A Post counts as lost when its whole reply
// takes longer than `replySeconds`. A Get fetches a file, which may take any time: it counts as
// lost when nothing arrives for so long, in whole seconds.
void setTimeouts(double connectSeconds, double replySeconds);

// For the director: hands over the next reply if it is there. In a replayed run a reply comes a
// fixed number of steps after its request, and this waits for it.
void deliver();

}  // namespace engine::http
