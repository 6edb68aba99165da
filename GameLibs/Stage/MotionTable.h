#pragma once

#include <vector>

#include "GameLibs/Stage/Character.h"

// The time events and effects of a character's motions. A kind is one of body:: (Character.h).
namespace MotionTable {

// The events at one moment of a motion, as bits. Battles time their blows by kCounts.
enum Mark { kThrows = 1, kSwishes = 2, kHits = 4, kCounts = 8, kSplashes = 16 };
struct Moment
{
    int motion;
    float part;  // of the motion's length
    int marks;
};
// All marked moments of a character, by its id and tribe.
std::vector<Moment> moments(unsigned id, int kind, int tribe);

// The effect and the step that begin together with a motion.
struct Start
{
    int kind;
    int motion;
    unsigned effect;  // 0: none
    float step = 0;   // points to the right
    float back = 0;   // points away from the enemy
};
std::vector<Start> starts(int kind, int motion);

// True for a motion after which the character keeps its last pose.
bool isLast(int kind, int motion);

// Returns the kind whose tables a kind uses: a body with an object shares the ordinary ones.
constexpr int useTypeAdjust(int kind)
{
    return kind == body::kWithObject ? body::kOrdinary : kind;
}

}  // namespace MotionTable
