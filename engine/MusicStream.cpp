#include "engine/MusicStream.h"

#include <algorithm>
#include <chrono>
#include <limits>
#include <utility>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
}

#include "engine/Files.h"
#include "engine/Log.h"

namespace engine {

namespace {
constexpr int kReadBytes = 16 * 1024;
constexpr int kChannels = 2;
// The decoder warms up on a packet that lies before the music's own beginning.
constexpr std::int64_t kBeforeAll = std::numeric_limits<std::int32_t>::min();
}  // namespace

MusicStream::MusicStream(std::string path, bool loop, int rate)
    : _loop(loop),
      _rate(rate),
      _opening(
          std::async(std::launch::async, [this, path = std::move(path)] { return open(path); }))
{
}

// The first samples are decoded here too, so that a broken file shows now and not in mid-play.
bool MusicStream::open(const std::string& path)
{
    _file = files::read(path).value_or("");
    const bool isMusic = openFile() && openDecoder() && decodeMore();
    if (!isMusic) warn("Music %s can't be played", path.c_str());
    return isMusic;
}

MusicStream::~MusicStream()
{
    if (_opening.valid()) _opening.wait();
    av_frame_free(&_sound);
    av_frame_free(&_frame);
    av_packet_free(&_packet);
    swr_free(&_converter);
    avcodec_free_context(&_decoder);
    avformat_close_input(&_format);
    if (_io != nullptr) av_freep(&_io->buffer);
    avio_context_free(&_io);
}

// Trying all kinds of files takes longer than half a frame, so the usual one is told by its
// beginning, and its head says all that the decoder needs.
bool MusicStream::openFile()
{
    const bool isPackage = _file.rfind("ftyp", 4) == 4;
    auto* buffer = static_cast<std::uint8_t*>(av_malloc(kReadBytes));
    _io = avio_alloc_context(buffer, kReadBytes, 0, this, readFile, nullptr, seekFile);
    _format = avformat_alloc_context();
    _format->pb = _io;
    // A playlist in the file's place could open other files and the network.
    _format->protocol_whitelist = av_strdup("none");
    const AVInputFormat* const kind = isPackage ? av_find_input_format("mp4") : nullptr;
    return avformat_open_input(&_format, nullptr, kind, nullptr) == 0 &&
           (isPackage || avformat_find_stream_info(_format, nullptr) >= 0);
}

bool MusicStream::openDecoder()
{
    const AVCodec* codec = nullptr;
    _track = av_find_best_stream(_format, AVMEDIA_TYPE_AUDIO, -1, -1, &codec, 0);
    if (_track < 0) return false;
    _decoder = avcodec_alloc_context3(codec);
    _packet = av_packet_alloc();
    _frame = av_frame_alloc();
    _sound = av_frame_alloc();
    _converter = swr_alloc();
    const AVStream* track = _format->streams[_track];
    _decoder->pkt_timebase = track->time_base;
    return avcodec_parameters_to_context(_decoder, track->codecpar) >= 0 &&
           avcodec_open2(_decoder, codec, nullptr) == 0;
}

void MusicStream::read(std::int16_t* samples, int count)
{
    if (_opening.valid() && _opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        _isOpen = _opening.get();
    while (_isOpen && count > 0 && (_taken < ready() || decodeMore())) {
        const int part = std::min(count, ready() - _taken);
        samples =
            std::copy_n(reinterpret_cast<std::int16_t*>(_sound->data[0]) + _taken, part, samples);
        _taken += part;
        count -= part;
    }
    std::fill_n(samples, count, 0);
}

int MusicStream::ready() const
{
    return _sound->nb_samples * kChannels;
}

// Makes more samples ready; false at the end of the piece.
bool MusicStream::decodeMore()
{
    do {
        const bool goesOn = decodeFrame() && convertFrame();
        if (!goesOn && !startAgain()) return false;
    } while (ready() == 0);
    return true;
}

bool MusicStream::decodeFrame()
{
    while (true) {
        const int result = avcodec_receive_frame(_decoder, _frame);
        if (result == 0) return true;
        if (result == AVERROR_EOF) return false;
        if (av_read_frame(_format, _packet) == 0) {
            // A broken packet is left out: a click is better than silence.
            if (_packet->stream_index == _track) avcodec_send_packet(_decoder, _packet);
            av_packet_unref(_packet);
        } else if (avcodec_send_packet(_decoder, nullptr) != 0) {  // flushes the decoder
            return false;
        }
    }
}

// False once the piece is over: an encoder fills its last frame with silence, which a loop must
// not play.
bool MusicStream::convertFrame()
{
    const AVStream* track = _format->streams[_track];
    const auto length = track->duration > 0 ? av_rescale_q(track->duration, track->time_base,
                                                           {1, _frame->sample_rate})
                                            : std::numeric_limits<std::int64_t>::max();
    _frame->nb_samples = std::min<std::int64_t>(_frame->nb_samples, length - _decoded);
    if (_frame->nb_samples <= 0) return false;
    if (!convert()) {
        swr_close(_converter);  // a frame of another kind than those before: set up anew
        if (!convert()) return false;
    }
    _decoded += _frame->nb_samples;
    return true;
}

bool MusicStream::convert()
{
    forgetReady();
    _sound->ch_layout = AV_CHANNEL_LAYOUT_STEREO;
    _sound->format = AV_SAMPLE_FMT_S16;
    _sound->sample_rate = _rate;
    return swr_convert_frame(_converter, _sound, _frame) == 0;
}

void MusicStream::forgetReady()
{
    av_frame_unref(_sound);
    _taken = 0;
}

// The converter keeps its buffered samples, so that the beginning follows the end without a gap.
bool MusicStream::startAgain()
{
    forgetReady();
    if (!_loop || _decoded == 0) return false;
    _decoded = 0;
    avcodec_flush_buffers(_decoder);
    return av_seek_frame(_format, _track, kBeforeAll, AVSEEK_FLAG_BACKWARD) >= 0;
}

int MusicStream::readFile(void* stream, std::uint8_t* buffer, int size)
{
    auto& self = *static_cast<MusicStream*>(stream);
    const auto left = static_cast<std::int64_t>(self._file.size()) - self._filePosition;
    if (left <= 0) return AVERROR_EOF;
    const int part = std::min<std::int64_t>(size, left);
    std::copy_n(self._file.data() + self._filePosition, part, buffer);
    self._filePosition += part;
    return part;
}

std::int64_t MusicStream::seekFile(void* stream, std::int64_t offset, int whence)
{
    auto& self = *static_cast<MusicStream*>(stream);
    const auto size = static_cast<std::int64_t>(self._file.size());
    if (whence == AVSEEK_SIZE) return size;
    if (whence == SEEK_CUR) offset += self._filePosition;
    if (whence == SEEK_END) offset += size;
    if (offset < 0) return AVERROR(EINVAL);
    return self._filePosition = offset;
}

}  // namespace engine
