#include "Classes/Startup/CharacterIntroduction.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/MasterData/MasterRows.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Widgets/Bands.h"
#include "engine/Files.h"
#include "engine/Log.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

constexpr char kTitle[] = "よあけのとばり";

constexpr float kDotsBelowTop = 158;
constexpr float kDotDistance = 1.2f;  // in widths of a dot
constexpr char kDotOn[] = "statusBannerOn.png";
constexpr char kDotOff[] = "statusBannerOff.png";
constexpr float kTextHeight = 0.55f;  // of the window
constexpr float kJumperHeight = 0.8f;
constexpr std::uint8_t kWaitingOpacity = 200;

constexpr float kOpenSeconds = 0.5f;  // after the first one has set out
constexpr float kStaySeconds = 10;
constexpr float kTextSeconds = 1;
constexpr int kLongPress = 10;  // steps
constexpr float kSwipe = 10;    // points
constexpr int kMany = 7;

std::string readText(const std::string& who)
{
    std::string text = files::readResource("CharacterIntroduction_" + who + ".txt").value_or("");
    text.erase(text.find_last_not_of("\r\n") + 1);
    return text;
}

ExLabel* addText(Node& layer)
{
    ExLabel* const label = layer.add(ExLabel::create("", whiteText(15)));
    label->setHorizontalAlignment(Align::Center);
    label->setPosition(layer.size().width / 2, layer.size().height * kTextHeight);
    label->setVisible(false);
    return label;
}

}  // namespace

Ref<Sprite> createJumper(Vec place)
{
    const Ref<Sprite> jumper = make<Sprite>(Texture::load("connectFernandes.png"));
    jumper->setPosition(place);
    jumper->run(repeatForever(jumpBy(1, {}, 15)));
    return jumper;
}

CharacterIntroduction::CharacterIntroduction()
    : _stage(add(make<SimpleViewAnime>())),
      _waiting(add(createJumper({size().width / 2, size().height * kJumperHeight}))),
      _text(addText(*this)),
      _oldText(addText(*this))
{
    _waiting->setOpacity(kWaitingOpacity);
    initCharacterIntroduction();
    receiveTouches(0, true);
    schedule(&CharacterIntroduction::step);
}

void CharacterIntroduction::initCharacterIntroduction()
{
    const std::string list = files::readResource("CharacterIntroductionList.txt").value_or("");
    if (list.empty()) return warn("character introduction list file none.");
    for (const Row& line : masterRows(list)) {
        if (line.size() < 2) continue;
        const std::string text = readText(std::to_string(line.id(0)));
        if (!text.empty()) _list.push_back({line.id(0), std::string(line.text(1)), text});
    }
    const std::string all = readText("ALL");
    if (!all.empty()) _list.push_back({0, "", all});
}

// --- Start and end

void CharacterIntroduction::switchCharacterIntroductionStart()
{
    if (slideCount() < 1 || _current >= 0) return;
    _current = 0;
    _stage->addFirst(_list[0].id);
    say(_list[0].name, _list[0].text);
    scheduleOnce(&CharacterIntroduction::callFuncViewAnimeStart, kOpenSeconds);
}

void CharacterIntroduction::callFuncViewAnimeStart()
{
    _waiting->setVisible(false);
    addDots();
    _stage->sceneChangeStartClose();
    ObjCMyStd::setAppIdleTimerEnabled(true);
}

void CharacterIntroduction::callFuncViewAnimeEnd()
{
    ignoreTouches();
    unscheduleAll();
    stopActions();
    for (Node* const part : {_waiting, static_cast<Node*>(_text), static_cast<Node*>(_oldText)}) {
        part->setVisible(false);
    }
    showDots(false);
    _stage->removeCharacter(kEverybody);
    if (_stage->curtain() == Curtain::Open) _stage->sceneChange();
}

// Also when the player goes back to the title meanwhile.
void CharacterIntroduction::onExit()
{
    ObjCMyStd::setAppIdleTimerEnabled(false);
}

void CharacterIntroduction::step()
{
    if (_press == Press::OnStage && ++_pressedSteps == kLongPress) {
        _press = Press::Long;
        showAllCharacter();
    }
    if (_text->isVisible() || _stage->curtain() != Curtain::Open) return;
    _text->setVisible(true);
    _oldText->setVisible(true);
    schedule(&CharacterIntroduction::switchCharacterIntroductionSchedule, kStaySeconds);
}

// --- Dots, one for each character

void CharacterIntroduction::addDots()
{
    for (int i = 0; i < slideCount(); ++i) {
        Sprite* const dot = add(make<Sprite>(Texture::load(i == _current ? kDotOn : kDotOff)));
        const float width = dot->size().width;
        const float first = size().width / 2 - width * static_cast<float>(slideCount()) / 2;
        dot->setPosition(first + width * kDotDistance * static_cast<float>(i),
                         size().height - kDotsBelowTop);
        _dots.push_back(dot);
    }
}

void CharacterIntroduction::showDots(bool visible)
{
    for (Sprite* const dot : _dots) {
        dot->setVisible(visible);
    }
}

// --- From one to the next

bool CharacterIntroduction::canSwitch() const
{
    return !_showsAll && !_changing && _stage->curtain() == Curtain::Open;
}

int CharacterIntroduction::after(int slide, bool forward) const
{
    return (slide + (forward ? 1 : slideCount() - 1)) % slideCount();
}

void CharacterIntroduction::switchCharacterIntroduction(bool forward)
{
    if (!canSwitch()) return;
    _dots[static_cast<std::size_t>(_current)]->setTexture(Texture::load(kDotOff));
    _current = after(_current, forward);
    _dots[static_cast<std::size_t>(_current)]->setTexture(Texture::load(kDotOn));
    const CharacterIntroductionData& next = slide(_current);
    _stage->switchCharacter(forward, next.id, slide(after(_current, forward)).id);
    say(next.name, next.text);
    schedule(&CharacterIntroduction::switchCharacterIntroductionSchedule, kStaySeconds);
}

// No other character can be requested until the text is shown.
void CharacterIntroduction::say(const std::string& name, const std::string& text)
{
    _stage->removeHeadLine();
    _stage->addHeadline(ExLabel::createSmallNumberString(name, yellowText(11)));

    _oldText->setString(_text->text());
    _oldText->run(fadeOut(SimpleViewAnime::kArriveSeconds));
    _text->setString(text);
    _text->setOpacity(0);
    _text->run(sequence(wait(SimpleViewAnime::kArriveSeconds), fadeIn(kTextSeconds)));

    _changing = true;
    run(sequence(wait(SimpleViewAnime::kLeaveSeconds), call(this, [this] { _changing = false; })));
}

// --- All at once

void CharacterIntroduction::showAllCharacter()
{
    if (!canSwitch()) return;
    _showsAll = true;
    unschedule(&CharacterIntroduction::switchCharacterIntroductionSchedule);
    say(kTitle, _list.back().text);
    showDots(false);
    _stage->showMenyCharacter(drawMany());
    scheduleOnce(&CharacterIntroduction::showEndAllCharacter, SimpleViewAnime::kManySeconds);
}

void CharacterIntroduction::showEndAllCharacter()
{
    _showsAll = false;
    showDots(true);
    switchCharacterIntroductionSchedule();
}

// Draws some of the characters at random, each at most once.
std::vector<unsigned> CharacterIntroduction::drawMany() const
{
    std::vector<unsigned> ids;
    for (int i = 0; i < slideCount(); ++i) {
        const unsigned id = slide(i).id;
        if (std::ranges::count(ids, id) == 0) ids.push_back(id);
    }
    const std::size_t many = std::min<std::size_t>(ids.size(), kMany);
    for (std::size_t i = 0; i < many; ++i) {
        const int last = static_cast<int>(ids.size()) - 1;
        std::swap(ids[i], ids[static_cast<std::size_t>(randInt(static_cast<int>(i), last))]);
    }
    ids.resize(many);
    return ids;
}

// --- Touches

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
    const float way = touch.position.x - touch.start.x;
    if (press != Press::None && std::abs(way) > kSwipe) {
        switchCharacterIntroduction(way < 0);
    } else if (press != Press::Long) {
        switchCharacterIntroductionSchedule();
    }
}

void CharacterIntroduction::touchCancelled(const Touch&)
{
    _press = Press::None;
}
