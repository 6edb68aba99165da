#pragma once

#include <string>

#include "GameLibs/Stage/ViewAnime.h"

// The pictures that slide across the battle's view when a special begins. One cut-in shows at a
// time.
class CutIns
{
public:
    explicit CutIns(ViewAnime& stage) : _stage(stage) {}

    // The hero's special. Pause the stage first: a later pause would freeze the cut-in.
    void specialCutInStart();
    void specialCutInEnd() { slideOut(); }
    // An ultimate skill: its effect kind, its user's monster id, and its name.
    void ultraCutInStart(int lineageId, unsigned cutinId, const std::string& name);
    void ultraCutInEnd() { slideOut(); }
    // An enemy's action, from the other side.
    void enemyCutInStart(int lineageId, unsigned cutinId, const std::string& name);
    void enemyCutInEnd() { slideOut(); }
    // Only a balloon with the action's name, above the enemy of that slot.
    void enemySimpleCutInStart(const std::string& name, int slot);
    void enemySimpleCutInEnd() { slideOut(); }
    // The rush's cut-in falls through the view by itself, in 0.9 s.
    void rushCutIn();

    // Removes any cut-in at once.
    void removeSpecialCutIn();
    // Whether the cut-in has slid in.
    bool isInPlace() const;

private:
    void slideOut();
    void portraitCutInStart(int lineageId, const engine::Ref<engine::Texture>& portrait,
                            const std::string& name, float direction);

    ViewAnime& _stage;
    engine::Weak<engine::Node> _band;  // slides in and out
    engine::Weak<engine::Node> _name;  // pops up, and goes at once
    float _direction = 0;              // 1: the band moves to the right, -1: to the left
};
