#pragma once

class CharacterMaster;

// How often a monster can be fused until there's nothing more to gain.
int getPlusMax(const CharacterMaster& monsters, unsigned monsterId);
