#pragma once

#include <vector>

// What belongs to a character's motions besides their pictures. Kinds are those of MotionMaster.
namespace MotionTable {

// What happens at one moment of a motion; battles wait for the counts.
enum Mark { kThrows = 1, kSwishes = 2, kHits = 4, kCounts = 8, kSplashes = 16 };
struct Moment
{
    int motion;
    float part;  // of its time
    int marks;
};
// All that a character needs, by its id and tribe.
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

// After some motions a character stays as it is.
bool isLast(int kind, int motion);

// Kind 2 uses all that belongs to kind 0.
constexpr int useTypeAdjust(int kind)
{
    return kind == 2 ? 0 : kind;
}

}  // namespace MotionTable
