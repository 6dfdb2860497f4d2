/*
 * Opens one face of a font from memory and measures it. FreeType gives shape numbers, widths and
 * outlines in the font's own units, which `Unit` turns into fractions of the text's size. HarfBuzz
 * serves only for kerning: it is set up at the first unknown pair and reads its tables through the
 * same FreeType face, so both sit in Library and are released together. Outline sends a shape
 * through a Flattener, which turns its curves into contours of straight lines.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H
#include <hb.h>

#include "engine/core/Error.h"

namespace Engine {

namespace {

// Starts FreeType at the first call, and all faces share it from then on. If the start throws, the
// static stays unset and the next call tries again.
FT_Library FreeType() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw Error("the font library can't start");
        return made;
    }();
    return library;
}

// Gives HarfBuzz the font's tables, because it can't unpack every kind of file itself.
hb_blob_t* ReadTable(hb_face_t*, hb_tag_t tag, void* face) {
    FT_ULong size = 0;
    // FreeType would answer tag 0 with the whole file, so that request is refused. The first call
    // only asks for the table's size, the second one below fills the buffer.
    if (tag == 0 || FT_Load_Sfnt_Table(static_cast<FT_Face>(face), tag, 0, nullptr, &size)) return nullptr;
    auto* bytes = static_cast<FT_Byte*>(std::malloc(size));
    if (!bytes || FT_Load_Sfnt_Table(static_cast<FT_Face>(face), tag, 0, bytes, &size)) {
        std::free(bytes);
        return nullptr;
    }
    // The blob owns the bytes from here on and releases them with std::free, which matches the
    // malloc above.
    return hb_blob_create(reinterpret_cast<char*>(bytes), static_cast<unsigned>(size),
                          HB_MEMORY_MODE_WRITABLE, bytes, std::free);
}

// Turns curves into lines that are short enough to look round.
class Flattener {
public:
    explicit Flattener(float scale) : _scale(scale) {}

    std::vector<Contour> Flatten(FT_Outline& outline) {
        FT_Outline_Funcs steps{};
        steps.move_to = [](const FT_Vector* to, void* self) { return Of(self).Move(*to); };
        steps.line_to = [](const FT_Vector* to, void* self) { return Of(self).Line(*to); };
        steps.conic_to = [](const FT_Vector* c, const FT_Vector* to, void* self) {
            // The same curve with two control points.
            Vec2 from = Of(self)._at, middle = Of(self).Place(*c), end = Of(self).Place(*to);
            // Each control point lies two thirds of the way from an end to the middle point. On
            // one axis, from 0 over 3 to 6 gives the control points 2 and 4.
            return Of(self).Curve(from + (middle - from) * (2 / 3.f), end + (middle - end) * (2 / 3.f), end);
        };
        steps.cubic_to = [](const FT_Vector* c, const FT_Vector* d, const FT_Vector* to, void* self) {
            return Of(self).Curve(Of(self).Place(*c), Of(self).Place(*d), Of(self).Place(*to));
        };
        // FreeType begins each contour with move_to, so Line and Curve find a last contour to add
        // to. The steps return 0, as anything else would stop the walk.
        FT_Outline_Decompose(&outline, &steps, this);
        return std::move(_contours);
    }

private:
    static Flattener& Of(void* self) { return *static_cast<Flattener*>(self); }
    Vec2 Place(const FT_Vector& v) const {
        return Vec2{static_cast<float>(v.x), static_cast<float>(v.y)} * _scale;
    }

    int Move(const FT_Vector& to) {
        // Also sets `_at`, from which a curve that follows starts.
        _contours.push_back({_at = Place(to)});
        return 0;
    }
    int Line(const FT_Vector& to) {
        _contours.back().push_back(_at = Place(to));
        return 0;
    }
    int Curve(Vec2 c, Vec2 d, Vec2 to) {
        constexpr float Tolerance = 0.06f;
        Vec2 from = _at;
        // The larger second difference of the control points limits how far the curve strays from
        // straight lines: by at most 0.75 * bend / count², which is solved for count here. A bend
        // of 1 gives sqrt(12.5), about 3.5, hence 4 lines. A straight curve has bend 0 and still
        // needs one line.
        float bend = std::max((from - c * 2 + d).Length(), (c - d * 2 + to).Length());
        int count = std::max(static_cast<int>(std::ceil(std::sqrt(0.75f * bend / Tolerance))), 1);
        for (int i = 1; i <= count; ++i) {
            float t = static_cast<float>(i) / static_cast<float>(count), s = 1 - t;
            _contours.back().push_back(from * (s * s * s) + c * (3 * s * s * t) + d * (3 * s * t * t) +
                                       to * (t * t * t));
        }
        _at = to;
        return 0;
    }

    float _scale;
    Vec2 _at;
    std::vector<Contour> _contours;
};

}  // namespace

struct FontFace::Library {
    FT_Face Face = nullptr;
    float Unit = 1;
    hb_font_t* Pairs = nullptr;
    hb_buffer_t* Pair = nullptr;

    ~Library() {
        // The HarfBuzz objects go before the face, because ReadTable works on it. They are still
        // nullptr if no kerning was asked for, which HarfBuzz accepts.
        hb_buffer_destroy(Pair);
        hb_font_destroy(Pairs);
        if (Face) FT_Done_Face(Face);
    }
};

// `_library` is complete before the body runs, so a throw below still closes a face that was
// opened.
FontFace::FontFace(std::string_view file, int face) : _library(std::make_unique<Library>()) {
    auto* bytes = reinterpret_cast<const FT_Byte*>(file.data());
    if (FT_New_Memory_Face(FreeType(), bytes, static_cast<FT_Long>(file.size()), face, &_library->Face))
        throw Error(file.empty() ? "the file is empty" : "the file is damaged, or no font");
    FT_Face opened = _library->Face;
    if (!FT_IS_SCALABLE(opened) || opened->units_per_EM == 0) throw Error("the file holds no outlines");
    if (!opened->charmap) throw Error("the file does not say which characters it has");
    // With 1000 units per em, an advance of 600 becomes 0.6.
    _library->Unit = 1 / static_cast<float>(opened->units_per_EM);
}

// Stands here because Library is incomplete in the header, where unique_ptr couldn't delete it.
FontFace::~FontFace() = default;

uint32_t FontFace::Find(char32_t character) const {
    return FT_Get_Char_Index(_library->Face, character);
}

float FontFace::Advance(uint32_t shape) const {
    FT_Fixed advance = 0;
    FT_Get_Advance(_library->Face, shape, FT_LOAD_NO_SCALE, &advance);
    return static_cast<float>(advance) * _library->Unit;
}

float FontFace::Kerning(char32_t left, char32_t right) const {
    // The left character fills the upper 32 bits, so AV and VA are separate entries. Pairs without
    // kerning are remembered, too.
    uint64_t pair = static_cast<uint64_t>(left) << 32 | right;
    if (auto known = _kerning.find(pair); known != _kerning.end()) return known->second;

    Library& library = *_library;
    if (!library.Pairs) {
        hb_face_t* tables = hb_face_create_for_tables(ReadTable, library.Face, nullptr);
        // Must come before hb_font_create, which takes its scale from this number. Positions then
        // come in the units that `Unit` converts.
        hb_face_set_upem(tables, library.Face->units_per_EM);
        library.Pairs = hb_font_create(tables);
        library.Pair = hb_buffer_create();
        // Drops only this function's reference, as the font holds its own.
        hb_face_destroy(tables);
    }
    uint32_t text[] = {left, right};
    hb_buffer_reset(library.Pair);
    hb_buffer_add_utf32(library.Pair, text, 2, 0, 2);
    hb_buffer_guess_segment_properties(library.Pair);
    // A ligature would merge the two letters into one glyph, and there would be no distance to
    // measure.
    const hb_feature_t separate = {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START,
                                   HB_FEATURE_GLOBAL_END};
    hb_shape(library.Pairs, library.Pair, &separate, 1);
    unsigned count = 0;
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(library.Pair, &count);
    // Kerning is what shaping changed in the left letter's advance: 560 instead of 600 units, at
    // 1000 per em, gives -0.04. If the pair didn't become exactly two glyphs, it counts as 0.
    float kerning =
        count == 2 ? static_cast<float>(places[0].x_advance) * library.Unit - Advance(Find(left)) : 0;
    return _kerning[pair] = kerning;
}

float FontFace::CapHeight() const {
    uint32_t letter = Find('H');
    // A face without an H, or with one that can't be loaded, gets a usual height of capitals.
    if (!letter || FT_Load_Glyph(_library->Face, letter, FT_LOAD_NO_SCALE)) return 0.7f;
    return static_cast<float>(_library->Face->glyph->metrics.horiBearingY) * _library->Unit;
}

float FontFace::LineHeight() const {
    return static_cast<float>(_library->Face->height) * _library->Unit;
}

std::vector<Contour> FontFace::Outline(uint32_t shape, float size) const {
    if (FT_Load_Glyph(_library->Face, shape, FT_LOAD_NO_SCALE)) return {};
    // The outline belongs to the face's only glyph slot, which the next FT_Load_Glyph overwrites,
    // so it is flattened at once. At size 64 and 1000 units per em, a height of 700 units becomes
    // 44.8.
    return Flattener(size * _library->Unit).Flatten(_library->Face->glyph->outline);
}

}  // namespace Engine
