/*
 * Reads, reshapes, recolours, blurs and writes pictures. The work is done on premultiplied
 * floating-point pixels, whose held area may reach beyond the picture's Size; resizing, turning
 * and mirroring carry those outer pixels along. Resizing, turning and the colour changes end in
 * Limited, which brings back the rule that no colour exceeds its alpha. ToBitmap divides the alpha
 * out again and gives the bytes that WritePng stores.
 */
#include "tools/art/Picture.h"

#include <SDL_image.h>
#include <png.h>

#include "engine/core/Error.h"

namespace Tools {

using Engine::Clamp;
using Engine::Clamp01;

// An empty area doesn't count, or its corner would stretch the result. {2, 2, 4, 4} and {5, 0, 2,
// 3} give {2, 0, 5, 6}.
Area Area::Union(const Area& o) const {
    if (Empty()) return o;
    if (o.Empty()) return *this;
    int x = std::min(X, o.X), y = std::min(Y, o.Y);
    return {x, y, std::max(Right(), o.Right()) - x, std::max(Bottom(), o.Bottom()) - y};
}

Picture ReadPicture(const std::filesystem::path& file) {
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> loaded(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (!loaded) throw Engine::Error("can't read the picture " + file.string() + ": " + IMG_GetError());
    // The conversion fixes the byte order as red, green, blue, alpha, whatever the file held. The
    // pointers free both surfaces, also when an error is thrown.
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!surface) throw Engine::Error("can't read the picture " + file.string() + ": " + SDL_GetError());

    Picture picture({float(surface->w), float(surface->h)}, {0, 0, surface->w, surface->h});
    picture.Each([&](int x, int y, Pixel& pixel) {
        // Rows are `pitch` bytes apart, which can be more than four times the width.
        auto* p = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch + x * 4;
        pixel = Pixel(Color{p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, p[3] / 255.f});
    });
    return picture;
}

namespace {

// Sharp filters overshoot at hard edges. Limited keeps the alpha within 1, and each colour within the alpha.
Pixel Limited(Pixel p) {
    // Dividing the whole pixel by its alpha keeps the hue: (1.1, 0.55, 0, 1.1) becomes (1, 0.5, 0,
    // 1). A negative alpha ends as an empty pixel.
    if (p.A > 1) p = p * (1 / p.A);
    float a = Clamp01(p.A);
    return {Clamp(p.R, 0.f, a), Clamp(p.G, 0.f, a), Clamp(p.B, 0.f, a), a};
}

float Lanczos(float x) {
    x = std::abs(x);
    // The formula below would divide zero by zero at the middle, where the limit is 1.
    if (x < 1e-4f) return 1;
    if (x >= 3) return 0;
    float t = Engine::Pi * x;
    return 3 * std::sin(t) * std::sin(t / 3) / (t * t);
}

// The source pixels of a row or column that make one pixel of the new size, with their shares.
struct Tap {
    int First;
    std::vector<float> Shares;
};

// When shrinking, the filter widens so that no source pixel is skipped. At a scale of 0.5, place 3
// has its centre at 7 and a reach of 6, so it draws on the 12 source pixels from 1 to 12.
Tap TapFor(int place, float scale) {
    float center = (place + 0.5f) / scale;
    float reach = 3 * std::max(1.f, 1 / scale);
    Tap tap{int(std::floor(center - reach)), {}};
    float sum = 0;
    for (int i = tap.First; i + 0.5f < center + reach; ++i) {
        tap.Shares.push_back(Lanczos((i + 0.5f - center) * std::min(1.f, scale)));
        sum += tap.Shares.back();
    }
    // The shares must add up to 1, or even areas would become lighter or darker.
    for (float& share : tap.Shares) share /= sum;
    return tap;
}

// Transparent pixels are skipped, as they have no colour to change. `change` gets and returns
// premultiplied values and should pass the alpha on.
template <class F>
void EachColor(Picture& picture, F&& change) {
    picture.Each([&](int, int, Pixel& p) {
        if (p.A > 0) p = Limited(change(p));
    });
}

// The weights add up to 1, so for a premultiplied pixel the result lies between 0 and its alpha.
float Luminance(Pixel p) {
    return 0.299f * p.R + 0.587f * p.G + 0.114f * p.B;
}

}  // namespace

// Works in two passes, first along the rows into `wide`, then along the columns, which takes far
// fewer steps than weighing whole squares of pixels.
Picture Resized(const Picture& picture, Vec2 size) {
    if (size == picture.Size) return picture;
    if (size.X <= 0 || size.Y <= 0) throw Engine::Error("a picture can't shrink to nothing");
    Vec2 scale{size.X / picture.Size.X, size.Y / picture.Size.Y};
    auto from = picture.Held;
    // The scale comes from the Size but applies to the held area, so glows outside the Size grow
    // with the picture. The extra pixel on each side takes in some of the filter's soft edge.
    int x0 = int(std::floor(from.X * scale.X)) - 1, x1 = int(std::ceil(from.Right() * scale.X)) + 1;
    int y0 = int(std::floor(from.Y * scale.Y)) - 1, y1 = int(std::ceil(from.Bottom() * scale.Y)) + 1;

    Picture wide(size, {x0, from.Y, x1 - x0, from.Height});
    for (int x = x0; x < x1; ++x) {
        Tap tap = TapFor(x, scale.X);
        // Shares that fall outside the held area are dropped without evening out the rest, so the
        // picture fades into transparency at its edges.
        int first = std::max(tap.First, from.X),
            last = std::min(tap.First + int(tap.Shares.size()), from.Right());
        for (int y = from.Y; y < from.Bottom(); ++y) {
            Pixel sum;
            for (int i = first; i < last; ++i) sum = sum + picture.At(i, y) * tap.Shares[i - tap.First];
            // The values aren't limited yet, since cutting the overshoot here would distort the
            // second pass.
            wide.At(x, y) = sum;
        }
    }
    Picture result(size, {x0, y0, x1 - x0, y1 - y0});
    for (int y = y0; y < y1; ++y) {
        Tap tap = TapFor(y, scale.Y);
        int first = std::max(tap.First, from.Y),
            last = std::min(tap.First + int(tap.Shares.size()), from.Bottom());
        for (int i = first; i < last; ++i)
            for (int x = x0; x < x1; ++x)
                result.At(x, y) = result.At(x, y) + wide.At(x, i) * tap.Shares[i - tap.First];
        for (int x = x0; x < x1; ++x) result.At(x, y) = Limited(result.At(x, y));
    }
    return result;
}

// The Size stays as it was and only the held area changes, so a turned picture keeps its middle
// and its placing.
Picture Turned(const Picture& picture, float degrees) {
    if (degrees == 0) return picture;
    float s = std::sin(degrees * Engine::DegreesToRadians), c = std::cos(degrees * Engine::DegreesToRadians);
    Vec2 middle = picture.Size / 2;
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    const Area& from = picture.Held;
    for (int corner = 0; corner < 4; ++corner) {
        // The lowest bit of `corner` picks left or right, the next one top or bottom. The four
        // turned corners bound the new held area.
        Vec2 p = Vec2{float(corner & 1 ? from.Right() : from.X), float(corner & 2 ? from.Bottom() : from.Y)} -
                 middle;
        Vec2 q = Vec2{p.X * c - p.Y * s, p.X * s + p.Y * c} + middle;
        low = {std::min(low.X, q.X), std::min(low.Y, q.Y)};
        high = {std::max(high.X, q.X), std::max(high.Y, q.Y)};
    }
    int left = int(std::floor(low.X)) - 1, top = int(std::floor(low.Y)) - 1;
    Picture result(picture.Size,
                   {left, top, int(std::ceil(high.X)) + 1 - left, int(std::ceil(high.Y)) + 1 - top});

    // Cubic weights that keep edges sharp (Catmull-Rom).
    auto weights = [](float t, float* w) {
        // The weights add up to 1. At t = 0 they are 0, 1, 0, 0, which copies the pixel; at t =
        // 0.5 they are -0.0625, 0.5625, 0.5625, -0.0625.
        w[0] = t * (-0.5f + t * (1 - 0.5f * t));
        w[1] = 1 + t * t * (-2.5f + 1.5f * t);
        w[2] = t * (0.5f + t * (2 - 1.5f * t));
        w[3] = t * t * (-0.5f + 0.5f * t);
    };
    result.Each([&](int x, int y, Pixel& pixel) {
        Vec2 p = Vec2{x + 0.5f, y + 0.5f} - middle;
        // Each new pixel is turned back to its place in the source, so the result has no holes.
        // Taking off 0.5 makes whole numbers fall on the centres of source pixels.
        float u = p.X * c + p.Y * s + middle.X - 0.5f, v = -p.X * s + p.Y * c + middle.Y - 0.5f;
        int column = int(std::floor(u)), row = int(std::floor(v));
        // Further out, the four by four pixels read below would all be empty.
        if (!from.Grown(3).Contains(column, row)) return;
        float across[4], down[4];
        weights(u - column, across);
        weights(v - row, down);
        Pixel sum;
        for (int j = 0; j < 4; ++j)
            for (int i = 0; i < 4; ++i)
                sum = sum + picture.Get(column + i - 1, row + j - 1) * (across[i] * down[j]);
        pixel = Limited(sum);
    });
    return result;
}

Picture Mirrored(const Picture& picture) {
    const Area& from = picture.Held;
    int width = int(picture.Size.X);
    // Pixels outside the Size change sides too: with a width of 100, an area from 90 to 110
    // becomes one from -10 to 10.
    Picture result(picture.Size, {width - from.Right(), from.Y, from.Width, from.Height});
    result.Each([&](int x, int y, Pixel& pixel) { pixel = picture.At(width - 1 - x, y); });
    return result;
}

// The area may reach beyond the picture, where Get gives transparent pixels. Its corner becomes
// the new origin.
Picture Cropped(const Picture& picture, Area area) {
    Picture result({float(area.Width), float(area.Height)}, {0, 0, area.Width, area.Height});
    result.Each([&](int x, int y, Pixel& pixel) { pixel = picture.Get(x + area.X, y + area.Y); });
    return result;
}

// The tint's own alpha plays no part.
void Tint(Picture& picture, Color color) {
    EachColor(picture, [&](Pixel p) { return Pixel(p.R * color.R, p.G * color.G, p.B * color.B, p.A); });
}

void Fade(Picture& picture, float amount) {
    EachColor(picture, [&](Pixel p) {
        float light = Luminance(p);
        // The grey has the pixel's own luminance and alpha, so only the colourfulness fades.
        return p * (1 - amount) + Pixel(light, light, light, p.A) * amount;
    });
}

void Warm(Picture& picture) {
    EachColor(picture, [](Pixel p) {
        // Colours with at least as much blue as red stay as they are, those of blue cloth for example.
        float violet = std::min(p.B - p.G * 0.9f, (p.R - p.B) * 4);
        return violet <= 0 ? p : Pixel(p.R, p.G + violet * 0.4f, p.B - violet, p.A);
    });
}

// Channels stop at the alpha one by one, so strong brightening can shift a hue towards white.
void Brighten(Picture& picture, float factor) {
    EachColor(picture, [&](Pixel p) { return Pixel(p.R * factor, p.G * factor, p.B * factor, p.A); });
}

void TurnHue(Picture& picture, float degrees) {
    float c = std::cos(degrees * Engine::DegreesToRadians), s = std::sin(degrees * Engine::DegreesToRadians);
    EachColor(picture, [&](Pixel p) {
        // Turns the colour about the grey axis, then gives it back its own lightness.
        float third = (p.R + p.G + p.B) / 3 * (1 - c), side = s / std::sqrt(3.f);
        Pixel turned(p.R * c + third + side * (p.B - p.G), p.G * c + third + side * (p.R - p.B),
                     p.B * c + third + side * (p.G - p.R), p.A);
        // Adding the same amount to all three channels raises the luminance by just that amount,
        // because its weights add up to 1.
        float missing = Luminance(p) - Luminance(turned);
        return Pixel(turned.R + missing, turned.G + missing, turned.B + missing, p.A);
    });
}

Mask Cover(const Picture& picture) {
    Mask mask(picture.Held);
    mask.Each([&](int x, int y, float& cover) { cover = picture.At(x, y).A; });
    return mask;
}

// Three running averages come close to a Gaussian blur.
Mask Blurred(const Mask& mask, float radius) {
    // A radius of 4 gives a half of 2 and a window of 5 pixels. A radius below 1 leaves the mask
    // as it is.
    int half = int(std::lround(radius / 2));
    if (half <= 0) return mask;
    // Each of the three passes spreads the cover by `half` pixels, so the area must grow by at
    // least three times that.
    Mask result = mask.Copied(mask.Held.Grown(3 * half + 1));
    const Area& held = result.Held;
    std::vector<float> line;
    auto smooth = [&](int count, auto&& at) {
        line.resize(count);
        for (int pass = 0; pass < 3; ++pass) {
            float sum = 0;
            for (int i = 0; i < std::min(half, count); ++i) sum += at(i);
            for (int i = 0; i < count; ++i) {
                // The sum holds the values from i - half to i + half: one enters before the mean
                // is taken, one leaves after it. Results wait in `line`, because the sum must take
                // off the old values.
                if (i + half < count) sum += at(i + half);
                // Adding and subtracting can leave a tiny negative rest, which must not count as
                // cover. Dividing by the full window treats places beyond the ends as zero.
                line[i] = std::max(0.f, sum / (2 * half + 1));
                if (i - half >= 0) sum -= at(i - half);
            }
            for (int i = 0; i < count; ++i) at(i) = line[i];
        }
    };
    for (int y = held.Y; y < held.Bottom(); ++y)
        smooth(held.Width, [&](int i) -> float& { return result.At(held.X + i, y); });
    for (int x = held.X; x < held.Right(); ++x)
        smooth(held.Height, [&](int i) -> float& { return result.At(x, held.Y + i); });
    return result;
}

Bitmap ToBitmap(const Picture& picture, Area area) {
    Bitmap bitmap(area.Width, area.Height);
    for (int y = 0; y < area.Height; ++y) {
        for (int x = 0; x < area.Width; ++x) {
            Pixel p = picture.Get(x + area.X, y + area.Y);
            auto byte = [](float value) { return uint32_t(Clamp01(value) * 255 + 0.5f); };
            uint32_t alpha = byte(p.A);
            // A pixel whose alpha rounds to 0 stays all zero, which also avoids dividing by an
            // alpha of 0.
            if (alpha)
                bitmap.At(x, y) =
                    byte(p.R / p.A) | byte(p.G / p.A) << 8 | byte(p.B / p.A) << 16 | alpha << 24;
        }
    }
    return bitmap;
}

Bitmap ReadPng(const std::filesystem::path& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, file.c_str()))
        throw Engine::Error("can't read " + file.string() + ": " + image.message);
    // The size is known once the header is read, and the format must be set before the pixels are.
    // Red comes first in memory, which is the lowest byte on little-endian machines.
    image.format = PNG_FORMAT_RGBA;
    Bitmap bitmap(int(image.width), int(image.height));
    if (!png_image_finish_read(&image, nullptr, bitmap.Pixels.data(), 0, nullptr))
        throw Engine::Error("can't read " + file.string() + ": " + image.message);
    return bitmap;
}

void WritePng(const std::filesystem::path& file, const Bitmap& bitmap) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = bitmap.Width;
    image.height = bitmap.Height;
    image.format = PNG_FORMAT_RGBA;
    // The flag trades a larger file for faster writing.
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&image, file.c_str(), 0, bitmap.Pixels.data(), 0, nullptr))
        throw Engine::Error("can't write " + file.string() + ": " + image.message);
}

}  // namespace Tools
