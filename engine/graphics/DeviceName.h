// The graphics device's handle of a texture, buffer or framebuffer.
#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

namespace Engine {

// Destroying a DeviceName needs no active device: GraphicsDevice::DrawInto frees its texture, buffer or
// framebuffer later.
class DeviceName {
public:
    enum class Kind : uint8_t { Texture, Buffer, Frame };

    explicit DeviceName(Kind kind) : _kind(kind) {}
    ~DeviceName() { Free(); }
    DeviceName(const DeviceName&) = delete;
    DeviceName& operator=(const DeviceName&) = delete;

    void Free();

    // How many bytes the textures and buffers take on the device.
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
