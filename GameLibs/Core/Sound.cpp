#include "GameLibs/Core/Sound.h"

#include <utility>

#include "GameLibs/Core/Sounds.h"
#include "engine/Files.h"

namespace {

constexpr double kFadeStep = 0.8 / 30;  // volume lost per step: from the normal volume, in a second

bool isOff(const int* setting)
{
    return setting && *setting == 0;
}

// The name by which the engine knows the sound.
std::string soundAt(const std::string& name, Sound::From from)
{
    return from == Sound::From::Downloads ? engine::files::writableFolder() + name : name;
}

}  // namespace

Sound& Sound::getInstance()
{
    static const auto sound = engine::make<Sound>();
    return *sound;
}

// --- Music

void Sound::playBackgroundMusic(const std::string& name, bool loop, From from)
{
    stopBackgroundMusic();
    if (!isOff(_switches.music)) engine::audio().playMusic(soundAt(name, from), loop);
}

void Sound::playBackgroundMusicFade(const std::string& name, bool loop, From from)
{
    _nextMusic = name;
    _nextLoop = loop;
    _nextFrom = from;
    schedule(&Sound::procFade);
}

void Sound::stopBackgroundMusic()
{
    unschedule(&Sound::procFade);
    engine::audio().stopMusic();
    setBackgroundMusicVolume(kVolume);
}

void Sound::procFade()
{
    const double volume = getBackgroundMusicVolume() - kFadeStep;
    if (volume > 0) {
        setBackgroundMusicVolume(static_cast<float>(volume));
        return;
    }
    playBackgroundMusic(std::exchange(_nextMusic, {}), _nextLoop, _nextFrom);
}

// --- Effects

unsigned Sound::playEffect(const std::string& name, bool loop, From from)
{
    return isOff(_switches.effects) ? 0 : engine::audio().playEffect(soundAt(name, from), loop);
}

void playSound(const char* effect)
{
    Sound::getInstance().playEffect(effect);
}
