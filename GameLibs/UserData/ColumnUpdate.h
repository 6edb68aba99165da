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
    ColumnUpdate(std::string path, std::string tag, int last, bool ignoresCommonProcessing = true);

    // False when there is no such column: then nothing is sent.
    bool send(Values values);
    // Like send(), but the reply is not awaited.
    bool sendUnawaited(const Values& values) const;
    // Poll once a frame: true while no reply is awaited.
    bool check();

private:
    bool hasAll(const Values& values) const;

    const std::string _path;
    const std::string _tag;
    const int _last;
    const bool _ignoresCommonProcessing;
    Exchange _exchange;
    Values _onTheWay;
};
