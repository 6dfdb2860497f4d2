// A picture while it is being made, and functions that change whole pictures.
#pragma once

#include <filesystem>
#include <vector>

#include "engine/core/Math.h"

namespace Tools {

using Engine::Color;
using Engine::Vec2;

// A premultiplied colour, so that pictures mix and shrink without dark rims.
struct Pixel {
    float R = 0, G = 0, B = 0, A = 0;

    Pixel() = default;
    Pixel(float r, float g, float b, float a) : R(r), G(g), B(b), A(a) {}
    explicit Pixel(Color c) : R(c.R * c.A), G(c.G * c.A), B(c.B * c.A), A(c.A) {}
    Pixel operator+(Pixel o) const { return {R + o.R, G + o.G, B + o.B, A + o.A}; }
    Pixel operator*(float f) const { return {R * f, G * f, B * f, A * f}; }
    Pixel Over(Pixel below) const { return *this + below * (1 - A); }
};

// A rectangle of whole pixels, counted from the picture's top left corner.
struct Area {
    int X = 0, Y = 0, Width = 0, Height = 0;

    int Right() const { return X + Width; }
    int Bottom() const { return Y + Height; }
    bool Empty() const { return Width <= 0 || Height <= 0; }
    bool Contains(int x, int y) const { return x >= X && x < Right() && y >= Y && y < Bottom(); }
    Area Grown(int by) const { return {X - by, Y - by, Width + 2 * by, Height + 2 * by}; }
    Area Moved(int x, int y) const { return {X + x, Y + y, Width, Height}; }
    Area Union(const Area& o) const;
    bool operator==(const Area&) const = default;
};

// Values for the pixels of an area. Get returns zero for all other places.
template <class T>
class Grid {
public:
    Grid() = default;
    explicit Grid(Area held) : Held(held), _values(held.Empty() ? 0 : size_t(held.Width) * held.Height) {}

    Area Held;

    T& At(int x, int y) { return _values[size_t(y - Held.Y) * Held.Width + (x - Held.X)]; }
    const T& At(int x, int y) const { return _values[size_t(y - Held.Y) * Held.Width + (x - Held.X)]; }
    T Get(int x, int y) const { return Held.Contains(x, y) ? At(x, y) : T{}; }
    Grid Copied(Area area) const {
        Grid copy(area);
        for (int y = std::max(area.Y, Held.Y); y < std::min(area.Bottom(), Held.Bottom()); ++y)
            for (int x = std::max(area.X, Held.X); x < std::min(area.Right(), Held.Right()); ++x)
                copy.At(x, y) = At(x, y);
        return copy;
    }
    template <class F>
    void Each(F&& action) {
        for (int y = Held.Y, i = 0; y < Held.Bottom(); ++y)
            for (int x = Held.X; x < Held.Right(); ++x, ++i) action(x, y, _values[i]);
    }

private:
    std::vector<T> _values;
};

// How much of each pixel something covers, 0 to 1.
using Mask = Grid<float>;

// A picture is placed and resized by its `Size`. Shadows and glows may lie outside of it.
struct Picture : Grid<Pixel> {
    Picture() = default;
    Picture(Vec2 size, Area held) : Grid(held), Size(size) {}

    Vec2 Size;
};

Picture ReadPicture(const std::filesystem::path& file);

Picture Resized(const Picture& picture, Vec2 size);
Picture Turned(const Picture& picture, float degrees);  // clockwise about the middle
Picture Mirrored(const Picture& picture);
Picture Cropped(const Picture& picture, Area area);

// Tint, Fade, Warm, Brighten and TurnHue change colours and leave the alpha as it is.
void Tint(Picture& picture, Color color);
void Fade(Picture& picture, float amount);  // towards grey
void Warm(Picture& picture);                // for skin, whose violet shadows become brown
void Brighten(Picture& picture, float factor);
void TurnHue(Picture& picture, float degrees);

Mask Cover(const Picture& picture);
Mask Blurred(const Mask& mask, float radius);

// A picture with eight bits a channel, not premultiplied, as in PNG files.
struct Bitmap {
    int Width = 0, Height = 0;
    std::vector<uint32_t> Pixels;  // red in the lowest byte

    Bitmap() = default;
    Bitmap(int width, int height) : Width(width), Height(height), Pixels(size_t(width) * height) {}
    uint32_t& At(int x, int y) { return Pixels[size_t(y) * Width + x]; }
    uint32_t At(int x, int y) const { return Pixels[size_t(y) * Width + x]; }
};

Bitmap ToBitmap(const Picture& picture, Area area);
Bitmap ReadPng(const std::filesystem::path& file);
void WritePng(const std::filesystem::path& file, const Bitmap& bitmap);

}  // namespace Tools
