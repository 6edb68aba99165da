#pragma once

#include "Classes/Battle/Rules/Basics.h"

namespace battle {

// The pictures between the cut-in and the effect of an enemy's action or an ultimate skill.
struct Presentation
{
    // The kind of the blow that an enemy has charged. All other kinds come from the master data.
    static constexpr int kChargedBlow = -1;

    Side side = Side::Party;  // of the user
    int kind = 0;
    int tribe = 0;  // 0: all
    int user = 0;   // slot on the stage
    // An enemy's kinds 14 and 15 show the marks of this kind: that of the last ultimate skill.
    int notedKind = 0;
};

// The moments of a presentation, in seconds from its start. The rules wait for the effect, and the
// screen lets the other side fall. A new kind needs them here as well as its look in
// Show/Presentations.cpp: the fight skips a kind without moments, and nothing is shown.
struct PresentationTimes
{
    static constexpr float kNever = -1;

    bool known = true;  // false: nothing is shown, and the fight goes on at once
    float effect = 0;
    float knockDown = kNever;
};

// clang-format off
constexpr PresentationTimes timesOf(int kind)
{
    switch (kind) {
        case 1: case 2: case 3:
            return {.effect = 3};
        case 4: case 5: case 6: case 10: case 11: case 12: case 13: case 15:
        case 100: case 101: case 102: case 103: case 200:
            return {.effect = 2};
        case 14:
            return {.effect = 2, .knockDown = 1.5f};
        case 16:
            return {.effect = 1, .knockDown = 0.8f};
        case Presentation::kChargedBlow: case 201: case 205:
            return {.effect = 2, .knockDown = 2};
        case 202: case 203:
            return {.effect = 2, .knockDown = 2.2f};
        case 204:
            return {.knockDown = 2};
        case 206: case 207: case 208:
            return {.knockDown = 0.5f};
        default:
            return {.known = false};
    }
}

// clang-format on

// The presentation kind during which the other side's life gauge burns.
inline constexpr int kFirePresentation = 205;

}  // namespace battle
