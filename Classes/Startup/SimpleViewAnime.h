#pragma once

#include <vector>

#include "GameLibs/Stage/ViewAnime.h"

// The stage of the loading screen, at the window's upper edge. Its characters come and go before
// the game knows anything of them but their pictures.
class SimpleViewAnime : public ViewAnime
{
public:
    SimpleViewAnime();

    static constexpr float kArriveSeconds = 0.8f;
    static constexpr float kLeaveSeconds = 1.8f;
    static constexpr float kManySeconds = 8;

    void addFirst(unsigned id);
    // Whoever is here leaves, and the new one follows; forward means to the left. Now and then
    // somebody else, `curious`, has a look and goes back again.
    void switchCharacter(bool forward, unsigned id, unsigned curious);
    // One after the other they come, look around, and leave together.
    void showMenyCharacter(const std::vector<unsigned>& ids);

private:
    Character* bring(unsigned id, int slot, engine::Vec at, bool facesLeft);
    void leave(bool left, float way, float seconds);
    void lookIn(unsigned id, bool forward, float start, float end);
};
