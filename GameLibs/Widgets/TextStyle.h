#pragma once

#include "engine/Geometry.h"

// The font of all the game's texts.
inline constexpr char kGameFont[] = "FOT-PopJoyStd-B.ttf";

// The look of an outlined text. The verge is the outline.
struct TextStyle
{
    float size = 11;
    engine::Color color = engine::kWhite;
    engine::Color vergeColor = {43, 43, 43};
    float vergeOffset = 1;  // the outline's reach in points; 0: no outline
    int vergeCount = 4;     // the outline's directions, up to 8; the diagonals first
};

// The looks that nearly all texts have.
constexpr TextStyle whiteText(float size)
{
    return {size};
}
constexpr TextStyle yellowText(float size)  // headings and numbers
{
    return {size, {249, 255, 83}};
}
constexpr TextStyle scarletText(float size)  // headings within panels, and skills
{
    return {size, {255, 51, 51}};
}
constexpr TextStyle purpleText(float size)  // captions of buttons and cells
{
    return {size, {176, 49, 190}, engine::kWhite};
}
constexpr TextStyle redText(float size)  // warnings and campaigns
{
    return {size, {255, 38, 40}, engine::kWhite};
}
