#pragma once

#include <string>

// The game server's host name, with its port if that isn't the usual one. It is "localhost" until
// the application sets another.
const std::string& serverHost();
void setServerHost(std::string host);
