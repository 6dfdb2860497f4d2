#include "engine/ui/Slider.h"

#include "engine/ui/Canvas.h"

namespace Engine {

void Slider::Describe(Fields<Slider>& f) {
    f.Base<Control>();
    f.Value("min", &Slider::_min);
    f.Value("max", &Slider::_max);
    f.Value("value", &Slider::_value);
    f.Value("fill", &Slider::_fill);
    f.Value("handle", &Slider::_handle);
}

void Slider::SetValue(float value) {
    value = Clamp(value, _min, _max);
    if (_value == value) return;
    _value = value;
    ShowValue();
    Changed.Fire(value);
}

void Slider::SetRange(float min, float max) {
    _min = min, _max = max;
    SetValue(_value);
    ShowValue();
}

void Slider::Enabled() {
    Control::Enabled();
    KeepOwnPart(_fill);
    KeepOwnPart(_handle);
    _value = Clamp(_value, _min, _max);
    ShowValue();
}

void Slider::PointerPressed(const Pointer& pointer) {
    Control::PointerPressed(pointer);
    FollowPointer(pointer);
}

void Slider::Dragged(const Pointer& pointer) {
    FollowPointer(pointer);
}

void Slider::FollowPointer(const Pointer& pointer) {
    Ref<Object> moved = _handle ? _handle : _fill;
    if (!CanBeUsed() || !moved || !moved->Parent()) return;
    const Object& scale = *moved->Parent();
    Rect rect = scale.LocalRect();
    std::optional<Vec2> point = Canvas::ScreenToLocal(pointer.Position, scale);
    if (point && rect.Width > 0)
        SetValue(_min + (_max - _min) * Clamp01((point->X - rect.Left()) / rect.Width));
}

void Slider::ShowValue() {
    float share = _max > _min ? (_value - _min) / (_max - _min) : 0;
    if (_fill) {
        Anchors anchors = _fill->GetAnchors();
        anchors.Min.X = 0, anchors.Max.X = share;
        _fill->SetAnchors(anchors);
    }
    if (_handle) {
        Anchors anchors = _handle->GetAnchors();
        anchors.Min.X = anchors.Max.X = share;
        _handle->SetAnchors(anchors);
    }
}

}  // namespace Engine
