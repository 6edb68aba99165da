#pragma once

class CharacterMaster;
struct _CharacterData;

// A monster's own power at a level and plus. Power.h adds everything else.
int getMonsterAtk(const _CharacterData& monster, int level, int plus);
int getMonsterDef(const _CharacterData& monster, int level, int plus);

// The highest plus value that a monster can reach by fusion.
int getPlusMax(const CharacterMaster& monsters, unsigned monsterId);
