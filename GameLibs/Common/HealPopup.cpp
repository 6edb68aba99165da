#include "GameLibs/Common/HealPopup.h"

#include <string>
#include <utility>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// In the popup's frame.
constexpr Vec kTextPlace{5, 0};  // from the middle
constexpr Vec kPaymentPlace{110, 100};
constexpr Vec kTimesPlace{143, 100};
constexpr float kPriceAfterTimes = 7;
constexpr Vec kHeldPlace{120, 75};
constexpr Vec kOldItemPlace{92, 60};
constexpr Vec kOldStonePlace{127, 60};
constexpr Vec kOldTimesPlace{143, 60};
constexpr float kOldStoneScale = 0.75f;

void addPrice(Node& frame, int price, Vec timesPlace)
{
    addLabel(frame, "×", yellowText(11), timesPlace);
    addLabel(frame, std::to_string(price), yellowText(11), timesPlace + Vec{kPriceAfterTimes, 0},
             pivot::kLeft);
}

// PopUpDriver handles BuyStoneHere by opening the list of stones.
void viewHealPopUp(const Object* screen, const std::function<void()>& healed)
{
    playSound(sound::kPress);
    const UserData& user = UserData::getInstance();
    const HealOffer offer = findHealOffer(user);
    viewHealOffer(offer, "HealActptOld");
    const auto askAgain = [=] { viewHealPopUp(screen, healed); };
    const auto heal = [=, &user] {
        if (findHealOffer(user) != offer) return askAgain();
        connectHeal(screen, offer, askAgain, healed);
    };
    awaitYesNo({.yes = {screen, heal},
                .yesButton = offer.canPay ? PopUpButton::Decision : PopUpButton::BuyStoneHere});
}

}  // namespace

HealOffer findHealOffer(const UserData& user)
{
    GameData& game = GameData::getInstance();
    ActptRecoverSetting& free = game.settings.actptRecover;
    free.selectUseActptRecover(game.getSystemTime());
    const auto price = static_cast<int>(game.getStoneNum(StoneUse::Heal, user.me.freeHeals));
    const auto [itemId, held] = user.items.findStock(define("ITEM_EFFECT_TYPE_ACTPT_HEAL"));
    return {free.index, price, itemId, held, held > 0 || user.me.stones() >= price};
}

void viewHealOffer(const HealOffer& offer, const char* oldTextKey)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    const auto open = [&popup](const char* key) -> Node& {
        popup.createMessage(popupText(key), {}, whiteText(11), kTextPlace);
        return popup.frame();
    };
    if (offer.itemsHeld > 0 && offer.price != 0) {
        Node& frame = open("HealActpt");
        addPicture(frame, "berger.png", kPaymentPlace);
        addPrice(frame, offer.price, kTimesPlace);
        addLabel(
            frame,
            generalText("RestColon") + std::to_string(offer.itemsHeld) + generalText("NumUnit"),
            yellowText(11), kHeldPlace);
    } else if (define("ITEM_EFFECT_TYPE_HEAL_OPEN") != 0) {
        Node& frame = open("HealActptStone");
        addPicture(frame, picture::kStone, kPaymentPlace);
        addPrice(frame, offer.price, kTimesPlace);
    } else {
        Node& frame = open(oldTextKey);
        addPicture(frame, "berger.png", kOldItemPlace);
        addPicture(frame, picture::kStone, kOldStonePlace)->setScale(kOldStoneScale);
        addPrice(frame, offer.price, kOldTimesPlace);
    }
}

void connectHeal(const Object* screen, const HealOffer& offer, std::function<void()> askAgain,
                 std::function<void()> healed)
{
    UserData& user = UserData::getInstance();
    const auto heal = [=, &user] {
        user.connectHealActpt(offer.itemId);
        connecting(screen).until([&user] { return user.checkConnectHealActpt(); }).then(healed);
    };
    if (offer.price != 0) return heal();

    // Without a free refill the server takes an item or a stone.
    GameData& game = GameData::getInstance();
    game.settings.createSettingData(Setting::ActptRecover);
    connecting(screen)
        .until([&game] {
            return game.settings.checkSettingRequestData(Setting::ActptRecover,
                                                         game.getSystemTime());
        })
        .then([=, &user] { findHealOffer(user) == offer ? heal() : askAgain(); });
}

void requireActionPoints(const Object* screen, int cost, std::function<void()> enter)
{
    UserData& user = UserData::getInstance();
    if (user.me.actionPoints >= cost) return enter();

    connecting(screen).reload(user.actionPointColumns).then([=, &user] {
        if (user.me.actionPoints >= cost) return enter();
        viewHealPopUp(screen, enter);
    });
}
