/*
 * Brings pictures from a file, a drawing or raw pixels to the form in which the device takes them,
 * with colours multiplied by alpha. A texture from a file starts as mere bytes: Measure reads its
 * size, Want decodes it in a background thread, and Decode takes that result or does the work
 * itself. On small screens fewer pixels are kept; `_width` and `_height` still give the full size,
 * and Kept the stored one. Static lists hold the textures being decoded ahead and those on the
 * device.
 */
#include "engine/graphics/Texture.h"

#include <cmath>
#include <future>

#include "engine/core/Error.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/pictures/Collage.h"
#include "engine/graphics/pictures/PackedPicture.h"
#include "engine/graphics/pictures/SmallerPicture.h"
#include "engine/platform/Console.h"

namespace Engine {

// Rounds up and never gives 0: a length of 5 at detail 0.25 is 1.25 and becomes 2.
static int Shrunk(int length, float detail) {
    return std::max(1, static_cast<int>(std::ceil(static_cast<float>(length) * detail)));
}

struct Texture::Decoding {
    std::future<Picture> Result;  // its destructor waits for the decoding, which reads the texture's bytes
    float Detail;

    bool IsUnderWay() const { return Result.wait_for(std::chrono::seconds(0)) != std::future_status::ready; }
};

Texture::Texture(std::string_view name) : Asset(name) {}
Texture::~Texture() {
    // The set holds raw pointers, so a texture must leave it before it is gone.
    OnDevice().erase(this);
}

std::shared_ptr<Texture> Texture::FromFile(std::string_view name, std::string file) {
    // The string moves to its final place before a view of it is taken, since moving a short
    // string would leave the view dangling.
    auto bytes = std::make_shared<const std::string>(std::move(file));
    return FromFile(name, bytes, *bytes);
}

// Reads the size of a packed picture or PNG file from its first bytes, which saves decoding the file.
static bool ReadSize(std::string_view file, int& width, int& height) {
    if (ReadPackedSize(file, width, height)) return true;
    if (!file.starts_with("\x89PNG\r\n\x1a\n") || file.size() < 24 || file.substr(12, 4) != "IHDR")
        return false;
    auto number = [&](size_t at) {
        uint32_t value = 0;
        for (size_t i = at; i < at + 4; ++i) value = value << 8 | static_cast<uint8_t>(file[i]);
        return value;
    };
    // Subtracting 1 makes 0 wrap round to 4294967295, so one comparison refuses both 0 and lengths
    // above 32768.
    if (number(16) - 1 >= 0x8000 || number(20) - 1 >= 0x8000) return false;
    width = static_cast<int>(number(16)), height = static_cast<int>(number(20));
    return true;
}

static Picture DecodeForDrawing(std::string_view file, float detail) {
    Picture picture = Picture::Decode(file);
    // Multiplied before shrinking, so that the colours of transparent pixels don't bleed into
    // their neighbours. Want runs this function in another thread, so it must not touch the
    // texture.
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

// SpareDetail leaves some detail for a camera that comes nearer.
static constexpr float SpareDetail = 1.25f, LeastDetail = 0.25f;

// For pictures painted for 1536 rows, a screen of 768 gives 0.5 * 1.25 = 0.625, and one of 1536
// gives 1.25, which is cut to 1.
float Texture::DetailOfScreen() {
    if (PaintedFor <= 0) return 1;
    const float shown = static_cast<float>(Screen::Current().Height()) / static_cast<float>(PaintedFor);
    return Clamp(shown * SpareDetail, LeastDetail, 1.f);
}
float Texture::NeededDetail() const {
    // If the size can't be read, the detail must be 1, because only a full decoding sets it.
    return _width == 0 && !ReadSize(_file, _width, _height) ? 1 : DetailOfScreen();
}
int Texture::Kept(int length) const {
    return _detail < 1 ? Shrunk(length, _detail) : length;
}
bool Texture::IsTooCoarse() const {
    // The margin of a tenth prevents decoding anew for a small change: detail 0.5 lasts until more
    // than 0.55 is needed. Without its file a texture can't get finer.
    return _detail < 1 && !_file.empty() && _detail * 1.1f < NeededDetail();
}

void Texture::DecodeAhead(bool on) {
    _decodesAhead = on;
    if (!on) _ahead.clear();
}

void Texture::Want(const std::shared_ptr<const Texture>& texture) {
    if (!_decodesAhead || !texture) return;
    if (texture->_collage) {
        if (texture->_collage->HasNews()) _ahead.insert(texture);
        return;
    }
    // There is nothing to do without a file, or when the pixels are already on their way, in
    // memory or on the device.
    if (texture->_file.empty() || texture->_decoding || !texture->_pixels.empty() ||
        OnDevice().contains(texture.get()))
        return;
    const float detail = texture->NeededDetail();
    texture->_decoding = std::make_unique<Decoding>(
        Decoding{std::async(std::launch::async, &DecodeForDrawing, texture->_file, detail), detail});
    _ahead.insert(texture);
}

void Texture::GiveUp(const std::shared_ptr<const Texture>& texture) {
    _ahead.erase(texture);
    texture->_isGivenUp = true;
    texture->_onDevice.Free();
}

std::set<const Texture*>& Texture::OnDevice() {
    // Never destroyed, because textures in other statics may be destroyed later.
    static auto* all = new std::set<const Texture*>;
    return *all;
}

void Texture::KeepOnDevice(const std::set<const Texture*>& shown) {
    std::erase_if(OnDevice(), [&](const Texture* texture) {
        if (shown.contains(texture)) return false;
        texture->_onDevice.Free();
        return true;
    });
}

bool Texture::IsDecoding() const {
    return _collage ? _collage->IsDecoding() : _decoding && _decoding->IsUnderWay();
}

// True while textures are decoded in the background or wait for TakeDecoded.
bool Texture::IsAnyDecoding() {
    // Drops textures that are gone and those whose result Decode has already taken.
    std::erase_if(_ahead, [](const std::weak_ptr<const Texture>& each) {
        const std::shared_ptr<const Texture> texture = each.lock();
        return !texture ||
               !(texture->_collage ? texture->_collage->HasNews() : texture->_decoding != nullptr);
    });
    return !_ahead.empty();
}

std::shared_ptr<const Texture> Texture::TakeDecoded() {
    // This call also removes expired entries, so the lock below finds a texture. The result itself
    // stays in the texture until Decode takes it.
    if (!IsAnyDecoding()) return nullptr;
    for (const std::weak_ptr<const Texture>& each : _ahead)
        if (std::shared_ptr<const Texture> texture = each.lock(); !texture->IsDecoding())
            return _ahead.erase(each), texture;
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
    // Kept until the first Decode, which calls it once. The size is known before that.
    texture->_draw = std::move(draw);
    texture->_hasSmallerCopies = false;
    return texture;
}

std::shared_ptr<Texture> Texture::FromParts(std::string_view name, int width, int height) {
    std::shared_ptr<Texture> texture(new Texture(name));
    texture->_width = width, texture->_height = height;
    texture->_collage = std::make_unique<Collage>();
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

std::shared_ptr<Texture> Texture::CreateForLetters(std::string_view name, int width, int height) {
    std::shared_ptr<Texture> texture = Create(name, width, height, Format::Alpha);
    texture->_fillsFromBelow = true;
    return texture;
}

void Texture::Measure() const {
    if (_width == 0 && !_destroyed && !ReadSize(_file, _width, _height)) Decode();
}

// Draws a chequered pattern with squares of 8 pixels: (8, 0) gives 1 and is magenta, (8, 8) gives
// 2 and is grey. The damage is logged once per texture.
Picture Texture::Replacement(const Error& failure, int width, int height) const {
    if (!_damaged) Console::Error("The picture \"" + Name + "\" is damaged: " + failure.what());
    _damaged = true;
    Picture picture(width, height);
    for (int y = 0; y < picture.Height; ++y)
        for (int x = 0; x < picture.Width; ++x)
            picture.Set(x, y, (x / 8 + y / 8) & 1 ? Color{1, 0, 1, 1} : Color{0.2f, 0.2f, 0.2f, 1});
    return picture;
}

void Texture::Decode(float detail) const {
    // Pixels of full detail serve everyone, and reduced ones serve a caller who asks for less than
    // 1. Only a wish for full detail replaces reduced pixels.
    if (_destroyed || (!_pixels.empty() && (_detail == 1 || detail < 1))) return;
    Picture picture;
    try {
        if (_decoding && (_decoding->Detail == 1 || detail < 1)) {
            // Taken out first, so that `_decoding` is empty even if get() throws.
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
        // The replacement counts as full detail, so its size, at least 32 by 32, becomes the
        // texture's.
        detail = 1;
        picture = Replacement(failure, std::max(_width, 32), std::max(_height, 32));
    }
    _detail = detail;
    // A reduced picture leaves the size alone: at detail 0.625, a height of 1000 stays, while 625
    // rows are stored.
    if (detail == 1) _width = picture.Width, _height = picture.Height;
    _pixels = std::move(picture.Pixels);
    _firstNewRow = 0, _endNewRow = Kept(_height);
}

void Texture::Write(int x, int y, int width, int height, const uint8_t* pixels) {
    // Has to come before Decode, which raises the detail to 1; the device's copy has the smaller
    // size.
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
    // An empty range must not be joined, or its old start would count. Otherwise the range grows
    // over the gap: rows 10 to 20 and a write to 30 to 35 give 10 to 35.
    bool none = _firstNewRow >= _endNewRow;
    _firstNewRow = none ? y : std::min(_firstNewRow, y);
    _endNewRow = none ? y + height : std::max(_endNewRow, y + height);
    _filledRows = std::max(_filledRows, y + height);
    _file = {};  // the texture no longer shows its file
    _fileOwner = nullptr;
    ++_changes;
}

void Texture::Destroy() const {
    _destroyed = true;
    _pixels = {};
    // Waits for a decoding that still runs, so it must come before the bytes are let go.
    _decoding = nullptr;
    _file = {};
    _fileOwner = nullptr;
    _draw = nullptr;
    _onDevice.Free();
    ++_changes;
}

}  // namespace Engine
