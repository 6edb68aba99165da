#pragma once

#include <map>
#include <string>

#include "GameLibs/UserData/UserTable.h"

// The points that the player has from summons, and how often each trade was made.
class UserGachaPoint : public UserTable
{
public:
    explicit UserGachaPoint(UserData& user)
        : UserTable(user, {.path = "/user_gacha_point/select.php",
                           .tag = "HttpConnectionUserGachaPointData",
                           .reply = Content::fields(1)})
    {
    }

    // Requests the points of one trade round. checkSelect() returns true when they have arrived.
    void createUserGachaPointData(unsigned holdingId);

    int points() const { return _heldPoints; }
    // The list of summons marks the trade as new.
    bool isNew() const { return _pointFlag; }
    void markSeen() { _pointFlag = false; }
    int getTradeNum(unsigned tradeId) const { return valueAt(_tradePoints, tradeId); }

    // The reply to a trade brings the new balance and the new counts.
    void setPoints(int points) { _heldPoints = points; }
    void setTradeNum(unsigned tradeId, int count) { _tradePoints[tradeId] = count; }

private:
    std::string fields() const override { return "&holding_id=" + std::to_string(_holdingId); }
    void read(const Reply& reply) override;

    unsigned _holdingId = 0;
    int _heldPoints = 0;
    bool _pointFlag = false;
    std::map<unsigned, int> _tradePoints;
};
