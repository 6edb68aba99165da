#pragma once

#include <ctime>

#include "GameLibs/Core/HttpConnection.h"

// The round in which summons earn points that can be traded, as the server told last.
class GachaPointHolding
{
public:
    void requestCheckGachaPointDate();
    // Once a frame: true when the reply is in. Its periods count as at that time.
    bool checkRequestCheckGachaPointDate(std::time_t now);

    // False until the first reply, and while another is awaited.
    bool isChecked() const { return _isChecked; }
    unsigned id() const { return _id; }
    bool isEarningOpen() const { return _isEarningOpen; }
    bool isTradeOpen() const { return _isTradeOpen; }

private:
    Exchange _exchange{{.path = "/gacha/get_tradedata.php",
                        .tag = "GachaPointDate",
                        .ignoresCommonProcessing = true}};
    unsigned _id = 0;
    bool _isChecked = false;
    bool _isEarningOpen = false;
    bool _isTradeOpen = false;
};
