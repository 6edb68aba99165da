#include "Classes/Story/Show.h"

#include <algorithm>
#include <cassert>
#include <utility>

using namespace engine;

namespace story {

namespace {

constexpr int kPageActionTag = 1;  // of the screen's actions that end with the page

}  // namespace

Show::Show(Node& screen, ViewAnime& stage, const MessageMachine& messages)
    : _screen(screen), _stage(stage), _messages(messages)
{
}

// --- For the acts

Character& Show::operator[](int slot) const
{
    Character* const character = _stage.getCharaData(slot);
    assert(character);
    return *character;
}

Character& Show::enter(const Role& role)
{
    Character& character = *_stage.addCharacter({.id = role.actor.id,
                                                 .slot = role.slot,
                                                 .at = role.at,
                                                 .z = role.z,
                                                 .facesLeft = role.facing == Left,
                                                 .weapon = role.actor.weapon});
    if (role.manner) role.manner(*this, character);
    return character;
}

void Show::everyFrame(Step step)
{
    _steps.push_back(std::move(step));
}

void Show::when(std::function<bool()> condition, Step step)
{
    everyFrame([condition = std::move(condition), step = std::move(step)]() mutable {
        if (step && condition()) std::exchange(step, nullptr)();
    });
}

void Show::after(float seconds, Step step)
{
    _screen.run(sequence(wait(seconds), call(&_screen, std::move(step))), kPageActionTag);
}

void Show::evenAfterPage(float seconds, Step step)
{
    _screen.run(sequence(wait(seconds), call(&_screen, std::move(step))));
}

void Show::onPageEnd(Step cleanUp)
{
    _cleanUps.push_back(std::move(cleanUp));
}

// --- For the screen

void Show::beginPage(const Page& page)
{
    for (Character* const character : _stage.characters()) {
        const auto isItsSlot = [&](int slot) { return _stage.getCharaData(slot) == character; };
        if (std::ranges::none_of(page.keeps, isItsSlot)) character->removeFromParent();
    }
    if (page.background) {
        _stage.resetBg(*page.background);
        _stage.setCurtainUp(true);
    }
    _stage.setBgScrollFlg(page.scroll);
    for (const Role& role : page.cast) {
        enter(role);
    }
    for (const Act& act : page.acts) {
        act(*this);
    }
}

void Show::step()
{
    // A step may add others, which begin with the next frame.
    std::vector<Step> steps = std::exchange(_steps, {});
    for (const Step& step : steps) {
        step();
    }
    std::ranges::move(_steps, std::back_inserter(steps));
    _steps = std::move(steps);
}

void Show::endPage()
{
    _steps.clear();
    _screen.stopActions(kPageActionTag);
    for (const Step& cleanUp : std::exchange(_cleanUps, {})) {
        cleanUp();
    }
}

}  // namespace story
