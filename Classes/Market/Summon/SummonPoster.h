#pragma once

#include <vector>

#include "engine/Sprite.h"

struct _CharacterData;

// The catalogue's poster: one pickup monster at a time, with its power at its highest level. With
// several it flips to the next one every few seconds.
class SummonPoster : public engine::Sprite
{
public:
    SummonPoster();

    // Shows the first of these monsters at once; nothing for an empty list.
    void setPickups(std::vector<unsigned> monsterIds);
    // While `rotates` is false, the poster stays on its monster.
    void setRotates(bool rotates);

private:
    void switchSummonInfo();
    void createSummonInfo();
    void addPortrait(unsigned monsterId);
    void addFigures(const _CharacterData& monster);

    engine::Node* _info;  // holds all that belongs to the shown monster
    std::vector<unsigned> _pickups;
    std::size_t _index = 0;
};
