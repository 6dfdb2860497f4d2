// A sound in memory. Any number of voices can play it at once.
#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

class AudioClip : public Asset {
public:
    // Reads a WAV or OGG file. Throws an Error that names the clip when the file can't be read. `owner` keeps
    // the bytes of an OGG file, which is unpacked later.
    static std::shared_ptr<const AudioClip> FromFile(std::string name, std::span<const std::byte> file,
                                                     std::shared_ptr<const void> owner);
    // The samples of two channels alternate.
    static std::shared_ptr<const AudioClip> FromSamples(std::string name, int rate, int channels,
                                                        std::vector<int16_t> samples);
    ~AudioClip() override;

    float Length() const { return static_cast<float>(_frames) / static_cast<float>(_rate); }  // seconds
    int Rate() const { return _rate; }
    int Channels() const { return _channels; }
    size_t Frames() const { return _frames; }
    std::span<const int16_t> Samples() const;  // waits until all samples are unpacked

    // An OGG file is unpacked in a thread of its own: its first two seconds by UnpackBeginning, all of it by
    // Unpack. Only the first FramesReady() frames of Data() can be read.
    void UnpackBeginning() const;
    bool HasBeginning() const;
    void WaitForBeginning() const;
    void Unpack() const;
    size_t FramesReady() const { return _ready.load(std::memory_order_acquire); }
    const int16_t* Data() const { return _samples.get(); }

private:
    struct Unpacker;
    AudioClip(const std::string& name, int rate, int channels, size_t frames);
    size_t Beginning() const;

    int _rate, _channels;
    size_t _frames;
    std::unique_ptr<int16_t[]> _samples;
    mutable std::atomic<size_t> _ready = 0;
    mutable std::unique_ptr<Unpacker> _unpacker;
};

}  // namespace Engine
