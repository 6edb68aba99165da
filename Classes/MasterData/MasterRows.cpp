#include "Classes/MasterData/MasterRows.h"

#include <utility>

#include "GameLibs/Core/CPPMyStd.h"

std::vector<Row> masterRows(std::string_view text)
{
    std::vector<Row> rows;
    for (const std::string_view line : CPPMyStd::split(text, "\n")) {
        if (!line.empty()) rows.emplace_back(line, "\t");
    }
    return rows;
}

MasterRows::MasterRows(std::string tag, int number, Empty empty, std::string script)
    : _number(number),
      _empty(empty),
      _script(std::move(script)),
      _exchange({.path = "/csv/" + _script + ".php",
                 .tag = std::move(tag),
                 .reply = mayBeEmpty() ? Content::fields(1) : Content::values(1)})
{
}

void MasterRows::select(bool ignoresCommonProcessing)
{
    _exchange.ignoreCommonProcessing(ignoresCommonProcessing);
    _exchange.ask("&" + _script + "_no=" + std::to_string(_number));
}

bool MasterRows::checkSelect()
{
    return _exchange.check([this](const Reply& reply) { take(reply.text(1)); });
}

void MasterRows::take(std::string_view text)
{
    readAll(masterRows(text));
    _loaded = true;
}
