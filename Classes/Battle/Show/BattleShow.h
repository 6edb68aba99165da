#pragma once

#include <optional>

#include "Classes/Battle/Rules/Events.h"
#include "Classes/Battle/Show/Choreography.h"
#include "Classes/Battle/Show/CutIns.h"
#include "Classes/Battle/Show/Presentations.h"
#include "Classes/Battle/Show/StatusIcons.h"
#include "Classes/Battle/Show/Troupe.h"

class ActionGameView;
class TimingGameView;

// All that is seen and heard of a fight, apart from buttons and gauges. BattleShow decides nothing.
// A step of the battle is: step(), gatherSignals(), the rules, perform() for each event, follow().
class BattleShow
{
public:
    // The mini games go onto `screen`, whose places are the window's. Only the destructor may
    // run after `stage` or `screen` has gone.
    BattleShow(ViewAnime& stage, engine::Node& screen);
    ~BattleShow();

    // The scenes stand still while the stage is paused.
    void step();
    // The stage's reports since the last call; `speedUp` is left to the caller.
    battle::Signals gatherSignals();
    // SpeedUp and PartyChanged are left to the caller.
    void perform(const battle::Event& event);

    // The lasting state of the fight.
    struct Lasting
    {
        battle::StatusMarks marks;
        battle::Members stone;
        battle::Members blownAway;
        battle::Members confused;
        bool beatStopped = false;
        const battle::TimingGame* timingGame = nullptr;
        std::optional<battle::ActionGame> actionGame;
    };
    void follow(const Lasting& lasting);

    // Whether a point of the window is on the button of the dodge or the rush.
    bool hitsActionButton(engine::Vec point) const;
    // Takes the icons, a cut-in and the mini games off. The characters stay.
    void clear();

    // Reads pictures beside the main thread, so that no first use costs a frame: those of these
    // presentation kinds and cut-ins. The constructor reads the pictures that every battle needs.
    static void loadAhead(const std::vector<int>& presentationKinds,
                          const std::vector<unsigned>& cutinIds);

    Troupe troupe;
    Choreography scenes{troupe};

private:
    struct Performer;
    void followGames(const Lasting& lasting);
    void openTimingGame();

    ViewAnime& _stage;
    engine::Node& _screen;
    const engine::Ref<Presentations> _presentations;
    CutIns _cutIns{_stage};
    StatusIcons _icons{_stage};
    engine::Weak<TimingGameView> _timingGame;
    engine::Weak<ActionGameView> _actionGame;
};
