// A picture that can be drawn. It needs no graphics device until something is drawn with it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/graphics/Picture.h"

namespace Engine {

class Texture final : public Asset {
public:
    enum class Format { Color, Alpha };  // four bytes a pixel, or one: a distance field or a mask

    // From the bytes of a PNG, JPEG or WebP file, which is decoded at first need. A damaged one is reported
    // once, by name, and shows as a chequered replacement.
    static std::shared_ptr<Texture> FromFile(std::string_view name, std::string file);
    static std::shared_ptr<Texture> FromPicture(std::string_view name, Picture picture);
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
    void Destroy();
    bool IsDestroyed() const { return _destroyed; }

private:
    friend class TextureStore;

    explicit Texture(std::string_view name) : Asset(name) {}
    void Measure() const;  // finds the size without decoding where the file tells it
    void Decode() const;

    mutable int _width = 0, _height = 0;
    Format _format = Format::Color;
    mutable bool _damaged = false;
    bool _destroyed = false;
    std::string _file;
    mutable std::vector<uint8_t> _pixels;  // from a file: only until they are on the device

    // Kept by the device: its own name for this texture, and the rows that it has not seen yet.
    mutable uint32_t _deviceName = 0;
    mutable uint32_t _deviceAge = 0;
    mutable int _firstNewRow = 0, _endNewRow = 0;
};

}  // namespace Engine
