#include "Classes/Land/SellMonster.h"

#include <algorithm>

#include "Classes/Land/SaleRules.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterMarks.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// The confirmation. Parts are of its size.
constexpr Vec kPageOffset{0, 20};
constexpr Vec kIntroductionPart{0.5f, 0.9f};
constexpr Vec kGoldPart{0.5f, 0.225f};
constexpr Vec kSoulsPart{0.5f, 0.15f};
constexpr Vec kQuestionPart{0.5f, 0.1f};
constexpr float kIconDistancePart = 1 / 6.0f;
constexpr float kUpperRow = 40;  // points above the middle
constexpr float kLowerRow = -20;

void addSum(Node& page, const char* captionKey, std::int64_t sum, Vec part)
{
    addCaptionedFigure(page, generalText(captionKey), " " + CPPMyStd::createNumberWithComma(sum),
                       placeOn(page, part));
}

}  // namespace

SellMonster::SellMonster()
    : MonsterPickScreen({.list = ListKind::Sale,
                         .headline = "MonsterSale",
                         .back = place::kMonsterMenu,
                         .first = PartyScope::All},
                        &UserLand::sale, "SellNum")
{
}

void SellMonster::leave()
{
    if (next() != place::kMonsterDetail) _user.land.sale.clear();
}

int SellMonster::rarityOf(unsigned uniqueId) const
{
    return _master.monsters.find(_user.monsters.find(uniqueId).monsterId).rarity;
}

std::int64_t SellMonster::goldOfPicks() const
{
    std::int64_t gold = 0;
    for (const unsigned uniqueId : picks()) {
        const _UserMonsterData& monster = _user.monsters.find(uniqueId);
        gold += sellMonsterPrice(rarityOf(uniqueId), monster.level, monster.plus);
    }
    return gold;
}

int SellMonster::soulsOfPicks() const
{
    int souls = 0;
    for (const unsigned uniqueId : picks()) {
        souls += sellMonsterSoul(rarityOf(uniqueId));
    }
    return souls;
}

// --- From OK to the sale

void SellMonster::pushOkButton()
{
    const Ref<Sprite> page = createPicture("monsterStatusFrame.png");
    addLabel(*page, popupText("SellMonsterList1"), whiteText(11),
             placeOn(*page, kIntroductionPart));
    addPickedIcons(*page);
    addSum(*page, "Sale", goldOfPicks(), kGoldPart);
    addSum(*page, "Soul", soulsOfPicks(), kSoulsPart);
    addLabel(*page, popupText("SellMonsterList2"), whiteText(11), placeOn(*page, kQuestionPart));

    openPopupWith(page, kPageOffset);
    awaitYesNo({.yes = {this, [this] { confirm(); }}});
}

// The icons stand in two rows, of which the lower takes the odd one.
void SellMonster::addPickedIcons(Node& page) const
{
    const std::size_t upper = picks().size() / 2;
    for (std::size_t i = 0; i < picks().size(); ++i) {
        const bool isUpper = i < upper;
        const auto column = static_cast<float>(isUpper ? i : i - upper);
        const auto columns = static_cast<float>(isUpper ? upper : picks().size() - upper);
        const Vec offset{(column - (columns - 1) / 2) * kIconDistancePart * page.size().width,
                         isUpper     ? kUpperRow
                         : upper > 0 ? kLowerRow
                                     : 0};
        const _UserMonsterData& monster = _user.monsters.find(picks()[i]);
        addAt(page, createLevelIcon(_master.monsters.find(monster.monsterId), monster),
              middleOf(page) + offset);
    }
}

void SellMonster::confirm()
{
    const auto isRare = [this](unsigned uniqueId) {
        return rarityOf(uniqueId) >= define("MONSTER_RARITY_TYPE_HIGH_RARE");
    };
    if (std::ranges::any_of(picks(), isRare)) return viewRareSellWarning();
    sell();
}

void SellMonster::viewRareSellWarning()
{
    playSound(sound::kPress);
    openRaisedMessage(popupText("SellMonsterRareWarning"));
    awaitYesNo({.yes = {this, [this] { sell(); }}, .yesButton = PopUpButton::Sale});
}

void SellMonster::sell()
{
    _user.monsters.sellUserMonster(picks());
    connecting(this).until([this] { return _user.monsters.checkSellUserMonster(); }).then([this] {
        bookSale();
    });
}

void SellMonster::bookSale()
{
    if (!_user.monsters.wasDoneBefore()) {
        addGold(_user.me, static_cast<int>(goldOfPicks()));
        addSoul(_user.me, soulsOfPicks());
        for (const unsigned uniqueId : picks()) {
            _user.monsters.removeUserMonster(uniqueId);
        }
    }
    setMonsterNumFrame(*_stage, true);
    rebuildList();
    clearPicks();
    showLoginStampIfDue();
}
