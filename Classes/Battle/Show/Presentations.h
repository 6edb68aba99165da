#pragma once

#include <functional>

#include "Classes/Battle/Rules/Presentation.h"
#include "Classes/Battle/Show/Troupe.h"

// Shows an enemy's action or an ultimate skill after its cut-in: marks over the strengthened
// characters, effects over the struck ones, and their fall. Each kind is a row of one table, and
// has its moments in timesOf() (Rules/Presentation.h), without which the fight never shows it. The
// node draws nothing; it holds the delays, so that they pause with the stage.
class Presentations : public engine::Node
{
public:
    // Souls fly on `screen`, down to the buttons.
    Presentations(Troupe& troupe, engine::Node& screen) : _troupe(troupe), _screen(screen) {}

    // An unknown kind shows nothing.
    void effectStart(const battle::Presentation& presentation);

    // Reads the pictures of a kind beside the main thread.
    static void loadAhead(int kind);

private:
    void after(float seconds, std::function<void()> act);
    void effectAppearance(float seconds, unsigned effect, engine::Vec at, int z);
    // Marks over the characters that have the tribe (0: any) and the slot (kNobody: any).
    void partyPowerUpEffect(int kind, int tribe, int slot);
    void enemyPowerUpEffect(int kind, int tribe, int slot);
    void markEach(const std::vector<Fighter>& fighters, int kind, int tribe, int slot);
    void showMarks(const battle::Presentation& presentation);
    void lunge(const battle::Presentation& presentation);

    Troupe& _troupe;
    engine::Node& _screen;
};
