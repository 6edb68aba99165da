#include "GameLibs/Core/Sound.h"

#include <utility>

#include "GameLibs/Core/Sounds.h"

namespace {

constexpr double kFadeStep = 0.8 / 30;  // volume lost per step: from the normal volume, in a second

bool isOff(const int* setting)
{
    return setting && *setting == 0;
}

}  // namespace

Sound& Sound::getInstance()
{
    static const auto sound = engine::make<Sound>();
    return *sound;
}

// --- Music

void Sound::playBackgroundMusic(const std::string& name, bool loop)
{
    if (!isOff(_switches.music)) engine::audio().playMusic(name, loop);
}

void Sound::playBackgroundMusicFade(const std::string& name, bool loop)
{
    _nextMusic = name;
    _nextLoop = loop;
    schedule(&Sound::procFade);
}

void Sound::procFade()
{
    const double volume = getBackgroundMusicVolume() - kFadeStep;
    if (volume > 0) {
        setBackgroundMusicVolume(static_cast<float>(volume));
        return;
    }
    unschedule(&Sound::procFade);
    stopBackgroundMusic();
    setBackgroundMusicVolume(kVolume);
    playBackgroundMusic(std::exchange(_nextMusic, {}), _nextLoop);
}

// --- Effects

void Sound::playEffect(const std::string& name)
{
    if (!isOff(_switches.effects)) engine::audio().playEffect(name);
}

void playSound(const char* effect)
{
    Sound::getInstance().playEffect(effect);
}
