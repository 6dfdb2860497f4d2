// Unpacks a clip's pictures in a thread of its own, a few ahead of the one that is shown.
#pragma once

#include <array>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

namespace Engine {

class AudioClip;
struct FileView;

struct VideoFrame {
    struct Plane {
        int Width = 0, Height = 0;
        std::vector<uint8_t> Pixels;  // row by row from the bottom
    };
    int Number = 0;
    double Start = 0;  // seconds into the clip
    // The Y, Cb and Cr planes; the colour planes may be smaller. Empty when the picture doesn't change.
    std::array<Plane, 3> Planes;

    bool HasChanged() const { return !Planes[0].Pixels.empty(); }
};

class VideoDecoder {
public:
    // Opens an OGG file with Theora pictures, and Vorbis sound if it has any. With `waits`, Result and Take
    // wait until the thread has the answer.
    VideoDecoder(std::string path, bool waits);
    ~VideoDecoder();

    struct Opened {
        std::string Failure;
        float Length = 0;  // seconds
        std::shared_ptr<const AudioClip> Sound;
    };
    std::optional<Opened> Result();  // none while the file is still being opened
    // The newest unpacked picture that is due at this time, unless it was taken before.
    std::optional<VideoFrame> Take(double time);

private:
    struct Film;

    void Work(const std::stop_token& stop);
    void Decode(Film& film, const FileView& file, const std::stop_token& stop);

    const std::string _path;
    const bool _waits;

    std::mutex _gate;
    std::condition_variable_any _changed;
    std::optional<Opened> _opened;
    std::deque<VideoFrame> _ready;
    bool _isOver = false;  // the thread has ended its work

    std::jthread _thread;
};

}  // namespace Engine
