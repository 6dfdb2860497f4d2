// The graphics device's handle of a texture, buffer or framebuffer.
#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

namespace Engine {

// A DeviceName may be destroyed at any time: the device frees its texture, buffer or framebuffer before it
// next draws.
class DeviceName {
public:
    enum class Kind : uint8_t { Texture, Buffer, Frame };

    explicit DeviceName(Kind kind) : _kind(kind) {}
    ~DeviceName() { Free(); }
    DeviceName(const DeviceName&) = delete;
    DeviceName& operator=(const DeviceName&) = delete;

    void Free();

    // Bytes that all textures and buffers together take on the device.
    static size_t Memory() { return _memory; }

private:
    friend class GraphicsDevice;

    void Takes(size_t bytes) { _memory += bytes - std::exchange(_bytes, bytes); }

    static inline size_t _memory = 0;

    size_t _bytes = 0;
    Kind _kind;
    uint32_t _name = 0;
    uint32_t _device = 0;
};

}  // namespace Engine
