#include "Classes/Status/Slot/LoginBonus.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

#include "Classes/Status/Slot/SlotMachine.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Files.h"
#include "engine/Log.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;

namespace {

constexpr int kMaterialSymbols = 3;
// The least gold that a symbol shows as a pile.
constexpr int kSmallGoldPile = 1000;
constexpr int kLargeGoldPile = 5000;

constexpr Vec kMachineOffset{0, 8};  // from the screen's middle
constexpr float kPromptJump = 10;
constexpr Vec kCountPlace{12, -15};  // from a symbol's middle

constexpr float kFlashSeconds = 0.1f;
constexpr float kStoppedSeconds = 1.5f;
constexpr float kSparkleSeconds = 3;

// The information panel
constexpr float kInfoBelowMiddle = 176;
constexpr float kInfoTop = 72;
constexpr float kInfoRowDistance = 24;
constexpr float kInfoCaptionX = 24;
constexpr float kInfoColonX = 170;
constexpr float kInfoValueX = 236;
constexpr Vec kMaxMarkPlace{266, 48};
constexpr float kMaxBlinkSeconds = 0.3f;

// The reward popup, from its middle
constexpr Vec kTitlePlace{0, 55};
constexpr Vec kPrizeIconPlace{0, 5};
constexpr Vec kPrizeTextPlace{0, -48};
constexpr float kPrizeTextWidth = 200;
constexpr float kMoneyIconGap = 18;
constexpr float kStoneIconScale = 0.7f;

const _ItemData& itemOf(const SlotSettingData& prize)
{
    return MasterData::getInstance().items.find(static_cast<unsigned>(prize.value));
}

// For the slot, money has names of its own, whose numbers may differ from the usual ones.
bool isMoney(const SlotSettingData& prize, const std::string& name)
{
    return isRewardKind(prize.type, name) ||
           prize.type == define("LOGIN_SLOT_DISTRIBUTION_TYPE_" + name);
}

Ref<Sprite> createPrizePicture(const SlotSettingData& prize)
{
    if (isMoney(prize, "GAME_MONEY")) {
        return createPicture(prize.value >= kLargeGoldPile   ? "itemIconCoin3.png"
                             : prize.value >= kSmallGoldPile ? "itemIconCoin2.png"
                                                             : "itemIconCoin1.png");
    }
    if (isMoney(prize, "REAL_MONEY")) {
        return createPicture(prize.value > 2    ? "buttonBuyStone1.png"
                             : prize.value == 2 ? "buttonBuyStone6.png"
                                                : picture::kStone);
    }
    return createItemImage(itemOf(prize));
}

void showMoneyPrize(CommonPopUp& popup, const SlotSettingData& prize, bool isGold)
{
    popup.addChildEx(
        createFramed(createPrizePicture(prize), "itemIconBase.png", "itemIconFrame2.png"),
        kPrizeIconPlace);
    const auto amount = ExLabel::create("×" + createNumberWithComma(prize.value), whiteText(14));
    popup.addChildEx(amount, kPrizeTextPlace + Vec{kMoneyIconGap / 2, 0});
    const Ref<Sprite> icon = createPicture(isGold ? picture::kGold : picture::kStone);
    if (!isGold) icon->setScale(kStoneIconScale);
    popup.addChildEx(icon, kPrizeTextPlace - Vec{(amount->size().width + kMoneyIconGap) / 2, 0});
}

void showItemPrize(CommonPopUp& popup, const _ItemData& item, const Ref<ExLabel>& label)
{
    popup.addChildEx(createItemIcon(item), kPrizeIconPlace);
    LayoutUtility::fitWidth(*label, kPrizeTextWidth);
    popup.addChildEx(label, kPrizeTextPlace);
}

}  // namespace

void LoginBonus::init()
{
    addHeadline(generalText("BonusSlot"));
    if (isLoginSlot()) {
        _prizes = findSlotPrizes(_game.settings, _user.me.loginDays);
        CPPMyStd::writeRecord(savedFile::kSlotSeen, std::int32_t{1});
        addLoginBonusInfo();
    }
    const std::size_t symbols = isLoginSlot() ? _prizes.size() : kMaterialSymbols;
    if (symbols == 0 || spinsLeft() < 1) return;

    _game.hideFooter(this);
    _machine = addAt(*this,
                     make<SlotMachine>(isLoginSlot() ? "slotBody.png" : "slotBody_2.png", symbols,
                                       [this](std::size_t index) { return createSymbol(index); }),
                     middleOf(*this) + kMachineOffset, -1);
    addTouchStartSprite();
    receiveTouches(priority::kScreen, true);
}

// Leaves when there is nothing to play: the screen has no return button.
void LoginBonus::proc()
{
    if (!_machine) goBack();
}

void LoginBonus::addTouchStartSprite()
{
    _prompt = addPicture(*this, "slotStart.png", middleOf(*this));
    _prompt->run(repeatForever(jumpBy(1, {}, kPromptJump)));
}

Ref<Node> LoginBonus::createSymbol(std::size_t index) const
{
    if (!isLoginSlot()) return createPicture("treasure" + std::to_string(index) + ".png");
    const SlotSettingData& prize = _prizes[index];
    const auto symbol = make<Node>();
    symbol->add(createPrizePicture(prize));
    if (prize.number != 0)
        addLabel(*symbol, "×" + createNumberWithComma(prize.number), whiteText(11), kCountPlace);
    return symbol;
}

void LoginBonus::addLoginBonusInfo()
{
    const int days = _user.me.loginDays;
    const SlotRate tier =
        makeLoginBonusInfoData(files::readResource("loginSlotTable.txt").value_or(""), days);
    std::ostringstream rate;
    rate << std::fixed << std::setprecision(1) << tier.rate;
    const std::pair<const char*, std::string> rows[] = {
        {"ConLoginCount", createNumberWithComma(days) + generalText("Day")},
        {"Rate", rate.str() + generalText("Double")},
        {"NextRate", createNumberWithComma(tier.daysToNext) + generalText("Day")},
    };

    Sprite& panel =
        *addPicture(*this, "composeFrame1.png", middleOf(*this) - Vec{0, kInfoBelowMiddle});
    float y = kInfoTop;
    for (const auto& [key, value] : rows) {
        addLabel(panel, generalText(key), whiteText(14), {kInfoCaptionX, y}, pivot::kLeft);
        addLabel(panel, ":", whiteText(14), {kInfoColonX, y});
        addLabel(panel, value, yellowText(14), {kInfoValueX, y}, pivot::kRight);
        y -= kInfoRowDistance;
    }
    if (!tier.isMax) return;
    addPicture(panel, "slotMax.png", kMaxMarkPlace)
        ->run(repeatForever(sequence(fadeOut(kMaxBlinkSeconds), fadeIn(kMaxBlinkSeconds))));
}

// --- A spin

bool LoginBonus::touchBegan(const Touch&)
{
    _prompt->isVisible() ? spin() : _machine->requestStop();
    return true;
}

// The reloaded items and record hold the prize already, so nothing is added on the device.
void LoginBonus::spin()
{
    _prompt->setVisible(false);
    connecting(this)
        .ask({.path = isLoginSlot() ? "/login_slot/slot.php" : "/material_slot/slot.php",
              .tag = "LoginSlot",
              .reply = Content::values(isLoginSlot() ? 3 : 1),
              .pays = true},
             [this](const Reply& reply) { checkSlotRequestData(reply); })
        .then([this] {
            _user.items.select();
            if (isRewardKind(_won.type, "WEAPON")) _user.weapons.select();
            achievePanelMission(mission::kSlot);
            _user.dataColumns.select();
        })
        .until([this] {
            return _user.items.checkSelect() && _user.weapons.checkSelect() &&
                   _user.dataColumns.checkSelect();
        })
        .then([this] {
            if (_isWonKnown)
                return _machine->viewRouletteRollAnimation(_stopIndex,
                                                           {this, [this] { showStop(); }});
            answerPopup(spinsLeft() > 0 ? PopUpButton::Again : PopUpButton::Return);
        });
}

// A prize that isn't on the reel leaves the stop index as it is.
void LoginBonus::slotPrizeDecision()
{
    const auto prize = std::ranges::find(_prizes, _won);
    if (prize != _prizes.end()) _stopIndex = static_cast<std::size_t>(prize - _prizes.begin());
}

// A reply that breaks off doesn't tell the prize, on which the reel would have to stop.
void LoginBonus::checkSlotRequestData(const Reply& reply)
{
    _isWonKnown = reply.isWhole();
    if (isLoginSlot()) {
        _won = {reply.number(1), reply.number(2), reply.number(3)};
        slotPrizeDecision();
    } else {
        _won = {.value = reply.number(1)};
        _stopIndex =
            static_cast<std::size_t>(std::clamp(itemOf(_won).rarity, 1, kMaterialSymbols) - 1);
        log("_bingoItemNum=%zu, _bingoItem=%d", _stopIndex, _won.value);
    }
}

void LoginBonus::addFlashEffect()
{
    baseLayer()
        .add(make<ColorLayer>(kWhite, 255))
        ->run(sequence(wait(kFlashSeconds), removeSelf()));
}

void LoginBonus::showStop()
{
    addFlashEffect();
    run(sequence(wait(kStoppedSeconds),
                 call(this, [this] { _machine->viewRouletteStopAnimation(); }),
                 wait(kSparkleSeconds), call(this, [this] { viewGetItemPopUp(); })));
}

// --- The prize

void LoginBonus::viewGetItemPopUp()
{
    CommonPopUp& popup = openPopupWith(
        ExLabel::create("※" + generalText("BonusSlot") + "※", yellowText(14)), kTitlePlace);

    const bool isGold = isMoney(_won, "GAME_MONEY");
    const _ItemData& item = itemOf(_won);
    if (!isLoginSlot()) {
        showItemPrize(popup, item, createItemNameLabel(item));
    } else if (isGold || isMoney(_won, "REAL_MONEY")) {
        showMoneyPrize(popup, _won, isGold);
    } else {
        showItemPrize(
            popup, item,
            ExLabel::create(item.name + "×" + createNumberWithComma(_won.number), whiteText(14)));
    }

    if (spinsLeft() < 1) {
        popup.createButton({PopUpButton::Return});
    } else {
        popup.createButton({PopUpButton::Again, PopUpButton::Return});
    }
    popup.onPress({this, [this](PopUpButton pressed) { answerPopup(pressed); }});
}

void LoginBonus::answerPopup(PopUpButton pressed)
{
    _machine->removeSparkle();
    if (pressed == PopUpButton::Again) return _prompt->setVisible(true);
    playSound(sound::kCancel);
    createPanelAction(*this, {this, [this] { goBack(); }});
}

void LoginBonus::goBack()
{
    if (isLoginSlot()) {
        _game.requestScene(place::kHome);
    } else {
        openScreen(place::kUnionYellIndex);
    }
}
