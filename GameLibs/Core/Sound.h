#pragma once

#include <string>

#include "engine/Audio.h"
#include "engine/Node.h"

// Plays music and effects, as far as the player has them switched on. They are resources, named in
// Sounds.h, or with `fromFile` downloaded files.
class Sound : public engine::Node
{
public:
    // The root layer keeps this node in the scene, so that music can fade.
    static Sound& getInstance();

    // The player's two settings, read each time something is to play: 0 is off, null is on.
    struct Switches
    {
        const int* music = nullptr;
        const int* effects = nullptr;
    };
    void setSwitches(Switches switches) { _switches = switches; }

    void playBackgroundMusic(const std::string& name, bool loop, bool fromFile = false,
                             bool ignoreSetting = false);
    // Plays the music after the current music has faded out, which takes a second.
    void playBackgroundMusicFade(const std::string& name, bool loop, bool fromFile = false);
    void stopBackgroundMusic() { engine::audio().stopMusic(); }
    float getBackgroundMusicVolume() const { return engine::audio().musicVolume(); }
    void setBackgroundMusicVolume(float volume) { engine::audio().setMusicVolume(volume); }

    // Returns the number by which the effect is stopped: 0 when effects are switched off, kMissing
    // when there is no such file.
    static constexpr unsigned kMissing = -1;
    unsigned playEffect(const std::string& name, bool loop = false, bool fromFile = false,
                        bool ignoreSetting = false);
    void stopEffect(unsigned id) { engine::audio().stopEffect(id); }
    void stopAllEffects() { engine::audio().stopAllEffects(); }
    float getEffectsVolume() const { return engine::audio().effectsVolume(); }
    void setEffectsVolume(float volume) { engine::audio().setEffectsVolume(volume); }

private:
    void procFade();

    Switches _switches;

    // The music to play after the fade.
    std::string _nextMusic;
    bool _nextLoop = false;
    bool _nextFromFile = false;
};
