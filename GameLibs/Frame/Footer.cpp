#include "GameLibs/Frame/Footer.h"

#include <algorithm>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/IconEnhance.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// From left to right.
constexpr struct
{
    FooterButton key;
    const char* picture;
    Place goal;
} kButtons[] = {
    {FooterButton::Home, "footerButton1", place::kHome},
    {FooterButton::Adventure, "footerButton6", place::kContinentSelect},
    {FooterButton::Land, "footerButton2", place::kLandMenu},
    {FooterButton::Summon, "footerButton3", place::kSummonMonsterLoading},
    {FooterButton::Market, "footerButton5", place::kMarketMenu},
};
constexpr float kButtonGap = 1.6f;

// After a screen's return button, which covers the first button, even when the footer is the newer.
constexpr int kButtonPriority = priority::kMenu + 1;
constexpr int kTouchPriority = 1;  // after the screen and all its nodes

// The button at which the tutorial points, by tutorial number.
constexpr std::pair<int, FooterButton> kTutorialButtons[] = {
    {1, FooterButton::Adventure}, {2, FooterButton::Adventure}, {4, FooterButton::Land},
    {5, FooterButton::Land},      {6, FooterButton::Market},
};

// The kinds of the settings' icon texts that belong to a button.
enum IconTextKind { kLandTexts = 3, kMarketTexts = 4, kSummonTexts = 5 };

// Keeps the light below the footer's edge: the rows of a list would cover what stands out.
constexpr float kLightDrop = 3;

constexpr Vec kHandPlace{5, 30};
constexpr Vec kHandSwing{-6, 10};
constexpr float kHandDegrees = -30;
constexpr float kHandSeconds = 0.8f;  // each way
constexpr float kHandScale = 0.75f;
constexpr float kHandGrownScale = 1.23f;

constexpr Vec kLabelPart{0.5f, 0.85f};  // of the button's size
constexpr TextStyle kOneLineStyle = redText(14);
constexpr TextStyle kManyLinesStyle = redText(11);

// Marks the land's button while the workshop has a product to collect. The tutorial's own mark
// stays until a press.
void markFinishedWork(GameData& game)
{
    const UserData& user = UserData::getInstance();
    const std::time_t now = game.getSystemTime();
    const auto isFinished = [now](const _MakeSlotData& slot) {
        return slot.recipeId > 0 && slot.finish <= now;
    };
    if (std::ranges::any_of(user.make.slots(), isFinished)) {
        game.footerEmphasis.insert(FooterButton::Land);
    } else if (user.tutorial.isDone()) {
        game.footerEmphasis.erase(FooterButton::Land);
    }
}

std::vector<std::string> campaignTexts(FooterButton key)
{
    const auto texts = [](IconTextKind kind, int subId) {
        const GameData& game = GameData::getInstance();
        return game.settings.getIconFontText(kind, subId, game.getSystemTime());
    };
    if (key == FooterButton::Market) return texts(kMarketTexts, 0);
    if (key == FooterButton::Land && IconEnhance::isIconEnhance(IconEnhance::RefineUp))
        return texts(kLandTexts, 0);
    if (key != FooterButton::Summon) return {};
    // The server may announce more summons than the three that the player finds there.
    std::vector<std::string> summons;
    for (const int summon : {1, 2, 3}) {
        std::ranges::move(texts(kSummonTexts, summon), std::back_inserter(summons));
    }
    return summons;
}

}  // namespace

Footer::Footer()
{
    const Sprite* const bar =
        addPicture(*this, "footerBg.png", {size().width / 2, 0}, pivot::kBottom);
    _menu = addAt(*this, make<Menu>(kButtonPriority), {size().width / 2, bar->size().height / 2});
    for (const auto& row : kButtons) {
        const std::string name = row.picture;
        _buttons[row.key].item = _menu->add(
            MenuItem::create({name + ".png", name + "Push.png", name + "Mask.png"},
                             {this, [this, &row] { pushButtonUtility(row.key, row.goal); }}));
    }
    _menu->layOutRow(kButtonGap);
    receiveTouches(kTouchPriority, true);

    GameData& game = GameData::getInstance();
    for (const auto& [number, key] : kTutorialButtons) {
        if (number != UserData::getInstance().tutorial.tutorialNum) continue;
        game.footerEmphasis.insert(key);
        game.footerHands.insert(key);
    }
    proc();
}

void Footer::pushButtonUtility(FooterButton key, Place goal)
{
    GameData& game = GameData::getInstance();
    if (!game.requestScene(goal)) return;
    // Removes the characters at once, unless the mask is about to hide the whole stage.
    ViewAnime* const stage = ViewAnime::getInstance();
    if (stage && game.mask == GameData::Mask::List) stage->removeCharacter(kEverybody);
    game.footerEmphasis.erase(key);
    game.footerHands.erase(key);
    showMarks(key);
}

void Footer::proc()
{
    GameData& game = GameData::getInstance();
    markFinishedWork(game);
    _menu->setEnabled(!game.isFooterLocked());
    const TutorialData& tutorial = UserData::getInstance().tutorial;
    // Campaign labels are refreshed only at a change of screen, which is soon enough.
    const bool refreshesLabels = _labelledPlace != game.requested && tutorial.isDone();
    for (const auto& [key, button] : _buttons) {
        button.item->setEnabled(tutorial.opensFooterButton(static_cast<int>(key)));
        showMarks(key);
        if (refreshesLabels) addIconEnhance(key);
    }
    if (refreshesLabels) _labelledPlace = game.requested;
}

// --- The light and the hand

void Footer::showMarks(FooterButton key)
{
    const GameData& game = GameData::getInstance();
    Button& button = _buttons.at(key);
    game.footerEmphasis.contains(key) ? setEmphasize(button) : deleteEmphasize(button);
    game.footerHands.contains(key) ? setHandEmphasize(button) : deleteHandEmphasize(button);
}

void Footer::setEmphasize(Button& button)
{
    if (button.light) return;
    button.light = AlterationSine::viewSine(*button.item);
    button.light->setPosition(button.light->position() - Vec{0, kLightDrop});
}

void Footer::deleteEmphasize(Button& button)
{
    button.item->remove(std::exchange(button.light, nullptr));
}

void Footer::setHandEmphasize(Button& button)
{
    if (button.hand) return;
    button.hand = addPicture(*button.item, "arrowIcon.png", kHandPlace);
    button.hand->setRotation(kHandDegrees);
    button.hand->setScale(kHandScale);
    button.hand->run(repeatForever(sequence(
        together(moveBy(kHandSeconds, kHandSwing), scaleTo(kHandSeconds, kHandGrownScale)),
        together(moveBy(kHandSeconds, kHandSwing * -1), scaleTo(kHandSeconds, kHandScale)))));
}

void Footer::deleteHandEmphasize(Button& button)
{
    button.item->remove(std::exchange(button.hand, nullptr));
}

// --- Campaign labels

// No campaign labels on a highlighted button: they would cover the highlight.
void Footer::addIconEnhance(FooterButton key)
{
    Button& button = _buttons.at(key);
    for (Node* const label : std::exchange(button.campaignLabels, {})) {
        button.item->remove(label);
    }
    if (button.light) return;
    for (const std::string& text : campaignTexts(key)) {
        const std::string lines = CPPMyStd::strReplace(text, "#n", "\n");
        const auto label =
            ExLabel::createWithStyle(lines, lines == text ? kOneLineStyle : kManyLinesStyle);
        LayoutUtility::fitWidth(*label, button.item->size().width);
        button.campaignLabels.push_back(
            addAt(*button.item, label, placeOn(*button.item, kLabelPart)));
    }
    takeTurns(button.campaignLabels);
}
