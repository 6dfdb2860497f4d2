#include "engine/text/Text.h"

#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/text/DistanceField.h"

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
    f.Value("letter_spacing", &Text::_letterSpacing);
    f.Value("bold", &Text::_isBold);
    f.Value("reads_tags", &Text::_readsTags);
}

void Text::SetText(std::string_view text) {
    if (_text == text) return;
    _text = text;
    MarkStale();
}

const std::shared_ptr<const Font>& Text::GetFont() const {
    if (!_font && Assets::Exists()) _font = Assets::Current().Find<Font>("Main");
    return _font;
}

void Text::Enabled() {
    Graphic::Enabled();
    MarkChanged();  // fonts may have changed meanwhile
}

// ---- Layout
// ------------------------------------------------------------------------------------------------------

void Text::MarkStale() {
    _isRead = _isPlaced = false;
    _hasChanged = true;
    MarkChanged();
    LayoutElement::WishChanged(Owner());
}

Rect Text::Room() const {
    return Owner().IsRect() ? Owner().LocalRect() : Rect();
}

bool Text::IsStale() const {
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
    format.LetterSpacing = _letterSpacing;
    format.IsBold = _isBold;
    format.ReadsTags = _readsTags;
    _layout.Read(_text, format);
    _fontChanges = Font::Changes();
    _isRead = true;
    _isPlaced = false;
}

TextLayout& Text::Layout() {
    if (!IsStale()) return _layout;
    Read();
    _room = Room();
    _layout.Place(_room);
    _isPlaced = _hasChanged = _meshIsOld = true;
    return _layout;
}

std::vector<TextCharacter>& Text::Rebuild() {
    _isPlaced = false;
    std::vector<TextCharacter>& characters = Layout().Characters();
    _hasChanged = false;
    return characters;
}

void Text::ShowMovedCorners() {
    _meshIsOld = true;
    MarkChanged();
}

float Text::PreferredWidth() {
    Read();
    return _layout.PreferredWidth();
}
float Text::PreferredHeight(float width) {
    Read();
    return _layout.PreferredHeight(width);
}

// ---- Drawing
// -----------------------------------------------------------------------------------------------------

namespace {

// Letters are drawn layer by layer, so that no outline covers the letter beside it.
struct Layer {
    float Thickness = 0;  // beyond the strokes, as a fraction of the size
    float Softness = 0;
    Vec2 Offset;
    uint32_t Colors[4] = {};  // of the corners
};

uint8_t EdgeAt(float thickness) {
    float value = DistanceField::ValueAt(-thickness * Font::PixelSize) * 255;
    return static_cast<uint8_t>(Clamp(value + 0.5f, 1.f, 254.f));
}

void AddLetter(Geometry& mesh, const TextCharacter& character, const Vec2 (&corners)[4], const Layer& layer) {
    const Glyph& letter = *character.Letter;
    Vec2 moved[4];
    for (int i = 0; i < 4; ++i) moved[i] = corners[i] + layer.Offset * character.Size;
    const Rect& page = letter.OnPage;
    mesh.Use(letter.Page);
    float softness =
        layer.Softness * Font::PixelSize * 255 / (DistanceField::Outside + DistanceField::Inside);
    mesh.AddQuad(moved,
                 {{page.Left(), page.Bottom()},
                  {page.Right(), page.Bottom()},
                  {page.Right(), page.Top()},
                  {page.Left(), page.Top()}},
                 layer.Colors[0], EdgeAt(layer.Thickness), static_cast<uint8_t>(Clamp(softness, 0.f, 255.f)));
    for (size_t i = 0; i < 4; ++i) mesh.Vertices[mesh.Vertices.size() - 4 + i].Color = layer.Colors[i];
}

// The corners are those of the whole sprite, with the clear edges that its atlas cut away.
void AddIcon(Geometry& mesh, const Sprite& icon, const Vec2 (&corners)[4], uint32_t color) {
    if (!icon.Picture) return;
    Rect shown{icon.Offset.X / icon.Size.X, icon.Offset.Y / icon.Size.Y, icon.Pixels.Width / icon.Size.X,
               icon.Pixels.Height / icon.Size.Y};
    Vec2 across = corners[1] - corners[0], up = corners[3] - corners[0];
    auto at = [&](float x, float y) { return corners[0] + across * x + up * y; };
    Vec2 texture{static_cast<float>(icon.Picture->Width()), static_cast<float>(icon.Picture->Height())};
    Vec2 low{icon.Pixels.Left() / texture.X, icon.Pixels.Bottom() / texture.Y};
    Vec2 high{icon.Pixels.Right() / texture.X, icon.Pixels.Top() / texture.Y};
    mesh.Use(icon.Picture);
    mesh.AddQuad({at(shown.Left(), shown.Bottom()), at(shown.Right(), shown.Bottom()),
                  at(shown.Right(), shown.Top()), at(shown.Left(), shown.Top())},
                 {low, {high.X, low.Y}, high, {low.X, high.Y}}, color);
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
            if (static_cast<size_t>(character.Index) < _looks.size()) own = _looks[character.Index];
            if (own.Alpha <= 0 || own.Scale == 0) continue;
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
    auto fill = [](Layer& layer, Color color) { std::fill_n(layer.Colors, 4, PackColor(color)); };

    if (look.ShadowColor.A > 0)
        forEach([&](const TextCharacter& character, const Vec2(&corners)[4], float alpha) {
            if (!character.Letter) return;
            Layer layer{thickness(character) + look.Outline / 100, look.ShadowSoftness / 100,
                        look.Shadow / 100};
            fill(layer, look.ShadowColor.WithAlpha(look.ShadowColor.A * alpha));
            AddLetter(_mesh, character, corners, layer);
        });
    if (look.Outline > 0)
        forEach([&](const TextCharacter& character, const Vec2(&corners)[4], float alpha) {
            if (!character.Letter) return;
            Layer layer{thickness(character) + look.Outline / 100};
            fill(layer, look.OutlineColor.WithAlpha(look.OutlineColor.A * alpha));
            AddLetter(_mesh, character, corners, layer);
        });
    forEach([&](const TextCharacter& character, const Vec2(&corners)[4], float alpha) {
        if (!character.Letter)
            return AddIcon(_mesh, *character.Style->Icon, corners, PackColor(Color{1, 1, 1, alpha}));
        Color color = _meshColor;
        if (character.Style->Color) {
            color = *character.Style->Color * Tint();
            alpha *= character.Style->Color->A;
        }
        Layer layer{thickness(character)};
        fill(layer, color.WithAlpha(alpha));
        AddLetter(_mesh, character, corners, layer);
    });
    _meshIsOld = false;
}

void Text::Paint(Geometry& geometry) {
    Layout();
    if (_meshIsOld || !(_meshColor == PaintColor())) {
        _meshColor = PaintColor();
        BuildMesh();
    }
    geometry = _mesh;
    const Matrix& toWorld = Owner().ToWorld();
    for (Vertex& vertex : geometry.Vertices) vertex.Position = toWorld.Point(Vec3(vertex.Position)).XY();
}

}  // namespace Engine
