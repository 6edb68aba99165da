#pragma once

#include <map>
#include <string>

#include "GameLibs/UserData/UserTable.h"

// The points that the player has from summons, and what they were traded for.
class UserGachaPoint : public UserTable
{
public:
    explicit UserGachaPoint(UserData& user)
        : UserTable(user, {.path = "/user_gacha_point/select.php",
                           .tag = "HttpConnectionUserGachaPointData"})
    {
    }

    // Requests the points of one trade round. checkSelect() returns true when they have arrived.
    void createUserGachaPointData(unsigned holdingId);

    int points() const { return _points; }
    // The list of summons marks the trade as new.
    bool isNew() const { return _isNew; }
    int getTradeNum(unsigned tradeId) const { return valueAt(_trades, tradeId); }

    // The reply to a trade brings the new balance and the new counts.
    void setPoints(int points) { _points = points; }
    void setTradeNum(unsigned tradeId, int count) { _trades[tradeId] = count; }

private:
    std::string fields() const override { return "&holding_id=" + std::to_string(_holdingId); }
    void read(const Reply& reply) override;

    unsigned _holdingId = 0;
    int _points = 0;
    bool _isNew = false;
    std::map<unsigned, int> _trades;
};
