#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/ResultCode.h"

// A request from the player to another player, sent through the server.
class UnionRequest
{
public:
    // `needsOther`: without the other account there is nothing to agree to.
    UnionRequest(Request request, std::string field, bool needsOther = false)
        : _exchange(std::move(request)), _field(std::move(field)), _needsOther(needsOther)
    {
    }

    void ask(std::uint32_t ownId)
    {
        _otherId = ownId;
        _exchange.ask("&" + _field + "=" + std::to_string(ownId));
    }
    // Poll once a frame: passes the other player's id to `agreed` when the server has agreed.
    // Returns true when no request is open. A refusal leaves the request open until the player has
    // closed its popup.
    template <class Agreed>
    bool check(Agreed agreed)
    {
        if (_otherId == 0) return true;
        _exchange.check([&](const Reply& reply) {
            if (_needsOther && !isSuccess(reply))
                return showServerNotice(Notice::PlayerGone, 0, "");
            agreed(std::exchange(_otherId, 0));
        });
        return _otherId == 0;
    }
    void giveUp() { _otherId = 0; }

private:
    Exchange _exchange;
    const std::string _field;  // the name of the field for the other player's id
    const bool _needsOther;
    std::uint32_t _otherId = 0;  // 0: no request is open
};
