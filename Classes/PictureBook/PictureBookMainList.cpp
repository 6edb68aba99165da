#include "Classes/PictureBook/PictureBookMainList.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/GiftPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/Widgets/IconButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kMovieCaptionScale = 15.0f / 18;

// On the reward popup's frame, in points from its lower left corner.
constexpr Vec kMilestonePlace{134, 140};  // its right end
constexpr float kPrizeY = 80;
constexpr float kMoneyPictureX = 90;
constexpr float kAmountX = 130;
constexpr TextStyle kTitleNameStyle{18, kBlack, kWhite};
constexpr float kTitleNameMargin = 14;  // to either side

constexpr struct
{
    const char* kind;
    const char* picture;
} kMoney[] = {
    {"GAME_MONEY", "itemIconCoin3.png"},
    {"REAL_MONEY", picture::kStone},
    {"LOGIN_MEDAL", "itemIconCoin1.png"},
};

// Adds nothing for a kind that the book doesn't know.
void addPrize(Node& frame, const MasterData& master, const _PictureBookReward& reward)
{
    const auto is = [&reward](const std::string& kind) { return isRewardKind(reward.kind, kind); };
    for (const auto& money : kMoney) {
        if (!is(money.kind)) continue;
        addPicture(frame, money.picture, {kMoneyPictureX, kPrizeY});
        addNumber(frame, reward.value, yellowText(11), {kAmountX, kPrizeY});
        return;
    }
    const Vec middle{frame.size().width / 2, kPrizeY};
    if (is("TITLE")) {
        const std::string& title = master.titles.find(static_cast<unsigned>(reward.value)).name;
        LayoutUtility::fitWidth(*addLabel(frame, title, kTitleNameStyle, middle),
                                frame.size().width - 2 * kTitleNameMargin);
    } else if (is("WEAPON") || is("ITEM") || is("MONSTER") || is("AVATAR")) {
        if (const auto icon = createGiftIcon(master, reward.kind, static_cast<int>(reward.value)))
            addAt(frame, icon, middle);
    }
}

}  // namespace

void PictureBookMainList::init()
{
    _stage->resetBg(kLandBackground);
    _stage->addHeadline(generalText("PictureBook"));
    renewViewCharacter(Characters::Monsters);
    createMenu();
    addReturnButtonToArea(place::kLandMenu);
    viewRewardPopUp();
}

void PictureBookMainList::createMenu()
{
    Menu* const menu = add(make<Menu>());
    std::size_t index = 0;
    const auto addCategory = [&](IconButton look, std::function<void()> select) {
        look.layout = kBareIconLayout;
        const auto press = [this, select = std::move(select)] {
            if (isCurtainClosing()) return;
            playSound(sound::kPress);
            select();
        };
        return addIconButton(*menu, look, gridPlace(index++), {this, press});
    };
    const auto addItems = [&](const IconButton& look, _ItemData::Kind kind, bool isEmpty) {
        addCategory(look, [this, kind] { selectItems(kind); })->setEnabled(!isEmpty);
    };

    addCategory({generalText("Monster"), "heading1.png"}, [this] { selectMonster(); });
    addItems({generalText("Material"), "heading2.png"}, _ItemData::Material,
             _user.items.getHaveItemDataMap(_ItemData::Material).empty());
    addItems({generalText("Weapon"), "heading3.png"}, _ItemData::Weapon,
             _user.pictureBook.obtainedWeapons().empty());
    addItems({generalText("Guard"), "heading4.png"}, _ItemData::Guard,
             _user.pictureBook.obtainedItems().empty());
    addCategory({generalText("Dialog"), "heading5.png"},
                [this] { openScreen(place::kBookDialogList); });
    addCategory({generalText("Opening"), "heading6.png", kMovieCaptionScale},
                [this] { openScreen(place::kBookMovie); });
}

void PictureBookMainList::selectMonster()
{
    behindCurtain([this] { openScreen(place::kBookMonsterTypeList); });
}

void PictureBookMainList::selectItems(_ItemData::Kind kind)
{
    _book.selectKind = kind;
    openScreen(place::kBookItemList);
}

// Removes the reward from the record before showing it, so that none is announced twice.
void PictureBookMainList::viewRewardPopUp()
{
    if (_book.pendingRewards.empty()) return;
    const _PictureBookReward reward = _book.pendingRewards.front();
    _book.pendingRewards.erase(_book.pendingRewards.begin());

    playSound(sound::kPress);
    CommonPopUp& popup = openPopupWith(ExLabel::createWithStyle(
        popupText("PictureBookReward" + std::to_string(reward.kind)), whiteText(11)));
    addNumber(popup.frame(), reward.milestone, yellowText(11), kMilestonePlace, pivot::kRight);
    addPrize(popup.frame(), _master, reward);
    awaitClose({this, [this] { viewRewardPopUp(); }}, PopUpButton::Return, sound::kConfirm);
}
