#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "GameLibs/Core/HttpConnection.h"

// A request from the player to another player, sent through the server.
class UnionRequest
{
public:
    UnionRequest(Request request, std::string field)
        : _exchange(std::move(request)), _field(std::move(field))
    {
    }

    void ask(std::uint32_t ownId)
    {
        _other = ownId;
        _exchange.ask("&" + _field + "=" + std::to_string(ownId));
    }
    // Once a frame: hands the other's id to `agreed` when the server has agreed. True when nothing
    // is open. A refusal leaves the request open until the player has closed its popup.
    template <class Agreed>
    bool check(Agreed agreed)
    {
        if (_other == 0) return true;
        _exchange.check([&](const Reply&) { agreed(std::exchange(_other, 0)); });
        return _other == 0;
    }
    void giveUp() { _other = 0; }

private:
    Exchange _exchange;
    const std::string _field;
    std::uint32_t _other = 0;
};
