#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Java.h"
#include "standin/server/Server.h"

// Stands in for the application's Java part while the object lives, and records every call.
// The store sells at once any product that the server's settlement script accepts.
class JavaStandIn
{
public:
    explicit JavaStandIn(standin::Server& server);
    ~JavaStandIn();

    // Each call as its arguments, joined by " ".
    std::vector<std::string> calls(const std::string& method) const;

private:
    engine::java::Value resultOf(const std::string& method, const std::string& arguments);
    bool sell(const std::string& product);

    standin::Server& _server;
    mutable std::mutex _mutex;  // the start-up load calls from its own thread
    std::map<std::string, std::vector<std::string>> _calls;
    std::int32_t _bought = 0;
};
