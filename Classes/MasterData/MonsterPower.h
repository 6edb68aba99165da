#pragma once

class CharacterMaster;
struct _CharacterData;

// What a monster of some level and plus has by itself; what else counts, Power.h knows.
int getMonsterAtk(const _CharacterData& monster, int level, int plus);
int getMonsterDef(const _CharacterData& monster, int level, int plus);

// How often a monster can be fused until there's nothing more to gain.
int getPlusMax(const CharacterMaster& monsters, unsigned monsterId);
