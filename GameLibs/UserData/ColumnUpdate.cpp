#include "GameLibs/UserData/ColumnUpdate.h"

#include <ranges>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/UserTable.h"
#include "engine/Log.h"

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

bool ColumnUpdate::hasAll(const Values& values) const
{
    if (values.empty() || (values.begin()->first >= 1 && values.rbegin()->first <= _last))
        return true;
    engine::warn("%s takes the columns 1 to %d, not %s", _request.path.c_str(), _last,
                 CPPMyStd::join(std::views::keys(values)).c_str());
    return false;
}

bool ColumnUpdate::send(Values values)
{
    if (!hasAll(values)) return false;
    // Unconfirmed values are sent again with the new ones, or a retry would lose them.
    if (!check()) values.merge(_unconfirmed);
    _unconfirmed = std::move(values);
    _exchange.ask(fields(_unconfirmed));
    return true;
}

bool ColumnUpdate::sendUnawaited(const Values& values, bool dispensable) const
{
    if (!hasAll(values)) return false;
    Request request = _request;
    // On a retry, only a newer update of the same columns may replace this one.
    request.tag += "Unawaited" + CPPMyStd::join(std::views::keys(values));
    request.fields = fields(values);
    request.dispensable = dispensable;
    ::sendUnawaited(std::move(request));
    return true;
}

bool ColumnUpdate::check()
{
    return _exchange.check();
}
