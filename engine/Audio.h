#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class MusicStream;

// One piece of music at a time, and sound effects over it. Without a sound device all goes the
// same way, in silence. For the main thread.
class Audio
{
public:
    Audio();
    ~Audio();

    // Replaces the current music. A missing file is logged once, and nothing plays.
    void playMusic(const std::string& name, bool loop);
    void playMusicFile(std::string bytes, bool loop);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    // The volume, 0 to 1, also applies to later music.
    void setMusicVolume(float volume);
    float musicVolume() const { return _musicVolume; }

    // Returns the effect's id, by which it can be stopped; 0 when there is none.
    unsigned playEffect(const std::string& name, bool loop = false);
    // Bare samples: 16 bits signed or 8 bits unsigned, the channels in turns.
    unsigned playSamples(std::string_view samples, int channels, int bits, int rate,
                         bool loop = false);
    void stopEffect(unsigned id);
    void stopAllEffects();
    void pauseAllEffects();
    void resumeAllEffects();
    void setEffectsVolume(float volume);

    // Stops everything, closes the device and forgets the decoded effects.
    void end();

private:
    struct Sound;  // decoded samples
    struct Channel
    {
        unsigned id = 0;
        std::shared_ptr<Sound> sound;  // kept while it plays
    };

    bool openDevice();
    static void mixMusic(void* audio, std::uint8_t* out, int bytes);
    std::shared_ptr<Sound> effect(const std::string& name);
    unsigned play(const std::shared_ptr<Sound>& sound, bool loop);

    enum class Device { kClosed, kOpen, kNone };
    Device _device = Device::kClosed;

    std::unique_ptr<MusicStream> _music;
    std::atomic<float> _musicVolume = 1;  // the sound thread reads it
    float _effectsVolume = 1;

    std::map<std::string, std::shared_ptr<Sound>> _effects;
    std::array<Channel, 32> _channels;
    unsigned _lastId = 0;
};

Audio& audio();

}  // namespace engine
