// How to paint a picture, as the art lists describe it.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace Tools {

using Engine::Color;
using Engine::Vec2;

enum class Form { None, Icon, Picture, Box, Ellipse, Polygon, Blob, Line };
enum class Mixing { Over, Behind, Inside, Keep, Erase, Heal };
enum class Flow { Down, Across, Round };

struct Paint {
    std::vector<Color> Colors;
    Flow Way = Flow::Down;
};

// A shine, shade, outline, step, shadow or glow. Without `Tone`, the painter chooses its colour.
struct Trim {
    float Width = 0;
    float Blur = 0;
    std::optional<Color> Tone;
};

struct Layer {
    Mixing Mode = Mixing::Over;
    Form Kind = Form::None;
    std::string Source;  // icon file or picture name

    Vec2 Size;  // zero: the source's own size; only `Y` zero: its proportions
    std::optional<Vec2> At;
    float Turn = 0;
    bool Mirror = false;
    std::optional<std::array<float, 4>> Crop;

    std::vector<Vec2> Points;
    std::array<float, 4> Round{};  // top left, top right, bottom right, bottom left
    float Thick = 10;
    float Soft = 0;
    bool Pressed = false;

    Paint Fill;
    std::optional<Color> Dark;  // outline colour that goes with the fill
    Trim Shine, Shade, Outline, Step, Shadow, Glow;

    std::optional<Color> Tint, Flat;
    float Faded = 0, Bright = 1, Hue = 0, Alpha = 1;
    bool Warm = false;

    int Columns = 1, Rows = 1;
    Vec2 Spacing;
    float Vary = 0;
};

struct Recipe {
    std::string Name;
    std::string Bundle;
    std::string Origin;  // "file:line", for errors
    std::string Text;    // all words of the recipe: when they change, the picture is painted again

    std::vector<Layer> Layers;
    Vec2 Canvas;
    std::optional<Vec2> Pivot;                  // pixels from the top left; nothing: the middle
    std::optional<std::array<float, 4>> Slice;  // borders that don't stretch: left, bottom, right, top
    float PixelsPerUnit = 1;
    bool Tile = false;
    bool Half = false;  // stored with half the pixels each way, and shown at the same size

    // Pictures that are only parts of others have names that begin with "_". They are not packed.
    bool Hidden() const { return Name.starts_with('_'); }
};

}  // namespace Tools
