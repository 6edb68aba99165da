#pragma once

#include <vector>

// The timed events and sounds of a character's motions. Kinds are those of MotionMaster.
namespace MotionTable {

// What happens at one moment of a motion; battles wait for the counts.
enum Mark { kThrows = 1, kSwishes = 2, kHits = 4, kCounts = 8, kSplashes = 16 };
struct Moment
{
    int motion;
    float part;  // of its time
    int marks;
};
// All marked moments of a character, by its id and tribe.
std::vector<Moment> moments(unsigned id, int kind, int tribe);

// What begins together with a motion.
struct Start
{
    int kind;
    int motion;
    unsigned effect;  // 0: none
    float step = 0;   // to the right
    float back = 0;   // away from the enemy
};
std::vector<Start> starts(int kind, int motion);

// True for a motion after which the character keeps its last pose.
bool isLast(int kind, int motion);

// Kind 2 shares the tables of kind 0.
constexpr int useTypeAdjust(int kind)
{
    return kind == 2 ? 0 : kind;
}

}  // namespace MotionTable
