#pragma once

#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <thread>

#include "Classes/Launch.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "standin/server/Server.h"

// The game as it is played, from the title on, with a server and files of its own.
class WholeGame
{
public:
    explicit WholeGame(const std::string& resources)
    {
        engine::files::makeFolder(_folder);
        engine::files::setWritableFolder(_folder);
        engine::files::setResourceFolders({resources});
        setServerHost(server.address());
        // Folders for downloads are made by the Java part, which isn't here.
        for (const char* list :
             {"/resource/download/download.txt", "/resource/update/update.txt"}) {
            server.spoil(list, {.body = ""});
        }
        LaunchHooks().launched();
        engine::director().step();
    }
    ~WholeGame()
    {
        engine::director().reset();
        HttpConnection::getInstance().forgetFailed();
        UserData::delInstance();
        MasterData::delInstance();
        GameData::delInstance();
        std::filesystem::remove_all(_folder);
    }

    // Touches whatever comes until the game begins, and waits for home.
    bool enter()
    {
        const auto begins = [] {
            constexpr engine::Vec kPlace{160, 75};  // on a button, if there is one
            engine::director().fingerDown(0, kPlace);
            engine::director().fingerUp(0, kPlace);
            return GameData::getInstance().loading;
        };
        return stepUntil(begins) &&
               stepUntil([] { return GameData::getInstance().requested == place::kHome; });
    }

    // False when it takes too long.
    template <class Condition>
    bool stepUntil(Condition condition)
    {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > limit) return false;
            engine::director().step();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        return true;
    }

    standin::Server server;

private:
    const std::string _folder =
        std::filesystem::temp_directory_path() / ("velnor" + std::to_string(getpid())) / "";
};
