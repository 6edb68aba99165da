#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "Classes/MasterData/CharacterKind.h"
#include "GameLibs/Widgets/MySuperAnimNode.h"
#include "engine/Node.h"

class CharacterStage;

// What ordinary characters can do, by number. Each large boss has a few motions of its own.
namespace Motion {

enum : int {
    Stand = 0,
    Walk = 1,
    Run = 2,
    Cheer = 3,
    FallForward = 4,  // and stay there
    FallBack = 5,     // and stay there
    Strike = 6,
    Ready = 7,
    Throw = 8,
    Beaten = 9,
    Despair = 10,  // for good
    Nod = 11,
    Fret = 12,
    RiseFromFront = 13,
    RiseFromBack = 14,
    March = 15,
    Crash = 16,
    HeroThrow = 17,
    Stretch = 21,
    Charge = 27,
    Clash = 28,
    Guard = 30,
    Skid = 31,
    Lunge = 32,
    Leap = 33,   // the attack of humans
    Offer = 34,  // what is thrown otherwise
};

}  // namespace Motion

// Who comes on, and where: a row in the table of a scene.
struct Cast
{
    static constexpr unsigned kHero = 1;

    unsigned id;  // of the monster, or the hero
    int slot;     // see CharacterStage
    engine::Vec at;
    int z = 0;
    bool facesLeft = false;
    unsigned weapon = 0;  // the image of what it carries
    unsigned avatar = 0;  // the hero's guise; 0: the one that the player wears
    unsigned image = 0;   // an ordinary character of this picture, known to the game or not
};

// A monster, a person or one of the large bosses. It plays numbered motions and moves with actions,
// like any node:
//
//     chara->run(sequence(playLooped(Motion::Run), moveBy(1, {150, 0}), playOnce(Motion::Cheer)));
//
// Its position is that of its box, in the middle of which it stands.
class Character : public engine::Layer
{
public:
    Character(CharacterStage& stage, const Cast& cast);

    // The feet are so far from the place that a scene names.
    static constexpr float CHARA_CORRECT_POSITIONY = -55;
    void setCharacterPosition(engine::Vec place);

    // --- Motions

    // Once, and then the next one; or again and again. Who has fallen stays so.
    void changeMotion(int motion, bool loop = false, int next = Motion::Stand,
                      bool nextLoops = true);
    int motion() const { return _motion; }
    // Which animation it is (MotionMaster).
    int kind() const { return _kind; }
    int tribe() const { return _tribe; }
    // The attack of its tribe, which ends in hasHit.
    int attackMotion() const;
    // 1 is as drawn, less is slower.
    void setSpeedFactor(float factor) { _animation->setSpeedFactor(factor); }

    bool facesLeft() const { return _facesLeft; }
    void setDirection(bool left);
    void turn(bool animated);

    // Whatever it does by itself or was told to; its motion goes on.
    void stopAction();
    void pause();
    void resume();

    // --- What it does by itself until it is stopped

    void runRandAction();  // stands, cheers, walks about
    void runRandWalking();
    void runRandActionWithoutMove();
    void runRandActionWithoutMovePrivateAruyaumu();  // the quiet ones only
    // The motion again and again, after so many tenths of a second.
    void intervalRepeatMotionRand(int motion, int least, int most, bool turns = false);
    // An endless push against an enemy.
    void battleShove(bool isEnemy);

    // --- Throws: the item leaves the hand when the motion has come so far.

    enum Item : int { Nothing, Bomb, Drink, Meat };
    struct Throw
    {
        int item = Nothing;
        engine::Vec start;  // on the stage, like the end
        engine::Vec end;
        float height = 0;
        float seconds = 0;
    };
    static constexpr int kDullThrow = 260;  // this id doesn't sparkle
    void setThrowItem(const Throw& item, int id);
    void throwItemCreate(int id);

    // --- What a battle asks for

    // How many marks the motion has passed; true when that is news.
    bool getActionState(int& count);

    bool hasHit = false;   // until the next motion
    int drinkStarted = 0;  // 1: a drink has landed, 2: the hero's
    bool moveWithScroll = false;
    bool soundFlag = true;  // off: it throws silently

private:
    void dress(unsigned image, unsigned weapon);
    void showPart(const std::string& key, const std::string& picture);
    void registerMoments(unsigned id, int tribe);
    void timeEvent(int marks);
    void advanceAnimationWrap();
    void beginEffects();
    void endEffects();

    const Throw& currentThrow() const;
    void throwItemEffect(int id);
    void hit();
    void splash();

    void behave(const engine::Action& action, void (Character::*then)());
    engine::Action walkSomewhere();
    void playOneOf(std::initializer_list<int> motions);

    CharacterStage& _stage;
    int _kind;
    int _tribe;
    const CharacterKind* _looks;
    MySuperAnimNode* _animation;
    bool _facesLeft = false;

    int _motion = Motion::Stand;
    int _next = Motion::Stand;
    bool _nextLoops = true;
    int _repeats = 0;  // of the same motion
    std::vector<unsigned> _effects;

    std::map<int, Throw> _throws;
    int _throw = 0;  // the current one

    int _count = 0;
    int _reportedCount = -1;
};

// --- Steps for a character's actions

engine::Action playOnce(int motion);
engine::Action playLooped(int motion);
engine::Action turnAround();
engine::Action faceLeft(bool left);
