#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "Classes/MasterData/CharacterKind.h"
#include "GameLibs/Widgets/MySuperAnimNode.h"
#include "engine/Node.h"

class CharacterStage;

// The motions of ordinary characters. Each large boss numbers its few motions in its own way.
namespace Motion {

enum : int {
    Stand = 0,
    Walk = 1,
    Run = 2,
    Cheer = 3,
    FallForward = 4,  // and stays down
    FallBack = 5,     // and stays down
    Strike = 6,
    Ready = 7,
    Throw = 8,
    Beaten = 9,
    Despair = 10,  // and keeps the pose
    Nod = 11,
    Fret = 12,
    RiseFromFront = 13,
    RiseFromBack = 14,
    March = 15,
    Crash = 16,
    HeroThrow = 17,
    Hammer = 18,
    HammerAgain = 19,
    HammerLastBlow = 20,
    Stretch = 21,
    // Each tribe has an attack and a strong attack; see attackMotion().
    UndeadAttack = 22,
    DevilAttack = 23,
    SpecterAttack = 24,
    BeelzebubAttack = 25,
    MachineAttack = 26,
    Charge = 27,
    Clash = 28,
    Guard = 30,
    Skid = 31,
    Lunge = 32,
    Leap = 33,   // the attack of humans
    Offer = 34,  // holds out the item instead of throwing it
    UndeadStrongAttack = 35,
    DevilStrongAttack = 36,
    SpecterStrongAttack = 37,
    BeelzebubStrongAttack = 38,
    MachineStrongAttack = 39,
    Lifted = 40,       // hangs from the player's finger
    WatchLifted = 41,  // while another character is lifted
};

}  // namespace Motion

// The kinds of body (MotionMaster).
namespace body {

enum : int { kOrdinary, kDragon, kWithObject, kGolem, kVajura, kFernand };

}  // namespace body

// A character to add to a stage, and its place. Presentations list these in tables.
struct Cast
{
    static constexpr unsigned kHero = 1;

    unsigned id;  // of the monster, or the hero
    int slot;     // see CharacterStage
    engine::Vec at;
    int z = 0;
    bool facesLeft = false;
    unsigned weapon = 0;  // the weapon's image number
    unsigned avatar = 0;  // the hero's guise; 0: the one that the player wears
    unsigned image = 0;   // not 0: an ordinary body with this picture, without the master data
};

// A monster, a person or one of the large bosses. It plays numbered motions and moves with actions,
// like any node:
//
//     chara->run(sequence(playLooped(Motion::Run), moveBy(1, {150, 0}), playOnce(Motion::Cheer)));
//
// position() is the lower left corner of the character's box; the figure stands in its middle.
class Character : public engine::Layer
{
public:
    Character(CharacterStage& stage, const Cast& cast);

    // setCharacterPosition() and Cast::at add this to y, in points.
    static constexpr float CHARA_CORRECT_POSITIONY = -55;
    void setCharacterPosition(engine::Vec place);

    // --- Motions

    // Plays a motion in a loop, or once and then `next`. After a fall the character stays down.
    void changeMotion(int motion, bool loop = false, int next = Motion::Stand,
                      bool nextLoops = true);
    int motion() const { return _motion; }
    // How often the current motion has been repeated; 0 during its first play.
    int repeats() const { return _repeats; }
    // One of body::.
    int kind() const { return _kind; }
    int tribe() const { return _tribe; }
    // The motion of the tribe's attack, during which hasHit is set.
    int attackMotion() const;
    // A factor of 1 is the normal speed.
    void setSpeedFactor(float factor) { _animation->setSpeedFactor(factor); }

    bool facesLeft() const { return _facesLeft; }
    void setDirection(bool left);
    void turn(bool animated);

    // Stops all actions and the idle behaviour. The motion plays on.
    void stopAction();

    // --- Idle behaviour, which runs until it is stopped

    void runRandAction();  // stands, cheers, walks about
    // Plays `first` as the beginning of that behaviour, so that stopRandAction() ends it too.
    void runRandActionAfter(const engine::Action& first);
    void runRandWalking();
    void runRandActionWithoutMove();
    void runRandActionWithoutMovePrivateAruyaumu();  // quiet motions only
    // Repeats a motion after random pauses of `least` to `most` tenths of a second. With `turns`
    // the character sometimes turns round in a pause.
    void intervalRepeatMotionRand(int motion, int least, int most, bool turns = false);
    // Pushes to and fro against an opponent, for ever.
    void battleShove(bool isEnemy);
    // Stops the idle behaviour only; other actions and the motion go on.
    void stopRandAction();

    // --- Throws: the item leaves the hand at the moment that MotionTable marks in the motion.

    enum Item : int { Nothing, Bomb, Drink, Meat };
    struct Throw
    {
        int item = Nothing;
        engine::Vec start;  // start and end are places on the stage
        engine::Vec end;
        float height = 0;  // of the arc, in points
        float seconds = 0;
    };
    static constexpr int kDullThrow = 260;  // the id of a throw without sparkles
    void setThrowItem(const Throw& item, int id);
    void throwItemCreate(int id);

    // --- For the battle

    // Sets `count` to the counting marks that the motion has passed. Returns true when the count
    // has changed since the last call.
    bool getActionState(int& count);

    bool hasHit = false;          // the attack has landed; cleared by the next motion
    int drinkStarted = 0;         // 1: a thrown drink has landed, 2: the hero's drink has
    bool moveWithScroll = false;  // moves with the stage's background
    bool soundFlag = true;        // false: throws are silent

private:
    void dress(unsigned image, unsigned weapon);
    void showPart(const std::string& key, const std::string& picture);
    void initTimeEvent(unsigned id, int tribe);
    void timeEvent(int marks);
    void advanceAnimationWrap();
    void changeNextMotion();
    void startMotion();
    void ableAnimEffect(unsigned effect);
    void disableAnimEffect();
    void ableMotionThrowItem(int item);
    void disableMotionTrowItem();

    const Throw& currentThrow() const;
    void throwItemKirakira(engine::Node& item);
    void throwItemEffect(int id);
    void hit();
    void splash();

    void behave(const engine::Action& action, void (Character::*then)());
    engine::Action walkSomewhere();
    void playOneOf(std::initializer_list<int> motions);

    CharacterStage& _stage;
    int _kind;
    int _tribe;
    const CharacterKind* _body;
    MySuperAnimNode* _animation;
    bool _facesLeft = false;

    int _motion = Motion::Stand;
    int _next = Motion::Stand;
    bool _nextLoops = true;
    int _repeats = 0;                // of the same motion
    std::vector<unsigned> _effects;  // those that the motion shows

    std::map<int, Throw> _throws;  // by id
    int _throw = 0;                // the id of the current throw

    int _count = 0;  // of the counting marks that the motion has passed
    int _reportedCount = -1;
};

// --- Steps for a character's actions

engine::Action playOnce(int motion);
engine::Action playLooped(int motion);
engine::Action turnAround();
engine::Action faceLeft(bool left);
