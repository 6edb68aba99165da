#include "GameLibs/Common/PanelBoard.h"

#include <string>
#include <utility>

#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/FrameTimeline.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr int kPanelsInRow = 3;
constexpr float kBoardMargin = 41;  // from the board's corner to the middle of the nearest panel

constexpr char kPageFrame[] = "rewardFrame.png";
constexpr char kTitlePicture[] = "panelMissionText.png";
constexpr char kBoardPicture[] = "panelMIssion.png";
constexpr char kPanelPicture[] = "panel.png";

// The prizes, by the number of missions done. The last one is a monster, which comes by mail.
constexpr int kMissionsPerPrize = 3;
constexpr int kMissionsForGold = 3;
constexpr int kMissionsForStone = 6;
constexpr unsigned kPrizeMonster = 2131;

// From the page's middle
constexpr Vec kPagePlace{0, 30};
constexpr Vec kTitlePlace{0, 125};
constexpr Vec kBoardPlace{0, -20};
constexpr float kInvitationDrop = 10;  // below the title
constexpr Vec kTextPlace{0, 60};
constexpr Vec kIconPlace{0, -65};
constexpr Vec kButtonOffset{0, -50};

// The opening panel glows, bursts, and goes off in stars while the rest of the page is dark.
constexpr float kGlowSeconds = framesToSeconds(23);
constexpr float kStarSeconds = framesToSeconds(12);
constexpr int kGlowOpacity = 230;
constexpr int kStarGlowOpacity = 240;
constexpr int kDarknessOpacity = 115;
constexpr float kGlowGrowth = 1.43f;
constexpr unsigned kBurstEffect = 46;
constexpr Vec kBurstPlace{35, 35};
constexpr float kStarDegrees = 180;
constexpr float kStarShrinking = 0.28f;

struct Star
{
    Vec place;
    float scale;
};
constexpr Star kStars[] = {
    {{50, 50}, 0.9f}, {{35, -10}, 1.2f}, {{0, 50}, 1.4f},  {{35, 35}, 0.3f},
    {{20, 20}, 0.4f}, {{0, -10}, 0.6f},  {{60, 30}, 0.4f}, {{25, 25}, 0.2f},
};

// --- The board opens a panel

float burstSeconds()
{
    const auto& changes = MasterData::getInstance().effects.find(kBurstEffect).changes;
    return changes.empty() ? 0 : framesToSeconds(changes.back().frame);
}

void scatterStars(Node& glow)
{
    float degrees = -kStarDegrees;
    for (const auto& [place, scale] : kStars) {
        Sprite* const star = addPicture(glow, "panelStar.png", place);
        star->setScale(scale);
        star->run(together(rotateBy(kStarSeconds, degrees), scaleBy(kStarSeconds, kStarShrinking)));
        degrees = -degrees;
    }
}

// Panel 0 lies in the board's lower right corner. `boardCorner` is the lower left one.
Sprite* addCover(Node& parent, int panel, Vec boardCorner = {})
{
    const Ref<Sprite> cover = createPicture(kPanelPicture);
    const auto column = static_cast<float>(kPanelsInRow - 1 - panel % kPanelsInRow);
    const auto row = static_cast<float>(panel / kPanelsInRow);
    cover->setPosition(boardCorner + Vec{column * cover->size().width + kBoardMargin,
                                         row * cover->size().height + kBoardMargin});
    return parent.add(cover, 0, panel);
}

// Opens the popup with an empty page, whose children are placed from its middle.
Node& openPage()
{
    const Ref<Sprite> frame = createPicture(kPageFrame);
    openPopupWith(frame, kPagePlace);
    return *addAt(*frame, make<Node>(), middleOf(*frame));
}

void addPageButton(PopUpButton button)
{
    CommonPopUp::getInstance().createButtonPos(kButtonOffset, {button});
}

void burstCover(Node& page, Sprite* cover)
{
    Effect::loadAhead(kBurstEffect);
    Sprite* const glow = addPicture(page, "panelMask.png", cover->position());
    const auto burst = [glow, cover] {
        cover->removeFromParent();
        glow->setOpacity(0);
        glow->add(Effect::create(kBurstEffect, kBurstPlace));
    };
    const auto sparkle = [glow] {
        glow->setOpacity(kStarGlowOpacity);
        scatterStars(*glow);
    };
    glow->setOpacity(0);
    glow->run(sequence(fadeTo(kGlowSeconds, kGlowOpacity), call(glow, burst), wait(burstSeconds()),
                       call(glow, sparkle),
                       together(scaleBy(kStarSeconds, kGlowGrowth), fadeTo(kStarSeconds, 0)),
                       removeSelf()));
}

void showOpening(int panel)
{
    Node& page = openPage();
    const Sprite* const title = addPicture(page, kTitlePicture, kTitlePlace);
    Sprite* const board = addAt(page, createPanelBoard(), kBoardPlace);
    board->remove(panel);  // the opening panel lies above the darkness
    addLabel(page, generalText("PanelOpneGet"), yellowText(14),
             kTitlePlace - Vec{0, title->size().height / 2 + kInvitationDrop});

    const auto [width, height] = display().windowSize();
    Node* const darkness =
        addAt(page, make<ColorLayer>(kBlack, 0, Size{width * 2, height * 2}), {-width, -height});
    burstCover(page, addCover(page, panel, kBoardPlace - middleOf(*board)));
    darkness->run(sequence(fadeTo(kGlowSeconds, kDarknessOpacity),
                           wait(burstSeconds() + kStarSeconds), fadeTo(kGlowSeconds, 0),
                           call(darkness, [] { addPageButton(PopUpButton::Next); })));
}

// --- The prizes

void showPage(const std::string& textKey, const Ref<Sprite>& icon, PopUpButton button)
{
    Node& page = openPage();
    addAt(page, ExLabel::createWithStyle(popupText(textKey), whiteText(14)), kTextPlace);
    if (icon) addAt(page, icon, kIconPlace);
    addPageButton(button);
}

void createPanelPop(int panel, PopUpButton onward)
{
    showPage("MissionContent" + std::to_string(panel),
             panel == mission::kTutorial ? createClearBonusIcon() : nullptr, onward);
}

void createPanelNext(int missionsDone)
{
    const Ref<Sprite> icon = missionsDone == kMissionsForGold ? createPicture("itemIconCoin5.png")
                             : missionsDone == kMissionsForStone ? createPicture(picture::kStone)
                                                                 : createClearBonusIcon();
    showPage("Mission" + std::to_string(missionsDone) + "Compleate", icon, PopUpButton::Close);
}

// The table to which the server has added the prize.
ServerTable& tableOfPrize(int missionsDone)
{
    UserData& user = UserData::getInstance();
    if (missionsDone == mission::kCount) return user.mail;
    return user.dataColumns;
}

// Tells the server of mission 1 to 9.
void connectTutorialMission(int number)
{
    sendUnawaited({.path = "/tutorial/tutorial_mission.php",
                   .tag = "MissionTutorial",
                   .reply = Content::none(),
                   .fields = "&param=" + std::to_string(number),
                   // The next log-in card or visit to the board reports it again.
                   .dispensable = number == mission::kLogin + 1});
}

}  // namespace

void preparePanelBoard()
{
    Texture::loadAhead({kPageFrame, kTitlePicture, kBoardPicture, kPanelPicture});
}

void achievePanelMission(mission::Panel panel)
{
    auto& missions = UserData::getInstance().tutorial.tutorialFlgMission;
    const auto bit = static_cast<std::size_t>(panel);
    if (missions[bit]) return;
    missions.set(bit);
    connectTutorialMission(panel + 1);
    preparePanelBoard();
    GameData& game = GameData::getInstance();
    game.panelMission = panel;
    game.panelMissionAchieved = true;
    const auto missionsDone = static_cast<int>(missions.count());
    if (missionsDone % kMissionsPerPrize == 0) game.panelPrize = missionsDone;
}

void createPanelAction(Node& screen, Call<> done)
{
    GameData& game = GameData::getInstance();
    if (!std::exchange(game.panelMissionAchieved, false)) return done();
    if (!DatFileUtil::isPanelBoardKnown()) DatFileUtil::writePanelBoardKnown();

    const int panel = game.panelMission;
    const int prize = std::exchange(game.panelPrize, 0);
    const bool bringsPrize = prize != 0;
    const auto show = [=](std::size_t page, PopUpButton onward) {
        if (page == 0) return showOpening(panel);
        if (page == 1) return createPanelPop(panel, onward);
        createPanelNext(prize);
    };
    const auto closed = [=, &screen] {
        if (!bringsPrize) return done();
        connecting(&screen).reload(tableOfPrize(prize)).then([done] { done(); });
    };
    showPages(&screen, {.count = bringsPrize ? 3u : 2u, .show = show, .closed = closed});
}

void showPanelGreeting()
{
    createPanelNext(kMissionsForGold);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.onPress({&popup, [](PopUpButton) { playSound(sound::kCancel); }});
}

Ref<Sprite> createPanelBoard()
{
    const TutorialData& tutorial = UserData::getInstance().tutorial;
    const Ref<Sprite> board = createPicture(kBoardPicture);
    for (int panel = 0; panel < mission::kCount; ++panel) {
        const bool awaitsTutorial = panel == mission::kTutorial && !tutorial.isDone();
        if (!tutorial.tutorialFlgMission[static_cast<std::size_t>(panel)] || awaitsTutorial)
            addCover(*board, panel);
    }

    return board;
}

Ref<Sprite> createClearBonusIcon()
{
    return createIcon(MasterData::getInstance().monsters.find(kPrizeMonster));
}
