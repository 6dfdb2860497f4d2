// A picture that can be drawn, from a file or made by the game.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/graphics/DeviceName.h"
#include "engine/graphics/pictures/Picture.h"

namespace Engine {

class Collage;
class Error;

class Texture final : public Asset {
public:
    enum class Format { Color, Alpha };  // four bytes a pixel, or one, as for glyphs and films

    // Makes a texture from the bytes of a picture file, without decoding them yet. A damaged file is logged
    // and shows as a chequered replacement.
    static std::shared_ptr<Texture> FromFile(std::string_view name, std::string file);
    // `owner` keeps the bytes of `file` in memory.
    static std::shared_ptr<Texture> FromFile(std::string_view name, std::shared_ptr<const void> owner,
                                             std::string_view file);
    static std::shared_ptr<Texture> FromPicture(std::string_view name, Picture picture);
    // `draw` runs when the pixels are first needed. Show the texture in about its size: it has no mipmaps.
    static std::shared_ptr<Texture> FromDrawing(std::string_view name, int width, int height,
                                                std::function<Picture()> draw);
    static std::shared_ptr<Texture> Create(std::string_view name, int width, int height, Format format);
    // Makes a transparent texture for glyphs, which are written from the bottom up. The empty rows above them
    // take little memory on the device.
    static std::shared_ptr<Texture> CreateForLetters(std::string_view name, int width, int height);
    // Makes a transparent texture that gets its pixels from its Parts; see SpritePages.
    static std::shared_ptr<Texture> FromParts(std::string_view name, int width, int height);
    Collage& Parts() const { return *_collage; }
    ~Texture() override;

    int Width() const { return Measure(), _width; }
    int Height() const { return Measure(), _height; }
    Format GetFormat() const { return _format; }
    bool IsFromFile() const { return !_file.empty(); }
    // Reads or draws the picture now instead of when it is first needed. `detail` is the share of a file's
    // pixels to keep, in each direction.
    void Decode(float detail = 1) const;
    bool IsDamaged() const { return _damaged; }  // known once the texture is decoded

    // Replaces the part whose lower left corner is at `x`, `y`. Pixels run row by row from the bottom, without gaps.
    void Write(int x, int y, int width, int height, const uint8_t* pixels);
    // Frees the memory even if others still share the texture, which is then drawn as transparent.
    void Destroy() const;
    bool IsDestroyed() const { return _destroyed; }

    // Want does nothing unless DecodeAhead is on.
    static void DecodeAhead(bool on);
    // Call this for a texture that will soon be shown, to decode it in the background.
    static void Want(const std::shared_ptr<const Texture>& texture);
    static std::shared_ptr<const Texture> TakeDecoded();
    static bool IsAnyDecoding();
    // For pages that SpritePages gives up: frees the texture's memory on the device. Geometry that still has
    // a texture with IsGivenUp must be built anew.
    static void GiveUp(const std::shared_ptr<const Texture>& texture);
    bool IsGivenUp() const { return _isGivenUp; }

    // Soon, textures that nothing shows leave the device. They return when something shows them.
    static void FreeUnseen() { _freesUnseen = true; }
    static bool TakeWishToFree() { return std::exchange(_freesUnseen, false); }
    static void KeepOnDevice(const std::set<const Texture*>& shown);

    // The screen height for which the game's textures are painted. On much lower screens they are kept
    // smaller, which saves memory. 0 keeps their full size.
    static inline int PaintedFor = 0;
    static float DetailOfScreen();  // the share of a texture's pixels to keep, in each direction

    // Grows when Write or Destroy changes a texture.
    static uint32_t Changes() { return _changes; }

private:
    friend class GraphicsDevice;
    friend class Collage;

    explicit Texture(std::string_view name);
    void Measure() const;  // finds the size, if possible without decoding the file
    Picture Replacement(const Error& failure, int width, int height) const;
    float NeededDetail() const;
    int Kept(int length) const;  // how much of a width or height is kept in `_pixels`
    bool IsTooCoarse() const;    // decoded with clearly less detail than the present screen needs
    bool IsDecoding() const;

    static inline uint32_t _changes = 0;
    static inline bool _decodesAhead = false, _freesUnseen = false;
    static inline std::set<std::weak_ptr<const Texture>, std::owner_less<>> _ahead;
    static std::set<const Texture*>& OnDevice();

    mutable int _width = 0, _height = 0;
    Format _format = Format::Color;
    bool _hasSmallerCopies = true;
    mutable bool _damaged = false;
    mutable bool _destroyed = false;
    mutable bool _isGivenUp = false;
    mutable std::shared_ptr<const void> _fileOwner;
    mutable std::string_view _file;
    struct Decoding;
    mutable std::unique_ptr<Decoding> _decoding;
    mutable std::function<Picture()> _draw;
    std::unique_ptr<Collage> _collage;
    mutable float _detail = 1;  // the share of the file's pixels that is kept, in each direction
    // Premultiplied. Those from a file are only kept until they are on the device.
    mutable std::vector<uint8_t> _pixels;

    mutable DeviceName _onDevice{DeviceName::Kind::Texture};
    mutable bool _canHaveMipmaps = false, _hasMipmaps = false, _readsMipmaps = false;
    mutable int _firstNewRow = 0, _endNewRow = 0;  // rows that the device doesn't have yet
    // For a glyph texture, the device allocates only the filled rows and up to 256 more.
    bool _fillsFromBelow = false;
    int _filledRows = 0;
    mutable int _deviceRows = 0;
};

}  // namespace Engine
