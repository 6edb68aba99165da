#pragma once

// The figure by which the automatic organisation ranks monsters.
enum class OrganizeMode { None, Attack, Defence };

// The state that the land's screens share during one visit. Choices that other areas make or that
// outlast the visit are in UserLand.
struct LandVisit
{
    OrganizeMode organizeMode = OrganizeMode::None;
};
