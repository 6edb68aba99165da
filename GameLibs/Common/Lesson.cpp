#include "GameLibs/Common/Lesson.h"

#include <string>
#include <utility>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kFadeInSeconds = 2;
constexpr float kProgressMark = 50;  // percent of the connecting bar

// On a card; fractions count in its width or height.
constexpr float kTextFraction = 0.7f;
constexpr float kLoneTextFraction = 0.55f;
constexpr float kAmountDrop = 6;  // from the card's middle to the lower edge
constexpr float kStoneScale = 0.7f;
constexpr float kItemTextFraction = 0.65f;
constexpr float kItemLineHeight = 11;
constexpr Vec kItemCountFraction{0.6f, 0.55f};

Ref<Sprite> createCard(const char* textKey, float heightFraction)
{
    const Ref<Sprite> card = createPicture(picture::kPanel);
    addAt(*card, ExLabel::createWithStyle(popupText(textKey), whiteText(11)),
          LayoutUtility::placeOn(*card, {0.5f, heightFraction}));
    return card;
}

ExLabel* addCount(Sprite& card, int count, Vec place, Vec anchor)
{
    const std::string text = "×" + CPPMyStd::createNumberWithComma(count);
    ExLabel* const label =
        addAt(card, ExLabel::createSmallNumberString(text, yellowText(11)), place);
    label->setAnchor(anchor);
    return label;
}

// Picture and amount stand below the text, together in its middle.
Ref<Sprite> createAmountCard(int amount, const char* picture, float scale)
{
    const Ref<Sprite> card = createCard("TutorialGet", kTextFraction);
    Sprite* const icon = addPicture(*card, picture, {}, pivot::kBottomRight);
    icon->setScale(scale);
    ExLabel* const count = addCount(*card, amount, {}, pivot::kBottomLeft);
    const float iconShare = icon->size().width * scale - count->size().width;
    const Vec seam = middleOf(*card) + Vec{iconShare / 2, -kAmountDrop};
    icon->setPosition(seam);
    count->setPosition(seam);
    return card;
}

Ref<Sprite> createGetStonePopUp(int stones)
{
    return createAmountCard(stones, picture::kStone, kStoneScale);
}

Ref<Sprite> createGetGoldPopUp(int gold)
{
    return createAmountCard(gold, picture::kGold, 1);
}

// The text names the items, one a line; the counts stand beside the names.
Ref<Sprite> createGetItemPopUp()
{
    const Ref<Sprite> card = createCard("TutorialGetItem", kItemTextFraction);
    Vec place = LayoutUtility::placeOn(*card, kItemCountFraction);
    for (const LessonItem& item : kLessonItems) {
        addCount(*card, item.count, place, pivot::kLeft);
        place.y -= kItemLineHeight;
    }
    return card;
}

Ref<Sprite> createGetTitlePopUp()
{
    return createCard("TutorialGetTitle", kLoneTextFraction);
}

}  // namespace

Ref<Sprite> createLessonCard(const LessonCard& card)
{
    switch (card.kind) {
        case LessonCard::Stones:
            return createGetStonePopUp(card.amount);
        case LessonCard::Gold:
            return createGetGoldPopUp(card.amount);
        case LessonCard::Items:
            return createGetItemPopUp();
        case LessonCard::Title:
            return createGetTitlePopUp();
        case LessonCard::End:
            break;
    }
    return createCard("TutorialEnd", kLoneTextFraction);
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
    add(createSceneMask(belowStage))->run(sequence(fadeOut(kFadeInSeconds), removeSelf()));
}

void Lesson::pagesClosed()
{
    _dialog->removeSkipButton();
    _plan.report();
    showCard(0);
}

// An index past the last card starts the wait for the server.
void Lesson::showCard(std::size_t index)
{
    if (index == _plan.cards.size()) {
        connecting(this).until(_plan.isReported, kProgressMark).then(_plan.finish);
        return;
    }
    _dialog->showCard(createLessonCard(_plan.cards[index]),
                      {this, [this, index] { showCard(index + 1); }});
}
