#include "GameLibs/Common/Lesson.h"

#include <string>
#include <utility>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kFadeInSeconds = 2;
constexpr float kProgressMark = 50;

// On a card; fractions count in its width or height.
constexpr float kTextFraction = 0.7f;
constexpr float kLoneTextFraction = 0.55f;
constexpr Vec kAmountCorner{-12, -6};  // lower right, from the card's middle
constexpr float kStoneScale = 0.7f;
constexpr float kItemTextFraction = 0.65f;
constexpr float kItemLineHeight = 11;
constexpr Vec kItemCountFraction{0.6f, 0.55f};

void addText(Sprite& card, const char* key, float heightFraction)
{
    addAt(card, ExLabel::createWithStyle(popupText(key), whiteText(11)),
          LayoutUtility::placeOn(card, {0.5f, heightFraction}));
}

ExLabel* addCount(Sprite& card, int count)
{
    return card.add(ExLabel::createSmallNumberString("×" + CPPMyStd::createNumberWithComma(count),
                                                     yellowText(11)));
}

void addAmount(Sprite& card, int amount, const char* picture, float scale)
{
    addText(card, "TutorialGet", kTextFraction);
    ExLabel* const count = addCount(card, amount);
    count->setAnchor(pivot::kBottomRight);
    count->setPosition(middleOf(card) + kAmountCorner);
    const Vec countLeft = count->position() - Vec{count->size().width, 0};
    addPicture(card, picture, countLeft, pivot::kBottomRight)->setScale(scale);
}

// The text names the items, one a line; their counts stand beside the names.
void addItems(Sprite& card)
{
    addText(card, "TutorialGetItem", kItemTextFraction);
    Vec place = LayoutUtility::placeOn(card, kItemCountFraction);
    for (const LessonItem& item : kLessonItems) {
        ExLabel* const count = addCount(card, item.count);
        count->setAnchor(pivot::kLeft);
        count->setPosition(place);
        place.y -= kItemLineHeight;
    }
}

}  // namespace

Ref<Sprite> createLessonCard(const LessonCard& card)
{
    const auto sheet = createPicture("popupBg.png");
    switch (card.kind) {
        case LessonCard::Stones:
            addAmount(*sheet, card.amount, "buttonBuyStone0.png", kStoneScale);
            break;
        case LessonCard::Gold:
            addAmount(*sheet, card.amount, "makeIconGold.png", 1);
            break;
        case LessonCard::Items:
            addItems(*sheet);
            break;
        case LessonCard::Title:
            addText(*sheet, "TutorialGetTitle", kLoneTextFraction);
            break;
        case LessonCard::End:
            addText(*sheet, "TutorialEnd", kLoneTextFraction);
            break;
    }
    return sheet;
}

Lesson::Lesson(Plan plan) : _plan(std::move(plan))
{
    const auto showPages = [this] {
        createTutorialPopup(*this, _plan.topic, {this, [this] { pagesClosed(); }});
    };
    const auto talk = static_cast<unsigned>(_plan.topic);
    _dialog =
        add(Dialog::create(MasterData::getInstance().dialogues.find(DialogMaster::Tutorial, talk),
                           {this, showPages}, {.battle = _plan.battle}));
    if (_plan.battle) return;
    const Size belowStage{size().width, stageBottom()};
    add(make<ColorLayer>(kBlack, 255, belowStage))
        ->run(sequence(fadeOut(kFadeInSeconds), removeSelf()));
}

void Lesson::pagesClosed()
{
    _dialog->removeSkipButton();
    _plan.report();
    showCard(0);
}

// Past the last card, waits for the server.
void Lesson::showCard(std::size_t index)
{
    if (index == _plan.cards.size()) {
        connecting(this).until(_plan.isReported, kProgressMark).then(_plan.finish);
        return;
    }
    _dialog->showCard(createLessonCard(_plan.cards[index]),
                      {this, [this, index] { showCard(index + 1); }});
}
