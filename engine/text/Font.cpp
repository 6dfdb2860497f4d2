/*
 * Finds the glyph for a character, drawing it as a distance field at its first use and keeping it
 * from then on. A font asks its own files in order, then the files of its fallbacks, and at last
 * gives a box, so a text gets a glyph for any character. Font files stay plain bytes until a face
 * is needed. Whatever changes glyphs that texts may already have laid out raises _changes, and the
 * setters also mark the texts as changed.
 */
#include "engine/text/Font.h"

#include "engine/assets/AssetFiles.h"
#include "engine/assets/OutlineReader.h"
#include "engine/object/Scene.h"
#include "engine/platform/Console.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphPages.h"
#include "engine/text/Text.h"

namespace Engine {

void Font::Description::Describe(Fields<Description>& f) {
    f.List("files", &Description::Files);
    f.List("fallbacks", &Description::Fallbacks);
    f.Value("face", &Description::Face);
    f.Value("scale", &Description::Scale);
    f.Value("line_height", &Description::LineHeight);
    f.Value("thickness", &Description::Thickness);
    f.Value("bold", &Description::Bold);
}

Font::Font(std::string_view name, Description description)
    : Asset(name), _description(std::move(description)), _pages(GlyphPages::Shared()) {
    for (const std::string& file : _description.Files) _files.push_back({file});
}

// Has all texts laid out anew, because those whose font falls back on this one may still point at its glyphs.
Font::~Font() {
    ++_changes;
}

const FontFace* Font::Open(File& file) const {
    // Each file is tried once. After a failure the face stays empty, so later calls return null
    // without a second message.
    if (std::exchange(file.IsOpen, true)) return file.Face.get();
    file.Bytes = Assets::Current().Find<FontFile>(file.Name);
    if (!file.Bytes) return nullptr;  // reported when the font was read
    try {
        file.Face = std::make_unique<FontFace>(file.Bytes->Bytes, _description.Face);
    } catch (const Error& failure) {
        Console::Error("The font \"" + Name + "\" goes on without \"" + file.Name + "\": " + failure.what());
    }
    return file.Face.get();
}

const FontFace* Font::FirstFace() const {
    for (File& file : _files)
        if (const FontFace* face = Open(file)) return face;
    return nullptr;
}

float Font::LineHeight() const {
    if (_description.LineHeight > 0) return _description.LineHeight;
    const FontFace* face = FirstFace();
    return face ? face->LineHeight() : 1.2f;
}

float Font::CapHeight() const {
    const FontFace* face = FirstFace();
    return face ? face->CapHeight() : 0.7f;
}

// Asks this font's files only, not its fallbacks. The answer comes from FindOwn, so a character
// that is there gets drawn.
bool Font::Has(char32_t character) const {
    return FindOwn(character);
}

const Glyph* Font::FindOwn(char32_t character) const {
    // The entry is made even if no file has the character, so a failed search is not repeated; its
    // empty Face marks the failure.
    auto [at, added] = _glyphs.try_emplace(character);
    if (added) {
        for (File& file : _files) {
            const FontFace* face = Open(file);
            uint32_t shape = face ? face->Find(character) : 0;
            if (!shape) continue;
            at->second = Draw(*face, shape, character);
            break;
        }
    }
    return at->second.Face ? &at->second : nullptr;
}

const Glyph& Font::Find(char32_t character) const {
    if (const Glyph* own = FindOwn(character)) return *own;
    // Fallbacks are asked for their own glyphs only and not for their fallbacks, so two fonts may
    // name each other without an endless search.
    for (const std::weak_ptr<const Font>& fallback : KnownFallbacks())
        if (auto font = fallback.lock())
            if (const Glyph* other = font->FindOwn(character)) return *other;
    // Shape 0 is the picture that a font file holds for missing characters. Without a usable file
    // a gap of half a unit remains.
    if (!_box) {
        const FontFace* face = FirstFace();
        _box = std::make_unique<Glyph>(face ? Draw(*face, 0, 0) : Glyph{.Advance = 0.5f});
    }
    return *_box;
}

float Font::Kerning(const Glyph& left, const Glyph& right) {
    constexpr char32_t FirstSquare = 0x2E80;  // Chinese and similar characters are set without kerning
    // Kerning is a matter between two shapes of one face, so a pair from different files has none.
    if (left.Face != right.Face || !left.Face || left.Character >= FirstSquare ||
        right.Character >= FirstSquare)
        return 0;
    return left.Face->Kerning(left.Character, right.Character) * left.Scale;
}

Glyph Font::Draw(const FontFace& face, uint32_t shape, char32_t character) const {
    Glyph glyph;
    glyph.Character = character;
    glyph.Face = &face;
    glyph.Scale = _description.Scale;
    glyph.Advance = face.Advance(shape) * glyph.Scale;
    glyph.Thickness = _description.Thickness / 100;
    glyph.BoldThickness = _description.Bold / 100;

    std::vector<Contour> outline = face.Outline(shape, PixelSize);
    // Starts inside out, so an outline without points leaves `low` above `high`. Such a glyph, a
    // space for instance, returns below with its advance but no picture.
    Vec2 low{1e6f, 1e6f}, high = -low;
    for (const Contour& contour : outline)
        for (Vec2 point : contour) {
            low = {std::min(low.X, point.X), std::min(low.Y, point.Y)};
            high = {std::max(high.X, point.X), std::max(high.Y, point.Y)};
        }
    if (low.X >= high.X || low.Y >= high.Y) return glyph;

    constexpr float Margin = DistanceField::Outside, Most = GlyphPages::Size / 2;
    // Comes before the sizes are turned into whole numbers and memory is taken. The limits leave
    // at least 4 margins free on a page, of which the picture needs 2 and a little for rounding. A
    // damaged letter keeps its Face, so it counts as found and is reported once.
    if (!(low.X > -Most && low.Y > -Most && high.X < Most - Margin * 4 && high.Y < Most - Margin * 4)) {
        Console::Error("The font \"" + Name + "\" has a damaged letter, number " + std::to_string(shape));
        return glyph;
    }
    // The margin lets the field run out to 0 around the glyph. With points from 3.2 to 40.5 the
    // corner is floor(-10.8) = -11 and the width ceil(65.5) = 66; the points then move by 11, as
    // Draw begins at 0.
    Vec2 corner{std::floor(low.X - Margin), std::floor(low.Y - Margin)};
    int width = static_cast<int>(std::ceil(high.X + Margin - corner.X));
    int height = static_cast<int>(std::ceil(high.Y + Margin - corner.Y));
    for (Contour& contour : outline)
        for (Vec2& point : contour) point -= corner;
    GlyphPages::Place place = _pages->Add(width, height, DistanceField::Draw(outline, width, height).data());

    auto rect = [&](Vec2 at, float scale) {
        return Rect{at.X * scale, at.Y * scale, static_cast<float>(width) * scale,
                    static_cast<float>(height) * scale};
    };
    glyph.Page = place.Page;
    // Box is measured from the glyph's origin in the units of Advance and includes the margin,
    // while OnPage is a share of the page from 0 to 1.
    glyph.Box = rect(corner, glyph.Scale / PixelSize);
    glyph.OnPage = rect({static_cast<float>(place.X), static_cast<float>(place.Y)}, 1.f / GlyphPages::Size);
    return glyph;
}

// ---- What all texts share ----------------------------------------------------------------------------

static void SetAllTextsAfresh() {
    if (!Scenes::Exists()) return;
    for (const Ref<Text>& text : Scenes::Current().All<Text>()) text->MarkChanged();
}

// Names are looked up at the first use, not in the constructor, so fonts may name each other
// whatever their order. Weak pointers keep such a pair from holding each other in memory.
const std::vector<std::weak_ptr<const Font>>& Font::KnownFallbacks() const {
    if (!std::exchange(_fallbacksAreKnown, true))
        for (const std::string& name : _description.Fallbacks)
            _fallbacks.push_back(Assets::Current().Find<Font>(name));
    return _fallbacks;
}

Font::List Font::Fallbacks() const {
    List present;
    for (const std::weak_ptr<const Font>& fallback : KnownFallbacks())
        if (auto font = fallback.lock()) present.push_back(std::move(font));
    return present;
}

void Font::SetFallbacks(const List& fallbacks) const {
    // This call also has the described names looked up before they are replaced; otherwise the
    // first later search would append them to the new list.
    if (Fallbacks() == fallbacks) return;
    _fallbacks.assign(fallbacks.begin(), fallbacks.end());
    ++_changes;
    SetAllTextsAfresh();
}

// The offset is given in hundredths, so 5 becomes 0.05. It is kept in this font's own glyph; a
// character that only a fallback has is left alone.
void Font::SetGlyphOffset(char32_t character, Vec2 offset) const {
    if (!FindOwn(character)) return;
    _glyphs[character].Offset = offset / 100;
    ++_changes;
    SetAllTextsAfresh();
}

void Font::ClearGlyphOffsets() const {
    for (auto& [character, glyph] : _glyphs) glyph.Offset = {};
    ++_changes;
    SetAllTextsAfresh();
}

// ---- Files -------------------------------------------------------------------------------------------

namespace {

struct FontReader final : OutlineReader {
    using OutlineReader::OutlineReader;

    void CheckNames(std::type_index kind, std::string_view what, const std::vector<std::string>& names) {
        for (const std::string& name : names)
            if (!Assets::Current().Has(kind, name)) UnknownName(1, what, name, Assets::Current().Names(kind));
    }
};

}  // namespace

void RegisterFonts() {
    Types::Add<Font::Description>("Font");  // names the type in messages
    AssetFiles::AddKind<Font>(".font", [](const AssetFile& file) -> std::shared_ptr<const Asset> {
        Outline written = Outline::Parse(file.Path, file.Bytes);
        Faults faults;
        FontReader reader(written, faults);
        Font::Description description;
        reader.ReadFields(TypeOf<Font::Description>(), &description, written.Root.Entries);
        reader.CheckNames(typeid(FontFile), "font file", description.Files);
        reader.CheckNames(typeid(Font), "font", description.Fallbacks);
        // Comes after the fields and both lists of names were checked, so one report can cover the
        // whole file.
        Report(faults);
        return std::make_shared<Font>(file.Name, std::move(description));
    });
    // Only the bytes are kept here. Open makes the face, because that depends on the face number
    // in the font's description.
    for (std::string_view suffix : {".ttf", ".otf", ".ttc", ".woff", ".woff2"})
        AssetFiles::AddKind<FontFile>(suffix, [](const AssetFile& file) -> std::shared_ptr<const Asset> {
            auto made = std::make_shared<FontFile>();
            made->Name = file.Name;
            made->Owner = file.Owner;
            made->Bytes = file.Bytes;
            return made;
        });
}

}  // namespace Engine
