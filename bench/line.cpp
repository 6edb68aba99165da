// What a launch waits for a phone's line: over connections that the game keeps, against a server
// that closes each of them after its reply.
#include <httplib.h>

#include <chrono>
#include <cstdio>
#include <mutex>
#include <set>
#include <thread>

#include "GameLibs/Core/Server.h"
#include "GameLibs/GameData/Places.h"
#include "bench/Bench.h"
#include "tests/Classes/WholeGame.h"

namespace {

constexpr std::chrono::milliseconds kRoundTrip{60};

// Hands the requests on to the stand-in server, after the time that they and their replies travel.
class Line
{
public:
    Line(const std::string& server, bool keepsConnections) : _server(server)
    {
        _front.set_keep_alive_max_count(keepsConnections ? 10'000 : 1);
        _front.set_keep_alive_timeout(1);
        _front.set_tcp_nodelay(true);
        const auto handle = [this](const httplib::Request& request, httplib::Response& reply) {
            handOn(request, reply);
        };
        _front.Get(".*", handle);
        _front.Post(".*", handle);
        address = "127.0.0.1:" + std::to_string(_front.bind_to_any_port("127.0.0.1"));
        _listener = std::thread([this] { _front.listen_after_bind(); });
        while (!_front.is_running()) {  // stop() has no effect before that
            std::this_thread::yield();
        }
    }
    ~Line()
    {
        _front.stop();
        _listener.join();
    }

    std::string address;
    int requests = 0;
    std::set<int> connections;  // by the game's port

private:
    void handOn(const httplib::Request& request, httplib::Response& reply)
    {
        const std::lock_guard lock(_mutex);
        ++requests;
        const bool isNew = connections.insert(request.remote_port).second;
        std::this_thread::sleep_for(isNew ? 2 * kRoundTrip : kRoundTrip);

        httplib::Request copy;
        copy.method = request.method;
        copy.path = request.path;
        copy.body = request.body;
        for (const char* const name : {"User-Agent", "Content-Type", "Date"}) {
            if (request.has_header(name)) copy.set_header(name, request.get_header_value(name));
        }
        const httplib::Result result = httplib::Client("http://" + _server).send(copy);
        reply.status = result ? result->status : 502;
        if (result) reply.set_content(result->body, result->get_header_value("Content-Type"));
    }

    const std::string _server;
    httplib::Server _front;
    std::thread _listener;
    std::mutex _mutex;
};

constexpr struct
{
    const char* name;
    void (*play)(WholeGame& game);
} kWays[] = {{"launch", [](WholeGame& game) { game.start(); }},
             {"the union's list", [](WholeGame& game) { game.goTo(place::kMyUnionList); }}};

}  // namespace

int main()
{
    WholeGame game;
    game.start();  // registers, and fetches what lasts
    for (const auto& [name, play] : kWays) {
        const auto secondsOver = [&game, play](const std::string& address) {
            game.goTo(place::kHome);
            setServerHost(address);
            const double seconds = milliseconds(1, [&game, play] { play(game); }) / 1000;
            setServerHost(game.server.address());
            return seconds;
        };
        Line keeping(game.server.address(), true);
        Line closing(game.server.address(), false);
        const double direct = secondsOver(game.server.address());
        const double kept = secondsOver(keeping.address) - direct;
        const double anew = secondsOver(closing.address) - direct;
        std::printf(
            "line: %.2f of opening each connection anew: %s (%.1f s for %d requests over %zu "
            "connections, %.1f s over %zu)\n",
            kept / anew, name, kept, keeping.requests, keeping.connections.size(), anew,
            closing.connections.size());
    }
}
