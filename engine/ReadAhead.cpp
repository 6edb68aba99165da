#include "engine/ReadAhead.h"

#include <SDL_image.h>

#include <future>
#include <map>
#include <thread>
#include <utility>

#include "engine/Files.h"
#include "engine/Log.h"

namespace engine {

namespace {

// By path.
std::map<std::string, std::future<Pixels>>& ahead()
{
    static auto* const ahead = new std::map<std::string, std::future<Pixels>>;
    return *ahead;
}

bool isAllowed = false;

// From any thread.
Pixels read(const std::string& path)
{
    const auto bytes = files::read(path);
    const Pixels pixels = bytes ? decodePixels(std::as_bytes(std::span(*bytes))) : nullptr;
    if (!pixels) warn("%s is no picture", path.c_str());
    return pixels;
}

}  // namespace

void allowReadAhead()
{
    isAllowed = true;
}

void readAhead(const std::vector<std::string>& paths)
{
    if (!isAllowed) return;
    IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // not for several threads at once
    std::vector<std::pair<std::string, std::promise<Pixels>>> wanted;
    for (const std::string& path : paths) {
        if (ahead().contains(path)) continue;
        ahead()[path] = wanted.emplace_back(path, std::promise<Pixels>()).second.get_future();
    }
    std::thread([wanted = std::move(wanted)]() mutable {
        for (auto& [path, pixels] : wanted) {
            pixels.set_value(read(path));
        }
    }).detach();
}

Pixels readOrTake(const std::string& path)
{
    auto early = ahead().extract(path);
    return early ? early.mapped().get() : read(path);
}

void endReadAhead()
{
    for (const auto& [path, pixels] : ahead()) {
        pixels.wait();
    }
    ahead().clear();
}

}  // namespace engine
