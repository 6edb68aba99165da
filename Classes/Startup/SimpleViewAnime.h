#pragma once

#include <vector>

#include "GameLibs/Stage/ViewAnime.h"

// The stage of the loading screen, at the window's upper edge. Its characters need no master table:
// a character's id is also its image number.
class SimpleViewAnime : public ViewAnime
{
public:
    SimpleViewAnime();

    static constexpr float kArriveSeconds = 0.8f;
    static constexpr float kLeaveSeconds = 1.8f;
    static constexpr float kManySeconds = 8;

    // Lets the first slide's character run in.
    void addFirst(unsigned id);
    // The current character leaves and the character `id` follows; `forward` means to the left. Now
    // and then the character `companion` looks in and goes back.
    void switchCharacter(bool forward, unsigned id, unsigned companion);
    // The characters come in one after the other, look around, and leave together.
    void showMenyCharacter(const std::vector<unsigned>& ids);

private:
    Character* bring(unsigned id, int slot, engine::Vec at, bool facesLeft);
    void sendOff(bool left, float distance, float seconds);
    void lookIn(unsigned id, bool forward, float start, float end);
};
