#include "GameLibs/Common/Dialog.h"

#include <algorithm>
#include <utility>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/SceneMask.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr std::uint8_t kDarkness = 64;
constexpr int kDarknessZ = 24;

}  // namespace

Dialog::Dialog(Lines lines, Call<> ended, Kind kind) : _kind(kind)
{
    receiveTouches(priority::kPopup, true);
    const float width = size().width;
    const float height =
        size().height - (kind.battle ? kTallStageHeight : kStageHeight + kHeaderHeight);
    add(make<ColorLayer>(kBlack, 255, Size{width, height}));
    Menu* const menu = add(make<Menu>(priority::kPopup));
    _button = addButton(*menu, {picture::kRow, generalText("Next")}, {width / 2, height / 2},
                        {this, [this] { next(); }});
    _skip = addButton(*menu, {kind.endMark ? "end2.png" : "skipButton.png"}, {},
                      {this, [this] { end(); }});
    _skip->setPosition(width - _skip->size().width / 2, height - _skip->size().height / 2);

    if (ViewAnime* const view = ViewAnime::getInstance()) {
        view->setCurtainUp(false);
        if (kind.battle) {
            _darkness =
                view->add(createStageSheet(kBlack, kDarkness, kTallStageHeight), kDarknessZ);
        }
    }
    talk(std::move(lines), std::move(ended));
}

void Dialog::onEnter()
{
    director().cancelTouches();
}

// The root layer owns the stage, so the dialog undoes its changes there when it leaves.
void Dialog::onExit()
{
    ViewAnime* const view = ViewAnime::getInstance();
    if (view && !_kind.battle) view->setCurtainUp(true);
    if (_speaker) _speaker->removeFromParent();
    if (_darkness) _darkness->removeFromParent();
}

// --- Lines

void Dialog::talk(Lines lines, Call<> ended)
{
    _lines = std::move(lines);
    _line = 0;
    _ended = std::move(ended);
    if (!_lines.empty()) reset(_lines[0]);
}

void Dialog::next()
{
    if (_line + 1 < _lines.size()) {
        playSound(sound::kPress);
        reset(_lines[++_line]);
    } else {
        end();
    }
}

void Dialog::end()
{
    if (!_ended) return;
    playSound(sound::kPress);
    _lines.clear();  // Next has nothing more to show
    std::exchange(_ended, {})();
}

// Shows a line. The bust stays while speaker and expression are the same.
void Dialog::reset(const _DialogData& line)
{
    ViewAnime* const view = ViewAnime::getInstance();
    if (!view) return;
    const bool isSameFace =
        _speaker && line.speaker == _shown.speaker && line.expression == _shown.expression;
    if (!isSameFace) {
        log("FaceUp削除");
        view->removeCharacterFaceUp();
    }
    _shown = line;
    const auto speaker = static_cast<unsigned>(line.speaker);
    _speaker =
        view->addCharacterFaceUp({.speaker = speaker,
                                  .text = line.text,
                                  .side = line.display,
                                  .name = MasterData::getInstance().monsters.find(speaker).name,
                                  .expression = line.expression},
                                 false, _kind.battle);
}

void Dialog::showCard(const Ref<Node>& card, Call<> next)
{
    removeSkipButton();
    remove(_card.get());
    _card = add(card);
    card->setPosition(cardPlace(*card, kFooterHeight + getButtonSize().height));
    setButtonPosition({size().width / 2, kFooterHeight + getButtonSize().height / 2});
    talk({}, std::move(next));
}

void Dialog::removeSkipButton()
{
    if (_skip) _skip->removeFromParent();
    _skip = nullptr;
}

Vec cardPlace(const Node& card, float buttonTop)
{
    const Size window = display().windowSize();
    const float height = card.size().height;
    return {window.width / 2, std::max(window.height / 2 - height / 4, buttonTop + height / 2)};
}
