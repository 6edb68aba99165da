#include "engine/Http.h"

#include <httplib.h>

#include <chrono>
#include <thread>

#include "engine/Clock.h"
#include "tests/engine/Stage.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

class HttpTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        server.set_keep_alive_max_count(1);  // otherwise the server takes five seconds to stop
        port = server.bind_to_any_port("127.0.0.1");
        server.Get("/late", [](const auto&, auto& reply) {
            std::this_thread::sleep_for(100ms);
            reply.set_content("late", "text/plain");
        });
        server.Get("/prompt",
                   [](const auto&, auto& reply) { reply.set_content("1", "text/plain"); });
        listener = std::thread([this] { server.listen_after_bind(); });
    }
    void TearDown() override
    {
        server.stop();
        listener.join();
        http::setTimeouts(30, 60);
        gameClock().followRealTime();
        Stage::TearDown();
    }

    std::string url(const std::string& path) const
    {
        return "http://127.0.0.1:" + std::to_string(port) + path;
    }
    void get(const std::string& address)
    {
        http::send({.url = address, .tag = address, .onReply = {scene.get(), keep}});
    }
    // Steps until so many replies have come.
    void collect(std::size_t count)
    {
        const auto limit = std::chrono::steady_clock::now() + 10s;
        while (replies.size() < count && std::chrono::steady_clock::now() < limit) {
            const std::size_t before = replies.size();
            steps(1);
            EXPECT_LE(replies.size(), before + 1);
        }
        ASSERT_EQ(replies.size(), count);
    }

    httplib::Server server;
    std::thread listener;
    int port = 0;
    std::vector<http::Reply> replies;
    std::function<void(const http::Reply&)> keep = [this](const http::Reply& reply) {
        EXPECT_EQ(std::this_thread::get_id(), mainThread);
        replies.push_back(reply);
    };
    const std::thread::id mainThread = std::this_thread::get_id();
};

}  // namespace

TEST_F(HttpTest, CarriesEverythingThereAndBack)
{
    const std::string bytes("a\0b", 3);
    server.Post("/define/index.php", [](const httplib::Request& request, httplib::Response& reply) {
        reply.status = 201;
        reply.set_content(request.get_header_value("Content-Type") + "|" +
                              request.get_header_value("User-Agent") + "|" + request.body,
                          "text/plain");
    });
    http::send({.method = http::Request::Method::Post,
                .url = url("/define/index.php"),
                .headers = {"Content-Type: image/png;"},
                .userAgent = "phone 1.0",
                .body = bytes,
                .tag = "ServerDefine",
                .onReply = {scene.get(), keep}});
    get(url("/none"));
    collect(2);
    EXPECT_EQ(replies[0].tag, "ServerDefine");
    EXPECT_EQ(replies[0].status, 201);
    EXPECT_TRUE(replies[0].succeeded());
    EXPECT_EQ(replies[0].body, "image/png;|phone 1.0|" + bytes);
    EXPECT_EQ(replies[1].status, 404);
    EXPECT_FALSE(replies[1].succeeded());
}

// On a kept connection a lost payment would be repeated in silence.
TEST_F(HttpTest, OnlyARequestThatReadsUsesAKeptConnection)
{
    server.set_keep_alive_max_count(10);
    server.Post("/port", [](const httplib::Request& request, httplib::Response& reply) {
        reply.set_content(std::to_string(request.remote_port), "text/plain");
    });
    const std::string end = "Connection: close";  // lets the server stop at once
    http::Request request{
        .method = http::Request::Method::Post, .url = url("/port"), .onReply = {scene.get(), keep}};
    request.onlyReads = true;
    http::send(request);
    request.headers = {end};
    request.onlyReads = false;
    http::send(request);
    request.onlyReads = true;
    http::send(request);
    collect(3);
    EXPECT_NE(replies[1].body, replies[0].body);
    EXPECT_EQ(replies[2].body, replies[0].body);
}

// Requests on a connection that has died while the phone slept would hang for a minute.
TEST_F(HttpTest, AConnectionIsNotKeptOverASleep)
{
    server.set_keep_alive_max_count(10);
    server.Get("/port", [](const httplib::Request& request, httplib::Response& reply) {
        reply.set_content(std::to_string(request.remote_port), "text/plain");
    });
    gameClock().replayFrom(0);
    get(url("/port"));
    collect(1);
    gameClock().replayFrom(3600);
    get(url("/port"));
    http::send(
        {.url = url("/port"), .headers = {"Connection: close"}, .onReply = {scene.get(), keep}});
    collect(3);
    EXPECT_NE(replies[1].body, replies[0].body);
    EXPECT_EQ(replies[2].body, replies[1].body);
}

TEST_F(HttpTest, ReachesOnlyOtherMachinesThroughTheProxy)
{
    server.Get("http://game.example/prompt",
               [](const auto&, auto& reply) { reply.set_content("by proxy", "text/plain"); });
    setenv("http_proxy", url("").c_str(), 1);
    setenv("no_proxy", "other.example", 1);
    get("http://game.example/prompt");
    get(url("/prompt"));
    collect(2);
    unsetenv("http_proxy");
    unsetenv("no_proxy");
    EXPECT_EQ(replies[0].body, "by proxy");
    EXPECT_EQ(replies[1].body, "1");
}

TEST_F(HttpTest, RepliesInTheOrderOfSendingOneAStep)
{
    get(url("/late"));
    get(url("/prompt"));
    get(url("/prompt"));
    collect(3);
    EXPECT_EQ(replies[0].body, "late");
    EXPECT_EQ(replies[1].body, "1");
}

TEST_F(HttpTest, NothingArrivesInTheBackgroundOrForWhoHasGone)
{
    auto gone = make<Node>();
    http::send({.url = url("/prompt"), .onReply = {gone.get(), keep}});
    gone = nullptr;
    get(url("/prompt"));
    director().pause();
    std::this_thread::sleep_for(50ms);
    steps(10);
    EXPECT_TRUE(replies.empty());
    director().resume();
    collect(1);
}

TEST_F(HttpTest, ASilentServerIsGivenUp)
{
    httplib::Server silent;  // accepts connections, and never replies
    const std::string address =
        "http://127.0.0.1:" + std::to_string(silent.bind_to_any_port("127.0.0.1"));
    http::setTimeouts(0.2, 0.2);
    get(address);
    collect(1);
    EXPECT_LT(replies[0].status, 0);

    http::setTimeouts(30, 60);
    http::send({.method = http::Request::Method::Post,
                .url = address,
                .patience = 0.2,
                .onReply = {scene.get(), keep}});
    collect(2);
    EXPECT_LT(replies[1].status, 0);

    // A cancelled request doesn't hold up the next one.
    get(address);
    std::this_thread::sleep_for(20ms);
    http::cancelAll();
    get(url("/prompt"));
    collect(3);
    EXPECT_EQ(replies[2].body, "1");
}

// Whatever a server has got may have been carried out, and paid for.
TEST_F(HttpTest, OnlyWhatNoServerHasGotCountsAsNotSent)
{
    const std::string nobody = "http://127.0.0.1:1";
    httplib::Server silent;
    const std::string address =
        "http://127.0.0.1:" + std::to_string(silent.bind_to_any_port("127.0.0.1"));
    server.Post("/moved", [&](const auto&, auto& reply) { reply.set_redirect(nobody); });
    http::setTimeouts(30, 0.5);
    for (const std::string& each : {nobody, address, url("/moved")}) {
        http::send(
            {.method = http::Request::Method::Post, .url = each, .onReply = {scene.get(), keep}});
    }
    collect(3);
    EXPECT_EQ(replies[0].status, http::kNotSent);
    EXPECT_EQ(replies[1].status, http::kTooLate);
    EXPECT_EQ(replies[2].status, http::kBrokenOff);
}

TEST_F(HttpTest, AFileMayTakeAnyTimeWhileItArrives)
{
    const auto drip = [](const auto&, httplib::Response& reply) {
        reply.set_chunked_content_provider("text/plain", [](std::size_t size, auto& sink) {
            std::this_thread::sleep_for(300ms);
            if (size == 8) sink.done();
            return size == 8 || sink.write(".", 1);
        });
    };
    server.Get("/slow", drip);
    server.Post("/slow", drip);
    http::setTimeouts(1, 2);  // a transfer's speed is only known after a second
    get(url("/slow"));
    http::send({.method = http::Request::Method::Post,
                .url = url("/slow"),
                .onReply = {scene.get(), keep}});
    collect(2);
    EXPECT_EQ(replies[0].body, "........");
    EXPECT_LT(replies[1].status, 0);
}

TEST_F(HttpTest, AReplyThatNeverEndsCountsAsLost)
{
    server.Get("/endless", [](const auto&, auto& reply) {
        reply.set_chunked_content_provider("text/plain", [](std::size_t, auto& sink) {
            const std::string text(100'000, ',');
            return sink.write(text.data(), text.size());
        });
    });
    http::send({.url = url("/endless"), .longestReply = 1 << 20, .onReply = {scene.get(), keep}});
    get(url("/prompt"));
    collect(2);
    EXPECT_LT(replies[0].status, 0);
    EXPECT_EQ(replies[0].body, "");
    EXPECT_EQ(replies[1].body, "1");
}

TEST_F(HttpTest, LeadsNowhereButToWebServers)
{
    server.Get("/away",
               [](const auto&, auto& reply) { reply.set_redirect("file:///etc/hostname"); });
    server.Get("/moved", [](const auto&, auto& reply) { reply.set_redirect("/prompt"); });
    get(url("/away"));
    get("file:///etc/hostname");
    get(url("/moved"));
    collect(3);
    EXPECT_LT(replies[0].status, 0);
    EXPECT_LT(replies[1].status, 0);
    EXPECT_EQ(replies[2].body, "1");
}

TEST_F(HttpTest, ReplayedRunsTellTheServerTheirTime)
{
    server.Get("/date", [](const httplib::Request& request, httplib::Response& reply) {
        reply.set_content(request.get_header_value("Date"), "text/plain");
    });
    gameClock().replayFrom(86'400);
    get(url("/date"));
    collect(1);
    EXPECT_EQ(replies[0].body, "Fri, 02 Jan 1970 00:00:00 GMT");
}

TEST_F(HttpTest, ReplayedRunsGetTheirReplyInTheSameStep)
{
    gameClock().replayFrom(0);
    for (const char* path : {"/late", "/prompt"}) {
        replies.clear();
        get(url(path));
        steps(3);
        EXPECT_TRUE(replies.empty());
        steps(1);
        EXPECT_EQ(replies.size(), 1u);
    }
}
