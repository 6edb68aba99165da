#pragma once

#include <atomic>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "GameLibs/Core/HttpConnection.h"

// The numbers that the server fixes: result codes, limits and kinds, by name. Looking up is cheap,
// from any thread, and never changes the table.
class DefineData
{
public:
    static DefineData& getInstance();

    // Drops the table and asks for the general one.
    void httpConnect();
    // Asks for the player's own numbers, which override the general ones.
    void httpConnectDebug();
    // Poll once a frame: true when the server's reply is in the table.
    bool checkRequestData();
    bool checkDebugRequestData();
    bool isLoaded() const { return _loaded; }

    // Returns `missing` for a name that the server didn't send; once the table is loaded, such a
    // name also fails a headless run.
    int getDefineNum(std::string_view name, int missing = 0) const;
    // Like getDefineNum(), for names that may be missing.
    std::optional<int> find(std::string_view name) const;

private:
    void merge(const Reply& reply);

    Exchange _general{{.path = "/define/index.php",
                       .tag = "ServerDefine",
                       .reply = Content::records(2, 2, 1),
                       .asNobody = true}};
    // Most players have no numbers of their own.
    Exchange _personal{"/define/debug.php", "ServerDefineDebug", Content::none()};
    std::atomic<bool> _loaded = false;

    mutable std::mutex _mutex;
    std::map<std::string, int, std::less<>> _defineMap;
};

// Short for DefineData::getDefineNum().
inline int define(std::string_view name)
{
    return DefineData::getInstance().getDefineNum(name);
}

// For switches that the server may send to testers only: one that is missing is off.
inline bool isSwitchedOn(std::string_view name)
{
    return DefineData::getInstance().find(name).value_or(0) != 0;
}

// Like define(), for an upper limit, such as the most gold that a player can have. One that the
// server didn't send is none: reading it as 0 would take away all gold.
inline int defineLimit(std::string_view name)
{
    return DefineData::getInstance().getDefineNum(name, std::numeric_limits<int>::max());
}
