#include "GameLibs/Frame/Footer.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Pictures/IconEnhance.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "GameLibs/Widgets/TakeTurns.h"
#include "engine/Sprite.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// From left to right.
struct ButtonRow
{
    int picture;
    Place place;
    int texts = 0;  // under which the server's texts for it are known; 0: it has none
};
constexpr ButtonRow kRows[] = {
    {1, place::kHome},          {6, place::kContinentSelect},
    {2, place::kLandMenu, 3},   {3, place::kSummonMonsterLoading, 5},
    {5, place::kMarketMenu, 4},
};
constexpr int kMonsters = 3;
constexpr int kSummons = 4;
constexpr float kGap = 1.6f;
// After a screen's return button, which covers the first button, even when the footer is the newer.
constexpr int kButtonPriority = priority::kMenu + 1;
constexpr int kTouchPriority = 1;  // after the screen and all that is on it

// Which button the tutorial points at, by its number.
constexpr int kTutorialButtons[] = {0, 2, 2, 0, 3, 3, 5, 0};

// Places on a button, as parts of its size, and in points.
constexpr Vec kLight{0.15f, 1};
constexpr Vec kText{0.5f, 0.85f};
constexpr Vec kHand{5, 30};
constexpr Vec kHandWay{-6, 10};
constexpr float kHandSeconds = 0.8f;
constexpr float kHandScale = 0.75f;
constexpr float kHandGrownScale = 1.23f;

constexpr float kTextSize = 14;
constexpr float kSmallTextSize = 11;  // for several lines

Ref<Node> createLight(const Node& button)
{
    const auto light = make<AlterationSine>();
    light->setPosition(placeOn(button, kLight));
    return light;
}

Ref<Node> createHand(const Node&)
{
    const auto hand = make<Sprite>(Texture::load("arrowIcon.png"));
    hand->setPosition(kHand);
    hand->setRotation(-30);
    hand->setScale(kHandScale);
    hand->run(repeatForever(sequence(
        together(moveBy(kHandSeconds, kHandWay), scaleTo(kHandSeconds, kHandGrownScale)),
        together(moveBy(kHandSeconds, kHandWay * -1), scaleTo(kHandSeconds, kHandScale)))));
    return hand;
}

void show(Node*& mark, bool wanted, Node& button, Ref<Node> (*create)(const Node&))
{
    if (wanted == (mark != nullptr)) return;
    if (mark) button.remove(mark);
    mark = wanted ? button.add(create(button)) : nullptr;
}

// Marks the footer when the workshop has a product to collect.
void markFinishedWork(GameData& game)
{
    const auto& slots = UserData::getInstance().make.slots();
    const std::time_t now = game.getSystemTime();
    if (std::ranges::any_of(slots, [now](const _MakeSlotData& slot) {
            return slot.recipeId > 0 && slot.finish <= now;
        }))
        game.footerEmphasis[kMonsters] = 1;
}

std::vector<std::string> campaignsOf(int number)
{
    const int kind = kRows[number - 1].texts;
    const bool isOver = number == kMonsters && !IconEnhance::isIconEnhance(IconEnhance::RefineUp);
    if (kind == 0 || isOver) return {};
    const auto texts = [kind](int part) {
        const GameData& game = GameData::getInstance();
        return game.settings.getIconFontText(kind, part, game.getSystemTime());
    };
    if (number != kSummons) return texts(0);
    // The server may announce more summons than the player finds there.
    std::vector<std::string> summons;
    for (const int summon : {1, 2, 3}) {
        std::ranges::move(texts(summon), std::back_inserter(summons));
    }
    return summons;
}

}  // namespace

Footer::Footer()
{
    Sprite* const bar = add(make<Sprite>(Texture::load("footerBg.png")));
    bar->setPosition(size().width / 2, bar->size().height / 2);
    _menu = add(make<Menu>(kButtonPriority));
    _menu->setPosition(bar->position());
    for (const ButtonRow& row : kRows) {
        const int number = static_cast<int>(_buttons.size()) + 1;
        const std::string name = "footerButton" + std::to_string(row.picture);
        _buttons.push_back(
            {_menu->add(MenuItem::create({name + ".png", name + "Push.png", name + "Mask.png"},
                                         {this, [this, number] { pushButtonUtility(number); }}))});
    }
    _menu->layOutRow(kGap);
    receiveTouches(kTouchPriority, true);

    GameData& game = GameData::getInstance();
    const int tutorial =
        std::clamp(UserData::getInstance().tutorial.number, 0, TutorialData::kDone);
    if (const int pointedAt = kTutorialButtons[tutorial]) {
        game.footerEmphasis[pointedAt] = 1;
        game.footerHands[pointedAt] = 1;
    }
    proc();
}

void Footer::pushButtonUtility(int number)
{
    GameData& game = GameData::getInstance();
    if (!game.requestScene(kRows[number - 1].place)) return;
    // Removes the characters at once, unless the mask is about to hide the whole stage.
    ViewAnime* const stage = ViewAnime::getInstance();
    if (stage && game.mask == GameData::Mask::List) stage->removeCharacter(kEverybody);
    game.footerEmphasis.erase(number);
    game.footerHands.erase(number);
    showMarks(number);
}

void Footer::proc()
{
    GameData& game = GameData::getInstance();
    markFinishedWork(game);
    _menu->setEnabled(game.footerButtonsEnabled);
    const TutorialData& tutorial = UserData::getInstance().tutorial;
    // Campaign labels are refreshed only at a change of scene, which is soon enough.
    const bool tells = _place != game.requested && tutorial.isDone();
    for (int number = 1; number <= static_cast<int>(_buttons.size()); ++number) {
        _buttons[number - 1].item->setEnabled(tutorial.opensFooterButton(number));
        showMarks(number);
        if (tells) addIconEnhance(number);
    }
    if (tells) _place = game.requested;
}

void Footer::showMarks(int number)
{
    const GameData& game = GameData::getInstance();
    const auto isSet = [number](const std::map<int, int>& marks) {
        const auto mark = marks.find(number);
        return mark != marks.end() && mark->second != 0;
    };
    Button& button = _buttons[number - 1];
    show(button.light, isSet(game.footerEmphasis), *button.item, createLight);
    show(button.hand, isSet(game.footerHands), *button.item, createHand);
}

// No campaign labels on a highlighted button: they would cover the highlight.
void Footer::addIconEnhance(int number)
{
    Button& button = _buttons[number - 1];
    for (Node* const text : button.texts) {
        button.item->remove(text);
    }
    button.texts.clear();

    if (button.light) return;
    for (const std::string& text : campaignsOf(number)) {
        const std::string lines = CPPMyStd::strReplace(text, "#n", "\n");
        const bool isLong = lines != text;
        const auto label =
            ExLabel::createWithStyle(lines, redText(isLong ? kSmallTextSize : kTextSize));
        label->setPosition(placeOn(*button.item, kText));
        LayoutUtility::fitWidth(*label, button.item->size().width);
        button.texts.push_back(button.item->add(label));
    }
    takeTurns(button.texts);
}
