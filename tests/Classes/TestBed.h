#pragma once

#include <concepts>
#include <ctime>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/GameData/Place.h"
#include "standin/server/Columns.h"
#include "standin/server/Server.h"

// The names of the record's numbered columns, such as userData::kGold. Those of the other tables
// are in standin/server/Columns.h too.
namespace userData = standin::userData;
namespace chara = standin::chara;
namespace setting = standin::setting;

// How a played test begins.
struct Start
{
    std::string player = "veteran";  // a template in standin/data/players
    bool tall = false;               // a window of 568 points instead of 480
    std::string clock = "2015-08-01 12:00:00";
    int seed = 1;
    bool opening = false;  // the player "new" sees the opening story, as on a real phone
};

// Tables of the stand-in server, for a test to read and to change. Columns count from 0. A text may
// hold dates and defines in braces, as in the data files: "{now-1h}".
class ServerTables
{
public:
    // A cell, given as a number or as a text.
    struct Cell
    {
        Cell(std::integral auto number) : text(std::to_string(number)) {}
        Cell(const char* text) : text(text) {}
        Cell(std::string text) : text(std::move(text)) {}
        std::string text;
    };
    // The rows that have `value` in `column`.
    struct Where
    {
        std::size_t column;
        Cell value;
    };

    ServerTables(standin::Server& server, std::string prefix, std::function<std::time_t()> clock);

    // --- Tables of a key and a value in each row: "user_data", "user_chara", "define"

    void set(const std::string& table, const Cell& key, const Cell& value);
    long number(const std::string& table, const Cell& key) const;
    std::string text(const std::string& table, const Cell& key) const;

    // --- Any table. The level of the monster with the number 5 is ("monsters", {1, 5}, 3).

    // Throws when there is no such row.
    void set(const std::string& table, const Where& where, std::size_t column, const Cell& value);
    // 0 and "" when there is no such row.
    long number(const std::string& table, const Where& where, std::size_t column) const;
    std::string text(const std::string& table, const Where& where, std::size_t column) const;

    standin::Table rows(const std::string& table) const;
    bool has(const std::string& table, const Where& where) const;
    void add(const std::string& table, const std::vector<Cell>& row);
    void remove(const std::string& table, const Where& where);
    void clear(const std::string& table);
    void change(const std::string& table, const std::function<void(standin::Table&)>& change);

private:
    standin::Server& _server;
    const std::string _prefix;
    const std::function<std::time_t()> _clock;
};

// The server's record of the player: the tables of standin/data/players/veteran.txt. Changes before
// the first launch go into the player that the game is about to register.
class PlayerRecord : public ServerTables
{
public:
    PlayerRecord(standin::Server& server, std::function<std::time_t()> clock);

    long gold() const;
    long stones() const;  // paid and free ones
    long actionPoints() const;
    long items(unsigned id) const;
};

// The surroundings of a played game: a server of its own, and a phone's folder that lasts from one
// launch to the next. WholeGame plays on it within the test's process, RealGame through Java.
class TestBed
{
public:
    explicit TestBed(const Start& start);
    virtual ~TestBed();
    TestBed(const TestBed&) = delete;
    TestBed& operator=(const TestBed&) = delete;

    // --- Requests, of all launches

    int asked(const std::string& path) const;
    // A field of the last request to `path`, decoded. Throws when there was no such request.
    std::string sent(const std::string& path, const std::string& field) const;
    // The scripts that were requested since the last call, in their order.
    std::vector<std::string> takeAsked();

    // --- The phone's folder

    std::optional<std::string> savedFile(const std::string& name) const;
    void saveFile(const std::string& name, const std::string& content) const;

    standin::Server server;  // to spoil a script, see Server::spoil()
    PlayerRecord record;
    ServerTables
        world;  // the tables that all players share, by the file's name: "define", "settings/17"
    const std::filesystem::path phone;

protected:
    // A place as a taps file names it: "5 28".
    static std::string words(Place place);
    // NAME.png in the folder that the environment variable VELNOR_SHOTS names; "" without one.
    static std::string shotFile(const std::string& name);

    const Start& beginning() const { return _start; }
    // The time of game and server.
    virtual std::time_t now() const;

private:
    const Start _start;
    std::size_t _taken = 0;  // requests
};
