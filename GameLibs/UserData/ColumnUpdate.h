#pragma once

#include <map>
#include <string>

#include "GameLibs/Core/HttpConnection.h"

// Sends new values for a record that the server keeps in numbered columns. The caller changes the
// game's own copy.
class ColumnUpdate
{
public:
    // By column; free text through CPPMyStd::urlEncode.
    using Values = std::map<int, std::string>;

    // The columns are numbered from 1 to `last`.
    ColumnUpdate(const Request& request, int last)
        : _request(request), _last(last), _exchange(request)
    {
    }

    // Returns false, and sends nothing, when a column doesn't exist.
    bool send(Values values);
    // Like send(), but the reply is not awaited. For `dispensable`, see Request.
    bool sendUnawaited(const Values& values, bool dispensable = false) const;
    // Poll once a frame: true while no reply is awaited.
    bool check();

private:
    bool hasAll(const Values& values) const;

    const Request _request;
    const int _last;
    Exchange _exchange;
    Values _unconfirmed;
};
