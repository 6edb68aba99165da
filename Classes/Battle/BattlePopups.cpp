#include "Classes/Battle/BattlePopups.h"

#include <string>
#include <utility>

#include "GameLibs/Common/RunParty.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;

namespace {

// Places count from the middle of the popup's frame. The titles stand above the frame.
constexpr Vec kDungeonTitlePlace{0, 186};
constexpr Vec kAreaTitlePlace{0, 158};
constexpr Vec kDifficultyPlace{0, 126};
constexpr Vec kStagePlace{0, 102};
constexpr float kTitleWidth = 304;

constexpr Vec kRevivalTextPlace{0, -35};
constexpr float kItemPriceY = 32;
constexpr float kStonePriceY = 15;
constexpr float kItemX = -7.5f;
constexpr float kStoneX = -2.5f;
constexpr float kStoneScale = 0.75f;
constexpr float kBoughtItemX = -30;
constexpr float kTimesX = 15;
constexpr float kPriceX = 25;
constexpr Vec kHeldPlace{0, 5};

void addTitle(const std::string& text, const TextStyle& style, Vec place)
{
    const auto title = ExLabel::create(text, style);
    LayoutUtility::fitWidth(*title, kTitleWidth);
    CommonPopUp::getInstance().addChildEx(title, place);
}

void viewRetireComfirmPopup(Call<> retire)
{
    askYesNo(popupText("RetireComfirmPop"),
             {std::move(retire), {}, PopUpButton::Retire, PopUpButton::Cancel, sound::kPress},
             {.style = whiteText(14)});
}

void addPrice(int price, float y)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.addChildEx(ExLabel::create("×", whiteText(11)), {kTimesX, y});
    popup.addChildEx(ExLabelNumber::create(price, whiteText(11)), {kPriceX, y});
}

void layOutRevival(const RevivalOffer& offer)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (offer.itemsHeld > 0) {
        popup.createMessage(popupText("RevivalCheck"), {}, whiteText(11), kRevivalTextPlace);
        popup.addChildEx(createPicture("throwItem3.png"), {kItemX, kItemPriceY});
        addPrice(offer.price, kItemPriceY);
        const std::string held =
            generalText("RestColon") + std::to_string(offer.itemsHeld) + generalText("NumUnit");
        return popup.addChildEx(ExLabel::create(held, whiteText(11)), kHeldPlace);
    }

    // Before there were revival items, stones bought the item on the spot.
    const bool itemsExist = define("ITEM_EFFECT_TYPE_HEAL_OPEN") != 0;
    const float y = itemsExist ? kStonePriceY : 0;
    popup.createMessage(popupText(itemsExist ? "RevivalCheckStone" : "RevivalCheckOld"), {},
                        whiteText(11), kRevivalTextPlace);
    if (!itemsExist) popup.addChildEx(createPicture("throwItem3.png"), {kBoughtItemX, y});
    const auto stone = createPicture(picture::kStone);
    stone->setScale(kStoneScale);
    popup.addChildEx(stone, {kStoneX, y});
    addPrice(offer.price, y);
}

}  // namespace

void viewRetirePopUp(const UserData& user, int stageNo, Call<> retire)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("RetirePop"), {}, whiteText(14));

    const DungeonTitles titles = dungeonTitles(user);
    addTitle(titles.dungeon, kDungeonTitleStyle, kDungeonTitlePlace);
    addTitle(titles.area, kAreaTitleStyle, kAreaTitlePlace);
    if (!titles.difficultyPicture.empty()) {
        popup.addChildEx(createPicture(titles.difficultyPicture), kDifficultyPlace);
    }
    const auto stages = std::ssize(user.adventure.adventureData.stageResults);
    addTitle("Battle " + createNumberWithComma(stageNo) + " / " + createNumberWithComma(stages),
             whiteText(20), kStagePlace);

    const auto confirm = [retire] { viewRetireComfirmPopup(retire); };
    awaitYesNo(
        {{&popup, confirm}, {}, PopUpButton::Retire, PopUpButton::Resumption, sound::kPress});
}

RevivalOffer findRevivalOffer(const UserData& user, const GameData& game)
{
    const auto [itemId, held] = user.items.findStock(define("ITEM_EFFECT_TYPE_BATTLE_REVIVAL"));
    return {itemId, held, static_cast<int>(game.getStoneNum(StoneUse::Revival, 0))};
}

void viewRevivalPopUp(const UserData& user, const RevivalOffer& offer, Call<> revive, Call<> giveUp)
{
    layOutRevival(offer);
    const bool canPay = offer.itemsHeld > 0 || user.me.stones() >= offer.price;
    awaitYesNo({std::move(revive), std::move(giveUp),
                canPay ? PopUpButton::Revive : PopUpButton::BuyStoneHere, PopUpButton::Cancel,
                sound::kWhirl});
}
