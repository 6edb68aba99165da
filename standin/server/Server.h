#pragma once

#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <random>
#include <string>
#include <thread>
#include <vector>

#include "standin/Paths.h"
#include "standin/server/Call.h"

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

namespace standin {

// A received request for a script or a file.
struct Request
{
    std::string path;
    std::string body;
};

// A fault injected into the replies for a path.
struct Trouble
{
    // Sent instead of the right reply; the script doesn't run then:
    Refusal refusal = {};
    std::optional<std::string> body = {};
    int status = 200;

    // Applied to the reply on its way:
    std::chrono::milliseconds delay = {};
    bool cut = false;        // the connection breaks halfway
    bool garbled = false;    // the reply ends anywhere, or a value in it is nonsense
    bool shortened = false;  // a success ends after its code
    bool clipped = false;    // it lacks the end of its last record

    int times = -1;  // how many replies are spoiled; negative: all
};

// The game server that stands in for the real one: replies from tables, on this machine only, for
// as long as the object lives.
class Server
{
public:
    struct Options
    {
        std::filesystem::path data = paths::kServerData;
        std::filesystem::path resources = paths::kResources;
        // The folder of the players' files; empty: the players stay in memory.
        std::filesystem::path players = {};
        std::string newcomer = "veteran";  // the template of new players
        std::uint32_t seed = 1;
        int port = 0;  // 0: any free port
    };

    Server() : Server(Options()) {}
    explicit Server(Options options);
    ~Server();

    // "127.0.0.1:41234"; "" when the port is taken.
    const std::string& address() const { return _address; }

    // --- For tests

    // Injects the trouble into all later replies for a path, of a script or of a file.
    void spoil(const std::string& path, Trouble trouble);
    void heal(const std::string& path);
    // Refuses, cuts, shortens or, with `garbles`, garbles the reply to one script in so many; 0
    // ends that.
    void spoilAtRandom(unsigned oneIn, bool garbles = true);
    // From now on replies leave out what a server may leave out: what is empty at the end of a
    // record or of the reply, but never field 1, and what follows the count of an empty list. And
    // they end with a line break.
    void writeSparingly();
    // The requests received, for this path or for all, the latest last.
    std::vector<Request> requests(const std::string& path = "") const;
    // Runs a script without HTTP. Nothing for an unknown path or a cut reply.
    std::optional<std::string> ask(const std::string& path, const std::string& form,
                                   std::time_t now);

    // A shared table, or with "player/" one of the player who has registered last; before the first
    // registration, of the next player to register.
    Table table(const std::string& name, std::time_t now);
    // Replaces such a table, for as long as this server lives. Braces are worked out at once.
    void setTable(const std::string& name, Table rows, std::time_t now);

private:
    void handle(const httplib::Request& request, const std::string& form,
                httplib::Response& response);
    Trouble takeTrouble(const std::string& path);
    Trouble anyTrouble();
    // Applies what the trouble does to a reply's text.
    void spoilText(std::string& reply, const Trouble& trouble);
    // The body that the trouble sends in place of the right reply, if any.
    std::optional<std::string> spoiledBody(const Trouble& trouble) const;
    // Nothing when there is no such script.
    std::optional<std::string> runScript(const std::string& path, const std::string& form,
                                         std::time_t now);
    std::string compose(const std::string& code, const Fields& fields) const;
    // A script's reply as text.
    std::string write(const std::string& path, Fields fields) const;

    const Options _options;
    Data _data;
    Players _players;
    std::mt19937 _random;
    std::string _address;

    mutable std::mutex _mutex;
    std::condition_variable _ending;
    bool _ended = false;
    std::vector<Request> _requests;
    std::map<std::string, Trouble> _troubles;
    unsigned _spoilsOneIn = 0;
    bool _garbles = false;
    bool _writesSparingly = false;

    std::unique_ptr<httplib::Server> _http;
    std::thread _thread;
};

}  // namespace standin
