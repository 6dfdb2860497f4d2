/*
 * Lays out a text in its object's rectangle and draws it as textured quads. The work runs in
 * steps: Read hands text and format to the layout, Layout places the characters in the rectangle,
 * BuildMesh makes quads from them, and Paint moves these into the world. Each step is skipped
 * while its input is the same, which `_isRead`, `_isPlaced`, `_meshIsOld` and the font counter
 * track. Code that moves characters itself takes them from Rebuild and then calls
 * ShowMovedCorners.
 */
#include "engine/text/Text.h"

#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/SpritePages.h"
#include "engine/text/DistanceField.h"
#include "engine/text/GlyphPages.h"

namespace Engine {

void Text::Describe(Fields<Text>& f) {
    f.Base<Graphic>();
    f.Value("text", &Text::_text);
    f.Value("font", &Text::_font);
    f.Value("material", &Text::_material);
    f.Value("size", &Text::_size);
    f.Value("least_size", &Text::_leastSize);
    f.Value("alignment", &Text::_alignment);
    f.Value("wraps", &Text::_wraps);
    f.Value("overflow", &Text::_overflow);
    f.Value("line_spacing", &Text::_lineSpacing);
    f.Value("bold", &Text::_isBold);
    f.Value("reads_tags", &Text::_readsTags);
}

void Text::SetText(std::string_view text) {
    if (_text == text) return;
    _text = text;
    MarkStale();
}

// A text without a font takes "Main" and keeps it. Before the assets exist the result is nullptr,
// and the next call looks again.
const std::shared_ptr<const Font>& Text::GetFont() const {
    if (!_font && Assets::Exists()) _font = Assets::Current().Find<Font>("Main");
    return _font;
}

void Text::Enabled() {
    Graphic::Enabled();
    MarkChanged();  // fonts may have changed while the text was disabled
}

// ---- Layout ------------------------------------------------------------------------------------------

void Text::MarkStale() {
    _isRead = _isPlaced = false;
    _hasChanged = true;
    MarkChanged();
    // The preferred width and height depend on the text, too.
    LayoutElement::WishChanged(Owner());
}

Rect Text::Room() const {
    return Owner().IsRect() ? Owner().LocalRect() : Rect();
}

bool Text::IsStale() const {
    // Comparing the font counter and the rectangle here means that neither a changed font nor a
    // new size has to be reported to the text.
    return !_isPlaced || _fontChanges != Font::Changes() || !(_room == Room());
}

void Text::Read() {
    if (_isRead && _fontChanges == Font::Changes()) return;
    TextFormat format;
    format.Letters = GetFont();
    format.Size = std::max(_size, 0.01f);
    format.Alignment = AlignmentFractions(_alignment);
    format.Wraps = _wraps;
    format.Beyond = _overflow;
    format.LeastSize = _leastSize;
    format.LineSpacing = _lineSpacing;
    format.IsBold = _isBold;
    format.ReadsTags = _readsTags;
    _layout.Read(_text, format);
    _fontChanges = Font::Changes();
    _isRead = true;
    // PreferredWidth and PreferredHeight may have read the text anew without placing it, so the
    // next Layout must still do that.
    _isPlaced = false;
}

TextLayout& Text::Layout() {
    if (!IsStale()) return _layout;
    Read();
    _room = Room();
    _layout.Place(_room);
    _isPlaced = _hasChanged = _meshIsOld = true;

    // The outline and thickness are hundredths of the size: an outline of 12 at size 50 reaches 6
    // units beyond the letters.
    float margin = _material ? (_material->Outline + _material->Thickness) / 100 * _size : 0;
    _staysInRect = Owner().IsRect();
    for (const TextLine& line : _layout.Lines())
        if (line.Left - margin < _room.Left() || line.Right + margin > _room.Right() ||
            line.Top > _room.Top() || line.Bottom < _room.Bottom())
            _staysInRect = false;
    return _layout;
}

std::vector<TextCharacter>& Text::Rebuild() {
    // Forces a new placement even if nothing changed, so the caller starts from the layout's own
    // corners. The text is read again only if that is due.
    _isPlaced = false;
    std::vector<TextCharacter>& characters = Layout().Characters();
    _hasChanged = false;
    return characters;
}

void Text::ShowMovedCorners() {
    // Only the mesh is marked. Clearing `_isPlaced` as well would place the characters anew and
    // lose the moved corners.
    _meshIsOld = true;
    MarkChanged();
}

float Text::PreferredWidth() {
    // Needs no rectangle, so a wish can be asked for before the text has its place.
    Read();
    return _layout.PreferredWidth();
}
float Text::PreferredHeight(float width) {
    Read();
    return _layout.PreferredHeight(width);
}

// ---- Drawing -----------------------------------------------------------------------------------------

namespace {

// Glyphs are drawn layer by layer, so that no outline covers the glyph beside it.
struct Layer {
    float Thickness = 0;  // added to the strokes, as a fraction of the size
    float Softness = 0;
    Vec2 Offset;
    Color Tint;
};

// Cuts `part`, given in fractions of the quad, out of a quad whose opposite sides are parallel.
void Cut(const Vec2 (&corners)[4], const Rect& part, Vec2 (&out)[4]) {
    // Corners run from the bottom left over the bottom right and top right to the top left. Three
    // of them determine the quad, so corners[2] isn't read.
    Vec2 across = corners[1] - corners[0], up = corners[3] - corners[0];
    auto at = [&](float x, float y) { return corners[0] + across * x + up * y; };
    out[0] = at(part.Left(), part.Bottom()), out[1] = at(part.Right(), part.Bottom());
    out[2] = at(part.Right(), part.Top()), out[3] = at(part.Left(), part.Top());
}

void AddLetter(Geometry& mesh, const TextCharacter& character, const Vec2 (&corners)[4], const Layer& layer) {
    constexpr float Range = DistanceField::Outside + DistanceField::Inside;
    static_assert(GlyphPages::Size / Range == DistancesPerTexture);
    const Glyph& letter = *character.Letter;
    // From fractions of the size to pixels of the atlas: 0.02 becomes 1.28.
    float thickness = layer.Thickness * Font::PixelSize, softness = layer.Softness * Font::PixelSize;

    // Cuts away margin of the glyph's picture that would stay transparent.
    constexpr float SmoothEdge = 4;
    // The part of the margin that neither thickness, softness nor the smooth edge needs, as a
    // fraction of the page. It is 0 when they use up the margin.
    float spare =
        std::max(DistanceField::Outside - thickness - softness - SmoothEdge, 0.f) / GlyphPages::Size;
    // From fractions of the page to fractions of the glyph's picture: 0.002 of a picture 0.04 wide
    // is 0.05, so the middle 0.9 remains.
    Vec2 cut{spare / letter.OnPage.Width, spare / letter.OnPage.Height};
    Rect part{cut.X, cut.Y, 1 - 2 * cut.X, 1 - 2 * cut.Y};
    const Rect& page = letter.OnPage;
    Vec2 places[4], texture[4];
    Cut(corners, part, places);
    // Uses the same part as the places above, or the letter would be stretched.
    Cut({{page.Left(), page.Bottom()},
         {page.Right(), page.Bottom()},
         {page.Right(), page.Top()},
         {page.Left(), page.Top()}},
        part, texture);
    // A shadow of 0,-6 arrives here as -0.06, which is 3 units down at size 50.
    for (Vec2& place : places) place += layer.Offset * character.Size;

    // Thicker strokes come from a lower threshold in the distance field, not from another picture.
    // The threshold goes along with the quad as a byte, rounded and kept within 1 to 254.
    float edge = DistanceField::ValueAt(-thickness) * 255;
    mesh.Use(letter.Page);
    mesh.AddQuad(places, texture, PackColor(layer.Tint), static_cast<uint8_t>(Clamp(edge + 0.5f, 1.f, 254.f)),
                 static_cast<uint8_t>(Clamp(softness * 255 / Range, 0.f, 255.f)));
}

// `corners` are those of the whole sprite, with the transparent edges that its atlas cut away.
void AddIcon(Geometry& mesh, const Sprite& icon, const Vec2 (&corners)[4], uint32_t color) {
    if (!icon.Picture) return;
    const SpritePages::Place place = SpritePages::Of(icon);
    const Vec2 low = place.OnTexture({}), high = place.OnTexture(icon.Pixels.Size());
    Vec2 places[4];
    // Finds the part that the atlas kept: of a sprite 100 wide with 10 cut away on the left and 80
    // left over, it starts at 0.1 and is 0.8 wide.
    Cut(corners,
        {icon.Offset.X / icon.Size.X, icon.Offset.Y / icon.Size.Y, icon.Pixels.Width / icon.Size.X,
         icon.Pixels.Height / icon.Size.Y},
        places);
    mesh.Use(place.Picture);
    mesh.AddQuad(places, {low, {high.X, low.Y}, high, {low.X, high.Y}}, color);
}

}  // namespace

void Text::BuildMesh() {
    static const FontMaterial plain;
    const FontMaterial& look = _material ? *_material : plain;
    _mesh.Clear();
    auto forEach = [&](const auto& add) {
        Vec2 corners[4];
        for (const TextCharacter& character : _layout.Characters()) {
            if (!character.IsVisible) continue;
            CharacterLook own;
            // Looks may be set for fewer characters than the text has; the others keep the default
            // look.
            if (static_cast<size_t>(character.Index) < _looks.size()) own = _looks[character.Index];
            if (own.Alpha <= 0 || own.Scale == 0) continue;
            // Corners 0 and 2 are opposite, so this is the center, around which the character's
            // own scale works.
            Vec2 middle = (character.Corners[0] + character.Corners[2]) * 0.5f;
            for (int i = 0; i < 4; ++i)
                corners[i] = middle + own.Offset + (character.Corners[i] - middle) * own.Scale;
            add(character, corners, _meshColor.A * own.Alpha);
        }
    };
    auto thickness = [&](const TextCharacter& character) {
        const Glyph& letter = *character.Letter;
        return letter.Thickness + (_isBold ? letter.BoldThickness : 0) + look.Thickness / 100;
    };
    // Icons are passed over here, so they get neither shadow nor outline. The outline's width is
    // added for the shadow, too, which makes it as wide as the outlined letter.
    auto addBehind = [&](Color color, Vec2 offset, float softness) {
        forEach([&](const TextCharacter& character, const Vec2(&corners)[4], float alpha) {
            if (!character.Letter) return;
            Color faded = color.WithAlpha(color.A * alpha);
            AddLetter(_mesh, character, corners,
                      {thickness(character) + look.Outline / 100, softness / 100, offset / 100, faded});
        });
    };

    // The order is that of drawing: all shadows, then all outlines, then the letters on top.
    if (look.ShadowColor.A > 0) addBehind(look.ShadowColor, look.Shadow, look.ShadowSoftness);
    if (look.Outline > 0) addBehind(look.OutlineColor, {}, 0);
    forEach([&](const TextCharacter& character, const Vec2(&corners)[4], float alpha) {
        if (!character.Letter)
            return AddIcon(_mesh, *character.Style->Icon, corners, PackColor(Color{1, 1, 1, alpha}));
        Color color = _meshColor;
        if (character.Style->Color) {
            // A color tag replaces the text's own color but not the tint. Its alpha multiplies the
            // one from forEach: 0.5 in a text of 0.5 gives 0.25.
            color = *character.Style->Color * Tint();
            alpha *= character.Style->Color->A;
        }
        color.A = alpha;
        AddLetter(_mesh, character, corners, {thickness(character), 0, {}, color});
    });
    _meshIsOld = false;
}

void Text::Paint(Geometry& geometry) {
    // Must come first, as BuildMesh and the loop below read `_layout` directly.
    Layout();
    // Icons are asked for even when the old mesh stays: SpritePages may give up those that nobody asks for.
    for (const TextCharacter& character : _layout.Characters())
        if (character.IsVisible && !character.Letter && character.Style->Icon->Picture)
            SpritePages::Of(*character.Style->Icon);
    auto isGone = [](const GeometryPart& part) { return part.Picture && part.Picture->IsGivenUp(); };
    // The mesh is rebuilt for a new layout or moved corners, for another color, since colors are
    // stored in the vertices, and when a texture that it uses was given up.
    if (_meshIsOld || !(_meshColor == PaintColor()) || std::ranges::any_of(_mesh.Parts, isGone)) {
        _meshColor = PaintColor();
        BuildMesh();
    }
    // A copy is transformed, while `_mesh` stays in the object's own coordinates. So an object
    // that only moves or turns needs no new mesh.
    geometry = _mesh;
    const Matrix& toWorld = Owner().ToWorld();
    for (Vertex& vertex : geometry.Vertices) vertex.Position = toWorld.Point(Vec3(vertex.Position)).XY();
}

}  // namespace Engine
