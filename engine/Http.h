#pragma once

#include <string>
#include <vector>

#include "engine/Call.h"

// Asks servers one thing at a time, in the order of sending, beside the main thread. The replies
// arrive on the main thread, at most one a step.
namespace engine::http {

struct Reply
{
    std::string tag;
    int status = -1;  // negative when no whole answer came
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
    Call<const Reply&> onReply = {};
};

// From any thread.
void send(Request request);
// Forgets all requests: none of their replies will arrive.
void cancelAll();
// Whether a reply is still to arrive.
bool isBusy();

// For the requests that aren't on their way yet.
void setTimeouts(double connectSeconds, double wholeSeconds);

// For the director: hands over the next reply if it is there. In a replayed run a reply comes a
// fixed number of steps after its request, and this waits for it.
void deliver();

}  // namespace engine::http
