#include "engine/MusicStream.h"

#include <algorithm>
#include <limits>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
}

namespace engine {

namespace {
constexpr int kReadBytes = 16 * 1024;
constexpr int kEars = 2;
// The decoder warms up on a packet that lies before the music's own beginning.
constexpr std::int64_t kBeforeAll = std::numeric_limits<std::int32_t>::min();
}  // namespace

std::unique_ptr<MusicStream> MusicStream::open(std::string file, bool loop, int rate)
{
    std::unique_ptr<MusicStream> stream(new MusicStream(std::move(file), loop, rate));
    // The first samples are decoded here, so that a broken file shows now and not in mid-play.
    if (!stream->openFile() || !stream->openDecoder() || !stream->decodeMore()) return nullptr;
    return stream;
}

MusicStream::MusicStream(std::string file, bool loop, int rate)
    : _file(std::move(file)), _loop(loop), _rate(rate)
{
}

MusicStream::~MusicStream()
{
    av_frame_free(&_frame);
    av_packet_free(&_packet);
    swr_free(&_converter);
    avcodec_free_context(&_decoder);
    avformat_close_input(&_format);
    if (_io != nullptr) av_freep(&_io->buffer);
    avio_context_free(&_io);
}

bool MusicStream::openFile()
{
    auto* buffer = static_cast<std::uint8_t*>(av_malloc(kReadBytes));
    _io = avio_alloc_context(buffer, kReadBytes, 0, this, readFile, nullptr, seekFile);
    _format = avformat_alloc_context();
    _format->pb = _io;
    return avformat_open_input(&_format, nullptr, nullptr, nullptr) == 0 &&
           avformat_find_stream_info(_format, nullptr) >= 0;
}

bool MusicStream::openDecoder()
{
    const AVCodec* codec = nullptr;
    _track = av_find_best_stream(_format, AVMEDIA_TYPE_AUDIO, -1, -1, &codec, 0);
    if (_track < 0) return false;
    _decoder = avcodec_alloc_context3(codec);
    _packet = av_packet_alloc();
    _frame = av_frame_alloc();
    const AVStream* track = _format->streams[_track];
    _decoder->pkt_timebase = track->time_base;
    return avcodec_parameters_to_context(_decoder, track->codecpar) >= 0 &&
           avcodec_open2(_decoder, codec, nullptr) == 0;
}

void MusicStream::read(std::int16_t* samples, int count)
{
    while (count > 0 && (_taken < _ready.size() || decodeMore())) {
        const int part = std::min<int>(count, _ready.size() - _taken);
        samples = std::copy_n(_ready.begin() + _taken, part, samples);
        _taken += part;
        count -= part;
    }
    std::fill_n(samples, count, 0);
}

// Fills the ready samples; false at the end of the piece.
bool MusicStream::decodeMore()
{
    _ready.clear();
    _taken = 0;
    while (_ready.empty()) {
        const bool goesOn = decodeFrame() && convertFrame();
        if (!goesOn && !startAgain()) return false;
    }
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
        } else if (avcodec_send_packet(_decoder, nullptr) != 0) {  // hands out what is left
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
    const int count = std::min<std::int64_t>(_frame->nb_samples, length - _decoded);
    if (count <= 0 || (_converter == nullptr && !openConverter())) return false;

    const int room = swr_get_out_samples(_converter, count);
    _ready.resize(static_cast<std::size_t>(std::max(room, 0)) * kEars);
    auto* out = reinterpret_cast<std::uint8_t*>(_ready.data());
    const int converted = swr_convert(
        _converter, &out, room, const_cast<const std::uint8_t**>(_frame->extended_data), count);
    _ready.resize(static_cast<std::size_t>(std::max(converted, 0)) * kEars);
    _decoded += count;
    return converted >= 0;
}

// Opened with the first frame: only that tells the true rate of every kind of AAC.
bool MusicStream::openConverter()
{
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    swr_alloc_set_opts2(&_converter, &stereo, AV_SAMPLE_FMT_S16, _rate, &_frame->ch_layout,
                        static_cast<AVSampleFormat>(_frame->format), _frame->sample_rate, 0,
                        nullptr);
    if (_converter != nullptr && swr_init(_converter) == 0) return true;
    swr_free(&_converter);
    return false;
}

// The converter keeps what it holds, so that the beginning follows the end without a gap.
bool MusicStream::startAgain()
{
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
