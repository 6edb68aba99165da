#pragma once

#include <string>

#include "engine/Audio.h"
#include "engine/Node.h"

// Plays music and effects, unless the player has switched them off. A name is one of the resources
// in Sounds.h.
class Sound : public engine::Node
{
public:
    static constexpr float kVolume = 0.8f;  // the normal volume of music and effects, from 0 to 1

    // The root layer keeps this node in the scene, so that music can fade.
    static Sound& getInstance();

    // The player's two settings, read whenever a sound starts: 0 is off. A null pointer counts as
    // on.
    struct Switches
    {
        const int* music = nullptr;
        const int* effects = nullptr;
    };
    void setSwitches(Switches switches) { _switches = switches; }

    void playBackgroundMusic(const std::string& name, bool loop);
    // Plays the music after the current music has faded out, which takes a second.
    void playBackgroundMusicFade(const std::string& name, bool loop);
    void stopBackgroundMusic() { engine::audio().stopMusic(); }
    float getBackgroundMusicVolume() const { return engine::audio().musicVolume(); }
    void setBackgroundMusicVolume(float volume) { engine::audio().setMusicVolume(volume); }

    void playEffect(const std::string& name);
    void setEffectsVolume(float volume) { engine::audio().setEffectsVolume(volume); }

private:
    void procFade();

    Switches _switches;

    // The music to play after the fade.
    std::string _nextMusic;
    bool _nextLoop = false;
};
