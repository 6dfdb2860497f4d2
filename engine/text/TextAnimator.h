// Fades, moves and scales single characters of a text. The changes stay when the animator is destroyed.
#pragma once

#include "engine/text/Text.h"

namespace Engine {

// `character` is a TextCharacter::Index. Changes beyond the end of the text are ignored.
class TextAnimator : public Referable {
public:
    explicit TextAnimator(Ref<Text> text) : _text(text) {}

    // Takes back all changes.
    void Refresh();

    float Alpha(int character) const { return Look(character).Alpha; }
    void SetAlpha(int character, float alpha) { Change(character, &CharacterLook::Alpha, alpha); }
    Vec2 Offset(int character) const { return Look(character).Offset; }
    void SetOffset(int character, Vec2 offset) { Change(character, &CharacterLook::Offset, offset); }
    float Scale(int character) const { return Look(character).Scale; }
    void SetScale(int character, float scale) { Change(character, &CharacterLook::Scale, scale); }

private:
    CharacterLook Look(int character) const;
    template <class V>
    void Change(int character, V CharacterLook::*what, V value);

    Ref<Text> _text;
};

}  // namespace Engine
