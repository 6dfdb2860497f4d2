#include "engine/graphics/Texture.h"

#include <future>

#include "engine/core/Error.h"
#include "engine/graphics/PackedPicture.h"
#include "engine/platform/Console.h"

namespace Engine {

struct Texture::Decoding {
    std::future<Picture> Result;  // waits for it when the texture goes, as the bytes go too

    bool IsUnderWay() const { return Result.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }
};

Texture::Texture(std::string_view name) : Asset(name) {}
Texture::~Texture() = default;

std::shared_ptr<Texture> Texture::FromFile(std::string_view name, std::string file) {
    auto bytes = std::make_shared<const std::string>(std::move(file));
    return FromFile(name, bytes, *bytes);
}

static Picture DecodeForDrawing(std::string_view file) {
    Picture picture = Picture::Decode(file);
    picture.Pixels = MultipliedByAlpha(picture.Pixels);
    return picture;
}

std::shared_ptr<Texture> Texture::FromFile(std::string_view name, std::shared_ptr<const void> owner,
                                           std::string_view file) {
    std::shared_ptr<Texture> texture(new Texture(name));
    texture->_fileOwner = std::move(owner);
    texture->_file = file;
    if (_decodesAhead) {
        texture->_decoding =
            std::make_unique<Decoding>(Decoding{std::async(std::launch::async, &DecodeForDrawing, file)});
        _ahead.push_back(texture);
    }
    return texture;
}

void Texture::DecodeAhead(bool on) {
    _decodesAhead = on;
    if (!on) _ahead.clear();
}

std::shared_ptr<const Texture> Texture::TakeDecoded() {
    for (size_t i = 0; i < _ahead.size(); ++i) {
        std::shared_ptr<const Texture> texture = _ahead[i].lock();
        if (texture && texture->_decoding && texture->_decoding->IsUnderWay()) continue;
        _ahead.erase(_ahead.begin() + static_cast<std::ptrdiff_t>(i--));
        if (texture && texture->_decoding)
            return texture;  // else nobody wants it any more, or could not wait
    }
    return nullptr;
}

std::shared_ptr<Texture> Texture::FromPicture(std::string_view name, Picture picture) {
    std::shared_ptr<Texture> texture(new Texture(name));
    texture->_width = picture.Width, texture->_height = picture.Height;
    texture->_pixels = MultipliedByAlpha(picture.Pixels);
    texture->_endNewRow = texture->_height;
    return texture;
}

std::shared_ptr<Texture> Texture::FromDrawing(std::string_view name, int width, int height,
                                              std::function<Picture()> draw) {
    std::shared_ptr<Texture> texture(new Texture(name));
    texture->_width = width, texture->_height = height;
    texture->_draw = std::move(draw);
    texture->_hasSmallerCopies = false;
    return texture;
}

std::shared_ptr<Texture> Texture::Create(std::string_view name, int width, int height, Format format) {
    if (width <= 0 || height <= 0) throw Error("The texture \"" + std::string(name) + "\" needs a size");
    std::shared_ptr<Texture> texture(new Texture(name));
    texture->_width = width, texture->_height = height;
    texture->_format = format;
    texture->_pixels.resize(static_cast<size_t>(width) * height * (format == Format::Color ? 4 : 1));
    texture->_endNewRow = height;
    return texture;
}

// Packed pictures and PNG files tell their size in their first bytes,
// and without a display nobody needs more.
static bool ReadSize(std::string_view file, int& width, int& height) {
    if (ReadPackedSize(file, width, height)) return true;
    if (!file.starts_with("\x89PNG\r\n\x1a\n") || file.size() < 24 || file.substr(12, 4) != "IHDR")
        return false;
    auto number = [&](size_t at) {
        uint32_t value = 0;
        for (size_t i = at; i < at + 4; ++i) value = value << 8 | static_cast<uint8_t>(file[i]);
        return value;
    };
    if (number(16) - 1 >= 0x8000 || number(20) - 1 >= 0x8000) return false;
    width = static_cast<int>(number(16)), height = static_cast<int>(number(20));
    return true;
}

void Texture::Measure() const {
    if (_width == 0 && !_destroyed && !ReadSize(_file, _width, _height)) Decode();
}

void Texture::Decode() const {
    if (!_pixels.empty() || _destroyed) return;
    Picture picture;
    try {
        if (_decoding) {
            picture = std::exchange(_decoding, nullptr)->Result.get();
        } else if (_draw) {
            picture = std::exchange(_draw, nullptr)();
            picture.Pixels = MultipliedByAlpha(picture.Pixels);
        } else {
            picture = DecodeForDrawing(_file);
        }
    } catch (const Error& failure) {
        if (!_damaged) Console::Error("The picture \"" + Name + "\" is damaged: " + failure.what());
        _damaged = true;
        // Of the size that was told before, so that what lies round it keeps its place.
        picture = Picture(std::max(_width, 32), std::max(_height, 32));
        for (int y = 0; y < picture.Height; ++y)
            for (int x = 0; x < picture.Width; ++x)
                picture.Set(x, y, (x / 8 + y / 8) & 1 ? Color{1, 0, 1, 1} : Color{0.2f, 0.2f, 0.2f, 1});
    }
    _width = picture.Width, _height = picture.Height;
    _pixels = std::move(picture.Pixels);
    _firstNewRow = 0, _endNewRow = _height;
}

void Texture::Write(int x, int y, int width, int height, const uint8_t* pixels) {
    Decode();
    if (_destroyed || width <= 0 || height <= 0) return;
    if (x < 0 || y < 0 || x + width > _width || y + height > _height)
        throw Error("Writing outside the texture \"" + Name + "\"");
    size_t pixel = _format == Format::Color ? 4 : 1;
    std::vector<uint8_t> multiplied;
    if (_format == Format::Color) {
        multiplied = MultipliedByAlpha({pixels, height * width * pixel});
        pixels = multiplied.data();
    }
    for (int row = 0; row < height; ++row)
        std::memcpy(&_pixels[(static_cast<size_t>(y + row) * _width + x) * pixel],
                    pixels + row * width * pixel, width * pixel);
    bool none = _firstNewRow >= _endNewRow;
    _firstNewRow = none ? y : std::min(_firstNewRow, y);
    _endNewRow = none ? y + height : std::max(_endNewRow, y + height);
    _file = {};  // no longer what the texture shows
    _fileOwner = nullptr;
    ++_changes;
}

void Texture::Destroy() const {
    _destroyed = true;
    _pixels = {};
    _decoding = nullptr;
    _file = {};
    _fileOwner = nullptr;
    _draw = nullptr;
    _onDevice.Free();
    ++_changes;
}

}  // namespace Engine
