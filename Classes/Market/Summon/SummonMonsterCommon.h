#pragma once

#include <optional>
#include <vector>

#include "Classes/Market/Summon/GachaPointHolding.h"
#include "Classes/Market/Summon/GachaUIData.h"
#include "GameLibs/Common/Summon/NewMonsters.h"
#include "GameLibs/GameData/Place.h"

// The state that the summon's screens share during one visit to the market: the server's settings,
// and the last draw from its request to its results.
class SummonMonsterCommon
{
public:
    GachaPointHolding holding;
    GachaUIData uiData;
    NewMonsters newMonsters;
    // The draw that the result page's "Again" asks the entry screen to offer.
    std::optional<LotGachaData> again;

    // The screen that offers the summons: the catalogue or the list.
    Place getUISubScene() const;

    // --- The prices and means of payment at this moment

    static SummonPrices prices();
    static Tickets tickets(const LotGachaData& gacha);
    static Payment payment(const LotGachaData& gacha);

    // --- The draw

    // Chooses the summon to draw. A collaboration's slot is also sent with later draws of the other
    // summons, until forgetCollabo().
    void setLotGachaData(const LotGachaData& gacha);
    void forgetCollabo() { _collaboIndex = 0; }

    void connectLotGacha();
    // Poll once a frame. Returns true when the reply is in, and monsters, stamp and mail are
    // reloaded.
    bool checkConnectLotGacha();

    const LotGachaData& lotGacha() const { return _gacha; }
    // The payment is fixed when the draw is sent, for the reply may end a discount.
    const Payment& lotPayment() const { return _payment; }
    // Empty after a reply that breaks off. The player's tables have the monsters and the price
    // then.
    const std::vector<LotResult>& results() const { return _results; }

private:
    void readDraw(const Reply& reply);
    void noteSuperRare() const;

    Exchange _draw{{.path = "/gacha/gacha.php",
                    .tag = "_Gacha_",
                    .reply = Content::such(isWholeDraw),
                    .pays = true}};
    LotGachaData _gacha;
    int _collaboIndex = 0;
    Payment _payment;
    std::vector<LotResult> _results;
};
