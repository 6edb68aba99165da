#include "GameLibs/Core/Fetcher.h"

#include <algorithm>
#include <filesystem>

#include "GameLibs/Core/FetchedFiles.h"
#include "GameLibs/Core/HttpConnection.h"
#include "engine/Director.h"
#include "engine/Log.h"

namespace {

constexpr int kPauseSteps = engine::kStepsPerSecond;  // before a failed request is repeated
// How often the server may refuse a file in a row before the player is told: with a 4xx status,
// which will hardly change, and with any other, from which a busy server may recover.
constexpr int kRefusalsUntilError = 3;
constexpr int kFailuresUntilError = 10;

bool holdsWebPage(const engine::http::Reply& reply)
{
    const std::string extension = std::filesystem::path(reply.tag).extension();
    return isWebPage(reply.body, extension == ".png" || extension == ".jpg");
}

}  // namespace

void Fetcher::start(std::string folder, std::vector<std::string> names, Keep keep, Missing missing)
{
    const std::lock_guard lock(_mutex);
    _folder = std::move(folder);
    _names = std::move(names);
    _keep = std::move(keep);
    _missing = missing;
    _next = 0;
    _asked = false;
    _pauseEnd = 0;
    ++_request;  // a reply that is still on its way no longer counts
    _refusals = 0;
    _retryCount.reset();
}

bool Fetcher::check()
{
    if (_asked) {
        std::optional<engine::http::Reply> reply;
        {
            const std::lock_guard lock(_mutex);
            reply.swap(_reply);
        }
        if (!reply) return false;
        _asked = false;
        if (takeReply(*reply)) {
            ++_next;
        } else {
            _pauseEnd = engine::director().steps() + kPauseSteps;
        }
    }
    if (_next == _names.size()) return true;
    if (engine::director().steps() >= _pauseEnd && !waitsForRetry()) ask();
    return false;
}

int Fetcher::position() const
{
    return std::min(static_cast<int>(_next) + 1, count());
}

void Fetcher::ask()
{
    const std::lock_guard lock(_mutex);
    _asked = true;
    _reply.reset();
    const auto onReply = [this, request = ++_request](engine::http::Reply& reply) {
        receive(std::move(reply), request);
    };
    engine::http::send({.url = HttpConnection::createURL(_folder + _names[_next]),
                        .tag = _names[_next],
                        .onReply = {this, onReply}});
}

// Runs on the main thread, which alone may open the error popup.
void Fetcher::receive(engine::http::Reply&& reply, unsigned request)
{
    const int status = reply.status;
    HttpConnection& link = HttpConnection::getInstance();
    {
        const std::lock_guard lock(_mutex);
        if (request != _request) return;
        const bool isRefused = status >= 400 || holdsWebPage(reply);
        _refusals = isRefused ? _refusals + 1 : 0;
        _reply = std::move(reply);  // copying an archive would take longer than a frame
        const int most = status / 100 == 4 ? kRefusalsUntilError : kFailuresUntilError;
        if (_missing != Missing::AskPlayer || _refusals < most) return;
        _refusals = 0;
        _retryCount = link.retryCount();
    }
    link.showDownloadError(status);
}

bool Fetcher::waitsForRetry()
{
    const std::lock_guard lock(_mutex);
    return _retryCount == HttpConnection::getInstance().retryCount();
}

// Handles the reply for the current file; returns true when the next file may be fetched.
bool Fetcher::takeReply(const engine::http::Reply& reply) const
{
    const std::string& name = _names[_next];
    engine::log("ResponseCode:%d", reply.status);
    if (reply.succeeded() && holdsWebPage(reply)) {
        engine::warn("A web page came instead of %s", name.c_str());
        return _missing == Missing::Skip;
    }
    if (reply.succeeded()) {
        _keep(name, reply.body);
        return true;
    }
    if (reply.status > 0) engine::warn("The server refuses %s: %d", name.c_str(), reply.status);
    // Some file servers refuse what they don't have with another 4xx status than 404.
    return reply.status / 100 == 4 && _missing == Missing::Skip;
}
