#include "engine/graphics/Texture.h"

#include <array>
#include <cmath>
#include <future>

#include "engine/core/Error.h"
#include "engine/graphics/PackedPicture.h"
#include "engine/graphics/Screen.h"
#include "engine/platform/Console.h"

namespace Engine {

static int Shrunk(int length, float detail) {
    return std::max(1, static_cast<int>(std::ceil(static_cast<float>(length) * detail)));
}

struct Texture::Decoding {
    std::future<Picture> Result;  // waits for it when the texture goes, as the bytes go too
    float Detail;

    bool IsUnderWay() const { return Result.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }
};

Texture::Texture(std::string_view name) : Asset(name) {}
Texture::~Texture() {
    FilesOnDevice().erase(this);
}

std::shared_ptr<Texture> Texture::FromFile(std::string_view name, std::string file) {
    auto bytes = std::make_shared<const std::string>(std::move(file));
    return FromFile(name, bytes, *bytes);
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

// Each pixel is the mean of what it covers, in shares of 1 / 256.
static Picture Smaller(const Picture& from, int width, int height) {
    struct Share {
        int First, Count;
        std::array<uint32_t, 6> Parts;  // of as many pixels, as no side gets less than a quarter as long
    };
    auto shares = [](int length, int shorter) {
        std::vector<Share> all(static_cast<size_t>(shorter));
        for (int i = 0; i < shorter; ++i) {
            Share& share = all[static_cast<size_t>(i)];
            const double begin = static_cast<double>(i) * length / shorter;
            const double end = static_cast<double>(i + 1) * length / shorter;
            share = {static_cast<int>(begin), 0, {}};
            uint32_t left = 256;
            for (int at = share.First; at < end - 1e-9 && share.Count < 6; ++at) {
                const double part = (std::min(end, at + 1.0) - std::max(begin, double(at))) / (end - begin);
                const uint32_t rounded = std::min(left, static_cast<uint32_t>(std::lround(part * 256)));
                share.Parts[static_cast<size_t>(share.Count++)] = rounded;
                left -= rounded;
            }
            share.Parts[0] += left;
        }
        return all;
    };
    Picture smaller;
    smaller.Width = width, smaller.Height = height;
    smaller.Pixels.resize(static_cast<size_t>(width) * height * 4);
    const std::vector<Share> rows = shares(from.Height, height), columns = shares(from.Width, width);
    const size_t rowBytes = static_cast<size_t>(from.Width) * 4;
    std::vector<uint32_t> row(rowBytes);
    uint8_t* out = smaller.Pixels.data();
    for (const Share& share : rows) {
        std::fill(row.begin(), row.end(), 0);
        for (int i = 0; i < share.Count; ++i) {
            const uint8_t* in = &from.Pixels[static_cast<size_t>(share.First + i) * rowBytes];
            const uint32_t part = share.Parts[static_cast<size_t>(i)];
            for (size_t x = 0; x < rowBytes; ++x) row[x] += in[x] * part;
        }
        for (const Share& column : columns)
            for (size_t channel = 0; channel < 4; ++channel) {
                const uint32_t* in = &row[static_cast<size_t>(column.First) * 4 + channel];
                uint32_t sum = 32768;
                for (int i = 0; i < column.Count; ++i, in += 4) sum += *in * column.Parts[size_t(i)];
                *out++ = static_cast<uint8_t>(sum >> 16);
            }
    }
    return smaller;
}

static Picture DecodeForDrawing(std::string_view file, float detail) {
    Picture picture = Picture::Decode(file);
    picture.Pixels = MultipliedByAlpha(picture.Pixels);
    return detail < 1 ? Smaller(picture, Shrunk(picture.Width, detail), Shrunk(picture.Height, detail))
                      : picture;
}

std::shared_ptr<Texture> Texture::FromFile(std::string_view name, std::shared_ptr<const void> owner,
                                           std::string_view file) {
    std::shared_ptr<Texture> texture(new Texture(name));
    texture->_fileOwner = std::move(owner);
    texture->_file = file;
    return texture;
}

// ---- On the way to the device ------------------------------------------------------------------------

// As the view can come nearer, there is a little more than it shows at first.
static constexpr float SpareDetail = 1.25f, LeastDetail = 0.25f;

float Texture::NeededDetail() const {
    if (PaintedFor <= 0 || (_width == 0 && !ReadSize(_file, _width, _height))) return 1;
    const float shown = static_cast<float>(Screen::Current().Height()) / static_cast<float>(PaintedFor);
    return Clamp(shown * SpareDetail, LeastDetail, 1.f);
}
int Texture::Kept(int length) const {
    return _detail < 1 ? Shrunk(length, _detail) : length;
}
bool Texture::IsTooCoarse() const {
    return _detail < 1 && !_file.empty() && _detail * 1.1f < NeededDetail();
}

void Texture::DecodeAhead(bool on) {
    _decodesAhead = on;
    if (!on) _ahead.clear();
}

void Texture::Want(const std::shared_ptr<const Texture>& texture) {
    if (!_decodesAhead || !texture || texture->_file.empty() || texture->_decoding ||
        !texture->_pixels.empty() || FilesOnDevice().contains(texture.get()))
        return;
    const float detail = texture->NeededDetail();
    texture->_decoding = std::make_unique<Decoding>(
        Decoding{std::async(std::launch::async, &DecodeForDrawing, texture->_file, detail), detail});
    _ahead.push_back(texture);
}

std::set<const Texture*>& Texture::FilesOnDevice() {
    static auto* files = new std::set<const Texture*>;  // some textures go after everything else
    return *files;
}

void Texture::KeepOnDevice(const std::set<const Texture*>& shown) {
    std::erase_if(FilesOnDevice(), [&](const Texture* texture) {
        if (texture->_file.empty() || shown.contains(texture)) return false;
        texture->_onDevice.Free();
        return true;
    });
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

void Texture::Measure() const {
    if (_width == 0 && !_destroyed && !ReadSize(_file, _width, _height)) Decode();
}

void Texture::Decode(float detail) const {
    if (_destroyed || (!_pixels.empty() && (_detail == 1 || detail < 1))) return;
    Picture picture;
    try {
        if (_decoding && (_decoding->Detail == 1 || detail < 1)) {
            const std::unique_ptr<Decoding> decoding = std::exchange(_decoding, nullptr);
            detail = decoding->Detail;
            picture = decoding->Result.get();
        } else if (_draw) {
            detail = 1;
            picture = std::exchange(_draw, nullptr)();
            picture.Pixels = MultipliedByAlpha(picture.Pixels);
        } else {
            _decoding = nullptr;
            picture = DecodeForDrawing(_file, detail);
        }
    } catch (const Error& failure) {
        if (!_damaged) Console::Error("The picture \"" + Name + "\" is damaged: " + failure.what());
        _damaged = true;
        detail = 1;
        // Of the size that was told before, so that what lies round it keeps its place.
        picture = Picture(std::max(_width, 32), std::max(_height, 32));
        for (int y = 0; y < picture.Height; ++y)
            for (int x = 0; x < picture.Width; ++x)
                picture.Set(x, y, (x / 8 + y / 8) & 1 ? Color{1, 0, 1, 1} : Color{0.2f, 0.2f, 0.2f, 1});
    }
    _detail = detail;
    if (detail == 1) _width = picture.Width, _height = picture.Height;
    _pixels = std::move(picture.Pixels);
    _firstNewRow = 0, _endNewRow = Kept(_height);
}

void Texture::Write(int x, int y, int width, int height, const uint8_t* pixels) {
    if (_detail < 1) _onDevice.Free();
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
