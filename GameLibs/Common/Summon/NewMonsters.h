#pragma once

// The monsters that the server has added since the launch of the game. Their data and pictures come
// when a reply names one of them.
class NewMonsters
{
public:
    // Call for each monster of a reply: begins to load all new ones if this one isn't known.
    void want(unsigned monsterId);
    // Poll once a frame. Returns true when nothing is awaited.
    bool check();

private:
    bool _awaitsPictures = false;
};
