#pragma once

// What the automatic organisation ranks monsters by.
enum class OrganizeMode { None, Attack, Defence };

// What the land's screens tell each other during one visit. Choices that other areas make or that
// outlast the visit are in UserLand.
struct LandVisit
{
    OrganizeMode organizeMode = OrganizeMode::None;
};
