#include "engine/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/MusicStream.h"

namespace engine {

namespace {

constexpr int kRate = 44100;
constexpr int kLowestRate = 1000;  // a broken file's rate could ask for gigabytes
constexpr int kHighestRate = 200000;
constexpr int kSamplesAhead = 1024;              // 23 ms from a touch to its sound
constexpr int kEndingSamples = 2 * kRate / 100;  // 10 ms, left and right

// Returns "" for a missing sound.
std::string pathOf(const std::string& name)
{
    const auto path = name.starts_with('/') ? name : files::find(name).value_or("");
    if (files::size(path)) return path;
    logMissing("No sound " + name);
    return {};
}

// Changes the volume evenly over the samples, because a step would click.
void changeVolume(std::int16_t* samples, int count, float from, float to)
{
    for (int i = 0; i < count; ++i) {
        const float volume = from + (to - from) * static_cast<float>(i) / static_cast<float>(count);
        samples[i] = static_cast<std::int16_t>(std::lround(samples[i] * volume));
    }
}

}  // namespace

// A sound effect in the mixer's own sample format.
struct Audio::Sound
{
    std::vector<std::uint8_t> samples;
    Mix_Chunk chunk{};

    static std::shared_ptr<Sound> make(const void* samples, int bytes, const SDL_AudioSpec& spec)
    {
        if (spec.freq < kLowestRate || spec.freq > kHighestRate) return nullptr;
        SDL_AudioCVT change{};
        if (SDL_BuildAudioCVT(&change, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, 2,
                              kRate) < 0) {
            return nullptr;
        }
        const auto sound = std::make_shared<Sound>();
        auto& own = sound->samples;
        own.resize(static_cast<std::size_t>(bytes) * change.len_mult);
        std::copy_n(static_cast<const std::uint8_t*>(samples), bytes, own.data());
        change.buf = own.data();
        change.len = bytes;
        SDL_ConvertAudio(&change);
        own.resize(change.needed ? change.len_cvt : bytes);
        own.shrink_to_fit();
        sound->chunk = {0, own.data(), static_cast<Uint32>(own.size()), MIX_MAX_VOLUME};
        return sound;
    }
};

Audio& audio()
{
    static Audio audio;
    return audio;
}

Audio::Audio() = default;

Audio::~Audio()
{
    end();
}

bool Audio::openDevice()
{
    if (_device != Device::kClosed) return _device == Device::kOpen;
    _device = Device::kNone;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 ||
        Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, 2, kSamplesAhead, nullptr, 0) != 0) {
        warn("No sound: %s", SDL_GetError());
        return false;
    }
    Mix_AllocateChannels(kEffectsAtOnce);
    Mix_HookMusic(mixMusic, this);
    _device = Device::kOpen;
    setEffectsVolume(_effectsVolume);
    return true;
}

void Audio::end()
{
    stopMusic();
    stopAllEffects();
    _effects.clear();
    if (_device == Device::kOpen) {
        Mix_HookMusic(nullptr, nullptr);
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    _device = Device::kClosed;
    _ending.clear();
}

// --- Music

void Audio::playMusic(const std::string& name, bool loop)
{
    stopMusic();
    log("Playing %s", name.c_str());
    const std::string path = pathOf(name);
    if (path.empty()) return;
    _music = std::make_unique<MusicStream>(path, loop, kRate);
    resumeMusic();
}

void Audio::stopMusic()
{
    pauseMusic();
    _music.reset();
}

// Leaves the mixer the music's next 10 ms, fading, because a wave that breaks off clicks.
void Audio::pauseMusic()
{
    const std::lock_guard lock(_mutex);
    if (_heardVolume > 0) {
        _ending.resize(kEndingSamples);
        _music->read(_ending.data(), kEndingSamples);
        changeVolume(_ending.data(), kEndingSamples, _heardVolume, 0);
    }
    _isPlaying = false;
    _heardVolume = 0;
}

void Audio::resumeMusic()
{
    if (!_music || !openDevice()) return;
    const std::lock_guard lock(_mutex);
    _isPlaying = true;
}

void Audio::setMusicVolume(float volume)
{
    _musicVolume = std::clamp(volume, 0.0f, 1.0f);
}

void Audio::mixMusic(void* audio, std::uint8_t* out, int bytes)
{
    auto& self = *static_cast<Audio*>(audio);
    auto* samples = reinterpret_cast<std::int16_t*>(out);
    const int count = bytes / static_cast<int>(sizeof *samples);
    const std::lock_guard lock(self._mutex);
    if (self._isPlaying) {
        const float volume = self._musicVolume;
        self._music->read(samples, count);
        changeVolume(samples, count, self._heardVolume, volume);
        self._heardVolume = volume;
    }
    const int endingBytes = static_cast<int>(self._ending.size() * sizeof *samples);
    SDL_MixAudioFormat(out, reinterpret_cast<const Uint8*>(self._ending.data()), AUDIO_S16SYS,
                       std::min(bytes, endingBytes), SDL_MIX_MAXVOLUME);
    self._ending.clear();
}

// --- Effects

unsigned Audio::playEffect(const std::string& name, bool loop)
{
    log("Playing %s", name.c_str());
    const std::shared_ptr<Sound> sound = effect(name);
    if (!sound) return kNoEffect;
    const int channel = openDevice() ? Mix_PlayChannel(-1, &sound->chunk, loop ? -1 : 0) : -1;
    ++_effectsPlayed;
    if (channel >= 0) _numbers[channel] = _effectsPlayed;
    return _effectsPlayed;
}

void Audio::stopEffect(unsigned number)
{
    const auto* const played = std::ranges::find(_numbers, number);
    if (_device == Device::kOpen && played != _numbers.end())
        Mix_HaltChannel(static_cast<int>(played - _numbers.begin()));
}

// Decoded once and kept until end(), also for the mixer: the game's effects are few and short.
std::shared_ptr<Audio::Sound> Audio::effect(const std::string& name)
{
    if (const auto known = _effects.find(name); known != _effects.end()) return known->second;
    const std::string path = pathOf(name);
    if (path.empty()) return nullptr;
    const std::string file = files::read(path).value_or("");
    SDL_AudioSpec spec{};
    Uint8* samples = nullptr;
    Uint32 size = 0;
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    const bool isRead = SDL_LoadWAV_RW(source, 1, &spec, &samples, &size) != nullptr;
    const auto sound = isRead ? Sound::make(samples, size, spec) : nullptr;
    if (!sound) warn("Sound %s can't be played", name.c_str());
    SDL_FreeWAV(samples);
    return _effects[name] = sound;
}

void Audio::stopAllEffects()
{
    if (_device == Device::kOpen) Mix_HaltChannel(-1);
}

void Audio::pauseAllEffects()
{
    if (_device == Device::kOpen) Mix_Pause(-1);
}

void Audio::resumeAllEffects()
{
    if (_device == Device::kOpen) Mix_Resume(-1);
}

void Audio::setEffectsVolume(float volume)
{
    _effectsVolume = std::clamp(volume, 0.0f, 1.0f);
    if (_device == Device::kOpen) {
        Mix_MasterVolume(static_cast<int>(std::lround(_effectsVolume * MIX_MAX_VOLUME)));
    }
}

}  // namespace engine
