#pragma once

#include <functional>
#include <vector>

#include "Classes/Story/MessageMachine.h"
#include "Classes/Story/Script.h"

namespace story {

// Plays a scene's pages on the stage. Steps and delayed acts end with their page: none reaches the
// next page's cast, and each may keep references to its page's characters.
class Show
{
public:
    using Step = std::function<void()>;

    // Delayed acts run as actions of `screen`.
    Show(engine::Node& screen, ViewAnime& stage, const MessageMachine& messages);

    // --- For the acts

    ViewAnime& stage() const { return _stage; }
    // The index of the message on show, from 1.
    int message() const { return _messages.index(); }
    // The character in a slot, which must be one of the page's cast.
    Character& operator[](int slot) const;
    Character& enter(const Role& role);

    void everyFrame(Step step);
    // Runs the step once, on the first frame on which the condition holds.
    void when(std::function<bool()> condition, Step step);
    void after(float seconds, Step step);
    // Like after(), but the step runs even when the page has ended meanwhile.
    void evenAfterPage(float seconds, Step step);
    // `cleanUp` removes an act's nodes from the stage when the page ends or is skipped.
    void onPageEnd(Step cleanUp);

    // --- For the screen

    void beginPage(const Page& page);
    void step();
    void endPage();

private:
    engine::Node& _screen;
    ViewAnime& _stage;
    const MessageMachine& _messages;
    std::vector<Step> _steps;
    std::vector<Step> _cleanUps;
};

}  // namespace story
