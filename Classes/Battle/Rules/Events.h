#pragma once

#include <variant>
#include <vector>

#include "Classes/Battle/Rules/Animation.h"
#include "Classes/Battle/Rules/Presentation.h"
#include "Classes/Battle/Rules/TimingGame.h"

namespace battle {

// The stage's reports since the last step of the rules.
struct Signals
{
    Members hasHit;    // the member's attack has reached its hit frame
    Members striking;  // the member plays an attack motion
    Members drinkLanded;
    bool healingBeanLanded = false;
    bool beanHit = false;
    bool sceneDone = false;  // a member change includes the switch of the life gauges
    bool cutInInPlace = false;
    bool speedUp = false;
};

// The sounds of a fight. BattleShow knows their files.
enum class Noise {
    Accept,
    Hit,
    Strike,
    Heal,
    Bean,
    Charging,
    BossSpecial,
    Rush,
    Perfect,
    Good,
    Poor,
    Miss,
    AllPerfect,
};

// Things that happen once. The screen reads lasting state from the Fight each frame.
namespace event {

// clang-format off
struct Play { Noise noise; };
struct Number { int value; Side side; bool far = false; bool healing = false; };
struct SpeedUp { bool on; };

// --- Characters

struct Scene { Cue cue; };
struct StopActions { bool enemiesOnly = false; };
struct Attack { int member; };
struct ChaosStrike { int member; };
struct StruckOwnSide { int member; };
struct DrinkThrown { int member; };
struct DrinkTaken { int member; };
struct BeanThrown { bool heals; };

struct HeroCharges {};
// A charge is full, or an enemy is about to act. With `holds` the sparring waits until BeatGoesOn.
struct Fired { int slot; bool holds; };
struct BeatGoesOn {};
struct HeroCheers {};
struct AllStand {};
struct GetReady { bool enemiesToo; };

// --- Cut-ins and presentations

struct SpecialCutIn {};
struct UltraCutIn { int lineage; unsigned monsterId; unsigned skillId; };
struct EnemyCutIn { int picture; unsigned actionId; };
struct EnemyBalloon { int slot; unsigned actionId; };
struct CutInEnds { enum Kind { Special, Ultra, Enemy, Balloon } kind; };
struct Present { Presentation presentation; };

// --- The timing game: its bars are read from the TimingGame

struct TimingGameOpens {};  // behind a white flash
struct TimingGameTapped {};
struct Judged { TimingGame::Judgement judgement; int index; };
struct AllPerfect {};        // TimingGameFades follows after 1 s
struct TimingGameFades {};   // a white flash, 0.1 s before TimingGameCloses
struct TimingGameCloses {};

// --- The dodge and the rush: their gauge is Fight::actionGauge()

enum class ActionGame { Dodge, Rush };
enum class ActionResult { Dodged, Struck, RushWon, RushLost };
struct RushCutIn {};  // ActionGameOpens follows after 0.9 s
struct ActionGameOpens { ActionGame game; };
struct ActionGameCloses {};
struct ActionGameResult { ActionResult result; };

struct PartyChanged {};
// clang-format on

}  // namespace event

using Event =
    std::variant<event::Play, event::Number, event::SpeedUp, event::Scene, event::StopActions,
                 event::Attack, event::ChaosStrike, event::StruckOwnSide, event::DrinkThrown,
                 event::DrinkTaken, event::BeanThrown, event::HeroCharges, event::Fired,
                 event::BeatGoesOn, event::HeroCheers, event::AllStand, event::GetReady,
                 event::SpecialCutIn, event::UltraCutIn, event::EnemyCutIn, event::EnemyBalloon,
                 event::CutInEnds, event::Present, event::TimingGameOpens, event::TimingGameTapped,
                 event::Judged, event::AllPerfect, event::TimingGameFades, event::TimingGameCloses,
                 event::RushCutIn, event::ActionGameOpens, event::ActionGameCloses,
                 event::ActionGameResult, event::PartyChanged>;
using Events = std::vector<Event>;

}  // namespace battle
