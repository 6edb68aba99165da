#include "Classes/Adventure/EventAdventure/EventGacha.h"

#include "Classes/Adventure/EventAdventure/EventNotices.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/EventPointPlate.h"
#include "GameLibs/Common/MerchantStage.h"
#include "GameLibs/Common/MonstersQuestPopup.h"
#include "GameLibs/Common/Summon/SummonAnimation.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using LayoutUtility::placeOn;
using namespace engine;

namespace {

constexpr int kTenDraws = 10;
constexpr std::size_t kPointsField = 5;  // of a draw's reply

constexpr Vec kButtonIconPart{0.15f, 0.5f};  // of the button's size

// The confirmation. Parts are of the frame's size, distances in points.
constexpr Vec kItemPart{0.25f, 0.6f};
constexpr Vec kPriceOfOnePart{0.7f, 0.68f};
constexpr Vec kPriceOfTenPart{0.7f, 0.6f};
constexpr Vec kHeldPart{0.7f, 0.52f};
constexpr float kNumberGap = 4;
constexpr float kFrameLift = 72;  // above the window's middle

void addFigure(Node& frame, Vec part, const std::string& title, int number)
{
    addFigureLine(frame, title, CPPMyStd::createNumberWithComma(number), placeOn(frame, part),
                  kNumberGap);
}

}  // namespace

void EventGacha::init()
{
    _rankingId = _user.adventure.chosenRankingId();
    _animation = baseLayer().add(SummonAnimation::create(*this, *_stage));
    _stage->removeCharacter(kEverybody);
    _stage->resetBg(kMarketBackground);
    _stage->addHeadline(generalText("SummonMonster"));
    _plate = untilLeft(EventPointPlate::addTo(*_stage, _rankingId));
    addReturnButton({this, [this] { pushReturnButton(); }});
    connectGetGachaData();
}

void EventGacha::proc()
{
    const bool isFree = _animation->proc() == SummonAnimation::Idle && isUndisturbed();
    if (isFree && _hasSummoned && AdventureUtility::checkMonsterOver(_user)) {
        AdventureUtility::viewMonsterOverPopUp();
    }
}

void EventGacha::leave()
{
    _animation->removeAnimationObject();
    _stage->removeCharacterFaceUp();
}

int EventGacha::heldPoints() const
{
    return valueAt(_user.adventure.eventRankingPoints, _rankingId).held;
}

bool EventGacha::checkTradeError() const
{
    return heldPoints() < _priceOfOne || AdventureUtility::checkMonsterOver(_user);
}

// --- The server

void EventGacha::connectGetGachaData()
{
    connecting(this)
        .ask({.path = "/event_gacha/get_event_gacha_data.php",
              .tag = "httpConnectEventGachaData",
              .reply = Content::values(1),
              .fields = "&event_id=" + std::to_string(_rankingId),
              .handles = {kEventEnded}},
             [this](const Reply& reply) { readPrices(reply); })
        .then([this] {
            createMenu();
            viewInit();
        });
}

void EventGacha::readPrices(const Reply& reply)
{
    if (reply.code() == define(kEventEnded)) return viewEventEndPopUp();
    _priceOfOne = reply.number(1);
    _priceOfTen = reply.number(2);
    _offersTen = reply.flag(3);
}

void EventGacha::connectEventGacha(int lotNum)
{
    const int kind =
        define(lotNum == kTenDraws ? "GACHA_TYPE_EVENT_POINT_10" : "GACHA_TYPE_EVENT_POINT");
    SummonAnimation::prepare();
    connecting(this)
        .ask({.path = "/event_gacha/event_gacha.php",
              .tag = "httpConnectEventGacha",
              .reply = Content::values(kPointsField),
              .fields =
                  "&event_id=" + std::to_string(_rankingId) + "&lot_num=" + std::to_string(lotNum),
              .handles = {kEventEnded},
              .pays = true},
             [this](const Reply& reply) { readResults(reply); })
        .until([this] {
            return _newMonsters.check() && _user.monsters.checkSelect() &&
                   _user.adventure.checkSelectEventRankingPoint();
        })
        .then([this, kind] {
            if (_plate) _plate->setEventPoint();
            _animation->viewPrevAnimasion(kind);
        });
}

void EventGacha::readResults(const Reply& reply)
{
    if (reply.code() == define(kEventEnded)) return viewEventEndPopUp();
    _hasSummoned = true;
    _user.monsters.select();
    if (!reply.isWhole()) {
        dataCopy({});
        return _user.adventure.selectEventRankingPoint();
    }

    const Row monsters = reply.list(1, ":");
    const Row uniqueIds = reply.list(2, ":");
    const Row skills = reply.list(3, ":");
    std::vector<LotResult> results;
    for (std::size_t i = 0; i < monsters.size(); ++i) {
        if (monsters.id(i) == 0) continue;
        results.push_back({monsters.id(i), skills.id(i), uniqueIds.id(i)});
        _newMonsters.want(monsters.id(i));
    }
    if (!results.empty()) results.front().mutationFlag = reply.flag(4);
    dataCopy(std::move(results));
    _user.adventure.eventRankingPoints[_rankingId].held = reply.number(kPointsField);
}

// --- The idle screen

void EventGacha::createMenu()
{
    _menu = add(make<Menu>());
    MenuItem* const button = addButton(*_menu, {"cellBg8.png", generalText("EventPointSummon")},
                                       {size().width / 2, (kFooterHeight + stageBottom()) / 2},
                                       {this, [this] { viewGachaConfPopup(); }});
    addPicture(*button, "throwItem7.png", placeOn(*button, kButtonIconPart), pivot::kMiddle, 1);
}

void EventGacha::viewInit()
{
    greet(*_stage, "EventGacha");
    showMarket(*_stage, generalText("SummonMonster"));
    if (_plate) _plate->setVisible(true);
    _menu->setVisible(true);
}

void EventGacha::viewGachaConfPopup()
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("SummonByEventPoint"), {});
    popup.setFramePosition(size().width / 2, size().height / 2 + kFrameLift);
    Node& frame = popup.frame();
    popup.addChildEx(createRankingEventItemIcon(_rankingId), placeOn(frame, kItemPart), false);
    addFigure(frame, kPriceOfOnePart, generalText("Once"), _priceOfOne);
    if (_offersTen) addFigure(frame, kPriceOfTenPart, generalText("10Times"), _priceOfTen);
    addFigure(frame, kHeldPart, generalText("Possession") + generalText("Point") + ":",
              heldPoints());

    std::vector<PopUpButton> buttons{PopUpButton::Summon1, PopUpButton::Cancel};
    if (_offersTen) buttons.insert(buttons.begin(), PopUpButton::Summon10);
    popup.createButton(buttons);
    const bool paysOne = heldPoints() >= _priceOfOne;
    if (_offersTen) popup.setSelectEnable(0, paysOne && heldPoints() >= _priceOfTen);
    popup.setSelectEnable(_offersTen ? 1 : 0, paysOne);
    popup.onPress({this, [this](PopUpButton pressed) {
                       if (pressed == PopUpButton::Cancel) return;
                       connectEventGacha(pressed == PopUpButton::Summon10 ? kTenDraws : 1);
                   }});
}

void EventGacha::viewEventEndPopUp()
{
    viewEventNotice("EventEnd", {this, [this] { openScreen(place::kDungeonSelect); }});
}

// Leads from the result page to the idle screen, and from there to the list of dungeons.
void EventGacha::pushReturnButton()
{
    if (_animation->state() == SummonAnimation::ResultPage) {
        playSound(sound::kCancel);
        _animation->removeAnimationObject();
        viewInit();
        MonstersQuestPopup::viewNewReleasePopup(*this);
    } else if (_animation->state() == SummonAnimation::Idle) {
        AdventureUtility::showPartyAndHero(*_stage);
        returnScene(place::kDungeonSelect);
    }
}

// --- Around the animation

void EventGacha::PrevAnimationPrevProc()
{
    if (_plate) _plate->setVisible(false);
    _menu->setVisible(false);  // a menu would take touches before the animation
    _game.lockFooter(this);
}

void EventGacha::AfterAnimationAfterProc()
{
    _animation->addEndButton(generalText(checkTradeError() ? "Close" : "Again"));
    _animation->offerSharing(place::kEventGacha);
    _game.unlockFooter(this);
}

void EventGacha::AnimationEndAfterProc()
{
    viewInit();
    if (!checkTradeError()) viewGachaConfPopup();
}
