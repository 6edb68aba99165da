#include "Classes/Make/MakingItem.h"

#include "Classes/Make/MakePages.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/StonePrice.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kShorteningStones = 1;
constexpr std::time_t kShorteningSeconds = 3600;
constexpr char kShorteningIcon[] = "iconMakeShortItem.png";

// On the panel, as parts of its size.
constexpr float kSummaryHeight = 0.6f;
constexpr Vec kTimePart{0.5f, 0.2f};

// On the button.
constexpr Vec kButtonIconPart{0.11f, 0.52f};
constexpr Vec kCaptionOffset{-6, 9};
constexpr Vec kDetailPart{0.48f, 0.29f};
constexpr Vec kButtonPricePart{0.83f, 0.52f};

// In the popup.
constexpr float kQuestionHeight = 0.72f;
constexpr Vec kPopupIconPart{0.35f, 0.35f};
constexpr Vec kPopupPricePart{0.58f, 0.35f};

}  // namespace

void MakingItem::init()
{
    const _MakeSlotData slot = chosenSlot();
    if (slot.recipeId <= 0) return openScreen(place::kSelectMakeSlot);
    const _BlendData& recipe = _master.blends.find(static_cast<unsigned>(slot.recipeId));
    const _ItemData& product = _master.items.find(recipe.productId);
    greet(product.name);
    addWayBack(place::kSelectMakeSlot);

    Sprite* const panel = add(createPicture(picture::kPanel));
    panel->setPosition(panelPlace(panel->size().height));
    addItemSummary(*panel, {product, productCountText(recipe.productCount)}, kSummaryHeight);
    _time = addCaptionedFigure(*panel, generalText("CreationTime"), durationText(secondsLeft()),
                               placeOn(*panel, kTimePart), scarletText(11));
    addShortenButton();
}

void MakingItem::proc()
{
    if (_time) _time->setString(durationText(secondsLeft()));
}

std::time_t MakingItem::secondsLeft() const
{
    return timeLeft(chosenSlot(), _game.getSystemTime());
}

void MakingItem::addShortenButton()
{
    Menu& menu = *add(make<Menu>());
    const Call<> push{this, [this] { pushItem(); }};
    if (_user.me.stones() == 0) {
        addButton(menu, {picture::kRow, generalText("BuyStone")}, panelButtonPlace(), push);
        return;
    }
    const MenuItem::Look look = LayoutUtility::createBaseButtonList(
        {picture::kRow, generalText("MakeShortItem"), purpleText(18), kCaptionOffset});
    for (const Ref<Node>& face : {look.normal, look.pressed, look.disabled}) {
        addPicture(*face, kShorteningIcon, placeOn(*face, kButtonIconPart));
        addLabel(*face, generalText("MakeShortItemDetail"), whiteText(11),
                 placeOn(*face, kDetailPart));
        createStoneNumIcon(*face, placeOn(*face, kButtonPricePart), kShorteningStones);
    }
    menu.add(LayoutUtility::createPushScaleMenuItem(look, push, panelButtonPlace()))
        ->setEnabled(secondsLeft() > 0);
}

void MakingItem::pushItem()
{
    playSound(sound::kPress);
    if (_user.me.stones() < kShorteningStones) {
        _game.requestScene(place::kStoneBuy);
    } else {
        viewItemCheckPopUp();
    }
}

void MakingItem::viewItemCheckPopUp()
{
    Node& page = openPopupPage();
    addPageText(page, popupText("ShortItemCheck"), kQuestionHeight);
    addPicture(page, kShorteningIcon, placeOn(page, kPopupIconPart));
    createStoneNumIcon(page, placeOn(page, kPopupPricePart), kShorteningStones);
    awaitYesNo({.yes = {this, [this] { shorten(); }}, .yesButton = PopUpButton::Use});
}

void MakingItem::shorten()
{
    if (secondsLeft() == 0) return;  // a making that has just finished costs no stone
    _MakeSlotData slot = chosenSlot();
    slot.finish -= kShorteningSeconds;
    _user.make.setMakeSlot(_choice.slot, slot, false);
    connectUseShortItem(_choice.slot + 1);
}

void MakingItem::logNotifications() const
{
    for (const auto& [key, finish] : DatFileUtil::readMakeNotify(_game.getSystemTime())) {
        const auto seconds = static_cast<int>(finish - _game.getSystemTime());
        if (key == notificationKey()) {
            log("!!!通知!!! 完成してないから再設定 : %d %s", seconds, key.c_str());
        } else {
            log("!!!通知!!! いるもの再設定 : %d %s", seconds, key.c_str());
        }
    }
}

void MakingItem::connectUseShortItem(int slotNumber)
{
    const auto pay = [this](const Reply& reply) {
        if (!reply.isBookable()) return _user.selectDataLoad({&_user.dataColumns, &_user.make});
        addStoneNum(_user.me, -kShorteningStones);
    };
    connecting(this)
        .ask({.path = "/user_make/use_short.php",
              .tag = "UseShortItem",
              .reply = Content::none(),
              .fields = "&param=" + std::to_string(slotNumber),
              .pays = true},
             pay)
        .until([this] { return _user.checkSelectDataLoad(); })
        .then([this] {
            notifyAt(chosenSlot().finish);
            if (_user.settings.makeNotices) logNotifications();
            openScreen(place::kSelectMakeSlot);
        });
}
