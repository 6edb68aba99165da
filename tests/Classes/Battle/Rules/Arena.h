#pragma once

#include <algorithm>
#include <deque>
#include <random>
#include <string>

#include "Classes/Battle/Rules/Fight.h"

namespace battle {

// A party of attack 1000 and defence 500 (10,000 hit points, 30 gauge points) against two enemies
// of attack 400 together and 100,000 hit points. Each side hits every 21st step: the enemy for
// 100, the party for 250. Place 4 is empty.
inline Lineup plainLineup()
{
    const auto member = [](int tribe, int attack, int defence) {
        return Member{.present = true,
                      .monsterId = 100u + tribe,
                      .tribe = tribe,
                      .attack = attack,
                      .defence = defence,
                      .action = {.tapCost = 5, .coolSteps = 90}};
    };
    PartyLineup party{.members = {member(0, 0, 0), member(1, 400, 200), member(1, 300, 150),
                                  member(2, 200, 100), Member(), member(3, 100, 50)},
                      .totalDefence = 500};
    party.members[kHero].action = {.drinks = true,
                                   .tapCost = 5,
                                   .coolSteps = 90,
                                   .canBeHeld = true,
                                   .chargeCost = 10,
                                   .chargeSeconds = 1};
    const Stage stage{.enemies = {{.group = 7, .tribe = 6, .attack = 300, .defence = 3000},
                                  {.group = 8, .tribe = 2, .attack = 100, .defence = 2000}}};
    return {.parties = {party},
            .stages = {stage, stage},
            .hero = {.gaugeMax = 30},
            .damageInterval = 20,
            .buttonCoolSteps = 90};
}

// Draws the numbers that a test has queued, and then the highest number: nothing lucky happens.
struct Dice
{
    std::deque<int> queued;

    Draw draw()
    {
        return [this](int, int highest) {
            if (queued.empty()) return highest;
            const int number = queued.front();
            queued.pop_front();
            return number;
        };
    }
};

// Stands in for the screen: sends the signal for each event, after about the time that the stage
// takes.
class BlindScreen
{
public:
    void step(Fight& fight)
    {
        Signals signals{.sceneDone = _sceneSteps == 0, .cutInInPlace = true, .speedUp = speedUp};
        if (_sceneSteps > 0) --_sceneSteps;
        for (int member = 0; member < kMembers; ++member) {
            signals.hasHit[member] = _hits[member].step();
            signals.striking[member] = _hits[member].isRunning();
            signals.drinkLanded[member] = _drinks[member].step();
        }
        if (_bean.step()) (_beanHeals ? signals.healingBeanLanded : signals.beanHit) = true;

        for (const Event& event : fight.step(signals)) {
            std::visit([this](const auto& happened) { see(happened); }, event);
        }
    }

    bool speedUp = true;

private:
    void see(const event::Scene& scene)
    {
        using enum Animation;
        const Animation played = scene.cue.scene;
        const bool endless =
            played == None || played == BattleMain || played == HitRepeatedlyAction;
        _sceneSteps = endless ? -1 : 40;
        _hits = {};  // the scene has other motions for everybody
        _bean.cancel();
    }
    void see(const event::Attack& attack) { _hits[attack.member].start(0.5f); }
    void see(const event::ChaosStrike& strike) { _hits[strike.member].start(0.5f); }
    void see(const event::DrinkThrown& drink) { _drinks[drink.member].start(0.8f); }
    void see(const event::BeanThrown& bean)
    {
        _beanHeals = bean.heals;
        _bean.start(2);
    }
    void see(const event::SpeedUp& speed) { speedUp = speed.on; }
    void see(const auto&) {}

    int _sceneSteps = -1;
    std::array<Delay, kMembers> _hits;
    std::array<Delay, kMembers> _drinks;
    Delay _bean;
    bool _beanHeals = false;
};

// Plays a whole run with fingers that land anywhere at any time, and reports a hang or a figure out
// of bounds.
class RandomFingers
{
public:
    struct Result
    {
        bool cleared = false;
        int steps = 0;
        std::string fault;  // empty: none
    };

    RandomFingers(Lineup lineup, unsigned seed)
        : _random(seed), _fight(std::move(lineup), [this](int a, int b) { return roll(a, b); })
    {
    }

    Result play(int revivals)
    {
        for (int stage = 0; stage < std::ssize(_fight.field().lineup.stages); ++stage) {
            _fight.beginStage(stage);
            _fight.start();
            while (fightOn() && _fight.state() == State::GameOver) {
                _fight.fall();
                if (revivals-- == 0) return _result;
                _fight.cure();
                _fight.revive();
                _fight.restart();
            }
            if (!_result.fault.empty()) return _result;
            _fight.endStage();
        }
        _result.cleared = true;
        return _result;
    }

private:
    static constexpr int kLongestInterruption = 900;  // steps
    static constexpr int kLongestStage = 2'000'000;

    int roll(int lowest, int highest)
    {
        return lowest + static_cast<int>(_random() % (unsigned(highest - lowest) + 1));
    }

    // Returns false after a fault.
    bool fightOn()
    {
        int sameFor = 0;
        int deadFor = 0;
        for (int steps = 0; isFighting(_fight.state()); ++steps, ++_result.steps) {
            const State before = _fight.state();
            if (sameFor < kLongestInterruption / 2) touch();  // taps can keep a rush going
            _screen.step(_fight);
            const bool main = _fight.state() == State::BattleMain;
            sameFor = !main && _fight.state() == before ? sameFor + 1 : 0;
            deadFor = main && !_fight.field().battleLayerActive ? deadFor + 1 : 0;

            if (sameFor > kLongestInterruption) return fail("a state waits for ever");
            if (deadFor > kLongestInterruption) return fail("the buttons stay dead");
            if (steps > kLongestStage) return fail("the stage doesn't end");
            if (!isWithinBounds()) return fail("hit points or gauge out of bounds");
            if ((main || !isFighting(_fight.state())) &&
                (!_screen.speedUp || _fight.actionGame())) {
                return fail("a game was left open, or the speed-up off");
            }
        }
        return true;
    }

    bool fail(const std::string& what)
    {
        _result.fault = what + " in state " + std::to_string(static_cast<int>(_fight.state()));
        return false;
    }

    void touch()
    {
        if (_holdSteps > 0 && --_holdSteps == 0) {
            roll(0, 9) == 0 ? _fight.slideOff() : _fight.release();
        } else if (_holdSteps == 0 && roll(0, 14) == 0) {
            _fight.press(roll(0, kMembers - 1));
            _holdSteps = roll(0, 2) == 0 ? roll(20, 150) : roll(1, 5);
        }
        if (roll(0, 29) < _eagerness) _fight.tap();
        if (roll(0, 299) == 0) _fight.senderMemberChangeStart();
    }

    bool isWithinBounds() const
    {
        const BattleCondition& condition = _fight.condition();
        return condition.enemyHp >= 0 && condition.enemyHp <= condition.enemyHpMax &&
               std::ranges::all_of(condition.partyCondition, [](const _partyConditionData& party) {
                   return party.hp >= 0 && party.hp <= party.hpMax && party.gauge >= 0 &&
                          party.gauge <= static_cast<float>(party.gaugeMax);
               });
    }

    std::mt19937 _random;
    Fight _fight;
    BlindScreen _screen;
    const int _eagerness = roll(0, 4);  // taps a second in the games
    int _holdSteps = 0;
    Result _result;
};

}  // namespace battle
