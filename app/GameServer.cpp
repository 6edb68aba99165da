#include "app/GameServer.h"

#include "engine/Log.h"
#include "standin/Paths.h"

namespace app {

namespace {

// As one word of a shell command.
std::string quoted(const std::string& text)
{
    std::string word = "'";
    for (const char c : text) {
        word += c == '\'' ? "'\\''" : std::string(1, c);
    }
    return word + "'";
}

}  // namespace

GameServer::GameServer(const std::string& players, const std::string& newcomer, long seed)
{
    const std::string command = "exec " + quoted(paths::kServerProgram) + " --players " +
                                quoted(players) + " --player " + quoted(newcomer) + " --seed " +
                                std::to_string(seed);
    _output = popen(command.c_str(), "re");
    char line[100];
    if (_output && std::fgets(line, sizeof line, _output)) _address = line;
    _address = _address.substr(0, _address.find('\n'));
    if (_address.empty()) engine::warn("The game server that stands in hasn't started");
}

GameServer::~GameServer()
{
    if (_output) pclose(_output);
}

}  // namespace app
