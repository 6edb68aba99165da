#pragma once

#include <httplib.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Server.h"
#include "engine/Files.h"
#include "tests/GameLibs/Above.h"
#include "tests/engine/Stage.h"
#include "tests/engine/TempFolder.h"

// A test with a server that replies as the test tells it, and records the requests.
class ServerStage : public Stage
{
protected:
    using Handler = std::function<void(const httplib::Request&, httplib::Response&)>;

    struct Asked
    {
        std::string path;
        std::string body;
        httplib::Headers headers;
    };

    void SetUp() override
    {
        Stage::SetUp();
        engine::files::setWritableFolder(folder);
        server.set_keep_alive_max_count(1);  // otherwise the server takes five seconds to stop
        server.Get(".*", [this](const auto& request, auto& reply) { take(request, reply); });
        server.Post(".*", [this](const auto& request, auto& reply) { take(request, reply); });
        setServerHost("127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1")));
        listener = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) {  // stop() has no effect before that
            std::this_thread::yield();
        }
        above = Above();
        link.setPlayer("phone", 42);
    }
    void TearDown() override
    {
        server.stop();
        listener.join();
        link.forgetFailed();
        Stage::TearDown();
    }

    // Sets the reply to all later requests of a path.
    void setReply(const std::string& path, Handler handler)
    {
        const std::lock_guard lock(mutex);
        handlers[path] = std::move(handler);
    }
    void setReply(const std::string& path, const std::string& body, int status = 200)
    {
        setReply(path, [body, status](const auto&, httplib::Response& reply) {
            reply.status = status;
            reply.set_content(body, "text/plain");
        });
    }

    // Makes the game load a define table: success as 1, and these: "NAME@number,…".
    void loadDefines(const std::string& defines)
    {
        setReply("/define/index.php", "1,,SERVER_RETURN_CODE_SUCCESS@1," + defines);
        DefineData::getInstance().httpConnect();
        ASSERT_TRUE(stepUntil([] { return DefineData::getInstance().checkRequestData(); }));
    }

    // Returns the requests since the last call.
    std::vector<Asked> asked()
    {
        const std::lock_guard lock(mutex);
        return std::exchange(_asked, {});
    }
    // Waits for the replies to all requests sent so far, and returns their paths.
    std::vector<std::string> askedPaths()
    {
        waitForReplies();
        std::vector<std::string> paths;
        for (const Asked& request : asked()) {
            paths.push_back(request.path);
        }
        return paths;
    }

    bool isFiled(const std::string& tag) { return link.getRequestData(tag) != nullptr; }
    // Steps until every request sent so far has its reply.
    void waitForReplies()
    {
        bool replied = false;
        engine::http::send({.url = HttpConnection::createURL(kLastPath),
                            .onReply = {scene.get(), [&replied](const auto&) { replied = true; }}});
        EXPECT_TRUE(stepUntil([&replied] { return replied; }));
    }

    HttpConnection& link = HttpConnection::getInstance();
    const TempFolder folder;

private:
    static constexpr const char* kLastPath = "/last";

    void take(const httplib::Request& request, httplib::Response& reply)
    {
        Handler handler;
        {
            const std::lock_guard lock(mutex);
            if (request.path != kLastPath)
                _asked.push_back({request.path, request.body, request.headers});
            handler = handlers[request.path];
        }
        if (handler) {
            handler(request, reply);
        } else {
            reply.set_content("1,0,0", "text/plain");  // an acknowledgement, or an empty list
        }
    }

    httplib::Server server;
    std::thread listener;
    std::mutex mutex;
    std::map<std::string, Handler> handlers;
    std::vector<Asked> _asked;
};
