// A picture that can be drawn. It needs no graphics device until something is drawn with it.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/graphics/DeviceName.h"
#include "engine/graphics/Picture.h"

namespace Engine {

class Texture final : public Asset {
public:
    enum class Format { Color, Alpha };  // four bytes a pixel, or one: a distance field or a mask

    // From the bytes of a PNG, JPEG or WebP file, which is decoded at first need. A damaged one is reported
    // once, by name, and shows as a chequered replacement.
    static std::shared_ptr<Texture> FromFile(std::string_view name, std::string file);
    static std::shared_ptr<Texture> FromPicture(std::string_view name, Picture picture);
    // Drawn at first need.
    static std::shared_ptr<Texture> FromDrawing(std::string_view name, int width, int height,
                                                std::function<Picture()> draw);
    // All clear; fill it with Write.
    static std::shared_ptr<Texture> Create(std::string_view name, int width, int height, Format format);
    ~Texture() override;

    int Width() const { return Measure(), _width; }
    int Height() const { return Measure(), _height; }
    Format GetFormat() const { return _format; }
    bool IsDamaged() const { return Decode(), _damaged; }  // decodes the file, if that has not been done

    // Replaces a part, lower left corner first. Pixels run row by row from the bottom, without gaps.
    void Write(int x, int y, int width, int height, const uint8_t* pixels);
    // Frees the memory now, although somebody may still share it; whatever shows it then draws nothing.
    void Destroy() const;
    bool IsDestroyed() const { return _destroyed; }

    // Grows whenever pixels of anybody change.
    static uint32_t Changes() { return _changes; }

private:
    friend class GraphicsDevice;

    explicit Texture(std::string_view name) : Asset(name) {}
    void Measure() const;  // finds the size without decoding where the file tells it
    void Decode() const;

    static inline uint32_t _changes = 0;

    mutable int _width = 0, _height = 0;
    Format _format = Format::Color;
    mutable bool _damaged = false;
    mutable bool _destroyed = false;
    mutable std::string _file;
    mutable std::function<Picture()> _draw;
    mutable std::vector<uint8_t> _pixels;  // from a file: only until they are on the device

    mutable DeviceName _onDevice{DeviceName::Kind::Texture};
    mutable int _firstNewRow = 0, _endNewRow = 0;  // those that the device has not seen yet
};

}  // namespace Engine
