#include "GameLibs/UserData/UserTable.h"

#include <utility>

#include "GameLibs/UserData/UserData.h"

UserTable::UserTable(UserData& user, Request request)
    : _user(user), _master(user.master), _place(request.caller), _exchange(std::move(request))
{
}

void UserTable::select(bool ignoresCommonProcessing)
{
    _exchange.ignoreCommonProcessing(ignoresCommonProcessing);
    _exchange.ask(fields(), _place);
}

bool UserTable::checkSelect()
{
    return _exchange.check([this](const Reply& reply) {
        read(reply);
        _loaded = true;
    });
}
