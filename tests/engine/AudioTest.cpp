#include "engine/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <vector>

#include "engine/Files.h"
#include "standin/Paths.h"

namespace engine {
namespace {

constexpr int kRate = 44100;

// Plays into a device that runs much faster than real time, and records the left channel.
class AudioTest : public testing::Test
{
protected:
    void SetUp() override
    {
        SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
        SDL_setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
        SDL_setenv("SDL_DISKAUDIODELAY", "1", 1);
        files::setResourceFolders({paths::kTestSounds});
        _audio.playSamples(level(128), 1, 8, kRate);  // silence, which opens the device
        Mix_SetPostMix(hear, this);
    }

    void TearDown() override { _audio.end(); }

    void record()
    {
        const std::lock_guard lock(_mutex);
        _heard.clear();
    }

    // Records for `seconds` more, and returns all samples so far.
    std::vector<double> recorded(double seconds)
    {
        std::unique_lock lock(_mutex);
        const std::size_t wanted = _heard.size() + static_cast<std::size_t>(seconds * kRate);
        EXPECT_TRUE(_more.wait_for(lock, std::chrono::seconds(20),
                                   [&] { return _heard.size() >= wanted; }));
        return _heard;
    }

    std::vector<double> listen(double seconds)
    {
        record();
        return recorded(seconds);
    }

    static double loudest(const std::vector<double>& sound)
    {
        return sound.empty() ? 0 : *std::max_element(sound.begin(), sound.end());
    }

    // The indices of the samples at which a wave begins.
    static std::vector<int> waves(const std::vector<double>& sound)
    {
        std::vector<int> starts;
        for (std::size_t i = 1; i < sound.size(); ++i) {
            if (sound[i - 1] < 0 && sound[i] >= 0) starts.push_back(static_cast<int>(i));
        }
        return starts;
    }

    // A short sound of constant level, as raw samples of 8 bits.
    static std::string level(int value) { return std::string(11025, static_cast<char>(value)); }

    Audio _audio;

private:
    static void hear(void* test, Uint8* sound, int bytes)
    {
        auto& self = *static_cast<AudioTest*>(test);
        const auto* samples = reinterpret_cast<const std::int16_t*>(sound);
        const std::lock_guard lock(self._mutex);
        for (int i = 0; i < bytes / 2; i += 2)
            self._heard.push_back(samples[i] / 32768.0);
        self._more.notify_one();
    }

    std::mutex _mutex;
    std::condition_variable _more;
    std::vector<double> _heard;
};

TEST_F(AudioTest, LoopedMusicGoesOnWithoutAGap)
{
    _audio.playMusic("tone.m4a", true);
    const auto starts = waves(listen(5));
    ASSERT_GT(starts.size(), 2000u);
    int longest = 0;
    for (std::size_t i = 1; i < starts.size(); ++i) {
        longest = std::max(longest, starts[i] - starts[i - 1]);
    }
    EXPECT_LE(longest, 110) << "a wave of 440 Hz takes 100 samples";
}

TEST_F(AudioTest, SoundsPlayedOnceEnd)
{
    const auto hasEnded = [this] {
        const auto sound = recorded(2);
        EXPECT_NEAR(waves(sound).size(), 220, 2);
        EXPECT_EQ(loudest({sound.end() - kRate, sound.end()}), 0);
    };
    record();
    _audio.playMusicFile(files::readResource("tone.m4a").value(), false);
    hasEnded();
    record();
    _audio.playEffect("tone.wav");
    hasEnded();
}

TEST_F(AudioTest, MusicPausesGoesOnAndFollowsItsVolume)
{
    _audio.playMusic("tone.m4a", true);
    const double full = loudest(listen(0.5));
    _audio.pauseMusic();
    EXPECT_EQ(loudest(listen(0.5)), 0);
    _audio.resumeMusic();
    _audio.setMusicVolume(0.5f);
    EXPECT_NEAR(loudest(listen(0.5)), full / 2, full / 20);
    _audio.stopMusic();
    _audio.resumeMusic();
    EXPECT_EQ(loudest(listen(0.5)), 0) << "stopped music doesn't come back";
}

TEST_F(AudioTest, EffectsSoundTogetherAndStopByTheirIds)
{
    constexpr int kSilence = 128;
    const auto hum = [this](int height) {
        return _audio.playSamples(level(kSilence + height), 1, 8, kRate, true);
    };
    const unsigned soft = hum(16);  // an eighth of the loudest
    const unsigned loud = hum(32);
    EXPECT_NEAR(loudest(listen(1)), 3 / 8.0, 0.01);
    _audio.stopEffect(loud);
    EXPECT_NEAR(loudest(listen(1)), 1 / 8.0, 0.01);
    hum(64);
    _audio.stopEffect(loud);  // the new effect may have taken its channel
    EXPECT_NEAR(loudest(listen(1)), 5 / 8.0, 0.01);
    _audio.pauseAllEffects();
    EXPECT_EQ(loudest(listen(1)), 0);
    _audio.resumeAllEffects();
    _audio.setEffectsVolume(0.5f);
    EXPECT_NEAR(loudest(listen(1)), 5 / 16.0, 0.01);
    _audio.stopAllEffects();
    EXPECT_EQ(loudest(listen(1)), 0);
    EXPECT_NE(soft, loud);
}

TEST_F(AudioTest, SamplesLastAsLongWhateverTheirKind)
{
    struct Kind
    {
        int channels, bits, rate;
    };
    for (const auto& [channels, bits, rate] :
         {Kind{1, 8, 11025}, Kind{2, 8, 22050}, Kind{1, 16, 44100}, Kind{2, 16, 48000}}) {
        SCOPED_TRACE(rate);
        const std::string second(rate * channels * bits / 8, bits == 8 ? '\x90' : '\x10');
        record();
        _audio.playSamples(second, channels, bits, rate);
        const auto sound = recorded(2);
        const auto heard =
            std::count_if(sound.begin(), sound.end(), [](double sample) { return sample > 0.1; });
        EXPECT_NEAR(heard, kRate, 100);
    }
    EXPECT_EQ(_audio.playSamples(level(200), 1, 8, 1), 0u) << "a broken file's rate";
}

TEST_F(AudioTest, WhatCannotSoundIsNoError)
{
    testing::internal::CaptureStderr();
    EXPECT_EQ(_audio.playEffect("none.wav"), 0u);
    EXPECT_EQ(_audio.playEffect("none.wav"), 0u);
    _audio.playMusic("none.m4a", true);
    _audio.playMusicFile("this is no music", true);
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(log.find("No sound none.wav"), log.rfind("No sound none.wav")) << log;

    _audio.end();
    SDL_setenv("SDL_AUDIODRIVER", "no such device", 1);
    _audio.playMusic("tone.m4a", true);
    const unsigned id = _audio.playSamples(level(200), 1, 8, kRate);
    EXPECT_NE(id, 0u) << "the game goes the same way without a device";
    _audio.stopEffect(id);
    _audio.pauseMusic();
    _audio.setMusicVolume(0.3f);
    EXPECT_EQ(_audio.musicVolume(), 0.3f);
}

}  // namespace
}  // namespace engine
