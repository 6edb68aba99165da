#include "Classes/Startup/CharacterIntroduction.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/MasterData/MasterRows.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Files.h"
#include "engine/Log.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

constexpr char kGameTitle[] = "よあけのとばり";

constexpr float kDotsBelowTop = 158;
// As parts of the window's size.
constexpr Vec kTextPart{0.5f, 0.55f};
constexpr Vec kMascotPart{0.5f, 0.8f};
constexpr std::uint8_t kMascotOpacity = 200;

constexpr float kOpenSeconds = 0.5f;  // from the first character's start until the curtain opens
constexpr float kStaySeconds = 10;    // of a slide
constexpr float kTextFadeSeconds = 1;
constexpr int kLongPressSteps = 10;
constexpr float kSwipeDistance = 10;  // points
constexpr int kCrowdSize = 7;

std::string readText(const std::string& id)
{
    std::string text = files::readResource("CharacterIntroduction_" + id + ".txt").value_or("");
    text.erase(text.find_last_not_of("\r\n") + 1);
    return text;
}

ExLabel* addText(Node& layer)
{
    ExLabel* const label =
        addLabel(layer, "", whiteText(15), LayoutUtility::placeOn(layer, kTextPart));
    label->setHorizontalAlignment(Align::Center);
    label->setVisible(false);
    return label;
}

}  // namespace

CharacterIntroduction::CharacterIntroduction()
    : _stage(add(make<SimpleViewAnime>())),
      _mascot(
          addJumpingMascot(*this, LayoutUtility::placeOn(*this, kMascotPart), kMascotJumpHeight)),
      _text(addText(*this)),
      _oldText(addText(*this))
{
    _mascot->setOpacity(kMascotOpacity);
    initCharacterIntroduction();
    const auto slides = static_cast<std::size_t>(std::max(0, slideCount()));
    _dots = addAt(*this, make<PageDots>(slides, PageDots::Align::OffCentre),
                  {size().width / 2, size().height - kDotsBelowTop});
    _dots->setVisible(false);
    receiveTouches(priority::kScreen, true);
    schedule(&CharacterIntroduction::viewAnimeStartCheck);
    schedule(&CharacterIntroduction::countPress);
}

void CharacterIntroduction::initCharacterIntroduction()
{
    const std::string list = files::readResource("CharacterIntroductionList.txt").value_or("");
    if (list.empty()) return warn("character introduction list file none.");
    for (const Row& line : masterRows(list)) {
        if (line.size() < 2) continue;
        const std::string text = readText(std::to_string(line.id(0)));
        if (!text.empty()) _slides.push_back({line.id(0), std::string(line.text(1)), text});
    }
    const std::string all = readText("ALL");
    if (!all.empty()) _slides.push_back({0, "", all});
}

// --- Start and end

void CharacterIntroduction::switchCharacterIntroductionStart()
{
    if (slideCount() < 1 || _current >= 0) return;
    _current = 0;
    _stage->addFirst(_slides[0].id);
    showTexts(_slides[0].name, _slides[0].text);
    scheduleOnce(&CharacterIntroduction::callFuncViewAnimeStart, kOpenSeconds);
}

void CharacterIntroduction::callFuncViewAnimeStart()
{
    _mascot->setVisible(false);
    _dots->show(0);
    _dots->setVisible(true);
    _stage->sceneChangeStartClose();
    ObjCMyStd::setAppIdleTimerEnabled(true);
}

void CharacterIntroduction::callFuncViewAnimeEnd()
{
    ignoreTouches();
    unscheduleAll();
    stopActions();
    for (Node* const part : {_mascot, static_cast<Node*>(_text), static_cast<Node*>(_oldText)}) {
        part->setVisible(false);
    }
    _dots->setVisible(false);
    _stage->removeCharacter(kEverybody);
    if (_stage->curtain() == Curtain::Open) _stage->sceneChange();
}

// Lets the screen lock again, also when the player goes back to the title during the load.
void CharacterIntroduction::onExit()
{
    ObjCMyStd::setAppIdleTimerEnabled(false);
}

// Shows the texts and starts the slides' timer once the curtain has opened.
void CharacterIntroduction::viewAnimeStartCheck()
{
    if (_stage->curtain() != Curtain::Open) return;
    unschedule(&CharacterIntroduction::viewAnimeStartCheck);
    _text->setVisible(true);
    _oldText->setVisible(true);
    schedule(&CharacterIntroduction::switchCharacterIntroductionSchedule, kStaySeconds);
}

// --- From one slide to the next

bool CharacterIntroduction::canSwitch() const
{
    return !_showsAll && !_changing && _stage->curtain() == Curtain::Open;
}

int CharacterIntroduction::neighbourOf(int slide, bool forward) const
{
    return (slide + (forward ? 1 : slideCount() - 1)) % slideCount();
}

void CharacterIntroduction::switchCharacterIntroduction(bool forward)
{
    if (!canSwitch()) return;
    _current = neighbourOf(_current, forward);
    switchCharacterIntroductionProc(forward);
    schedule(&CharacterIntroduction::switchCharacterIntroductionSchedule, kStaySeconds);
}

void CharacterIntroduction::switchCharacterIntroductionProc(bool forward)
{
    const CharacterIntroductionData& next = slide(_current);
    _stage->switchCharacter(forward, next.id, slide(neighbourOf(_current, forward)).id);
    _dots->show(static_cast<std::size_t>(_current));
    showTexts(next.name, next.text);
}

// No other character can be requested until the text is shown.
void CharacterIntroduction::showTexts(const std::string& name, const std::string& text)
{
    _stage->removeHeadLine();
    _stage->addHeadline(ExLabel::createSmallNumberString(name, yellowText(11)));

    _oldText->setString(_text->text());
    _oldText->run(fadeOut(SimpleViewAnime::kArriveSeconds));
    _text->setString(text);
    _text->setOpacity(0);
    _text->run(sequence(wait(SimpleViewAnime::kArriveSeconds), fadeIn(kTextFadeSeconds)));

    _changing = true;
    run(sequence(wait(SimpleViewAnime::kLeaveSeconds), call(this, [this] { _changing = false; })));
}

// --- All at once

void CharacterIntroduction::showAllCharacter()
{
    if (!canSwitch()) return;
    _showsAll = true;
    unschedule(&CharacterIntroduction::switchCharacterIntroductionSchedule);
    showTexts(kGameTitle, _slides.back().text);
    _dots->setVisible(false);
    _stage->showMenyCharacter(drawCrowd());
    scheduleOnce(&CharacterIntroduction::showEndAllCharacter, SimpleViewAnime::kManySeconds);
}

void CharacterIntroduction::showEndAllCharacter()
{
    _showsAll = false;
    _dots->setVisible(true);
    switchCharacterIntroductionSchedule();
}

// Draws some of the characters at random, each at most once.
std::vector<unsigned> CharacterIntroduction::drawCrowd() const
{
    std::vector<unsigned> ids;
    for (int i = 0; i < slideCount(); ++i) {
        const unsigned id = slide(i).id;
        if (std::ranges::count(ids, id) == 0) ids.push_back(id);
    }
    const std::size_t many = std::min<std::size_t>(ids.size(), kCrowdSize);
    for (std::size_t i = 0; i < many; ++i) {
        const int last = static_cast<int>(ids.size()) - 1;
        std::swap(ids[i], ids[static_cast<std::size_t>(randInt(static_cast<int>(i), last))]);
    }
    ids.resize(many);
    return ids;
}

// --- Touches

void CharacterIntroduction::countPress()
{
    if (_press != Press::OnStage || ++_pressedSteps != kLongPressSteps) return;
    _press = Press::Long;
    showAllCharacter();
}

bool CharacterIntroduction::isOnStage(const Touch& touch) const
{
    return touch.position.y >= size().height - kStageHeight;
}

bool CharacterIntroduction::touchBegan(const Touch& touch)
{
    if (_showsAll) return false;
    _press = isOnStage(touch) ? Press::OnStage : Press::None;
    _pressedSteps = 0;
    return true;
}

void CharacterIntroduction::touchMoved(const Touch& touch)
{
    if (!isOnStage(touch)) _press = Press::None;
}

void CharacterIntroduction::touchEnded(const Touch& touch)
{
    const Press press = std::exchange(_press, Press::None);
    const float distance = touch.position.x - touch.start.x;
    if (press != Press::None && std::abs(distance) > kSwipeDistance) {
        switchCharacterIntroduction(distance < 0);
    } else if (press != Press::Long) {
        switchCharacterIntroductionSchedule();
    }
}

void CharacterIntroduction::touchCancelled(const Touch&)
{
    _press = Press::None;
}
