#include "engine/ReadAhead.h"

#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace engine {

namespace {

struct Job
{
    std::string path;
    std::promise<Pixels> pixels;
    std::atomic<bool> isBegun = false;
};

struct Queue
{
    std::mutex mutex;
    std::vector<std::shared_ptr<Job>> jobs;  // the next one is the last
    int threads = 0;
    std::condition_variable threadEnded;
};
constexpr int kMostThreads = 2;

// By path.
std::map<std::string, std::shared_ptr<Job>>& ahead()
{
    static auto* const ahead = new std::map<std::string, std::shared_ptr<Job>>;
    return *ahead;
}

// Never destroyed, like the map above: its thread may still read when the program ends.
Queue& queue()
{
    static auto* const queue = new Queue;
    return *queue;
}

bool isAllowed = false;

Rect hidden;
std::uint64_t hiddenSince = 0;     // the step before the frame that hides the area
std::vector<std::string> waiting;  // pictures in that frame

// From any thread.
Pixels read(const std::string& path)
{
    const auto bytes = files::read(path);
    const Pixels pixels =
        bytes ? decodePixels(std::as_bytes(std::span(*bytes)), files::isResource(path)) : nullptr;
    if (!pixels) warn("%s is no picture", path.c_str());
    return pixels;
}

void work()
{
    while (true) {
        std::shared_ptr<Job> job;
        {
            const std::lock_guard lock(queue().mutex);
            if (queue().jobs.empty()) {
                --queue().threads;
                queue().threadEnded.notify_all();
                return;
            }
            job = std::move(queue().jobs.back());
            queue().jobs.pop_back();
        }
        if (!job->isBegun.exchange(true)) job->pixels.set_value(read(job->path));
    }
}

}  // namespace

void allowReadAhead()
{
    isAllowed = true;
}

// The pictures of the latest call are read first: an earlier one may have named a whole battle's.
void readAhead(const std::vector<std::string>& paths)
{
    if (!isAllowed || paths.empty()) return;
    IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // not for several threads at once
    std::vector<std::shared_ptr<Job>> wanted;
    for (const std::string& path : paths) {
        std::shared_ptr<Job>& job = ahead()[path];
        if (job) continue;
        job = std::make_shared<Job>();
        job->path = path;
        wanted.push_back(job);
    }
    if (wanted.empty()) return;
    const std::lock_guard lock(queue().mutex);
    queue().jobs.insert(queue().jobs.end(), wanted.rbegin(), wanted.rend());
    if (queue().threads == kMostThreads) return;
    ++queue().threads;
    std::thread(work).detach();
}

Pixels readOrTake(const std::string& path)
{
    const auto early = ahead().extract(path);
    if (!early) return read(path);
    const std::shared_ptr<Job> job = early.mapped();
    if (!job->isBegun) {  // it's the next one now
        const std::lock_guard lock(queue().mutex);
        queue().jobs.push_back(job);
    }
    return job->pixels.get_future().get();
}

void dropReadAhead()
{
    for (const auto& [path, job] : ahead()) {
        job->isBegun = true;  // so no thread reads it any more
    }
    ahead().clear();
}

void endReadAhead()
{
    dropReadAhead();
    std::unique_lock lock(queue().mutex);
    queue().threadEnded.wait(lock, [] { return queue().threads == 0; });
}

void hideArea(Rect area)
{
    hidden = area;
    hiddenSince = director().steps();
}

bool canWait(const std::string& picture, Rect place)
{
    constexpr float kRounding = 0.5f;  // points
    if (picture.empty() || director().steps() != hiddenSince + 1) return false;
    // What lies beside the window doesn't show either.
    const Size window = display().windowSize();
    const float right = std::min(place.x + place.width, window.width);
    const float top = std::min(place.y + place.height, window.height);
    const bool isHidden = std::max(place.x, 0.0f) > hidden.x - kRounding &&
                          std::max(place.y, 0.0f) > hidden.y - kRounding &&
                          right < hidden.x + hidden.width + kRounding &&
                          top < hidden.y + hidden.height + kRounding;
    if (isHidden) waiting.push_back(picture);
    return isHidden;
}

std::vector<std::string> takeWaiting()
{
    return std::exchange(waiting, {});
}

}  // namespace engine
