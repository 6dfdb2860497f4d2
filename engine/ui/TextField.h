// A line of text that the player can write.
#pragma once

#include "engine/core/Callback.h"
#include "engine/input/Writer.h"
#include "engine/ui/Control.h"

namespace Engine {

class Text;

class TextField : public Control, public TakesClicks, public Writer {
public:
    const std::string& GetText() const { return _text; }
    // Leaves out characters that the field doesn't allow or has no room for. Doesn't fire Changed.
    void SetText(std::string_view text);

    bool IsWriting() const;
    void StartWriting();
    void StopWriting();

    Listeners<> Started;
    Listeners<> Changed;
    Listeners<> Ended;
    Listeners<> Entered;  // the player has pressed Enter; fires after Ended

    static void Describe(Fields<TextField>& f);

    void Enabled() override;
    void Disabled() override;
    void Step() override;
    void PointerClicked(const Pointer& pointer) override;

    void Written(std::string_view text) override;
    void KeyTyped(Key key) override;
    void WritingEnded() override;
    Rect WritingPlace() const override;

private:
    bool MayContain(char32_t character) const;
    std::u32string Allowed(std::string_view text, size_t room) const;
    void Replace(size_t from, size_t count, std::string_view text);
    void Show();
    float CaretPlace(size_t caret) const;  // the caret's x in the label's own space

    std::string _allowed;  // what may be written: characters and ranges, as "A-Z0-9"; empty: any text
    int _limit = 0;        // in characters; 0: no limit
    Ref<Text> _label;
    Ref<Object> _hint;   // shown while the field is empty and the player doesn't write in it
    Ref<Object> _caret;  // must be a child of `_label`

    std::string _text;
    size_t _caretIndex = 0;  // counted in characters
    float _blinkStart = 0;
};

}  // namespace Engine
