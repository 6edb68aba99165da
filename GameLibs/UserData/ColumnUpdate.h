#pragma once

#include <map>
#include <string>

#include "GameLibs/Core/HttpConnection.h"

// Sends new values for a record that the server keeps in numbered columns. The game's own copy is
// changed by whoever sends them.
class ColumnUpdate
{
public:
    // By column; free text through CPPMyStd::urlEncode.
    using Values = std::map<int, std::string>;

    // The columns are numbered from 1 to `last`.
    ColumnUpdate(std::string path, std::string tag, int last, bool ignoresCommonProcessing = true);

    // False when there is no such column: then nothing is sent.
    bool send(Values values);
    // The same for what nobody waits for.
    bool sendUnawaited(const Values& values) const;
    // Once a frame: true while nothing is waited for.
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
