#include "engine/ui/TextField.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"

namespace Engine {

static constexpr float Blink = 0.5f;  // seconds that the caret is shown, and then hidden

void TextField::Describe(Fields<TextField>& f) {
    f.Base<Control>();
    f.Value("text", &TextField::_text);
    f.Value("allowed", &TextField::_allowed);
    f.Value("limit", &TextField::_limit);
    f.Value("Label", &TextField::_label).Required();
    f.Value("Hint", &TextField::_hint);
    f.Value("Caret", &TextField::_caret);
}

void TextField::Enabled() {
    Control::Enabled();
    KeepOwnPart(_hint);
    KeepOwnPart(_caret);
    SetText(_text);
}

void TextField::Disabled() {
    StopWriting();
    Control::Disabled();
}

// ---- Who writes --------------------------------------------------------------------------------------

bool TextField::IsWriting() const {
    return Input::Current().CurrentWriter() == Ref<Writer>(const_cast<TextField*>(this));
}

void TextField::StartWriting() {
    if (IsWriting() || !CanBeUsed()) return;
    Input::Current().StartWriting(this);
    _caretIndex = ToChars(_text).size();
    Started.Fire();
    Show();
}

void TextField::StopWriting() {
    if (IsWriting()) Input::Current().StopWriting();
}

void TextField::WritingEnded() {
    Show();
    Ended.Fire();
}

void TextField::Step() {
    if (!IsWriting()) return;
    Input& input = Input::Current();
    const Ref<Graphic> target = Target();
    const bool isElsewhere =
        input.IsPointerPressed() && target && !target->IsUnder(input.PointerAt(0).PressPosition);
    if (isElsewhere || !CanBeUsed()) return StopWriting();
    if (_caret) _caret->SetActive(std::fmod(Clock::Current().Now() - _blinkStart, 2 * Blink) < Blink);
}

void TextField::PointerClicked(const Pointer& pointer) {
    if (!CanBeUsed()) return;
    StartWriting();
    std::optional<Vec2> place = Canvas::ScreenToLocal(pointer.Position, _label->Owner());
    if (!place) return;
    const size_t end = ToChars(_text).size();
    for (size_t i = _caretIndex = 0; i <= end; ++i)
        if (std::abs(CaretPlace(i) - place->X) < std::abs(CaretPlace(_caretIndex) - place->X))
            _caretIndex = i;
    Show();
}

Rect TextField::WritingPlace() const {
    Ref<Canvas> canvas = Canvas::Above(Owner());
    Ref<Camera> camera = canvas ? canvas->GetCamera() : Camera::Main();
    if (!camera) return {};
    const Rect own = Owner().LocalRect();
    const Vec2 low = camera->WorldToScreen(Owner().PointToWorld({own.Left(), own.Bottom()}));
    const Vec2 high = camera->WorldToScreen(Owner().PointToWorld({own.Right(), own.Top()}));
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

// ---- What is written ---------------------------------------------------------------------------------

bool TextField::MayContain(char32_t character) const {
    if (character < ' ' || (character >= 0x7F && character < 0xA0) || character == ReplacementChar)
        return false;
    const std::u32string allowed = ToChars(_allowed);
    if (allowed.empty()) return true;
    for (size_t i = 0; i < allowed.size(); ++i) {
        const bool isRange = i + 2 < allowed.size() && allowed[i + 1] == '-';
        const char32_t last = allowed[isRange ? i + 2 : i];
        if (character >= allowed[i] && character <= last) return true;
        if (isRange) i += 2;
    }
    return false;
}

std::u32string TextField::Allowed(std::string_view text, size_t room) const {
    std::u32string allowed;
    for (char32_t character : ToChars(text))
        if (allowed.size() < room && MayContain(character)) allowed += character;
    return allowed;
}

void TextField::SetText(std::string_view text) {
    const std::u32string characters = Allowed(text, _limit > 0 ? _limit : std::u32string::npos);
    _text = FromChars(characters);
    _caretIndex = characters.size();
    Show();
}

void TextField::Replace(size_t from, size_t count, std::string_view text) {
    std::u32string characters = ToChars(_text);
    characters.erase(from, count);
    const size_t limit = _limit > 0 ? _limit : std::u32string::npos;
    const std::u32string added = Allowed(text, limit - std::min(limit, characters.size()));
    _caretIndex = from + added.size();
    characters.insert(from, added);
    const std::string before = std::exchange(_text, FromChars(characters));
    Show();
    if (_text != before) Changed.Fire();
}

void TextField::Written(std::string_view text) {
    Replace(_caretIndex, 0, text);
}

void TextField::KeyTyped(Key key) {
    const size_t end = ToChars(_text).size();
    switch (key) {
        case Key::Enter:
            StopWriting();
            return Entered.Fire();
        case Key::Erase:
            if (_caretIndex > 0) Replace(_caretIndex - 1, 1, "");
            return;
        case Key::EraseNext:
            if (_caretIndex < end) Replace(_caretIndex, 1, "");
            return;
        case Key::Left:
            _caretIndex -= _caretIndex > 0;
            return Show();
        case Key::Right:
            _caretIndex += _caretIndex < end;
            return Show();
        case Key::Home:
            _caretIndex = 0;
            return Show();
        case Key::End:
            _caretIndex = end;
            return Show();
        default:
            return;
    }
}

// ---- How it looks ------------------------------------------------------------------------------------

void TextField::Show() {
    if (!_label) return;
    const bool writes = IsWriting();
    _label->SetText(_text);
    if (_hint) _hint->SetActive(_text.empty() && !writes);
    if (!_caret) return;
    _blinkStart = Clock::Current().Now();
    _caret->SetActive(writes);
    if (writes) _caret->SetLocalPosition({CaretPlace(_caretIndex), _caret->LocalPosition().Y});
}

float TextField::CaretPlace(size_t caret) const {
    const std::vector<TextCharacter>& characters = _label->Characters();
    if (characters.empty()) {
        const Rect room = _label->Owner().LocalRect();
        return room.Left() + room.Width * AlignmentFractions(_label->GetAlignment()).X;
    }
    const bool isBehindAll = caret >= characters.size();
    const TextCharacter& next = characters[isBehindAll ? characters.size() - 1 : caret];
    if (!next.Letter) return next.Corners[0].X;
    const float start = next.Corners[0].X - (next.Letter->Box.X + next.Letter->Offset.X) * next.Size;
    return start + (isBehindAll ? next.Letter->Advance * next.Size : 0);
}

}  // namespace Engine
