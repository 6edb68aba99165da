#include "Classes/Market/MarketMenu.h"

#include "Classes/Market/Shops/ShopRules.h"
#include "GameLibs/Common/HealPopup.h"
#include "GameLibs/Common/Lesson.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/IconButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

void MarketMenu::init()
{
    createMenuButton();
    reportBeginner();
    showMarket(*_stage, generalText("Market"));
    if (_user.tutorial.tutorialNum == TutorialData::Market) return startLesson();
    greet(*_stage, "MarketEntry");
}

void MarketMenu::createMenuButton()
{
    remove(_menu);
    _menu = add(make<Menu>());
    const auto addShop = [this](const IconButton& look, std::size_t index, Place shop) {
        addIconButton(*_menu, look, iconButtonPlace(index),
                      {this, [=, this] { chooseScreen(shop); }});
    };
    addShop({generalText("BuyStoneCut"), picture::kStone}, 0, place::kStoneBuy);
    addIconButton(*_menu, {generalText("AppPackNameCut"), "iconAppPack.png"}, iconButtonPlace(1),
                  {this, [this] { selectAppPack(); }})
        ->setEnabled(
            !listPacks(_game.settlement.packs(), _user.appPacks.records(), _game.getSystemTime())
                 .empty());
    addShop({generalText("SoulTrade"), "iconSoul.png"}, 2, place::kSoulTrade);
    addShop({generalText("SpecialItem") + "\n" + generalText("PurchaseOf"), "iconSpecialItem.png"},
            3, place::kSpecialItemBuy);

    MenuItem* const heal = addIconButton(*_menu, {generalText("ActptRecover"), "berger.png"},
                                         {size().width / 2, iconButtonPlace(4).y},
                                         {this, [this] { selectHealActpt(); }});
    if (findHealOffer(_user).price != 0) return;
    Sprite* const badge = addPicture(*heal, "gachaFree.png", {}, pivot::kLeft, 1);
    badge->setPosition(0, heal->size().height - badge->size().height / 4);
}

void MarketMenu::selectAppPack()
{
    _visit.wantsPacks = true;
    chooseScreen(place::kStoneBuy);
}

// --- The recovery of action points

void MarketMenu::selectHealActpt()
{
    playSound(sound::kPress);
    createHealActptPopup();
}

void MarketMenu::createHealActptPopup()
{
    const HealOffer offer = findHealOffer(_user);
    viewHealOffer(offer, "HealActptCheckOld");

    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton({PopUpButton::Decision, PopUpButton::Cancel});
    popup.setSelectEnable(0, offer.canPay);
    popup.onPress({this, [this, offer](PopUpButton pressed) {
                       if (pressed == PopUpButton::Decision) return confirmHeal(offer);
                       playSound(sound::kCancel);
                   }});
}

void MarketMenu::confirmHeal(const HealOffer& offer)
{
    if (_user.me.actionPoints >= _user.me.actionPointMax) return createActptMaxPopup();
    // A period of free recoveries may have begun or ended while the popup was open.
    const HealOffer present = findHealOffer(_user);
    if (!present.canPay) return createStoneShortagePopup();
    if (present != offer) return createHealActptPopup();
    playSound(sound::kConfirm);
    connectHeal(this, offer, [this] { createHealActptPopup(); }, [this] { createMenuButton(); });
}

void MarketMenu::createActptMaxPopup()
{
    playSound(sound::kCancel);
    showNotice(popupText("AlreadyActptMax"), {}, PopUpButton::Close, sound::kPress);
}

void MarketMenu::createStoneShortagePopup()
{
    showNotice(popupText("StoneShortage"), {}, PopUpButton::Close, sound::kPress);
}

// --- The lesson

void MarketMenu::startLesson()
{
    _stage->removeCharacterFaceUp();
    _stage->removeCharacter(kEverybody);
    if (_game.previous.scene == area::kStatus) _stage->sceneChangeStartClose();
    add(make<Lesson>(Lesson::Plan{
        .topic = Topic::Market,
        .cards = {{LessonCard::Title}, {LessonCard::End}},
        .report = [this] { reportLesson(); },
        .isReported = [this] { return _user.dataUpdate.check(); },
        .finish = [this] { dialogEnd(); },
    }));
}

void MarketMenu::reportLesson()
{
    playSound(sound::kPress);
    _user.titles.addTitleData(kLessonTitleId);
    _user.tutorial.tutorialNum = TutorialData::kDone;
    _user.dataUpdate.send({{DataColumn::Tutorial, std::to_string(TutorialData::kDone)}});
}

void MarketMenu::dialogEnd()
{
    _game.requestScene(place::kTutorialEnd);
}
