#include "GameLibs/Core/DefineData.h"

#include "GameLibs/Core/Judgement.h"
#include "engine/Log.h"

DefineData& DefineData::getInstance()
{
    static DefineData defines;
    return defines;
}

void DefineData::httpConnect()
{
    {
        const std::lock_guard lock(_mutex);
        _defineMap.clear();
    }
    _loaded = false;
    _general.ask();
}

void DefineData::httpConnectDebug()
{
    engine::log("httpConnectDebug");
    _personal.ask(situation().otherDevice ? "&cid_skip=1" : "");
}

bool DefineData::checkRequestData()
{
    _general.check([this](const Reply& reply) {
        merge(reply);
        _loaded = true;
    });
    return _loaded;
}

bool DefineData::checkDebugRequestData()
{
    return _personal.check([this](const Reply& reply) { merge(reply); });
}

int DefineData::getDefineNum(std::string_view name, int missing) const
{
    const std::optional<int> number = find(name);
    if (!number && _loaded) engine::logMissing("No define " + std::string(name));
    return number.value_or(missing);
}

std::optional<int> DefineData::find(std::string_view name) const
{
    const std::lock_guard lock(_mutex);
    const auto define = _defineMap.find(name);
    if (define == _defineMap.end()) return std::nullopt;
    return define->second;
}

void DefineData::merge(const Reply& reply)
{
    const std::lock_guard lock(_mutex);
    for (const Row& row : reply.records(2)) {
        if (row.size() > 1) _defineMap.insert_or_assign(std::string(row.text(0)), row.number(1));
    }
}
