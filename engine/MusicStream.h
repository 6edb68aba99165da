#pragma once

#include <cstdint>
#include <future>
#include <string>

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVIOContext;
struct AVPacket;
struct SwrContext;

namespace engine {

// A piece of music, decoded while it plays. Its file stays in memory as it is, packed.
class MusicStream
{
public:
    // Reads the file at `path` beside the calling thread, which takes up to a whole frame's time.
    MusicStream(std::string path, bool loop, int rate);
    ~MusicStream();

    // Reads the next samples, left and right interleaved; silence before the file has been read,
    // and once the music has ended.
    void read(std::int16_t* samples, int count);

private:
    bool open(const std::string& path);
    bool openFile();
    bool openDecoder();
    bool decodeMore();
    bool decodeFrame();
    bool convertFrame();
    bool convert();
    void forgetReady();
    int ready() const;
    bool startAgain();

    static int readFile(void* stream, std::uint8_t* buffer, int size);
    static std::int64_t seekFile(void* stream, std::int64_t offset, int whence);

    std::string _file;
    std::int64_t _filePosition = 0;
    const bool _loop;
    const int _rate;

    AVIOContext* _io = nullptr;
    AVFormatContext* _format = nullptr;
    AVCodecContext* _decoder = nullptr;
    SwrContext* _converter = nullptr;
    AVPacket* _packet = nullptr;
    AVFrame* _frame = nullptr;  // as the file has it
    AVFrame* _sound = nullptr;  // the same as it is played
    int _track = -1;

    std::int64_t _decoded = 0;  // samples of the piece since its beginning, at its own rate
    int _taken = 0;             // samples of _sound that have been read

    std::future<bool> _opening;  // whether the file holds music; empty once that was asked
    bool _isOpen = false;
};

}  // namespace engine
