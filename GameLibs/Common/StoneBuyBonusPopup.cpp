/*
 * Runs the bonus of a stone purchase from the request to the last popup, with
 * GameData::bonusProduct as the trigger and _product as the mark that this purchase has been taken
 * up. proc() starts the request, a chain of waits reloads what the reply has changed, and then one
 * or two popups follow. Once the shared popup is closed again, the next proc() clears both fields,
 * which ends the run.
 */
#include "GameLibs/Common/StoneBuyBonusPopup.h"

#include <string>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// Where the connecting bar holds for each wait, in percent.
constexpr float kBonusMark = 40;
constexpr float kReloadMark = 70;

constexpr Vec kStoneTextOffset{0, 7};  // from the frame's middle

// In parts of the frame.
constexpr Vec kBoughtPart{0.585f, 0.65f};
constexpr Vec kBonusPart{0.585f, 0.25f};
constexpr Vec kMonsterPart{0.5f, 0.7f};

constexpr Vec kMonsterGap{10, 0};  // of name and rarity from the middle
constexpr float kMonsterNameWidth = 98;

}  // namespace

int bonusStones(const StoneBuyBonusSetting& setting, int product, int earlierPurchases)
{
    // The sign is tested before the cast below, which would turn a negative count into a huge
    // index.
    if (earlierPurchases < 0 || !setting.isOpen(product, earlierPurchases)) return 0;
    const std::vector<int> values = setting.find(product).values;
    const auto index = static_cast<std::size_t>(earlierPurchases);
    // The count of earlier purchases is the index. With the values 10 and 5, the first purchase
    // brings 10, the second 5 and the third 0.
    return index < values.size() ? values[index] : 0;
}

StoneBuyBonusPopup::StoneBuyBonusPopup()
    : _game(GameData::getInstance()), _user(UserData::getInstance())
{
}

// Acts only while the shared popup is closed: the first time to collect the bonus, the second time
// to disarm.
void StoneBuyBonusPopup::proc()
{
    // The run relies on the shared popup not counting as closed while the bonus is fetched or
    // shown. Otherwise the next frame would clear _product, which the later steps still read.
    if (_game.bonusProduct == 0 || !CommonPopUp::getInstance().isClosed()) return;
    if (_product == 0) {
        _product = _game.bonusProduct;
        // The return skips the clearing below. If no bonus can come, control falls through, and
        // the product is disarmed in the same frame without a request.
        if (mayBringBonus()) return stoneBuyBonusProcBonusCheck();
    }
    _product = _game.bonusProduct = 0;
}

bool StoneBuyBonusPopup::mayBringBonus() const
{
    // Read before the request, when the count of purchases is still the one known from earlier.
    // The beginner's bonus can be due even if the product's own bonus isn't open.
    return _game.settings.stoneBuyBonus.isOpen(_product, purchases()) ||
           (_product == kBeginnerProduct && _user.stoneBuyBonus.hasBeginnerBonus());
}

StoneBuyBonusPopup::Reward StoneBuyBonusPopup::firstReward() const
{
    const std::string text = _game.settings.stoneBuyBonus.find(_product).text;
    // The setting holds kind and value with a colon between them: "3:120" gives kind 3 and value
    // 120.
    const Row reward(text, ":");
    return {reward.number(0), reward.number(1)};
}

int StoneBuyBonusPopup::purchases() const
{
    // Products count from 1 and the entries from 0, so product 6 reads entry 5. _product must be
    // set.
    return _user.stoneBuyBonus.purchases().at(static_cast<std::size_t>(_product - 1));
}

// --- From the server

void StoneBuyBonusPopup::stoneBuyBonusProcBonusCheck()
{
    _user.stoneBuyBonus.updateGetStoneBuyBonus(_product);
    connecting(this)
        .until([this] { return _user.stoneBuyBonus.checkGetStoneBuyBonus(); }, kBonusMark)
        .then([this] { reloadRewards(); })
        .until(
            [this] {
                // The table is optional: a reward without one waits for the mail alone.
                return _user.mail.checkSelect() && (!_rewardTable || _rewardTable->checkSelect());
            },
            kReloadMark)
        .then([this] {
            const UserStoneBuyBonus::Bonus& bonus = _user.stoneBuyBonus.lastBonus();
            // Stones go first, and their popup leads on to the reward if there is one. With
            // neither, nothing is shown and proc() disarms.
            if (bonus.stones) return makeStoneBonusPopup();
            if (bonus.reward) makeFirstBonusPopup();
        });
}

// Bonus stones come by mail.
void StoneBuyBonusPopup::reloadRewards()
{
    _user.mail.select();
    // Dropped first, so that the wait after this doesn't ask a table left from an earlier
    // purchase.
    _rewardTable = nullptr;
    const UserStoneBuyBonus::Bonus& bonus = _user.stoneBuyBonus.lastBonus();
    if (!bonus.reward && !bonus.isUnknown) return;

    const Reward reward = firstReward();
    _rewardTable = findRewardTable(_user, reward.kind);
    if (!_rewardTable && bonus.isUnknown) _rewardTable = &_user.dataColumns;
    // Gold is added here only if the reply is known. With an unknown one, dataColumns has been
    // chosen above and is reloaded instead, so no amount is added on a guess.
    if (!_rewardTable && isRewardKind(reward.kind, "GAME_MONEY")) addGold(_user.me, reward.value);
    if (_rewardTable) _rewardTable->select();
}

// --- The popups

void StoneBuyBonusPopup::makeStoneBonusPopup()
{
    const UserStoneBuyBonus::Bonus& bonus = _user.stoneBuyBonus.lastBonus();
    // purchases() is taken to include this purchase by now, so one is taken off: a count of 1
    // looks up the first value.
    const int extra = bonus.beginner
                          ? define("BEGINNER_STONE_BUY_BONUS_NUM")
                          : bonusStones(_game.settings.stoneBuyBonus, _product, purchases() - 1);

    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("StoneBuyStoneBonus"), {}, whiteText(12), kStoneTextOffset);
    const auto addStones = [&frame = popup.frame()](int stones, Vec part) {
        addLabel(frame, CPPMyStd::createNumberWithComma(stones), yellowText(14),
                 placeOn(frame, part), pivot::kRight);
    };
    addStones(_game.settlement.product(_product).stones, kBoughtPart);
    addStones(extra, kBonusPart);

    if (!bonus.reward) return awaitClose();
    awaitClose({this, [this] { makeFirstBonusPopup(); }}, PopUpButton::Next);
}

void StoneBuyBonusPopup::makeFirstBonusPopup()
{
    playSound(sound::kPress);
    showNotice(popupText("StoneBuyFirstBonus"));
    const Reward reward = firstReward();
    // Other kinds of reward are told by the notice alone; a monster also gets its name and rarity
    // on the frame.
    if (!isRewardKind(reward.kind, "MONSTER")) return;

    Node& frame = CommonPopUp::getInstance().frame();
    const _CharacterData& monster = _user.master.monsters.find(static_cast<unsigned>(reward.value));
    const Vec middle = placeOn(frame, kMonsterPart);
    ExLabel* const name = addAt(frame, createNameHeadlineLabel(monster), middle - kMonsterGap);
    // The name ends 10 points left of the middle and the rarity starts 10 points right of it, so
    // the gap stays the same for names of any length.
    name->setAnchor(pivot::kRight);
    LayoutUtility::fitWidth(*name, kMonsterNameWidth);
    addAt(frame, createRareLabel(monster.rarity), middle + kMonsterGap)->setAnchor(pivot::kLeft);
}
