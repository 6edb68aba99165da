#pragma once

// What lies across the window on nearly every screen: the header, under it the stage, and the
// footer at the lower edge. The rest is the screen's own.
inline constexpr float kHeaderHeight = 50;
inline constexpr float kStageHeight = 138;
inline constexpr float kTallStageHeight = 227;  // in battles, which have no header
inline constexpr float kFooterHeight = 56;
