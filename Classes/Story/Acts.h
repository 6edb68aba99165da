#pragma once

#include <array>
#include <vector>

#include "Classes/Story/Show.h"

// The manners and acts that the scripts are written with. Bounds and goals are positions of the
// character's node, in points; times are seconds unless they are called frames.
namespace story {

inline constexpr int kDragonRoars = 5;  // a motion of the dragon's body

// --- Manners, each for one character

Manner all(std::vector<Manner> manners);
Manner loops(int motion);
Manner once(int motion);
// Runs an action of the engine on the character.
Manner does(engine::Action action);
// Loops the motion and moves the character `way` points to the right; negative is to the left.
Manner goes(int motion, float way, float seconds);
// Begins the manner later, or with a message, unless the page is over by then.
Manner later(float seconds, Manner manner);
Manner atMessage(int index, Manner manner);

Manner withScroll();
Manner reverses();
// Puts the character at that x, and keeps its height.
Manner placedAt(float x);

Manner idles();    // random motions on the spot
Manner roams();    // random motions and walks
Manner strolls();  // like roams(), beginning with a walk or a rest
// Plays the motion once every `frames` frames.
Manner every(int frames, int motion);
// Cheers every 1.5 to 3 seconds.
Manner cheersOften();
// Cheers with a chance of 1 in 50 a frame.
Manner cheersNowAndThen();
// Cheers to the left and to the right in turn.
Manner cheersAround();
// Stands and talks in turn, each for 30 to 129 frames.
Manner chatters(Manner talk);
// Moves by `way` and back again, for ever; each leg takes `seconds`.
Manner sways(float way, float seconds);
// Strikes, gives way by 30 points, and from then on pushes to and fro.
Manner duels();

// --- Patrols

struct Bounds
{
    float left;
    float right;
};
// The lanes of the crowds that walk about in the epilogues.
inline constexpr Bounds kLanes[] = {{-164, 0},   {-125, 53}, {-95, -5},
                                    {-135, -50}, {-28, -2},  {-130, 20}};

enum class Turn { AtOnce, Animated };
// Turns about whenever the character has passed the bound that it faces.
Manner turnsAt(Bounds bounds, Turn turn);
// Runs across the whole stage and back for ever, at the node's height `y`.
Manner dashes(float y, float seconds);
// Walks between two goals for ever, and turns at the bounds of one of kLanes.
Manner patrols(int lane);
// Six characters, one in each lane, which stop to cheer at one turn in three.
std::vector<Role> celebratingCrowd(const std::array<unsigned, std::size(kLanes)>& ids);

// --- Acts, each for a page

// Gives a manner to characters that are on the stage already.
Act tell(std::vector<int> slots, Manner manner);
Act after(float seconds, Act act);
// Adds `step` to the background's scale in each frame.
Act zoom(float step);
// The characters stand for a number of frames and talk for another, in turn.
Act talkCycle(std::vector<int> slots, int standingFrames, int talkingFrames, Act talk);

// --- For acts of a page's own

// Moves the character `way` points to the right at once; negative is to the left.
void shift(Character& character, float way);
// Moves the character in the direction that it faces.
void advance(Character& character, float way);
// True with a chance of 1 in `cases`.
bool isOneIn(int cases);

}  // namespace story
