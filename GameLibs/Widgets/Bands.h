#pragma once

#include "engine/Display.h"

// The heights, in points, of the bands that lie across nearly every screen: the header, under it
// the stage, and the footer at the lower edge.
inline constexpr float kHeaderHeight = 50;
inline constexpr float kStageHeight = 138;
inline constexpr float kTallStageHeight = 227;  // in battles, which have no header
inline constexpr float kFooterHeight = 56;

// The height of the stage's lower edge in the window.
inline float stageBottom()
{
    return engine::display().windowSize().height - kHeaderHeight - kStageHeight;
}

// True on a window of 568 points, false on one of 480.
inline bool isTallScreen()
{
    constexpr float kShortWindow = 480;
    return engine::display().windowSize().height > kShortWindow;
}

// The points by which lists and panels stand higher on a tall screen; 0 on a short one.
inline float tallScreenOffset()
{
    constexpr float kTallOffset = 26;
    return isTallScreen() ? kTallOffset : 0;
}

// How far a centred list stands above the middle of its space, in points: short lists do so on a
// tall screen.
inline float tallScreenLift(int rows)
{
    constexpr int kMostRows = 4;
    return rows <= kMostRows ? tallScreenOffset() : 0;
}
