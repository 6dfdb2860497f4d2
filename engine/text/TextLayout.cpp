#include "engine/text/TextLayout.h"

#include "engine/graphics/Sprite.h"
#include "engine/text/LineBreak.h"

namespace Engine {

static constexpr float IconHeight = 1.2f;
static constexpr float Endless = std::numeric_limits<float>::infinity();
static constexpr float Tolerance = 1e-3f;

const EnumTable& NamesOf(Overflow*) {
    static const EnumTable names{{{"show", 0}, {"ellipsis", 1}, {"hide", 2}}};
    return names;
}

const Glyph* TextLayout::FindLetter(char32_t code) const {
    bool isControl = code < ' ' || (code >= 0x200B && code <= 0x200F) || code == 0x2060 || code == 0xFEFF;
    if (isControl || code == RichText::IconCharacter || !_format.Letters) return nullptr;
    return &_format.Letters->Find(code == 0xA0 || code == 0x202F ? U' ' : code);
}

void TextLayout::Read(std::string_view text, const TextFormat& format) {
    _format = format;
    _text.Read(text, format.Size, format.ReadsTags);
    if (format.Letters) {
        _lineHeight = format.Letters->LineHeight();
        _middle = format.Letters->CapHeight() / 2;
    }
    size_t count = _text.Characters.size();
    _items.assign(count, {});
    _characters.assign(count, {});
    for (size_t i = 0; i < count; ++i) {
        char32_t code = _text.Characters[i].Code;
        const RichText::Style& style = _text.Styles[_text.Characters[i].Style];
        Item& item = _items[i];
        TextCharacter& character = _characters[i];
        item.Size = format.Size * style.Scale;
        item.IsBlank = IsBlank(code);
        item.EndsLine = code == '\n';
        item.StaysTogether = style.StaysTogether;
        character.Code = code;
        character.Index = static_cast<int>(i);
        character.Style = &style;
        item.Letter = FindLetter(code);

        if (const Glyph* letter = item.Letter) {
            item.Advance = letter->Advance;
            if (format.IsBold) item.Advance += 2 * letter->BoldThickness;
        } else if (style.Icon && style.Icon->Size.Y > 0) {
            item.Advance = IconHeight * style.Icon->Size.X / style.Icon->Size.Y;
        } else if (code == '\t') {
            item.Advance = 1;
        }
        item.Advance *= item.Size;
        if (i == 0) continue;
        Item& before = _items[i - 1];
        item.CanBreakBefore =
            CanBreakBetween(_characters[i - 1].Code, code) && !(item.StaysTogether && before.StaysTogether);
        if (before.Letter && item.Letter && before.Size == item.Size)
            before.Advance += Font::Kerning(*before.Letter, *item.Letter) * item.Size;
    }
}

// ---- Lines -------------------------------------------------------------------------------------------

void TextLayout::EndLine(TextLine& line, int end) const {
    line.Count = end - line.First;
    line.Right = 0;
    float width = 0, largest = 0;
    for (int i = line.First; i < end; ++i) {
        width += _items[i].Advance;
        if (_items[i].IsBlank) continue;
        line.Right = width;
        largest = std::max(largest, _items[i].Size);
    }
    if (largest == 0) largest = line.Count ? _items[line.First].Size : _format.Size;
    // Capital letters stand in the middle of their line.
    line.Top = largest * (_middle + _lineHeight / 2);
    line.Bottom = largest * (_middle - _lineHeight / 2);
}

bool TextLayout::Break(Room room, std::vector<TextLine>& lines) const {
    lines.clear();
    int count = static_cast<int>(_items.size());
    if (count == 0) return true;
    bool fits = true;
    TextLine line;
    auto end = [&](int at) {
        EndLine(line, at);
        fits = fits && line.Right <= room.Width + Tolerance;
        lines.push_back(line);
        line = {.First = at};
    };
    float width = 0;
    int chance = 0;
    for (int i = 0; i < count; ++i) {
        const Item& item = _items[i];
        if (item.CanBreakBefore) chance = i;
        bool isTooWide = width + item.Advance > room.Width + Tolerance && !item.IsBlank && i > line.First;
        if (_format.Wraps && isTooWide && (chance > line.First || !item.StaysTogether)) {
            // A word that is wider than the room is broken where the room ends.
            if (chance <= line.First) fits = false, chance = i;
            end(chance);
            i = chance - 1;
            width = 0;
            continue;
        }
        width += item.Advance;
        if (item.EndsLine) end(i + 1), width = 0;
    }
    end(count);
    return fits && FitsInto(room.Height, lines, lines.size());
}

float TextLayout::HeightOf(const std::vector<TextLine>& lines, size_t count) const {
    float height = 0;
    for (size_t i = 0; i < count; ++i) height += lines[i].Top - lines[i].Bottom;
    return height + static_cast<float>(count - 1) * (_format.LineSpacing - 1) * _lineHeight * _format.Size;
}

// The blank space above the first line and below the last one need not fit.
bool TextLayout::FitsInto(float height, const std::vector<TextLine>& lines, size_t count) const {
    return HeightOf(lines, count) - std::max(_lineHeight - 1, 0.f) * _format.Size <= height + Tolerance;
}

void TextLayout::Shrink(Room room) {
    auto fits = [&](float shrink) { return Break({room.Width / shrink, room.Height / shrink}, _lines); };
    _shrink = 1;
    float least = _format.LeastSize / _format.Size;
    if (fits(1) || least <= 0 || least >= 1) return;
    _shrink = least;
    if (!fits(least)) return;
    float most = 1;
    for (int i = 0; i < 8; ++i) {
        float between = (_shrink + most) / 2;
        (fits(between) ? _shrink : most) = between;
    }
    fits(_shrink);
}

// Breaks a short centred text into lines of more equal length, as many as before.
void TextLayout::Balance(Room room) {
    constexpr size_t Most = 4;
    if (_format.Alignment.X != 0.5f || !_format.Wraps || _lines.size() < 2 || _lines.size() > Most) return;
    const size_t count = _lines.size();
    float tooNarrow = 0, enough = 0;
    for (const TextLine& line : _lines) enough = std::max(enough, line.Right);
    if (enough > room.Width + Tolerance) return;
    std::vector<TextLine> lines;
    while (enough - tooNarrow > _format.Size / 4) {
        const float between = (tooNarrow + enough) / 2;
        const bool fits = Break({between, room.Height}, lines) && lines.size() == count;
        (fits ? enough : tooNarrow) = between;
        if (fits) _lines = lines;
    }
}

void TextLayout::CutOff(Room room) {
    _dots.clear();
    if (_format.Beyond == Overflow::Show || _lines.empty()) return;
    size_t kept = _lines.size();
    while (kept > 1 && !FitsInto(room.Height, _lines, kept)) --kept;
    bool isCut = kept < _lines.size();
    _lines.resize(kept);

    bool hasDots = _format.Beyond == Overflow::Ellipsis;
    float dots = hasDots && _format.Letters ? _format.Letters->Find(U'…').Advance * _format.Size : 0;
    for (TextLine& line : _lines) {
        bool goesOn = isCut && &line == &_lines.back();
        if (line.Right <= room.Width + Tolerance && !(goesOn && hasDots)) continue;
        int end = line.First,
            last = std::min(line.First + line.Count + goesOn, static_cast<int>(_items.size()));
        float width = 0, right = 0;
        for (int i = line.First; i < last && width + dots <= room.Width + Tolerance; ++i) {
            if (i == line.First || !_items[i - 1].IsBlank) end = i, right = width;
            width += _items[i].Advance;
        }
        EndLine(line, end);
        if (!hasDots) continue;
        _dots.push_back(end);
        ++line.Count;
        line.Right = right + dots;
    }
}

float TextLayout::PreferredWidth() const {
    std::vector<TextLine> lines;
    Break({Endless, Endless}, lines);
    float width = 0;
    for (const TextLine& line : lines) width = std::max(width, line.Right);
    return width;
}

float TextLayout::PreferredHeight(float width) const {
    std::vector<TextLine> lines;
    Break({width > 0 ? width : Endless, Endless}, lines);
    return lines.empty() ? 0 : HeightOf(lines, lines.size());
}

// ---- Places ------------------------------------------------------------------------------------------

void TextLayout::Place(const Rect& all) {
    Room room{all.Width > 0 ? all.Width : Endless, all.Height > 0 ? all.Height : Endless};
    Shrink(room);
    Balance({room.Width / _shrink, room.Height / _shrink});
    CutOff({room.Width / _shrink, room.Height / _shrink});

    for (TextCharacter& character : _characters) character.IsVisible = false, character.Letter = nullptr;
    if (_lines.empty()) return;
    float height = HeightOf(_lines, _lines.size()) * _shrink;
    float top = all.Bottom() + (all.Height - height) * _format.Alignment.Y + height;
    int number = 0;
    for (TextLine& line : _lines) {
        float width = line.Right * _shrink;
        line.Left = all.Left() + (all.Width - width) * _format.Alignment.X;
        line.Right = line.Left + width;
        line.Baseline = top - line.Top * _shrink;
        line.Top = top;
        line.Bottom = line.Baseline + line.Bottom * _shrink;
        top = line.Bottom - (_format.LineSpacing - 1) * _lineHeight * Size();
        PlaceLine(line, number++);
    }
}

void TextLayout::PlaceLine(const TextLine& line, int number) {
    float x = line.Left;
    for (int i = line.First; i < line.First + line.Count; ++i) {
        TextCharacter& character = _characters[i];
        character.Line = number;
        character.Size = _items[i].Size * _shrink;
        character.Letter = _items[i].Letter;
        if (std::find(_dots.begin(), _dots.end(), i) != _dots.end())
            character.Letter = _format.Letters ? &_format.Letters->Find(U'…') : nullptr;

        Rect box;
        if (const Glyph* letter = character.Letter) {
            character.IsVisible = letter->Page != nullptr;
            box = {letter->Box.X + letter->Offset.X, letter->Box.Y + letter->Offset.Y, letter->Box.Width,
                   letter->Box.Height};
        } else if (character.Style->Icon) {
            character.IsVisible = true;
            box = {0, _middle - IconHeight / 2, _items[i].Advance / _items[i].Size, IconHeight};
        }
        Vec2 start{x, line.Baseline};
        const Vec2 corners[] = {{box.Left(), box.Bottom()},
                                {box.Right(), box.Bottom()},
                                {box.Right(), box.Top()},
                                {box.Left(), box.Top()}};
        for (int c = 0; c < 4; ++c) character.Corners[c] = start + corners[c] * character.Size;
        x += _items[i].Advance * _shrink;
    }
}

}  // namespace Engine
