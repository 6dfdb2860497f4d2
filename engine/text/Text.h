// Shows words, in a canvas or in the world. They are aligned in the object's rectangle, or at its position if
// it has none.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/FontMaterial.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

namespace Engine {

// A TextAnimator's changes to a character.
struct CharacterLook {
    float Alpha = 1;
    Vec2 Offset;
    float Scale = 1;
    bool operator==(const CharacterLook&) const = default;
};

class Text : public Graphic, public LayoutElement {
public:
    const std::string& GetText() const { return _text; }
    void SetText(std::string_view text);

    // Returns the font called "Main" when none was set.
    const std::shared_ptr<const Font>& GetFont() const;
    void SetFont(std::shared_ptr<const Font> font) { Set(_font, std::move(font)); }
    const std::shared_ptr<const FontMaterial>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const FontMaterial> material) { Set(_material, std::move(material)); }

    float Size() const { return _size; }
    void SetSize(float size) { Set(_size, size); }
    // A text that is too large for its rectangle shrinks until it fits, but not below this size. 0: it
    // doesn't shrink.
    float LeastSize() const { return _leastSize; }
    void SetLeastSize(float size) { Set(_leastSize, size); }
    float ShownSize() { return Layout().Size(); }

    Alignment GetAlignment() const { return _alignment; }
    void SetAlignment(Alignment alignment) { Set(_alignment, alignment); }
    bool Wraps() const { return _wraps; }
    void SetWraps(bool wraps) { Set(_wraps, wraps); }
    Overflow GetOverflow() const { return _overflow; }
    void SetOverflow(Overflow overflow) { Set(_overflow, overflow); }
    float LineSpacing() const { return _lineSpacing; }
    bool IsBold() const { return _isBold; }
    void SetBold(bool bold) { Set(_isBold, bold); }
    // Whether tags take effect, see RichText.h. Should be off for texts that players wrote.
    bool ReadsTags() const { return _readsTags; }

    // ---- Where everything stands ------------------------------------------------------------------------
    const std::vector<TextLine>& Lines() { return Layout().Lines(); }
    const std::vector<TextCharacter>& Characters() { return Layout().Characters(); }

    // For classes that bend a text: whenever HasChanged() is true, call Rebuild(), move the characters' corners, and
    // call ShowMovedCorners().
    bool HasChanged() const { return _hasChanged || IsStale(); }
    void SetHasChanged() { _hasChanged = true; }
    std::vector<TextCharacter>& Rebuild();
    void ShowMovedCorners();

    float PreferredWidth() override;
    float PreferredHeight(float width) override;

    static void Describe(Fields<Text>& f);

    void Enabled() override;

protected:
    void Paint(Geometry& geometry) override;
    bool StaysInRect() const override { return _staysInRect && !IsStale(); }

private:
    friend class TextAnimator;

    template <class V>
    void Set(V& field, V value) {
        if (field == value) return;
        field = std::move(value);
        MarkStale();
    }
    void MarkStale();
    bool IsStale() const;
    Rect Room() const;
    void Read();
    TextLayout& Layout();
    void BuildMesh();

    std::string _text;
    mutable std::shared_ptr<const Font> _font;
    std::shared_ptr<const FontMaterial> _material;
    float _size = 50, _leastSize = 0, _lineSpacing = 1;
    bool _wraps = true, _isBold = false, _readsTags = true;
    Alignment _alignment = Alignment::Center;
    Overflow _overflow = Overflow::Show;

    TextLayout _layout;
    bool _isRead = false;    // `_layout` has the present text and style
    bool _isPlaced = false;  // `_layout` is fitted into `_room`
    Rect _room;
    uint32_t _fontChanges = 0;  // Font::Changes() when `_layout` last read the text
    bool _staysInRect = false;
    bool _hasChanged = true;
    std::vector<CharacterLook> _looks;  // a TextAnimator's changes, by TextCharacter::Index

    Geometry _mesh;  // triangles in the text's own space
    bool _meshIsOld = true;
    Color _meshColor;
};

}  // namespace Engine
