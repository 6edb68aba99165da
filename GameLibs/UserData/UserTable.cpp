#include "GameLibs/UserData/UserTable.h"

#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/UserData.h"

UserTable::UserTable(UserData& user, Request request)
    : _user(user), _master(user.master), _caller(request.caller), _exchange(std::move(request))
{
}

void UserTable::select(bool ignoresCommonProcessing)
{
    _exchange.ignoreCommonProcessing(ignoresCommonProcessing);
    _exchange.ask(fields(), _caller);
}

bool UserTable::checkSelect()
{
    return _exchange.check([this](const Reply& reply) {
        read(reply);
        _loaded = true;
    });
}

void sendUnawaited(Request request)
{
    request.awaited = false;
    HttpConnection::getInstance().connect(std::move(request));
}

void sendDeletion(const std::string& path, const std::string& tag, const std::vector<unsigned>& ids)
{
    const std::string list = CPPMyStd::join(ids);
    sendUnawaited(
        {.path = path, .tag = tag + list, .reply = Content::none(), .fields = "&ids=" + list});
}

std::string numbered(const std::string& name, const std::vector<std::string>& values)
{
    std::string fields;
    for (std::size_t i = 0; i < values.size(); ++i) {
        fields += "&" + name + std::to_string(i) + "=" + values[i];
    }
    return fields;
}
