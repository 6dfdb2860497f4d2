/*
 * Paints a recipe's layers one after another and mixes them into a single canvas. A LayerPainter
 * first makes the layer on its own, from a source picture or from a shape's distances, then
 * changes its colours and adds edges, outline, step, glow and shadow. AddLayer then repeats the
 * result over a grid of places, and Mix joins it to the canvas by the layer's mode. Colours are
 * premultiplied, so multiplying a whole Pixel scales its colour and alpha together. The canvas may
 * hold pixels outside its Size, which growing leaves unchanged.
 */
#include "tools/art/Painter.h"

#include "engine/core/Error.h"
#include "tools/art/Shape.h"

namespace Tools {

using Engine::Clamp01;

namespace {

// The defaults stand in where a layer gives no tone. An outline falls back to the layer's Dark
// first, and a step to the outline's tone before that.
constexpr Color DefaultDark{0.24f, 0.14f, 0.09f, 1};
constexpr Color DefaultShine{1, 1, 1, 0.5f};
constexpr Color DefaultShade{0.25f, 0.1f, 0, 0.16f};
constexpr Color DefaultShadow{0.2f, 0.09f, 0.02f, 0.3f};
constexpr Color DefaultGlow{1, 0.93f, 0.6f, 0.9f};

// The colours lie at even distances from 0 to 1. With three colours, t = 0.75 gives a place of
// 1.5, so i is 1 and the result is half the second colour and half the third. At t = 1 the limit
// on `next` keeps the index within the list.
Pixel ColorAt(const Paint& paint, float t) {
    if (paint.Colors.empty()) return Pixel(Color::White());
    float place = Clamp01(t) * (paint.Colors.size() - 1);
    size_t i = std::min(size_t(place), paint.Colors.size() - 1);
    size_t next = std::min(i + 1, paint.Colors.size() - 1);
    return Pixel(paint.Colors[i]) * (1 - (place - i)) + Pixel(paint.Colors[next]) * (place - i);
}

// `place` runs from 0 to 1 over the bounds. Round reaches 1 at the middle of each side and about
// 1.41 in the corners, where ColorAt holds the last colour.
float FlowAt(Flow way, Vec2 place) {
    if (way == Flow::Across) return place.X;
    if (way == Flow::Round) return (place - Vec2{0.5f, 0.5f}).Length() * 2;
    return place.Y;
}

// The gradient runs from `low` to `high`, not over the held area, which also has a margin. The
// result has no Size yet; DrawShape sets it.
Picture Filled(const Mask& cover, const Paint& paint, Vec2 low, Vec2 high) {
    Picture body({}, cover.Held);
    // A span of at least 1 keeps a flat line from dividing by zero.
    Vec2 span{std::max(high.X - low.X, 1.f), std::max(high.Y - low.Y, 1.f)};
    body.Each([&](int x, int y, Pixel& pixel) {
        float part = cover.At(x, y);
        if (part <= 0) return;
        Vec2 place{(x + 0.5f - low.X) / span.X, (y + 0.5f - low.Y) / span.Y};
        pixel = ColorAt(paint, FlowAt(paint.Way, place)) * part;
    });
    return body;
}

void PaintBehind(Picture& picture, const Mask& mask, Color color) {
    // Only the grid part is assigned, so the picture's Size and with it its placing stay the same
    // while the held area grows.
    if (Area both = picture.Held.Union(mask.Held); both != picture.Held)
        static_cast<Grid<Pixel>&>(picture) = picture.Copied(both);
    // The ink goes under what is there: opaque pixels hide it, and half-transparent ones let half
    // of it through.
    Pixel ink(color);
    for (int y = mask.Held.Y; y < mask.Held.Bottom(); ++y)
        for (int x = mask.Held.X; x < mask.Held.Right(); ++x)
            if (float part = mask.At(x, y); part > 0) picture.At(x, y) = picture.At(x, y).Over(ink * part);
}

// Paints `color` inside the upper edges or, with a negative `down`, inside the lower ones: where a copy of
// the shape, moved down by `down`, leaves the shape uncovered.
void PaintInnerEdge(Picture& body, const Mask& cover, const Trim& trim, int down, Color color) {
    Mask smooth = Blurred(cover, trim.Blur);
    float strength = trim.Blur > 0 ? 1.6f : 1;  // blurring weakens the painted edge
    Pixel ink(color);
    body.Each([&](int x, int y, Pixel& pixel) {
        if (pixel.A <= 0) return;
        // With `down` = 2 and no blur, the two top rows of a box have nothing two pixels above
        // them, so the difference is 1 there and 0 further in. A negative `down` looks below
        // instead and finds the lower edge.
        float part = Clamp01((smooth.Get(x, y) - smooth.Get(x, y - down)) * strength);
        if (part <= 0) return;
        float alpha = pixel.A;
        // Scaling the ink by the pixel's alpha keeps the paint within the body. The sum already
        // has the old alpha apart from rounding, which the next line removes.
        pixel = ink * (part * alpha) + pixel * (1 - ink.A * part);
        pixel.A = alpha;
    });
}

// All that the mask covers while it is moved down by `by` pixels.
Mask Lowered(const Mask& mask, int by) {
    Area held = mask.Held;
    held.Height += by;
    // Each pixel takes the highest cover from itself up to `by` pixels above, so the sides of the
    // step have no gaps. Only the bottom of the area needs to grow.
    Mask result(held);
    for (int y = held.Y; y < held.Bottom(); ++y)
        for (int x = held.X; x < held.Right(); ++x)
            for (int k = 0; k <= by; ++k) result.At(x, y) = std::max(result.At(x, y), mask.Get(x, y - k));
    return result;
}

// Only the rectangle moves; the values stay in their order.
Mask Moved(Mask mask, int down) {
    mask.Held.Y += down;
    return mask;
}

// These forms get their gradient's bounds from their cover instead of their Size, and AddLayer
// places them by their origin instead of their middle.
bool MadeOfPoints(Form kind) {
    return kind == Form::Polygon || kind == Form::Blob || kind == Form::Line;
}

// Serves for one call of Paint, since the body and perhaps the cover are moved out. It keeps
// references, so the layer and the source must outlive it.
class LayerPainter {
public:
    LayerPainter(const Layer& layer, const PictureSource& source) : _layer(layer), _source(source) {}

    Picture Paint() {
        if (_layer.Kind == Form::Icon || _layer.Kind == Form::Picture)
            TakePicture();
        else
            DrawShape();
        // Colours change before the decorations are added, so a tint or a turned hue doesn't reach
        // the outline or the shadow. Alpha comes last and fades everything as one; fading the body
        // earlier would let its decorations show through.
        ChangeColors();
        Decorate();
        if (_layer.Alpha != 1) _body.Each([&](int, int, Pixel& pixel) { pixel = pixel * _layer.Alpha; });
        return std::move(_body);
    }

private:
    void TakePicture() {
        _body = _source(_layer);
        // The crop counts in the pixels of the source picture, so it must come before mirroring
        // and resizing.
        if (const auto& c = _layer.Crop)
            _body = Cropped(_body, {int((*c)[0]), int((*c)[1]), int((*c)[2]), int((*c)[3])});
        if (_layer.Mirror) _body = Mirrored(_body);
        Vec2 size = _layer.Size.X > 0 ? _layer.Size : _body.Size;
        // A width alone keeps the proportions: a picture of 200 by 100 with a width of 50 becomes
        // 25 high.
        if (_layer.Size.X > 0 && _layer.Size.Y <= 0) size.Y = size.X * _body.Size.Y / _body.Size.X;
        // Turning costs the least sharpness while the picture is large.
        if (size.X < _body.Size.X) {
            _body = Resized(Turned(_body, _layer.Turn), size);
        } else {
            _body = Turned(Resized(_body, size), _layer.Turn);
        }
        _cover = Cover(_body);
        // Decorate reads the distances only for an outline or a glow, so this condition must cover
        // both uses.
        if (_layer.Outline.Width > 0 || _layer.Glow.Width > 0)
            _distances = DistancesTo(_cover, _layer.Outline.Width + _layer.Glow.Width);
    }

    void DrawShape() {
        Layer shape = _layer;
        Vec2 low, high = _layer.Size;
        if (!MadeOfPoints(_layer.Kind)) {
            // The size of boxes and ellipses includes their outline and their step.
            float rim = _layer.Outline.Width, step = _layer.Step.Width;
            // A pressed shape moves down by its step and keeps its height. With a size of 100 by
            // 60, a rim of 3 and a step of 6, the body spans 3 to 51 from top to bottom, or 9 to
            // 57 when pressed.
            low = {rim, rim + (_layer.Pressed ? step : 0)};
            high = {_layer.Size.X - rim, _layer.Size.Y - rim - (_layer.Pressed ? 0 : step)};
            // The outline adds the rim to the radius again: a radius of 10 with a rim of 3 is
            // drawn as 7, and the outer edge comes out at 10.
            for (float& radius : shape.Round) radius = std::max(radius - rim, 0.f);
            if (low.X >= high.X || low.Y >= high.Y)
                throw Engine::Error("the shape is too small for its outline and step");
        }
        int margin = int(std::ceil(_layer.Outline.Width + _layer.Glow.Width + _layer.Soft)) + 2;
        _distances = DistancesTo(shape, low, high, margin);
        _cover = Within(_distances, 0, _layer.Soft);
        if (MadeOfPoints(_layer.Kind)) {
            // Points have no box of their own, so the gradient's bounds are the held area with the
            // margin taken off.
            low = Vec2{float(_cover.Held.X), float(_cover.Held.Y)} + Vec2{1, 1} * float(margin);
            high = Vec2{float(_cover.Held.Right()), float(_cover.Held.Bottom())} - Vec2{1, 1} * float(margin);
        }
        _body = Filled(_cover, _layer.Fill, low, high);
        _body.Size = _layer.Size;
    }

    void ChangeColors() {
        if (_layer.Hue != 0) TurnHue(_body, _layer.Hue);
        if (_layer.Warm) Warm(_body);
        if (_layer.Faded != 0) Fade(_body, _layer.Faded);
        if (_layer.Tint) Tint(_body, *_layer.Tint);
        if (_layer.Bright != 1) Brighten(_body, _layer.Bright);
        // Flat comes last and replaces the colours made above, keeping only the alpha as cover.
        // The ink's own alpha multiplies with it.
        if (_layer.Flat) {
            Pixel ink(*_layer.Flat);
            _body.Each([&](int, int, Pixel& pixel) { pixel = ink * pixel.A; });
        }
    }

    // Shade and shine need the cover, so they come before it is moved into `whole`. The rest is
    // painted behind, from the nearest to the farthest: outline, step, glow, shadow.
    void Decorate() {
        const Layer& l = _layer;
        if (l.Shade.Width > 0)
            PaintInnerEdge(_body, _cover, l.Shade, -int(l.Shade.Width), l.Shade.Tone.value_or(DefaultShade));
        if (l.Shine.Width > 0)
            PaintInnerEdge(_body, _cover, l.Shine, int(l.Shine.Width), l.Shine.Tone.value_or(DefaultShine));

        Color dark = l.Dark.value_or(DefaultDark);
        // `whole` is the silhouette so far. The step is added to it, so that the shadow falls from
        // the body, outline and step together.
        Mask whole = l.Outline.Width > 0 ? Within(_distances, l.Outline.Width, l.Soft) : std::move(_cover);
        if (l.Outline.Width > 0) PaintBehind(_body, whole, l.Outline.Tone.value_or(dark));
        if (l.Step.Width > 0 && !l.Pressed) {
            whole = Lowered(whole, int(l.Step.Width));
            PaintBehind(_body, whole, l.Step.Tone.value_or(l.Outline.Tone.value_or(dark)));
        }
        // Half the width is solid and the blur softens the rest. The width counts from the body's
        // edge, so a wide outline hides part of the glow.
        if (l.Glow.Width > 0)
            PaintBehind(_body, Blurred(Within(_distances, l.Glow.Width / 2), l.Glow.Width / 2),
                        l.Glow.Tone.value_or(DefaultGlow));
        if (l.Shadow.Width > 0 || l.Shadow.Blur > 0)
            PaintBehind(_body, Moved(Blurred(whole, l.Shadow.Blur), int(l.Shadow.Width)),
                        l.Shadow.Tone.value_or(DefaultShadow));
    }

    const Layer& _layer;
    const PictureSource& _source;
    Picture _body;
    Mask _cover;
    Distances _distances;
};

// Fills the pixels that `mark` covers with a smooth transition between the colours around them.
void Heal(Picture& canvas, const Picture& mark, Area place) {
    struct Spot {
        int X, Y;
        Pixel Ink;
    };
    Grid<int> spotAt(canvas.Held);  // the spot's index in `spots` plus one; 0 for pixels that aren't marked
    std::vector<Spot> spots;
    Pixel around;
    float count = 0;
    // Visits the part of `place` that lies on the canvas and hands over the mark's alpha for each
    // pixel there.
    auto each = [&](auto&& action) {
        for (int y = std::max(place.Y, canvas.Held.Y); y < std::min(place.Bottom(), canvas.Held.Bottom());
             ++y)
            for (int x = std::max(place.X, canvas.Held.X); x < std::min(place.Right(), canvas.Held.Right());
                 ++x)
                action(x, y, mark.At(x - place.X + mark.Held.X, y - place.Y + mark.Held.Y).A);
    };
    each([&](int x, int y, float part) {
        if (part <= 0) {
            around = around + canvas.At(x, y);
            count += 1;
            return;
        }
        spots.push_back({x, y, {}});
        spotAt.At(x, y) = int(spots.size());
    });
    // Starting from the mean of the unmarked pixels saves rounds. If there are none, the spots
    // start out transparent.
    for (Spot& spot : spots) spot.Ink = around * (1 / std::max(count, 1.f));

    // The colour of each spot moves to the mean of its neighbours, and beyond, so that the colours settle
    // sooner.
    constexpr float Haste = 1.9f;
    for (int round = 0; round < 250; ++round) {
        for (Spot& spot : spots) {
            Pixel sum;
            float weight = 0;
            for (auto [x, y] : {std::pair(spot.X - 1, spot.Y),
                                {spot.X + 1, spot.Y},
                                {spot.X, spot.Y - 1},
                                {spot.X, spot.Y + 1}}) {
                int marked = spotAt.Get(x, y);
                Pixel near = marked ? spots[marked - 1].Ink : canvas.Get(x, y);
                if (!marked && near.A < 0.5f) continue;  // transparency must not spread into the spot
                sum = sum + near;
                weight += 1;
            }
            // Spots change in place, so later ones already see the new colours. An ink of 0.4 with
            // a mean of 0.5 goes to 0.59. Haste must stay below 2, or the colours would not
            // settle.
            if (weight > 0) spot.Ink = spot.Ink * (1 - Haste) + sum * (Haste / weight);
        }
    }
    for (const Spot& spot : spots) {
        // The mark's alpha blends the healed colour in, so a soft mark leaves a soft transition.
        float part = mark.At(spot.X - place.X + mark.Held.X, spot.Y - place.Y + mark.Held.Y).A;
        canvas.At(spot.X, spot.Y) = canvas.At(spot.X, spot.Y) * (1 - part) + spot.Ink * part;
    }
}

void Mix(Picture& canvas, const Picture& layer, Area place, Mixing mode, bool mayGrow) {
    if (mode == Mixing::Heal) return Heal(canvas, layer, place);
    // These turn canvas places into layer places: with a layer held from -2 and placed at 10, x0
    // is 12, and canvas column 10 reads layer column -2.
    int x0 = place.X - layer.Held.X, y0 = place.Y - layer.Held.Y;
    if (mode == Mixing::Keep || mode == Mixing::Erase) {
        // This runs over the whole canvas, because Keep must also clear what lies outside the
        // layer, where Get returns zero.
        canvas.Each([&](int x, int y, Pixel& pixel) {
            float part = layer.Get(x - x0, y - y0).A;
            pixel = pixel * (mode == Mixing::Keep ? part : 1 - part);
        });
        return;
    }
    // Inside adds no cover, so it has no need to grow the canvas.
    if (mayGrow && mode != Mixing::Inside && canvas.Held.Union(place) != canvas.Held)
        static_cast<Grid<Pixel>&>(canvas) = canvas.Copied(canvas.Held.Union(place));
    for (int y = place.Y; y < place.Bottom(); ++y) {
        for (int x = place.X; x < place.Right(); ++x) {
            Pixel ink = layer.At(x - x0, y - y0);
            if (ink.A <= 0 || !canvas.Held.Contains(x, y)) continue;
            Pixel& pixel = canvas.At(x, y);
            if (mode == Mixing::Behind) {
                pixel = pixel.Over(ink);
            } else if (mode == Mixing::Inside) {
                float alpha = pixel.A;
                pixel = ink * alpha + pixel * (1 - ink.A);
                pixel.A = alpha;
            } else {
                pixel = ink.Over(pixel);
            }
        }
    }
}

// Returns a number from -1 to 1 that looks random, but is always the same for the same index.
float Chance(int index) {
    uint32_t n = uint32_t(index) * 2654435761u;
    n = (n ^ (n >> 15)) * 2246822519u;
    // The low 16 bits, 0 to 65535, map to -1 to 1. Index 0 stays 0 throughout and gives -1.
    return float((n ^ (n >> 13)) & 0xffff) / 32767.5f - 1;
}

void AddLayer(Picture& canvas, const Layer& layer, const Picture& painted, bool tile, int number) {
    Vec2 corner = layer.At.value_or(MadeOfPoints(layer.Kind) ? Vec2{} : canvas.Size / 2);
    // At names the middle of the first copy: a picture of 40 by 20 at (50, 50) starts at (30, 40).
    if (!MadeOfPoints(layer.Kind)) corner = corner - painted.Size / 2;
    // This relies on the order of the Mixing values. Keep must not run again for the other side of
    // a tile, as it would clear what the first run kept.
    bool joins = layer.Mode < Mixing::Keep;
    for (int i = 0; i < layer.Columns * layer.Rows; ++i) {
        Vec2 place = corner + layer.Spacing * Vec2{float(i % layer.Columns), float(i / layer.Columns)};
        // Whole pixels spare the copies another resampling.
        Area held = painted.Held.Moved(int(std::floor(place.X + 0.5f)), int(std::floor(place.Y + 0.5f)));
        Picture varied;
        // The factor of 64 gives the first 64 copies of a layer numbers that no other layer's
        // first 64 share.
        if (layer.Vary > 0) Brighten(varied = painted, 1 + layer.Vary * Chance(number * 64 + i));
        const Picture& one = layer.Vary > 0 ? varied : painted;
        Mix(canvas, one, held, layer.Mode, !tile);
        if (!tile || !joins) continue;
        // The part of a layer that crosses the left or right edge of a tile comes in again on the other side.
        Mix(canvas, one, held.Moved(-int(canvas.Size.X), 0), layer.Mode, false);
        Mix(canvas, one, held.Moved(int(canvas.Size.X), 0), layer.Mode, false);
    }
}

}  // namespace

Picture PaintPicture(const Recipe& recipe, const PictureSource& source) {
    Picture canvas;
    bool sized = recipe.Canvas.X > 0;
    if (sized) canvas = Picture(recipe.Canvas, {0, 0, int(recipe.Canvas.X), int(recipe.Canvas.Y)});
    for (const Layer& layer : recipe.Layers) {
        Picture painted = LayerPainter(layer, source).Paint();
        // Without a canvas size, the first layer's size decides, rounded up to whole pixels.
        if (!sized) {
            canvas =
                Picture(painted.Size, {0, 0, int(std::ceil(painted.Size.X)), int(std::ceil(painted.Size.Y))});
            sized = true;
        }
        // The index comes from the layer's address, so the loop variable must stay a reference
        // into the list.
        AddLayer(canvas, layer, painted, recipe.Tile, int(&layer - recipe.Layers.data()));
    }
    return canvas;
}

}  // namespace Tools
