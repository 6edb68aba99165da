#pragma once

#include "engine/Geometry.h"

// The font of all the game's texts.
inline constexpr char kGameFont[] = "FOT-PopJoyStd-B.ttf";

// How an outlined text looks.
struct TextStyle
{
    float size = 11;
    engine::Color color = engine::kWhite;
    engine::Color vergeColor = {43, 43, 43};
    float vergeOffset = 1;  // how far the outline reaches; 0: none
    int vergeCount = 4;     // of 8 directions into which it reaches, the corners first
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
constexpr TextStyle purpleText(float size)  // captions of buttons and cells
{
    return {size, {176, 49, 190}, engine::kWhite};
}
constexpr TextStyle redText(float size)  // what the player should not miss
{
    return {size, {255, 38, 40}, engine::kWhite};
}
