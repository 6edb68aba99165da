#include "engine/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <iomanip>
#include <memory>
#include <mutex>
#include <sstream>
#include <thread>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Log.h"

namespace engine::http {

namespace {

constexpr int kReplaySteps = 3;  // from a request to its reply

// A connection that has been idle for longer may have died unnoticed, for example because the phone
// has left its wireless network. curl can't tell: its clock stands still while the phone sleeps.
constexpr std::time_t kLongestIdle = 10;  // seconds

// The part of a request that the network thread sees.
struct Transfer
{
    Request request;
    Reply reply;
    std::atomic<bool> cancelled = false;
    bool done = false;
};

// Taking fewer bytes than came ends the transfer.
std::size_t collect(const char* bytes, std::size_t size, std::size_t count, void* transfer)
{
    auto& sent = *static_cast<Transfer*>(transfer);
    std::string& body = sent.reply.body;
    if (body.size() + size * count > sent.request.longestReply) return 0;
    body.append(bytes, size * count);
    return size * count;
}

// Never destroyed: on Ctrl-C the program ends while a replayed run still waits for a reply.
class Client
{
public:
    Client();

    void send(Request request);
    void cancelAll();
    bool isBusy();
    void deliver();

    std::atomic<long> connectTimeout = 30'000;  // milliseconds
    std::atomic<long> replyTimeout = 60'000;

private:
    // The call-back stays out of Transfer: its captures may be freed only on the main thread.
    struct Sent
    {
        std::shared_ptr<Transfer> transfer;
        Call<Reply&> onReply;
        std::uint64_t replaySteps;
    };

    std::shared_ptr<Transfer> next() const;
    void work();
    void prepare(Transfer& transfer, curl_slist* headers);
    void perform(Transfer& transfer);

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<Sent> _sent;  // the oldest first

    CURLM* _multi;
    CURL* _curl;
    std::time_t _lastReply = 0;  // by Clock::uptime()
    std::thread _thread;
};

Client::Client()
{
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    curl_multi_setopt(_multi, CURLMOPT_MAXCONNECTS, 1L);  // a new connection ends the old one
    _curl = curl_easy_init();
    _thread = std::thread([this] { work(); });
}

// The game's time as a header, so that a server replies to a replayed run the same way each time.
std::string dateHeader()
{
    const std::time_t now = gameClock().now();
    std::tm date{};
    gmtime_r(&now, &date);
    std::ostringstream header;
    header << std::put_time(&date, "Date: %a, %d %b %Y %H:%M:%S GMT");
    return header.str();
}

void Client::send(Request request)
{
    if (gameClock().isReplayed()) request.headers.push_back(dateHeader());
    auto onReply = std::exchange(request.onReply, {});
    auto transfer = std::make_shared<Transfer>();
    transfer->reply.tag = request.tag;
    transfer->request = std::move(request);
    const std::lock_guard lock(_mutex);
    _sent.push_back({std::move(transfer), std::move(onReply), director().steps() + kReplaySteps});
    _changed.notify_all();
}

void Client::cancelAll()
{
    std::deque<Sent> forgotten;
    {
        const std::lock_guard lock(_mutex);
        forgotten.swap(_sent);
    }
    for (const Sent& sent : forgotten) {
        sent.transfer->cancelled = true;
    }
    curl_multi_wakeup(_multi);
}

bool Client::isBusy()
{
    const std::lock_guard lock(_mutex);
    return !_sent.empty();
}

void Client::deliver()
{
    Sent first;
    {
        std::unique_lock lock(_mutex);
        if (_sent.empty()) return;
        const bool& done = _sent.front().transfer->done;
        if (gameClock().isReplayed()) {
            if (director().steps() < _sent.front().replaySteps) return;
            _changed.wait(lock, [&done] { return done; });
        }
        if (!done) return;
        first = std::move(_sent.front());
        _sent.pop_front();
    }
    first.onReply(first.transfer->reply);
}

std::shared_ptr<Transfer> Client::next() const
{
    const auto sent = std::find_if(_sent.begin(), _sent.end(),
                                   [](const Sent& sent) { return !sent.transfer->done; });
    return sent == _sent.end() ? nullptr : sent->transfer;
}

void Client::work()
{
    std::unique_lock lock(_mutex);
    while (true) {
        const std::shared_ptr<Transfer> transfer = next();
        if (!transfer) {
            _changed.wait(lock);
            continue;
        }
        lock.unlock();
        perform(*transfer);
        lock.lock();
        transfer->done = true;
        _changed.notify_all();
    }
}

bool isOnThisMachine(const std::string& url)
{
    constexpr std::string_view kScheme = "http://";
    const std::string server = url.substr(0, url.find_first_of(":/", kScheme.size()));
    return server == "http://127.0.0.1" || server == "http://localhost";
}

void Client::prepare(Transfer& transfer, curl_slist* headers)
{
    const Request& request = transfer.request;
    curl_easy_reset(_curl);
    curl_easy_setopt(_curl, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(_curl, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(_curl, CURLOPT_USERAGENT, request.userAgent.c_str());
    // The proxy that http_proxy names would look for such a server on its own machine.
    if (isOnThisMachine(request.url)) curl_easy_setopt(_curl, CURLOPT_PROXY, "");
    if (request.method == Request::Method::Post) {
        curl_easy_setopt(_curl, CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
        curl_easy_setopt(_curl, CURLOPT_POSTFIELDS, request.body.c_str());
    }
    const bool mayShare = request.method == Request::Method::Get || request.onlyReads;
    const bool hasIdled = gameClock().uptime() - _lastReply > kLongestIdle;
    curl_easy_setopt(_curl, CURLOPT_FRESH_CONNECT, mayShare && !hasIdled ? 0L : 1L);
    curl_easy_setopt(_curl, CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(_curl, CURLOPT_WRITEDATA, &transfer);

    curl_easy_setopt(_curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(_curl, CURLOPT_MAXREDIRS, 10L);
    // By default a Post would go on as a Get, without its body.
    curl_easy_setopt(_curl, CURLOPT_POSTREDIR, CURL_REDIR_POST_301 | CURL_REDIR_POST_302);
    const auto patience = static_cast<long>(request.patience * 1000);
    curl_easy_setopt(_curl, CURLOPT_CONNECTTIMEOUT_MS,
                     patience > 0 ? patience / 2 : connectTimeout.load());
    if (request.method == Request::Method::Post) {
        curl_easy_setopt(_curl, CURLOPT_TIMEOUT_MS, patience > 0 ? patience : replyTimeout.load());
    } else {
        curl_easy_setopt(_curl, CURLOPT_LOW_SPEED_LIMIT, 1L);  // bytes a second
        curl_easy_setopt(_curl, CURLOPT_LOW_SPEED_TIME, (replyTimeout + 999) / 1000);  // seconds
    }
    curl_easy_setopt(_curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(_curl, CURLOPT_QUICK_EXIT, 1L);  // a cancelled transfer doesn't wait for DNS
}

void Client::perform(Transfer& transfer)
{
    curl_slist* headers = nullptr;
    for (const std::string& header : transfer.request.headers) {
        headers = curl_slist_append(headers, header.c_str());
    }
    prepare(transfer, headers);
    curl_multi_add_handle(_multi, _curl);
    int running = 1;
    while (running > 0 && !transfer.cancelled) {
        curl_multi_perform(_multi, &running);
        if (running > 0) curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
    }
    int left = 0;
    const CURLMsg* message = curl_multi_info_read(_multi, &left);
    const CURLcode result = message ? message->data.result : CURLE_ABORTED_BY_CALLBACK;
    if (result == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
        transfer.reply.status = static_cast<int>(status);
        _lastReply = gameClock().uptime();
    } else {
        transfer.reply.body.clear();
        long size = 0;
        curl_easy_getinfo(_curl, CURLINFO_REQUEST_SIZE, &size);
        if (size == 0)
            transfer.reply.status = kNotSent;
        else if (result == CURLE_OPERATION_TIMEDOUT)
            transfer.reply.status = kTooLate;
        if (!transfer.cancelled) {
            warn("No reply to %s: %s", transfer.reply.tag.c_str(), curl_easy_strerror(result));
        }
    }
    curl_multi_remove_handle(_multi, _curl);
    curl_slist_free_all(headers);
}

Client& client()
{
    static auto* const client = new Client;
    return *client;
}

}  // namespace

void send(Request request)
{
    client().send(std::move(request));
}

void cancelAll()
{
    client().cancelAll();
}

bool isBusy()
{
    return client().isBusy();
}

void setTimeouts(double connectSeconds, double replySeconds)
{
    client().connectTimeout = static_cast<long>(connectSeconds * 1000);
    client().replyTimeout = static_cast<long>(replySeconds * 1000);
}

void deliver()
{
    client().deliver();
}

}  // namespace engine::http
