#include "GameLibs/UserData/ColumnUpdate.h"

#include <ranges>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"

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

ColumnUpdate::ColumnUpdate(std::string path, std::string tag, int last,
                           bool ignoresCommonProcessing)
    : _path(std::move(path)),
      _tag(std::move(tag)),
      _last(last),
      _ignoresCommonProcessing(ignoresCommonProcessing),
      _exchange({.path = _path, .tag = _tag, .ignoresCommonProcessing = ignoresCommonProcessing})
{
}

bool ColumnUpdate::hasAll(const Values& values) const
{
    return values.empty() || (values.begin()->first >= 1 && values.rbegin()->first <= _last);
}

bool ColumnUpdate::send(Values values)
{
    if (!hasAll(values)) return false;
    // Unconfirmed values are sent again with the new ones, or a retry would lose them.
    if (!check()) values.merge(_onTheWay);
    _onTheWay = std::move(values);
    _exchange.ask(fields(_onTheWay));
    return true;
}

bool ColumnUpdate::sendUnawaited(const Values& values) const
{
    if (!hasAll(values)) return false;
    // Only a newer update of the same columns may take its place.
    const std::string columns = CPPMyStd::join(std::views::keys(values));
    HttpConnection::getInstance().connect({.path = _path,
                                           .tag = _tag + "Unawaited" + columns,
                                           .fields = fields(values),
                                           .awaited = false,
                                           .ignoresCommonProcessing = _ignoresCommonProcessing});
    return true;
}

bool ColumnUpdate::check()
{
    return _exchange.check([](const Reply&) {});
}
