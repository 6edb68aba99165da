#include "GameLibs/UserData/ColumnUpdate.h"

#include <utility>

namespace {

std::string fields(const ColumnUpdate::Values& values)
{
    std::string columns;
    std::string texts;
    for (const auto& [column, text] : values) {
        const char* const comma = columns.empty() ? "" : ",";
        columns += comma + std::to_string(column);
        texts += comma + text;
    }
    return "&column_no=" + columns + "&param=" + texts;
}

}  // namespace

ColumnUpdate::ColumnUpdate(std::string path, std::string tag, int last)
    : _path(std::move(path)),
      _tag(std::move(tag)),
      _last(last),
      _exchange({.path = _path, .tag = _tag, .ignoresCommonProcessing = true})
{
}

bool ColumnUpdate::hasAll(const Values& values) const
{
    return values.empty() || (values.begin()->first >= 1 && values.rbegin()->first <= _last);
}

bool ColumnUpdate::send(Values values)
{
    if (!hasAll(values)) return false;
    // What is still on its way goes along, or it would be lost if it had to be sent again.
    if (!check()) values.merge(_onTheWay);
    _onTheWay = std::move(values);
    _exchange.ask(fields(_onTheWay));
    return true;
}

bool ColumnUpdate::sendUnawaited(const Values& values) const
{
    if (!hasAll(values)) return false;
    HttpConnection::getInstance().connect({.path = _path,
                                           .tag = _tag + "Unawaited",
                                           .fields = fields(values),
                                           .awaited = false,
                                           .ignoresCommonProcessing = true});
    return true;
}

bool ColumnUpdate::check()
{
    return _exchange.check([](const Reply&) {});
}
