// What the graphics device calls a thing of ours.
#pragma once

#include <cstdint>

namespace Engine {

// Frees the thing there at the next drawing when its owner goes, which may be at any time.
class DeviceName {
public:
    enum class Kind : uint8_t { Texture, Buffer, Frame };

    explicit DeviceName(Kind kind) : _kind(kind) {}
    ~DeviceName() { Free(); }
    DeviceName(const DeviceName&) = delete;
    DeviceName& operator=(const DeviceName&) = delete;

    void Free();

private:
    friend class GraphicsDevice;

    Kind _kind;
    uint32_t _name = 0;
    uint32_t _device = 0;  // the number of the device that knows it
};

}  // namespace Engine
