#include "GameLibs/Android/Purchase.h"

#include <string>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpDriver.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"

namespace {

constexpr int kEnded = 1;  // the payment state once the player has left the store

// Credits the product that the store reports as bought, which may differ from the one requested.
void credit(int product)
{
    GameData& game = GameData::getInstance();
    UserData& user = UserData::getInstance();
    const auto [price, stones] = game.settlement.product(product);
    addStoneNum(user.me, stones, true);

    std::string name = "魔王石" + std::to_string(stones) + "個";
    if (product > kStoneProducts) {
        const int id = product - kStoneProducts;
        const auto pack = game.settlement.packs().find(id);
        user.appPacks.add(id, game.getSystemTime());
        if (pack != game.settlement.packs().end()) {
            addGold(user.me, pack->second.gold);
            name = pack->second.name;
        }
    } else if (game.settings.stoneBuyBonus.campaign ||
               (product == kBeginnerProduct && user.stoneBuyBonus.hasBeginnerBonus())) {
        game.bonusProduct = product;
    }
    PartyTrack::paymentMeasure(name, static_cast<float>(price));
}

}  // namespace

Purchase::~Purchase()
{
    if (_running) engine::director().setTouchesEnabled(true);
}

void Purchase::update()
{
    GameData& game = GameData::getInstance();
    if (!_running) {
        if (game.productWanted == 0) return;
        _running = true;
        engine::director().setTouchesEnabled(false);
        _store.buy(game.productWanted);
        return;
    }
    if (_store.state() != kEnded) return;
    _running = false;
    game.productWanted = 0;
    settle(_store.result());
    engine::director().setTouchesEnabled(true);
}

void Purchase::settle(int product) const
{
    const bool bought = product >= 1 && product <= kProducts;
    if (bought) credit(product);
    if (bought || GameData::getInstance().requested.scene == area::kMarket) {
        // The popup closes by itself, because the screen that opened it may be gone.
        CommonPopUp& popup = CommonPopUp::getInstance();
        popup.setPurchaseResult(bought ? CommonPopUp::Bought : CommonPopUp::NotBought);
        popup.setFlag(CommonPopUp::Handled);
    } else {
        offerStones();
    }
}
