#pragma once

#include <map>

#include "GameLibs/Stage/CharacterStage.h"

// Lets the player's finger play with the monsters on the stage: a long press lifts one, which falls
// when it is let go; rubbing brings hearts; a double tap knocks one over.
class MonsterPlay : public engine::Node
{
public:
    explicit MonsterPlay(CharacterStage& stage);

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

private:
    void step();
    Character* findMonster(engine::Vec finger, float radius) const;

    void beat(Character& monster);
    void lift(Character& monster);
    void carry(engine::Vec finger);
    void fall();
    void land(Character& monster, float height);
    void stopWorryAll();
    void rub(Character& monster);

    CharacterStage& _stage;
    bool _isTouched = false;  // only one finger plays
    bool _hasMoved = false;   // the finger has left the spot where it came down
    engine::Weak<Character> _grabbed;
    int _heldFrames = 0;
    engine::Weak<Character> _lifted;
    engine::Weak<Character> _falling;
    float _landingHeight = 0;
    int _doubleTapFrames = 0;               // left for the second tap
    std::map<const Character*, int> _rubs;  // moves over each monster in this touch
};
