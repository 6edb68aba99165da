#include "GameLibs/Core/Server.h"

#include <utility>

namespace {

std::string& host()
{
    static auto* const host = new std::string("localhost");
    return *host;
}

}  // namespace

const std::string& serverHost()
{
    return host();
}

void setServerHost(std::string name)
{
    host() = std::move(name);
}
