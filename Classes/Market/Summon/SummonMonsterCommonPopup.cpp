#include "Classes/Market/Summon/SummonMonsterCommonPopup.h"

#include "Classes/Market/Summon/SummonMonsterCommon.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using SummonMonsterCommonPopup::Variant;

namespace {

// Places are in points from the frame's middle; parts are of the frame's size.
constexpr Vec kCollaboTitlePlace{0, 55};
constexpr float kCollaboTitleWidth = 210;  // at most
constexpr Vec kIconPlace{-30, 4};
constexpr float kStoneIconScale = 0.9f;
constexpr float kPriceGap = 4;
constexpr float kHoldingsPart = -0.15f;
constexpr float kStoneHoldingsLift = 7;
constexpr float kTicketsPart = -0.25f;
constexpr float kTicketsLift = 10;
constexpr Vec kDiscountSignPart{0.2f, 0.2f};
constexpr float kRaisedFramePart = 0.75f;  // of the window's height: room for three buttons
constexpr TextStyle kTextStyle = whiteText(11);
constexpr TextStyle kNumberStyle = yellowText(11);

struct PriceRow
{
    const char* textKey;
    int price;
};

// Opens the popup with its question, and returns the node at the frame's middle.
Node& openPage(std::string_view questionKey)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText(questionKey), {});
    const auto page = make<Node>();
    popup.addChildEx(page);
    return *page;
}

Vec onFrame(Vec part)
{
    return LayoutUtility::placeOn(CommonPopUp::getInstance().frame(), part);
}

void addPrices(Node& page, const char* iconName, float iconScale, const std::vector<PriceRow>& rows)
{
    Sprite* const icon = addPicture(page, iconName, kIconPlace);
    icon->setScale(iconScale);
    const float left = kIconPlace.x + icon->size().width * iconScale / 2;
    float lines = static_cast<float>(rows.size() - 1) / 2;  // above the icon's middle
    for (const PriceRow& row : rows) {
        ExLabel* const label =
            addLabel(page, generalText(row.textKey), kTextStyle, {}, pivot::kLeft);
        label->setPosition(left, kIconPlace.y + lines-- * label->size().height);
        const Vec right = label->position() + Vec{label->size().width + kPriceGap, 0};
        addNumber(page, row.price, kNumberStyle, right, pivot::kLeft);
    }
}

void addHolding(Node& page, std::string_view textKey, int amount, float y)
{
    addFigureLine(page, generalText(textKey) + ":", CPPMyStd::createNumberWithComma(amount),
                  {0, y});
}

void addDiscountSign(Node& page, const LotGachaData& gacha, Variant variant)
{
    const bool showsTen = variant == Variant::Ten || variant == Variant::TenOrOnce;
    const SettingData& settings = GameData::getInstance().settings;
    if (showsTen && settings.getDiscountGacha10Data(gacha.tenPull().kind(), gacha.slot).on) {
        addPicture(page, "popup10TimesCampaign.png", onFrame(kDiscountSignPart));
    }
}

// Adds these buttons and Cancel below them.
void addButtons(std::vector<PopUpButton> buttons)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (buttons.size() > 1) {
        popup.setFramePosition(popup.size().width / 2, popup.size().height * kRaisedFramePart);
    }
    buttons.push_back(PopUpButton::Cancel);
    popup.createButton(buttons);
}

// Returns Once in place of a ten-pull or eleven-pull whose period is over.
Variant stillOffered(const LotGachaData& gacha, Variant variant)
{
    const TenPull offer = GameData::getInstance().settings.gachaReal10.find(gacha.slot);
    const bool isOver = (variant == Variant::Ten && !offer.campaign) ||
                        (variant == Variant::Eleven && !offer.eleven);
    return isOver ? Variant::Once : variant;
}

// Adds prices, funds and buttons of a summon that is paid with stones or a ticket.
void offerForStones(Node& page, const LotGachaData& gacha, Variant variant)
{
    const bool isEleven = variant == Variant::Eleven || variant == Variant::ElevenOrOnce;
    const SummonPrices prices = SummonMonsterCommon::prices();
    const Tickets tickets = SummonMonsterCommon::tickets(gacha);

    std::vector<PriceRow> rows;
    std::vector<PopUpButton> buttons;
    if (variant != Variant::Once) {
        rows.push_back({isEleven ? "11Times" : "10Times", prices.priceOf(gacha.tenPull())});
        buttons.push_back(isEleven ? PopUpButton::Summon11 : PopUpButton::Summon10);
    }
    if (variant != Variant::Ten && variant != Variant::Eleven) {
        rows.push_back({"Once", prices.priceOf(gacha.single())});
        buttons.push_back(tickets.count > 0 ? PopUpButton::TicketSummon : PopUpButton::Summon1);
    }

    addPrices(page, picture::kStone, kStoneIconScale, rows);
    const _UserBaseData& me = UserData::getInstance().me;
    addHolding(page, "HaveStone", me.stones(), onFrame({0, kHoldingsPart}).y + kStoneHoldingsLift);
    if (tickets.count > 0) {
        addHolding(page, "HaveTicket", tickets.count, onFrame({0, kTicketsPart}).y + kTicketsLift);
    }
    addButtons(buttons);

    // Every eleven-pull carries the stone summon's badge.
    const auto& offers = GameData::getInstance().settings.gachaReal10;
    if (buttons.size() < 2 || !(isEleven ? offers.stone : offers.find(gacha.slot)).badge) return;
    Node& several = *CommonPopUp::getInstance().button(0);
    addPicture(several, "gachaSRDecision.png", LayoutUtility::placeOn(several, pivot::kTop),
               pivot::kTop);
}

}  // namespace

void SummonMonsterCommonPopup::viewSummonByAPPopUp(Variant variant)
{
    const LotGachaData gacha{LotGachaData::Stone};
    offerForStones(openPage("SummonByAP"), gacha, stillOffered(gacha, variant));
}

void SummonMonsterCommonPopup::viewSummonByCollaboPopUp(int slot, Variant variant)
{
    engine::log("--- collaboID : %d ---", slot);
    const LotGachaData gacha{LotGachaData::Collabo, slot};
    const Variant offered = stillOffered(gacha, variant);
    Node& page = openPage("SummonByCollabo");
    offerForStones(page, gacha, offered);
    const std::string title = GameData::getInstance().settings.getCollaboGacha(slot).title;
    LayoutUtility::fitWidth(*addLabel(page, title, redText(14), kCollaboTitlePlace),
                            kCollaboTitleWidth);
    addDiscountSign(page, gacha, offered);
}

void SummonMonsterCommonPopup::viewSummonByGoldPopUp(Variant variant)
{
    const _UserBaseData& me = UserData::getInstance().me;
    const bool isFree = me.freeGoldSummons != 0;
    const SummonPrices prices = SummonMonsterCommon::prices();
    const int single = isFree ? 0 : prices.getGoldPrice(1);
    const int ten = isFree ? 0 : prices.getGoldPrice(10);

    std::vector<PriceRow> rows;
    if (variant != Variant::Once) rows.push_back({"10Times", ten});
    if (variant != Variant::Ten) rows.push_back({"Once", single});
    Node& page = openPage("SummonByGold");
    addPrices(page, "campaignGold.png", 1, rows);
    addHolding(page, "HaveGold", me.gold, onFrame({0, kHoldingsPart}).y);
    addDiscountSign(page, {LotGachaData::Gold}, variant);

    const bool isOnlyTen = variant == Variant::Ten && !isFree;
    if (isOnlyTen) {
        addButtons({PopUpButton::Summon10});
    } else if (variant == Variant::TenOrOnce && !isFree && me.gold >= std::max(single, ten)) {
        addButtons({PopUpButton::Summon10, PopUpButton::Summon1});
    } else {
        addButtons({PopUpButton::Summon1});
    }
    CommonPopUp::getInstance().setSelectEnable(0, me.gold >= (isOnlyTen ? ten : single));
}
