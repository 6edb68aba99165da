#include "GameLibs/PopUps/PopUpDriver.h"

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"

using namespace engine;

namespace {

bool isProduct(PopUpButton button)
{
    return button >= PopUpButton::FirstProduct && button <= PopUpButton::LastProduct;
}

void buy(PopUpButton product)
{
    CommonPopUp::getInstance().createProgressConnecting();
    GameData::getInstance().buy(static_cast<int>(product) -
                                static_cast<int>(PopUpButton::FirstProduct) + 1);
}

}  // namespace

void offerStones()
{
    std::vector<SettlementData::Product> products;
    for (int number = 1; number <= kStoneProducts; ++number) {
        products.push_back(GameData::getInstance().settlement.product(number));
    }
    CommonPopUp::getInstance().createSpecialBuy(products);
}

PopUpDriver::PopUpDriver(Node& root, Call<> toTitle) : _toTitle(std::move(toTitle))
{
    CommonPopUp::getInstance().init();
    CommonPopUp::getInstance().showOn(&root);
}

void PopUpDriver::update()
{
    Connecting::update();
    CommonPopUp& popup = CommonPopUp::getInstance();
    switch (popup.state()) {
        case CommonPopUp::Created:
        case CommonPopUp::Recreated:
            popup.setFlag(CommonPopUp::Open);
            break;
        case CommonPopUp::Open:
            actOnButton();
            break;
        case CommonPopUp::Handled:
            popup.resetStart();
            break;
        case CommonPopUp::Emptied:
            popup.init();
            popup.removeFromParent(false);
            break;
        case CommonPopUp::Closing:
        case CommonPopUp::Closed:
            break;
    }
}

void PopUpDriver::actOnButton()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    switch (popup.pressed()) {
        case PopUpButton::GameTitle:
            if (!popup.tellPressed()) leaveForTitle();
            break;
        case PopUpButton::Retry:
            popup.setFlag(CommonPopUp::Handled);
            HttpConnection::getInstance().connectRetry();
            break;
        case PopUpButton::Update:
            // The popup stays open for when the player comes back from the store.
            popup.forgetPressed();
            ObjCMyStd::openURL(HttpConnection::getInstance().updateUrl());
            break;
        case PopUpButton::BuyStoneHere:
            offerStones();
            break;
        case PopUpButton::LeaveShop:
            popup.setPurchaseResult(CommonPopUp::NotBought);
            popup.setFlag(CommonPopUp::Handled);
            break;
        default:
            if (isProduct(popup.pressed())) return buy(popup.pressed());
            popup.tellPressed();
    }
}

void PopUpDriver::leaveForTitle()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.init();
    popup.removeFromParent();
    _toTitle();
}
