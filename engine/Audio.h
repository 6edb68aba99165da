#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

class MusicStream;

// One piece of music at a time, and sound effects over it. A sound is a resource, by its name, or
// another file, by its full path. Without a sound device all goes the same way, in silence. For the
// main thread.
class Audio
{
public:
    Audio();
    ~Audio();

    // Replaces the current music. A missing file is logged once, and nothing plays.
    void playMusic(const std::string& name, bool loop);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    // The volume, 0 to 1, also applies to later music.
    void setMusicVolume(float volume);
    float musicVolume() const { return _musicVolume; }

    // Returns a number for stopEffect(). A missing or broken file is logged once, nothing plays,
    // and the number is kNoEffect.
    unsigned playEffect(const std::string& name, bool loop = false);
    static constexpr unsigned kNoEffect = ~0u;
    void stopEffect(unsigned number);
    void stopAllEffects();
    void pauseAllEffects();
    void resumeAllEffects();
    void setEffectsVolume(float volume);

    // Stops everything, closes the device and forgets the decoded effects.
    void end();

private:
    struct Sound;  // decoded samples

    bool openDevice();
    static void mixMusic(void* audio, std::uint8_t* out, int bytes);
    std::shared_ptr<Sound> effect(const std::string& name);

    enum class Device { kClosed, kOpen, kNone };
    Device _device = Device::kClosed;

    std::unique_ptr<MusicStream> _music;
    std::atomic<float> _musicVolume = 1;

    // Shared with the sound thread, which also reads _music while _isPlaying.
    std::mutex _mutex;
    bool _isPlaying = false;
    float _heardVolume = 0;             // of the last sample that was mixed; 0 while paused
    std::vector<std::int16_t> _ending;  // of the music that has just been paused

    static constexpr int kEffectsAtOnce = 32;
    std::array<unsigned, kEffectsAtOnce> _numbers{};  // of the effect that each channel played last
    unsigned _effectsPlayed = 0;
    float _effectsVolume = 1;

    std::map<std::string, std::shared_ptr<Sound>> _effects;
};

Audio& audio();

}  // namespace engine
