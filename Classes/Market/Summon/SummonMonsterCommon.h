#pragma once

#include <optional>
#include <vector>

#include "Classes/Market/Summon/GachaPointHolding.h"
#include "Classes/Market/Summon/GachaUIData.h"
#include "GameLibs/GameData/Places.h"

// What the summon's screens share during one visit to the market: the server's settings for them,
// and the last draw from its request to its results.
class SummonMonsterCommon
{
public:
    GachaPointHolding holding;
    GachaUIData uiData;
    // The draw that the result page's "Again" asks the entry screen to offer.
    std::optional<LotGachaData> again;

    // The screen that offers the summons: the catalogue or the list.
    Place getUISubScene() const;

    // --- What the player would pay now

    static SummonPrices prices();
    static Tickets tickets(const LotGachaData& gacha);
    static Payment payment(const LotGachaData& gacha);

    // --- The draw

    void connectLotGacha(const LotGachaData& gacha);
    // Once a frame: true when the reply is in, and the monsters, the stamp and the mail reloaded.
    bool checkConnectLotGacha();

    const LotGachaData& lotGacha() const { return _gacha; }
    // As it was when the draw was sent: the reply may end a discount.
    const Payment& lotPayment() const { return _payment; }
    const std::vector<LotResult>& results() const { return _results; }

private:
    void readDraw(const Reply& reply);

    Exchange _draw{"/gacha/gacha.php", "_Gacha_"};
    LotGachaData _gacha;
    Payment _payment;
    std::vector<LotResult> _results;
};
