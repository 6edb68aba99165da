#include "GameLibs/Core/Sound.h"

#include <cstdint>
#include <cstring>
#include <optional>
#include <string_view>
#include <utility>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"

namespace {

constexpr double kFadeStep = 0.8 / 30;  // volume lost per step: from the normal volume, in a second

bool isOff(const int* setting)
{
    return setting && *setting == 0;
}

// Samples as they lie in a WAV file.
struct Samples
{
    int channels = 1;
    int bits = 8;
    int rate = 0;
    std::string_view bytes;
};

// Reads a little-endian number at byte `place`; 0 beyond the file's end.
template <class Number>
Number read(std::string_view file, std::size_t place)
{
    Number number = 0;
    if (place + sizeof number <= file.size())
        std::memcpy(&number, file.data() + place, sizeof number);
    return number;
}

std::optional<Samples> readWav(std::string_view file)
{
    constexpr std::size_t kHead = 8;  // bytes before a chunk's content: its name and its length
    const std::size_t format = file.find("fmt ");
    const std::size_t data = format == file.npos ? file.npos : file.find("data", format);
    if (data == file.npos || data + kHead > file.size()) return std::nullopt;
    return Samples{
        .channels = read<std::uint16_t>(file, format + kHead + 2) == 2 ? 2 : 1,
        .bits = read<std::uint16_t>(file, format + kHead + 14) == 16 ? 16 : 8,
        .rate = static_cast<int>(read<std::uint32_t>(file, format + kHead + 4)),
        .bytes = file.substr(data + kHead, read<std::uint32_t>(file, data + 4)),
    };
}

}  // namespace

Sound& Sound::getInstance()
{
    static const auto sound = engine::make<Sound>();
    return *sound;
}

// --- Music

void Sound::playBackgroundMusic(const std::string& name, bool loop, bool fromFile,
                                bool ignoreSetting)
{
    if (!ignoreSetting && isOff(_switches.music)) return;
    if (!fromFile) {
        engine::audio().playMusic(name, loop);
    } else if (auto bytes = CPPMyStd::readFile(name); bytes && !bytes->empty()) {
        engine::audio().playMusicFile(std::move(*bytes), loop);
    }
}

void Sound::playBackgroundMusicFade(const std::string& name, bool loop, bool fromFile)
{
    _nextMusic = name;
    _nextLoop = loop;
    _nextFromFile = fromFile;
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
    playBackgroundMusic(std::exchange(_nextMusic, {}), _nextLoop, _nextFromFile);
}

// --- Effects

unsigned Sound::playEffect(const std::string& name, bool loop, bool fromFile, bool ignoreSetting)
{
    if (!ignoreSetting && isOff(_switches.effects)) return 0;
    if (!fromFile) return engine::audio().playEffect(name, loop);
    const auto file = CPPMyStd::readFile(name);
    const auto samples = file ? readWav(*file) : std::nullopt;
    if (!samples) return kMissing;
    return engine::audio().playSamples(samples->bytes, samples->channels, samples->bits,
                                       samples->rate, loop);
}

void playSound(const char* effect)
{
    Sound::getInstance().playEffect(effect);
}
