/*
 * Turns picture files into rows of RGBA bytes and back. Decode tries the packed format first, and
 * otherwise lets SDL_image read the file and turns its rows over, since SDL's run from the top;
 * ToPng turns them over again. At, Set and ToPng index Pixels by Width and Height, so its size
 * must stay Width * Height * 4. MultipliedByAlpha fills a new array and leaves its input alone.
 */
#include "engine/graphics/pictures/Picture.h"

#include <SDL2/SDL_image.h>
#include <png.h>

#include <mutex>

#include "engine/core/Error.h"
#include "engine/graphics/pictures/PackedPicture.h"

namespace Engine {

// The cast cuts off the fraction, so adding 0.5 rounds to the nearest: 0.5 gives 127.5 + 0.5 =
// 128, and 1 gives 255.
static uint8_t Byte(float channel) {
    return static_cast<uint8_t>(Clamp01(channel) * 255 + 0.5f);
}

Picture::Picture(int width, int height, Color fill)
    : Width(width), Height(height), Pixels(static_cast<size_t>(width) * height * 4) {
    const uint8_t bytes[4] = {Byte(fill.R), Byte(fill.G), Byte(fill.B), Byte(fill.A)};
    if (std::ranges::count(bytes, 0) == 4) return;
    for (size_t i = 0; i < Pixels.size(); i += 4) std::memcpy(&Pixels[i], bytes, 4);
}

Color Picture::At(int x, int y) const {
    if (IsEmpty()) return Color::Clear();
    x = Clamp(x, 0, Width - 1), y = Clamp(y, 0, Height - 1);
    const uint8_t* p = &Pixels[(static_cast<size_t>(y) * Width + x) * 4];
    return {p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, p[3] / 255.f};
}

void Picture::Set(int x, int y, Color color) {
    if (x < 0 || y < 0 || x >= Width || y >= Height) return;
    uint8_t* p = &Pixels[(static_cast<size_t>(y) * Width + x) * 4];
    p[0] = Byte(color.R), p[1] = Byte(color.G), p[2] = Byte(color.B), p[3] = Byte(color.A);
}

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

}  // namespace

// Returns SDL_image's name for the file's format. Refuses all but PNG, JPEG and WebP, so that files from the
// web reach few decoders.
static const char* FormatOf(std::string_view file) {
    if (file.starts_with("\x89PNG")) return "PNG";
    if (file.starts_with("\xFF\xD8\xFF")) return "JPG";
    // substr throws for a start past the end, so a file cut off soon after "RIFF" needs the min to
    // reach the Error below.
    if (file.starts_with("RIFF") && file.substr(std::min<size_t>(file.size(), 8)).starts_with("WEBP"))
        return "WEBP";
    throw Error(file.empty() ? "the file is empty" : "it is neither a PNG nor a JPEG nor a WebP picture");
}

Picture Picture::Decode(std::string_view file) {
    if (int width, height; ReadPackedSize(file, width, height)) return UnpackPicture(file);
    const char* format = FormatOf(file);
    // SDL_image sets itself up with the first file of each format, which only one thread may do at a time.
    static std::mutex loading;
    std::unique_lock lock(loading);
    Surface read(IMG_LoadTyped_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, format));
    if (!read) throw Error(IMG_GetError());
    // The rest touches only this call's own surface, so other threads may load meanwhile.
    lock.unlock();
    Surface plain = std::move(read);
    if (plain->format->format != SDL_PIXELFORMAT_RGBA32)
        plain.reset(SDL_ConvertSurfaceFormat(plain.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!plain) throw Error(SDL_GetError());

    Picture picture;
    picture.Width = plain->w, picture.Height = plain->h;
    size_t row = static_cast<size_t>(plain->w) * 4;
    picture.Pixels.resize(row * plain->h);
    // A surface's rows can be padded, so the source advances by pitch and not by `row`. With 3
    // rows, y = 0 goes to row 2.
    for (int y = 0; y < plain->h; ++y)
        std::memcpy(&picture.Pixels[row * (plain->h - 1 - y)],
                    static_cast<const uint8_t*>(plain->pixels) + static_cast<size_t>(y) * plain->pitch, row);
    return picture;
}

std::vector<uint8_t> MultipliedByAlpha(std::span<const uint8_t> pixels) {
    std::vector<uint8_t> out(pixels.size());
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        uint32_t alpha = pixels[i + 3];
        if (alpha == 0) continue;
        // A channel of 200 at alpha 128 gives (25600 + 128) * 257 >> 16 = 100; the exact value is
        // 100.4.
        for (size_t c = i; c < i + 3; ++c)
            out[c] = static_cast<uint8_t>((pixels[c] * alpha + 128) * 257 >> 16);  // divided by 255, rounded
        out[i + 3] = static_cast<uint8_t>(alpha);
    }
    return out;
}

std::string Picture::ToPng() const {
    if (IsEmpty()) throw Error("an empty picture can't be written");
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(Width), image.height = static_cast<png_uint_32>(Height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // A negative stride tells libpng that the first row in memory is the bottom one.
    const int upwards = -4 * Width;
    // This is an upper bound; the write puts the real length into `size`, to which the string is
    // then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, Pixels.data(), upwards, nullptr))
        throw Error(image.message);
    file.resize(size);
    return file;
}

}  // namespace Engine
