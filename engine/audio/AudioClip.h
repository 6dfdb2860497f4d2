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
    // Reads a WAV or OGG file. A damaged one is an Error that names it. `owner` keeps the bytes, which a long
    // clip needs as long as it lives.
    static std::shared_ptr<const AudioClip> FromFile(std::string name, std::span<const std::byte> file,
                                                     std::shared_ptr<const void> owner);
    // Samples between -32768 and 32767; two channels alternate.
    static std::shared_ptr<const AudioClip> FromSamples(std::string name, int rate, int channels,
                                                        std::vector<int16_t> samples);
    ~AudioClip() override;

    float Length() const { return static_cast<float>(_frames) / static_cast<float>(_rate); }  // seconds
    int Rate() const { return _rate; }
    int Channels() const { return _channels; }
    size_t Frames() const { return _frames; }
    std::span<const int16_t> Samples() const;  // waits until all samples are unpacked

    // Files are unpacked in the background, and only if a device plays them: the first two seconds before they are played,
    // the rest of long music meanwhile. Parts that aren't ready yet are silent.
    void UnpackBeginning() const;
    bool HasBeginning() const;
    void WaitForBeginning() const;
    void Unpack() const;  // unpacks the whole clip
    size_t FramesReady() const { return _ready.load(std::memory_order_acquire); }
    const int16_t* Data() const { return _samples.get(); }

private:
    struct Unpacker;
    AudioClip(const std::string& name, int rate, int channels, size_t frames);
    size_t Beginning() const;  // frames that UnpackBeginning unpacks

    int _rate, _channels;
    size_t _frames;
    std::unique_ptr<int16_t[]> _samples;
    mutable std::atomic<size_t> _ready = 0;
    mutable std::unique_ptr<Unpacker> _unpacker;  // absent once all is unpacked
};

}  // namespace Engine
