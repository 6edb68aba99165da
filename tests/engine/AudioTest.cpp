#include "engine/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <vector>

#include "engine/Files.h"
#include "standin/Paths.h"
#include "tests/engine/TempFolder.h"

namespace engine {
namespace {

constexpr int kRate = 44100;

// The form of a sound file's samples.
struct Kind
{
    int channels = 1;
    int bits = 8;
    int rate = kRate;
};

// Plays into a device that runs much faster than real time, and records the left channel.
class AudioTest : public testing::Test
{
protected:
    void SetUp() override
    {
        SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
        SDL_setenv("SDL_DISKAUDIOFILE", (_folder + "heard").c_str(), 1);
        SDL_setenv("SDL_DISKAUDIODELAY", "1", 1);
        files::setResourceFolders({paths::kTestSounds, _folder});
        _audio.playEffect(writeWave({}, std::string(100, '\x80')));  // silence opens the device
        Mix_SetPostMix(hear, this);
    }

    void TearDown() override
    {
        Mix_SetPostMix(nullptr, nullptr);  // the mixer would keep it for the next test's device
        _audio.end();
    }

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
        recorded(0.05);  // what played before the call fades
        record();
        return recorded(seconds);
    }

    // Music begins once its file has been read. How much silence the fast device plays until then
    // depends on the machine, so it isn't recorded.
    void playMusic(bool loop)
    {
        record();
        _audio.playMusic("tone.m4a", loop);
        std::unique_lock lock(_mutex);
        EXPECT_TRUE(_more.wait_for(lock, std::chrono::seconds(20), [this] {
            if (loudest(_heard) == 0) _heard.clear();
            return !_heard.empty();
        })) << "no music";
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

    // Writes a sound file among the resources, and returns its name.
    std::string writeFile(const std::string& content)
    {
        const std::string name = "sound" + std::to_string(++_files);
        files::write(_folder + name, content);
        return name;
    }

    std::string writeWave(Kind kind, const std::string& samples)
    {
        const auto bytes = [](std::size_t number, std::size_t count) {
            return std::string(reinterpret_cast<const char*>(&number), count);
        };
        const int block = kind.channels * kind.bits / 8;
        return writeFile("RIFF" + bytes(36 + samples.size(), 4) + "WAVEfmt " + bytes(16, 4) +
                         bytes(1, 2) + bytes(kind.channels, 2) + bytes(kind.rate, 4) +
                         bytes(kind.rate * block, 4) + bytes(block, 2) + bytes(kind.bits, 2) +
                         "data" + bytes(samples.size(), 4) + samples);
    }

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

    const TempFolder _folder;
    int _files = 0;
    std::mutex _mutex;
    std::condition_variable _more;
    std::vector<double> _heard;
};

TEST_F(AudioTest, LoopedMusicGoesOnWithoutAGap)
{
    playMusic(true);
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
    playMusic(false);
    hasEnded();
    record();
    _audio.playEffect("tone.wav");
    hasEnded();
}

TEST_F(AudioTest, MusicPausesGoesOnAndFollowsItsVolume)
{
    playMusic(true);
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

TEST_F(AudioTest, MusicNeitherBreaksOffNorJumps)
{
    playMusic(true);
    record();
    for (int i = 0; i < 10; ++i) {
        _audio.pauseMusic();
        recorded(0.05);
        _audio.resumeMusic();
        recorded(0.05);
        _audio.setMusicVolume(i % 2 == 0 ? 0.3f : 1);
        recorded(0.05);
    }
    _audio.stopMusic();
    const auto sound = recorded(0.05);
    double highest = 0;
    for (std::size_t i = 1; i < sound.size(); ++i)
        highest = std::max(highest, std::abs(sound[i] - sound[i - 1]));
    EXPECT_LT(highest, loudest(sound) / 10) << "a wave of 440 Hz changes by a sixteenth a sample";
}

TEST_F(AudioTest, EffectsSoundTogetherPauseAndFollowTheirVolume)
{
    constexpr int kSilence = 128;
    constexpr int kSeconds = 120;        // the device plays them in about five
    for (const int height : {16, 64}) {  // an eighth and a half of the loudest
        _audio.playEffect(
            writeWave({}, std::string(kSeconds * kRate, static_cast<char>(kSilence + height))));
        _audio.pauseAllEffects();
    }
    _audio.resumeAllEffects();
    EXPECT_NEAR(loudest(listen(1)), 5 / 8.0, 0.01);
    _audio.pauseAllEffects();
    EXPECT_EQ(loudest(listen(1)), 0);
    _audio.resumeAllEffects();
    _audio.setEffectsVolume(0.5f);
    EXPECT_NEAR(loudest(listen(1)), 5 / 16.0, 0.01);
    _audio.stopAllEffects();
    EXPECT_EQ(loudest(listen(1)), 0);
}

TEST_F(AudioTest, ALoopedEffectSoundsUntilItIsStopped)
{
    const unsigned steady = _audio.playEffect(writeWave({}, std::string(1000, '\xa0')), true);
    const std::string once = writeWave({}, std::string(1000, '\xc0'));
    const unsigned ended = _audio.playEffect(once);
    EXPECT_NEAR(loudest(listen(0.5)), 1 / 4.0, 0.01);
    _audio.playEffect(once, true);  // in the place of the one that has ended
    _audio.stopEffect(ended);
    EXPECT_NEAR(loudest(listen(0.5)), 3 / 4.0, 0.01);
    _audio.stopEffect(steady);
    EXPECT_NEAR(loudest(listen(0.5)), 1 / 2.0, 0.01);
}

TEST_F(AudioTest, SamplesLastAsLongWhateverTheirKind)
{
    for (const auto& [channels, bits, rate] :
         {Kind{1, 8, 11025}, Kind{2, 8, 22050}, Kind{1, 16, 44100}, Kind{2, 16, 48000}}) {
        SCOPED_TRACE(rate);
        const std::string second(rate * channels * bits / 8, bits == 8 ? '\x90' : '\x10');
        record();
        _audio.playEffect(writeWave({channels, bits, rate}, second));
        const auto sound = recorded(2);
        const auto heard =
            std::count_if(sound.begin(), sound.end(), [](double sample) { return sample > 0.1; });
        EXPECT_NEAR(heard, kRate, 100);
    }
    _audio.playEffect(writeWave({.rate = 1}, std::string(1000, '\xf0')));
    EXPECT_EQ(loudest(listen(0.5)), 0) << "a broken file's rate";
}

TEST_F(AudioTest, WhatCannotSoundIsNoError)
{
    testing::internal::CaptureStderr();
    _audio.playEffect("none.wav");
    _audio.playEffect("none.wav");
    _audio.playMusic("none.m4a", true);
    _audio.playMusic(writeFile("this is no music"), true);
    _audio.playEffect(writeFile("this is no sound"));
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("No sound none.wav"), log.npos) << log;
    EXPECT_EQ(log.find("No sound none.wav"), log.rfind("No sound none.wav")) << log;

    _audio.end();
    SDL_setenv("SDL_AUDIODRIVER", "no such device", 1);
    _audio.playMusic("tone.m4a", true);
    _audio.playEffect("tone.wav");
    _audio.pauseMusic();
    _audio.setMusicVolume(0.3f);
    EXPECT_EQ(_audio.musicVolume(), 0.3f);
}

}  // namespace
}  // namespace engine
