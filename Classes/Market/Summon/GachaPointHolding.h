#pragma once

#include <ctime>

#include "GameLibs/Core/HttpConnection.h"

// The current round of summon points: its id, and whether points can be earned and traded now.
class GachaPointHolding
{
public:
    void requestCheckGachaPointDate();
    // Poll once a frame. Returns true when the reply is in; its periods are compared with `now`.
    bool checkRequestCheckGachaPointDate(std::time_t now);

    // False until the first reply, and while another is awaited.
    bool isChecked() const { return _isChecked; }
    unsigned id() const { return _holdingID; }
    bool isEarningOpen() const { return _isEarningOpen; }
    bool isTradeOpen() const { return _isTradeOpen; }

private:
    static bool isWhole(const Reply& reply);

    Exchange _exchange{{.path = "/gacha/get_tradedata.php",
                        .tag = "GachaPointDate",
                        .reply = Content::such(isWhole),
                        .ignoresCommonProcessing = true}};
    unsigned _holdingID = 0;
    bool _isChecked = false;
    bool _isEarningOpen = false;
    bool _isTradeOpen = false;
};
