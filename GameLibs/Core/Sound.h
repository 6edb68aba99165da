#pragma once

#include <string>

#include "engine/Audio.h"
#include "engine/Node.h"

// Plays music and effects, unless the player has switched them off. A name is one of the resources
// in Sounds.h, or that of a downloaded file.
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

    enum class From { Resources, Downloads };

    void playBackgroundMusic(const std::string& name, bool loop, From from = From::Resources);
    // Plays the music after the current music has faded out, which takes a second.
    void playBackgroundMusicFade(const std::string& name, bool loop, From from = From::Resources);
    // Also ends a fade, whose next music then never comes.
    void stopBackgroundMusic();
    float getBackgroundMusicVolume() const { return engine::audio().musicVolume(); }
    void setBackgroundMusicVolume(float volume) { engine::audio().setMusicVolume(volume); }

    // Returns a number for stopEffect(); 0 while the player has effects off.
    unsigned playEffect(const std::string& name, bool loop = false, From from = From::Resources);
    void stopEffect(unsigned number) { engine::audio().stopEffect(number); }
    void setEffectsVolume(float volume) { engine::audio().setEffectsVolume(volume); }

private:
    void procFade();

    Switches _switches;

    // The music to play after the fade.
    std::string _nextMusic;
    bool _nextLoop = false;
    From _nextFrom = From::Resources;
};
