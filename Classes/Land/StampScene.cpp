#include "Classes/Land/StampScene.h"

#include <algorithm>

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/LoginPopups.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/LoginRewards.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/WalkIn.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// The stamp kinds that have more popups than the day's reward and the days in a row.
enum StampKind { kAnniversary = 2, kTotals = 3, kAnniversaryAndTotals = 4 };

// On the stage
constexpr Cast kHero{.id = Cast::kHero, .slot = 1, .at = {-240, 16}, .z = 2, .weapon = 3};
constexpr Cast kSteward{.id = attendant::kSteward,
                        .slot = 3,
                        .at = {-35, 16},
                        .z = 2,
                        .facesLeft = true,
                        .weapon = attendant::kStewardWeapon};
constexpr float kRunWay = 140;
constexpr float kCollidingRunWay = 160;
constexpr float kArrivalX = -105;

// On the screen
enum Layers { kShadeZ = 100, kCardZ = 200, kButtonZ = 300 };
constexpr std::uint8_t kShadeOpacity = 180;
constexpr float kBannerHeightPart = 0.85f;
constexpr float kButtonHeight = 76;
constexpr float kTallButtonHeight = 102;

// On the card
enum CardLayers { kSealZ = 10, kClearZ = 11, kStarZ = 100, kStampZ = 2000 };
constexpr Vec kCells[] = {{110, 164}, {175, 164}, {240, 164}, {240, 102}, {175, 102},
                          {110, 102}, {45, 102},  {45, 41},   {110, 41},  {175, 41}};
constexpr Vec kClearOffset{0, -10};
constexpr Vec kFreshSealOffset{0, 5};
constexpr Vec kStampOffset{50, 50};
constexpr Vec kStampLift{40, 40};
constexpr struct
{
    float scale;
    Vec way;
} kStars[] = {{0.4f, {-30, 40}}, {0.6f, {-45, 60}}};
// The lifted stamp fades to this opacity before it vanishes.
constexpr int kFadedOpacity = 95;
constexpr float kFadeSeconds = framesToSeconds(16);

// On the anniversary's popup
constexpr Vec kAnniversaryDaysPlace{150, 280};
constexpr Vec kAnniversaryTextPlace{150, 170};
constexpr Vec kAnniversaryFrameOffset{0, 30};
constexpr Vec kAnniversaryButtonOffset{0, -50};

}  // namespace

void StampScene::init()
{
    _game.lockFooter(this);
    _arrival = static_cast<Arrival>(CPPMyStd::randInt() % static_cast<unsigned>(Arrival::Count));
    _today = static_cast<std::size_t>(std::clamp<int>(_user.me.stampDay, 1, std::size(kCells)) - 1);
    runIn();
    _stage->removeHeadLine();
    if (_user.me.loginCount >= mission::kLoginDays) achievePanelMission(mission::kLogin);
    CPPMyStd::deleteFile(savedFile::kSlotSeen);
    receiveTouches(priority::kScreen, false);
}

void StampScene::proc()
{
    const Character* const hero = _stage->getCharaData(kHero.slot);
    if (hero && hero->motion() == Motion::Run && hero->position().x > kArrivalX) arrive();
}

// --- The hero

void StampScene::runIn()
{
    _stage->removeCharacter(kEverybody);
    Character* const hero = _stage->addCharacter(kHero);
    _stage->addCharacter(kSteward);
    hero->changeMotion(Motion::Run, true);
    const float way = _arrival == Arrival::Collides ? kCollidingRunWay : kRunWay;
    hero->run(sequence(wait(0.2f), moveBy(0.5f, {way, 0})));
}

void StampScene::arrive()
{
    if (_arrival == Arrival::Cheers) {
        _stage->setCharaMotion(kHero.slot, Motion::Cheer, false, Motion::Cheer);
    } else {
        _stage->setCharaMotion(kHero.slot, Motion::FallForward, false, Motion::RiseFromFront);
    }
    if (_arrival == Arrival::Trips) _stage->setCharaMotion(kSteward.slot, Motion::Despair, true);
    if (_arrival == Arrival::Collides)
        _stage->setCharaMotion(kSteward.slot, Motion::FallBack, false, Motion::RiseFromBack);
    run(sequence(wait(1.5f), call(this, [this] { stampSumon(); })));
}

// --- The card

_RoginStampData StampScene::rewardOf(std::size_t cell) const
{
    const auto& rewards = _game.settings.stampBonus;
    return cell < rewards.size() ? rewards[cell] : _RoginStampData();
}

void StampScene::stampSumon()
{
    if (_card) return;
    if (_arrival == Arrival::Trips) _stage->setCharaMotion(kHero.slot, Motion::Cheer);
    if (_arrival == Arrival::Collides) _stage->setCharaMotion(kHero.slot, Motion::Nod);

    addShade(*this, kShadeOpacity, size().height, kShadeZ);
    const Vec above{size().width / 2, size().height * 2};
    _card = addPicture(*this, "loginCard.png", above, pivot::kMiddle, kCardZ);
    addCells();
    _card->run(
        sequence(wait(0.8f), moveTo(0.5f, middleOf(*this)), call(this, [this] { stampPush(); })));
}

void StampScene::addCells()
{
    for (std::size_t cell = 0; cell < std::size(kCells); ++cell) {
        const _RoginStampData reward = rewardOf(cell);
        if (const Ref<Sprite> icon = LoginRewards::createIcon(reward.type, reward.value, _master))
            addAt(*_card, icon, kCells[cell]);
        if (cell >= _today) continue;
        addPicture(*_card, "loginStamp1.png", kCells[cell], pivot::kMiddle, kSealZ);
        addPicture(*_card, "loginClear.png", kCells[cell] + kClearOffset, pivot::kMiddle, kClearZ);
    }
}

void StampScene::stampPush()
{
    _banner =
        addPicture(*this, "loginPop.png", {size().width / 2, size().height * kBannerHeightPart},
                   pivot::kMiddle, kCardZ);
    _banner->run(swingForever(1, {0, 10}));

    run(sequence(wait(0.5f), call(this, [this] { stampPushing(); })));
}

void StampScene::stampPushing()
{
    _stamp = addPicture(*_card, "loginStamp.png", kCells[_today] + kStampOffset, pivot::kMiddle,
                        kStampZ);
    _stamp->run(sequence(wait(0.25f), moveBy(0.25f, kStampLift * -1), wait(0.5f),
                         call(this, [this] { stampEscape(); })));
}

void StampScene::stampEscape()
{
    const Action shake = sequence(moveBy(0.05f, {1.5f, 0}), moveBy(0.05f, {-1.5f, 0}));
    _stamp->run(sequence(repeat(5, shake), call(this, [this] { stampEnd(); })));
    for (const auto& [scale, way] : kStars) {
        Sprite* const star =
            addPicture(*_card, "loginStar.png", kCells[_today], pivot::kMiddle, kStarZ);
        star->setScale(scale);
        star->run(sequence(moveBy(0.2f, way), wait(0.2f), removeSelf()));
    }
}

void StampScene::stampEnd()
{
    addPicture(*_card, "loginStamp1.png", kCells[_today] + kFreshSealOffset, pivot::kMiddle,
               kSealZ);
    Sprite* const clear = addPicture(*_card, "loginClear.png", kCells[_today] + kClearOffset,
                                     pivot::kMiddle, kClearZ);
    clear->setScale(0.1f);
    clear->run(sequence(wait(1), scaleTo(0.3f, 1)));
    run(sequence(wait(1), call(this, [this] { stampKill(); })));
}

// The stamp lifts off the card and fades.
void StampScene::stampKill()
{
    _stamp->run(sequence(together(moveBy(0.25f, kStampLift), fadeTo(kFadeSeconds, kFadedOpacity)),
                         hide(), call(this, [this] { showNextButton(); })));
}

void StampScene::showNextButton()
{
    Menu* const menu = add(make<Menu>(), kButtonZ);
    addButton(*menu, {picture::kRow, generalText("Next")},
              {size().width / 2, isTallScreen() ? kTallButtonHeight : kButtonHeight},
              {this, [this, menu] {
                   menu->setVisible(false);
                   playSound(sound::kPress);
                   popCreate();
               }});
}

// --- The popups

void StampScene::popCreate()
{
    using Page = std::function<void(PopUpButton)>;
    const auto plain = [](std::function<void()> fill) -> Page {
        return [fill](PopUpButton button) {
            fill();
            CommonPopUp::getInstance().createButton({button});
        };
    };
    const _RoginStampData reward = rewardOf(_today);
    std::vector<Page> pages;
    if (reward.type != 0)
        pages.push_back(plain([reward] { LoginPopups::popCreate(reward.type, reward.value); }));
    if (LoginPopups::hasConsecutivePop() &&
        _user.me.bonusDays <= _game.settings.conLogin.days.back().day)
        pages.push_back(plain(LoginPopups::consecutivePopCreate));
    const int kind = _user.me.loginStamp;
    if (kind == kAnniversary || kind == kAnniversaryAndTotals)
        pages.push_back([this](PopUpButton button) { registPopCreate(button); });
    if (kind == kTotals || kind == kAnniversaryAndTotals) {
        for (const unsigned total : LoginPopups::getTotalLoginID()) {
            pages.push_back(plain([total] { LoginPopups::totalLoginPopCreate(total); }));
        }
    }

    if (pages.empty()) return close();

    showPages(this, {.count = pages.size(),
                     .show = [pages](std::size_t page, PopUpButton onward) { pages[page](onward); },
                     .closed = [this] { close(); }});
}

// No setting of the server lists the anniversaries' rewards, so this popup shows none.
void StampScene::registPopCreate(PopUpButton button) const
{
    const Ref<Sprite> frame = createPicture("rewardFrame.png");
    addLabel(
        *frame,
        generalText("StartingGame") + std::to_string(_user.me.daysSinceStart) + generalText("Days"),
        redText(14), kAnniversaryDaysPlace);
    addCentredText(*frame, popupText("RegistLoginBonusClear"), kAnniversaryTextPlace, 14);
    CommonPopUp& popup = openPopupWith(frame, kAnniversaryFrameOffset);
    popup.createButtonPos(kAnniversaryButtonOffset, {button});
}

void StampScene::close()
{
    _banner->setVisible(false);
    _user.markLoginStampSeen();
    createPanelAction(*this,
                      {this, [this] { _game.requestScene(place::kHome, GameData::Mask::Screen); }});
}
