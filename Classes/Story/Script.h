#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Place.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Stage/WalkIn.h"

// A story scene as data, which BaseEvent plays. The scripts are in Chapters/, and the words that
// they use for a character's behaviour in Acts.h.
//
//     {.waits = {L, S},                          two messages, a long and a short one
//      .background = dungeon(111),
//      .scroll = 5,
//      .cast = {
//          // actor slot facing z   place
//          {kHero,   0,  Right, 4, {0, 10}, loops(Run)},
//      },
//      .acts = {after(3, spinCharacter)}},
//
// A message is the picture "message" + stem + "_" + page + "_" + index + ".png".
namespace story {

class Show;

// An act directs a page, a manner one character. Each is called once, when its page is set up, and
// registers with the Show the steps that happen later.
using Act = std::function<void(Show&)>;
using Manner = std::function<void(Show&, Character&)>;

enum Facing { Right, Left };

// A character of the master data, and the picture number of the weapon in its hand.
struct Actor
{
    constexpr Actor(unsigned id, unsigned weapon = 0) : id(id), weapon(weapon) {}

    unsigned id;
    unsigned weapon;
};

struct Role
{
    Actor actor;
    int slot;  // acts find the character by this number
    Facing facing;
    int z;
    engine::Vec at;      // as Cast::at: the figure stands half its box further right
    Manner manner = {};  // without a manner the character stands
};

struct Page
{
    std::vector<int> waits;                     // of each message, in frames
    bool textOnly = false;                      // the curtain stays closed
    std::optional<Background> background = {};  // empty: the previous page's stays
    float scroll = 0;                           // points a frame, to the left
    std::vector<int> keeps = {};                // slots of the previous page that stay
    std::vector<Role> cast = {};
    std::vector<Act> acts = {};
    // The index of a message that takes no touches at first, and comes later on the first launch.
    int heldMessage = 0;
};

struct Script
{
    Place place;
    std::string stem;
    std::vector<Page> pages;
    bool endsBehindCurtain = false;  // the fade to black waits for the curtain
    const char* music = music::kTitle;
    Act begin = {};  // runs once, at the scene's set-up
};

// All scenes, in the order in which they are told.
const std::vector<Script>& allScripts();
// Null when the place is no story scene of the adventure.
const Script* findScript(Place place);

std::vector<Script> chapter1();  // with the game's opening
std::vector<Script> chapter2();
std::vector<Script> chapter3();
std::vector<Script> chapter4();

std::string messagePicture(const Script& script, int page, int index);

// --- Words for the tables

inline constexpr int MSG_WAIT_TYPE1 = 75;
inline constexpr int MSG_WAIT_TYPE2 = 120;
inline constexpr int S = MSG_WAIT_TYPE1;  // a short message
inline constexpr int L = MSG_WAIT_TYPE2;  // a long one

inline constexpr float W = 320;  // the stage's width in points

// The actors that recur. Any other is given by its id in the master data.
inline constexpr unsigned kHero = Cast::kHero;
inline constexpr Actor kTailor{attendant::kDresser, 2};
inline constexpr Actor kSteward{attendant::kSteward, 1};
inline constexpr Actor kUnarmedSteward{attendant::kSteward};
inline constexpr unsigned kMerchant = attendant::kMerchant;
inline constexpr unsigned kDragon = 102595;

// Every page has the tall stage: the low one lies 5 points below the letterbox and would leave a
// gap.
constexpr Background land(unsigned id, bool withFront = false)
{
    return {id, Background::Land, withFront, true};
}
constexpr Background dungeon(unsigned id, bool withFront = false)
{
    return {id, Background::Dungeon, withFront, true};
}
inline constexpr bool kWithFront = true;
inline constexpr Background kCastle = land(kLandBackground.id, kWithFront);

// The page with a scene's title, over the closed curtain.
inline Page titlePage()
{
    return {.waits = {S}, .textOnly = true};
}

}  // namespace story
