#pragma once

#include <cstdio>
#include <string>

namespace app {

// The stand-in game server, as a program beside the game. It ends with this object, and also when
// the game is killed.
class GameServer
{
public:
    // Keeps its players in that folder, and makes new ones from a template: "new" or "veteran".
    GameServer(const std::string& players, const std::string& newcomer, long seed);
    ~GameServer();
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;

    // Host and port; "" when it hasn't started.
    const std::string& address() const { return _address; }

private:
    // The server's output, where it writes its address. The server exits when this pipe is closed.
    std::FILE* _output;
    std::string _address;
};

}  // namespace app
