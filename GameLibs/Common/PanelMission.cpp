#include "GameLibs/Common/PanelMission.h"

#include <string>
#include <utility>

#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpPages.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/UserData/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Director.h"
#include "engine/Display.h"

using namespace engine;

namespace {

constexpr int kPanels = 9;
constexpr int kInRow = 3;
constexpr int kLastPanel = 8;

// On the page
constexpr Vec kPagePlace{0, 30};
constexpr Vec kTitlePlace{0, 125};
constexpr Vec kBoardPlace{0, -20};
constexpr float kTextBelow = 10;  // the title
constexpr Vec kTextPlace{0, 60};
constexpr Vec kIconPlace{0, -65};
constexpr Vec kButtonOffset{0, -50};

constexpr TextStyle kText = whiteText(14);

// The opening: it glows, bursts, and goes off in stars while all else lies in the dark.
constexpr float kGlowSeconds = 23 / 30.0f;
constexpr float kStarSeconds = 12 / 30.0f;
constexpr int kGlow = 230;
constexpr int kStarGlow = 240;
constexpr int kDarkness = 115;
constexpr float kGrowth = 1.43f;
constexpr unsigned kBurst = 46;
constexpr Vec kBurstPlace{35, 35};
constexpr float kStarTurn = 180;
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

constexpr unsigned kGiftOfNine = 2131;  // a monster
constexpr int kGoldOfThree = 10'000;

// --- The board opens a panel

float burstSeconds()
{
    const auto& changes = MasterData::getInstance().effects.find(kBurst).changes;
    return changes.empty() ? 0 : static_cast<float>(changes.back().frame) / kStepsPerSecond;
}

void scatterStars(Node& glow)
{
    float turn = kStarTurn;
    for (const Star& star : kStars) {
        const Ref<Sprite> sprite = Sprite::create("panelStar.png");
        if (!sprite) return;
        sprite->setPosition(star.place);
        sprite->setScale(star.scale);
        sprite->run(together(rotateBy(kStarSeconds, turn), scaleBy(kStarSeconds, kStarShrinking)));
        glow.add(sprite);
        turn = -turn;
    }
}

Vec panelPlace(int panel, const Sprite& cover)
{
    constexpr float kMargin = 41;
    const auto [width, height] = cover.size();
    return {static_cast<float>(2 - panel % kInRow) * width + kMargin,
            static_cast<float>(panel / kInRow) * height + kMargin};
}

// The page in the popup; its children are placed from its middle.
Node* addPage()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    const auto frame = make<Sprite>(Texture::load("rewardFrame.png"));
    Node* const page = frame->add(make<Node>());
    page->setPosition(frame->size().width / 2, frame->size().height / 2);
    popup.addChildEx(frame, kPagePlace);
    return page;
}

void addButton(PopUpButton button)
{
    CommonPopUp::getInstance().createButtonPos(kButtonOffset, {button});
}

void showOpening(int panel)
{
    Node* const page = addPage();
    Sprite* const title = page->add(make<Sprite>(Texture::load("panelMissionText.png")));
    title->setPosition(kTitlePlace);
    Sprite* const board = page->add(createPanelBoard());
    board->setPosition(kBoardPlace);
    board->remove(panel);  // it lies above the darkness
    page->add(ExLabel::create(generalText("PanelOpneGet"), yellowText(14)))
        ->setPosition(kTitlePlace - Vec{0, title->size().height / 2 + kTextBelow});

    const Size window = display().windowSize();
    Node* const darkness =
        page->add(make<ColorLayer>(kBlack, 0, Size{window.width * 2, window.height * 2}));
    darkness->setPosition(-window.width, -window.height);

    Sprite* const cover = page->add(make<Sprite>(Texture::load("panel.png")));
    const Vec corner = kBoardPlace - Vec{board->size().width / 2, board->size().height / 2};
    cover->setPosition(corner + panelPlace(panel, *cover));
    Sprite* const glow = page->add(make<Sprite>(Texture::load("panelMask.png")));
    glow->setPosition(cover->position());
    glow->setOpacity(0);
    glow->run(sequence(fadeTo(kGlowSeconds, kGlow),
                       call(glow,
                            [glow, cover] {
                                cover->removeFromParent();
                                glow->setOpacity(0);
                                glow->add(Effect::create(kBurst, kBurstPlace));
                            }),
                       wait(burstSeconds()),
                       call(glow,
                            [glow] {
                                glow->setOpacity(kStarGlow);
                                scatterStars(*glow);
                            }),
                       together(scaleBy(kStarSeconds, kGrowth), fadeTo(kStarSeconds, 0)),
                       removeSelf()));
    darkness->run(sequence(fadeTo(kGlowSeconds, kDarkness), wait(burstSeconds() + kStarSeconds),
                           fadeTo(kGlowSeconds, 0),
                           call(darkness, [] { addButton(PopUpButton::Next); })));
}

// --- The prizes

int countMissions()
{
    int count = 0;
    for (std::size_t panel = 0; panel < kPanels; ++panel) {
        count += UserData::getInstance().tutorial.missions[panel];
    }
    return count;
}

void showPage(const std::string& text, const Ref<Sprite>& icon, PopUpButton button)
{
    Node* const page = addPage();
    page->add(ExLabel::createWithStyle(popupText(text), kText))->setPosition(kTextPlace);
    if (icon) page->add(icon)->setPosition(kIconPlace);
    addButton(button);
}

void createPanelPop(int panel, bool brings)
{
    showPage("MissionContent" + std::to_string(panel),
             panel == kLastPanel ? createClearBonusIcon() : nullptr,
             brings ? PopUpButton::Next : PopUpButton::Close);
}

void createPanelNext(int count)
{
    const Ref<Sprite> icon = count == 3   ? Sprite::create("itemIconCoin5.png")
                             : count == 6 ? Sprite::create("buttonBuyStone0.png")
                                          : createClearBonusIcon();
    showPage("Mission" + std::to_string(count) + "Compleate", icon, PopUpButton::Close);
}

// The server grants the same prizes, and sends the last one by mail.
void takeReward(int count, PanelPrize prize, const Node& screen, const Call<>& done)
{
    UserData& user = UserData::getInstance();
    if (count == kPanels || (count > 0 && prize == PanelPrize::Reload)) {
        ServerTable* const table =
            count == kPanels ? static_cast<ServerTable*>(&user.mail) : &user.dataColumns;
        table->select();
        connecting(&screen).until([table] { return table->checkSelect(); }).then([done] {
            done();
        });
        return;
    }
    if (count == 3) addGold(user.me, kGoldOfThree);
    if (count == 6) addStoneNum(user.me, 1);
    done();
}

// Tells the server of mission 1 to 9.
void connectTutorialMission(int number)
{
    HttpConnection::getInstance().connect({.path = "/tutorial/tutorial_mission.php",
                                           .tag = "MissionTutorial",
                                           .fields = "&param=" + std::to_string(number),
                                           .awaited = false});
}

}  // namespace

void achievePanelMission(int panel)
{
    auto& missions = UserData::getInstance().tutorial.missions;
    const auto bit = static_cast<std::size_t>(panel);
    if (missions[bit]) return;
    missions.set(bit);
    connectTutorialMission(panel + 1);
    GameData::getInstance().panelMission = panel;
    GameData::getInstance().panelMissionAchieved = true;
}

void createPanelAction(Node& screen, Call<> done, PanelPrize prize)
{
    GameData& game = GameData::getInstance();
    if (!std::exchange(game.panelMissionAchieved, false)) return done();
    if (!DatFileUtil::isPanelBoardKnown()) DatFileUtil::writePanelBoardKnown();

    const int panel = game.panelMission;
    const int count = countMissions();
    const bool brings = count > 0 && count % kInRow == 0;
    const auto show = [panel, count, brings](int page) {
        if (page == 0) showOpening(panel);
        if (page == 1) createPanelPop(panel, brings);
        if (page == 2) createPanelNext(count);
    };
    screen.add(make<PopUpPages>(brings ? 3 : 2, show,
                                Call<>(&screen, [&screen, brings, count, prize, done] {
                                    takeReward(brings ? count : 0, prize, screen, done);
                                })));
}

void showPanelGreeting()
{
    createPanelNext(kInRow);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.onPress({&popup, [](PopUpButton) { playSound(sound::kCancel); }});
}

Ref<Sprite> createPanelBoard()
{
    const TutorialData& tutorial = UserData::getInstance().tutorial;
    const auto board = make<Sprite>(Texture::load("panelMIssion.png"));
    for (int panel = 0; panel < kPanels; ++panel) {
        const bool waits = panel == kLastPanel && !tutorial.isDone();
        if (tutorial.missions[static_cast<std::size_t>(panel)] && !waits) continue;
        const auto cover = make<Sprite>(Texture::load("panel.png"));
        cover->setPosition(panelPlace(panel, *cover));
        board->add(cover, 0, panel);
    }
    return board;
}

Ref<Sprite> createClearBonusIcon()
{
    return createIcon(MasterData::getInstance().monsters.find(kGiftOfNine));
}
