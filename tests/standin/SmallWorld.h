#pragma once

#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <memory>
#include <string>

#include "standin/server/Server.h"
#include "tests/engine/TempFolder.h"

// Fields of a dungeon's entry that decide the stage bonus, which is otherwise left to chance.
inline const std::string kNoStageBonus = "&skill_permil=-1000";
inline const std::string kSureStageBonus = "&skill_permil=1000";

// A server with a small world of its own, which each test writes down.
class SmallWorld : public testing::Test
{
protected:
    SmallWorld()
    {
        setenv("TZ", "UTC", 1);
        tzset();
    }

    void write(const std::filesystem::path& name, const std::string& text) const
    {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }
    void start()
    {
        server.reset();  // the old server saves and closes first
        server = std::make_unique<standin::Server>(
            standin::Server::Options{.data = folder / "data",
                                     .resources = folder / "resources",
                                     .players = folder / "players",
                                     .newcomer = "new"});
    }

    httplib::Result post(const std::string& path, const std::string& fields = "")
    {
        if (!server) start();
        const httplib::Headers headers{{"Date", date}};
        return httplib::Client("http://" + server->address())
            .Post(path, headers, "own_id=7&os_type=2" + fields,
                  "application/x-www-form-urlencoded; charset=utf-8");
    }
    std::string ask(const std::string& path, const std::string& fields = "")
    {
        const auto reply = post(path, fields);
        return reply ? reply->body : "no reply";
    }
    struct Exchange
    {
        std::string script;
        std::string fields;
        std::string reply;
    };
    // Sends the requests in order, and expects these replies.
    void talk(std::initializer_list<Exchange> exchanges)
    {
        for (const auto& [script, fields, reply] : exchanges) {
            EXPECT_EQ(ask(script, fields), reply) << script << fields;
        }
    }
    std::string get(const std::string& path)
    {
        if (!server) start();
        const auto reply = httplib::Client("http://" + server->address()).Get(path);
        return reply && reply->status == 200 ? reply->body : "none";
    }

    // The time of the next request.
    std::string date = "Sat, 01 Aug 2015 12:00:00 GMT";
    const TempFolder own;
    const std::filesystem::path folder{std::string(own)};
    std::unique_ptr<standin::Server> server;
};
