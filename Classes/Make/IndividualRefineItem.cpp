#include "Classes/Make/IndividualRefineItem.h"

#include <algorithm>

#include "Classes/Make/MakePages.h"
#include "Classes/Make/RefineAnimation.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kPaidWithGold = 1;

// On the button.
constexpr Vec kCaptionOffset{-30, 0};
constexpr Vec kPricePart{0.78f, 0.5f};
constexpr Vec kGoldOffset{-2, 0};

// Parts of a popup's height.
constexpr float kNameHeight = 0.85f;
constexpr float kSummaryHeight = 0.54f;
constexpr float kStepHeight = 0.25f;
constexpr float kTextHeight = 0.15f;

// "0 → + 1", "+ 4 → + 5".
std::string stepText(int plus)
{
    return (plus > 0 ? createPlusNumStr(plus) : "0") + " → " + createPlusNumStr(plus + 1);
}

// Fills the page of both popups, and returns the weapon's figures.
Stats describeStep(Node& page, const ItemSummary& weapon, int plusBefore, const char* textKey)
{
    addItemName(page, weapon.item, kNameHeight);
    addLabel(page, stepText(plusBefore), yellowText(14), placeOn(page, {0.5f, kStepHeight}));
    addPageText(page, popupText(textKey), kTextHeight);
    return addItemSummary(page, weapon, kSummaryHeight).stats;
}

}  // namespace

void IndividualRefineItem::init()
{
    if (_before.itemId == 0) return openScreen(place::kSelectRefineType);
    const ItemSummary weapon = summaryOf(_user, _before);
    _price = refinePrice(weapon.item.rarity, _before.plus);
    greet(weapon.item.name);
    addWayBack(place::kSelectRefineItem);

    Sprite* const panel = add(createPicture(picture::kPanel));
    panel->setPosition(panelPlace(panel->size().height));
    addItemSummary(*panel, weapon, 0.5f);
    addRefineButton();
}

std::optional<int> IndividualRefineItem::successRate() const
{
    return refineRate(_game.settings.refine.rates, _before.plus,
                      AdventureUtility::activePack().refineRate);
}

void IndividualRefineItem::addRefineButton()
{
    const MenuItem::Look look = LayoutUtility::createBaseButtonList(
        {picture::kRow, generalText("RefineGold"), yellowText(18), kCaptionOffset});
    for (const Ref<Node>& face : {look.normal, look.pressed, look.disabled}) {
        const Vec place = placeOn(*face, kPricePart);
        addPicture(*face, picture::kGold, place + kGoldOffset, pivot::kRight);
        addLabel(*face, CPPMyStd::createNumberWithComma(_price), yellowText(11), place,
                 pivot::kLeft);
    }
    _button = add(make<Menu>())
                  ->add(LayoutUtility::createPushScaleMenuItem(
                      look, {this, [this] { pushRefineGold(); }}, panelButtonPlace()));
    _button->setEnabled(_user.me.gold >= _price &&
                        _before.plus < defineLimit("USER_WEAPON_PLUS_MAX") &&
                        successRate().has_value());
}

void IndividualRefineItem::pushRefineGold()
{
    if (!takesInput()) return;
    playSound(sound::kPress);
    viewRefineCheckPopUp();
}

void IndividualRefineItem::viewRefineCheckPopUp()
{
    Node& page = openPopupPage();
    describeStep(page, summaryOf(_user, _before), _before.plus, "RefineCheck");
    awaitYesNo({.yes = {this, [this] { refine(); }}, .yesButton = PopUpButton::Refine});
}

void IndividualRefineItem::refine()
{
    setBusy(true);
    _button->setEnabled(false);
    _user.selectStampAndMail();
    connecting(this)
        .reload(_user.goldColumns)
        .then([this] { payAndRoll(); })
        .until([this] {
            return _user.dataUpdate.check() && _user.weapons.checkUpdateWeaponData() &&
                   _user.checkStampAndMail();
        })
        .then([this] {
            addGold(_user.me, -_price);
            viewRefinePrevAnimation();
        });
}

// The roll is made here on the device; the server is only told the gold and the new plus.
void IndividualRefineItem::payAndRoll()
{
    _price = std::min(_price, _user.me.gold);
    _user.dataUpdate.send({{DataColumn::Gold, std::to_string(_user.me.gold - _price)}});

    _hasSucceeded = refineSucceeds(successRate().value_or(0), CPPMyStd::randInt());
    if (_hasSucceeded) {
        _UserWeaponData refined = _before;
        ++refined.plus;
        _user.weapons.updateWeaponData(_weaponId, refined);
    }
    sendUnawaited({.path = "/data_mining/make_money_type.php",
                   .tag = "DataMining_MakeMoneyType",
                   .reply = Content::none(),
                   .fields = "&money_type=" + std::to_string(kPaidWithGold),
                   .dispensable = true});
}

void IndividualRefineItem::viewRefinePrevAnimation()
{
    const Call<> ended{this, [this] { _hasSucceeded ? viewRefineResultPopUp() : finish(); }};
    _animation =
        baseLayer().add(make<RefineAnimation>(*_stage, _before.plus, _hasSucceeded, ended));
}

void IndividualRefineItem::viewRefineResultPopUp()
{
    const WeaponPower before = summaryOf(_user, _before).power;
    const ItemSummary refined = summaryOf(_user, _user.weapons.find(_weaponId));
    const auto [attack, defence] = refined.power;
    Node& page = openPopupPage();
    const Stats stats = describeStep(page, refined, _before.plus, "RefineResult");
    if (stats.attack && attack != 0) addChange(*stats.attack, attack - before.attack);
    if (stats.defence && defence != 0) addChange(*stats.defence, defence - before.defence);
    const auto closed = [this] {
        showLoginStampIfDue();
        finish();
    };
    awaitClose({this, closed}, PopUpButton::Return, sound::kPress);
}

void IndividualRefineItem::finish()
{
    _animation->close();
    setBusy(false);
    openScreen(place::kSelectRefineItem);
}
