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

// The dodge of a boss's special or the rush, while its button can be tapped.
struct ActionGame
{
    enum Kind { Dodge, Rush };

    Kind kind;
    float left;  // the share of the dodge's time, or of the rush's gauge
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
struct Fired { int slot; };  // a charge is full, or an enemy is about to act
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

// --- The games

struct Flash {};  // hides the timing game's beginning and its end
struct TimingGameTapped {};
struct Judged { TimingGame::Judgement judgement; int index; };
struct AllPerfect {};
struct RushCutIn {};  // 0.9 s before the rush
enum class ActionResult { Dodged, Struck, RushWon, RushLost };
struct ActionGameResult { ActionResult result; };

struct PartyChanged {};
// clang-format on

}  // namespace event

using Event =
    std::variant<event::Play, event::Number, event::SpeedUp, event::Scene, event::StopActions,
                 event::Attack, event::ChaosStrike, event::StruckOwnSide, event::DrinkThrown,
                 event::DrinkTaken, event::BeanThrown, event::HeroCharges, event::Fired,
                 event::HeroCheers, event::AllStand, event::GetReady, event::SpecialCutIn,
                 event::UltraCutIn, event::EnemyCutIn, event::EnemyBalloon, event::CutInEnds,
                 event::Present, event::Flash, event::TimingGameTapped, event::Judged,
                 event::AllPerfect, event::RushCutIn, event::ActionGameResult, event::PartyChanged>;
using Events = std::vector<Event>;

}  // namespace battle
