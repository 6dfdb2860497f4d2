#include "engine/ui/Control.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Engine {

const EnumTable& NamesOf(ControlTint*) {
    static const EnumTable names{{{"none", 0}, {"target", 1}, {"all", 2}}};
    return names;
}

void Control::Describe(Fields<Control>& f) {
    f.Value("interactable", &Control::_interactable);
    f.Value("tint_target", &Control::_target);
    f.Value("tint", &Control::_tint);
    f.Value("pressed_tint", &Control::_pressedTint);
    f.Value("disabled_tint", &Control::_disabledTint);
    f.Value("pressed_sprite", &Control::_pressedSprite);
    f.Value("disabled_sprite", &Control::_disabledSprite);
    f.Value("sink", &Control::_sink);
}

void Control::SetInteractable(bool interactable) {
    if (_interactable == interactable) return;
    _interactable = interactable;
    if (IsActive()) ShowState();
}

bool Control::CanBeUsed() const {
    return IsActive() && _interactable && CanvasGroup::IsInteractable(Owner());
}

Ref<Graphic> Control::Target() const {
    return _target ? _target : Get<Graphic>();
}

void Control::SetTint(ControlTint tint) {
    _tint = tint;
    if (IsActive()) ShowState();
}

void Control::KeepOwnPart(Ref<Object>& part) const {
    if (part && !part->IsBelow(Owner())) part = nullptr;
}

void Control::Created() {
    if (const Ref<Image> image = Target().As<Image>()) _ownSprite = image->GetSprite();
}

void Control::Enabled() {
    ShowState();
}

void Control::Disabled() {
    _pressed = false;
    if (!IsDestroyed()) ShowPressed(false);
}

void Control::PointerPressed(const Pointer& pointer) {
    if (!CanBeUsed()) return;
    _pressed = true;
    ShowPressed(true);
    Run(FollowFinger(pointer));
}

void Control::PointerReleased(const Pointer&) {
    _pressed = false;
    ShowPressed(false);
}

// The control looks released while the finger is beside it or drags.
Task Control::FollowFinger(const Pointer& pointer) {
    while (_pressed) {
        co_await NextFrame();
        Ref<Graphic> target = Target();
        if (_pressed) ShowPressed(!pointer.IsDragging && (!target || target->IsUnder(pointer.Position)));
    }
}

void Control::ShowPressed(bool pressed) {
    if (_sunk == pressed) return;
    _sunk = pressed;
    ShowState();
}

static void TintAll(Object& object, Color tint) {
    for (const Ref<Graphic>& graphic : object.All<Graphic>()) graphic->SetTint(tint);
    for (const auto& child : object.Children())
        if (!child->Get<Control>()) TintAll(*child, tint);
}

void Control::ShowState() {
    Ref<Graphic> target = Target();
    Ref<Image> image = target.As<Image>();
    // The pressed sprite only fits the sprite that the target had at the start.
    const bool hasPressedSprite = _pressedSprite && image && image->GetSprite() == _ownSprite;
    const auto& picture = !_interactable              ? _disabledSprite
                          : _sunk && hasPressedSprite ? _pressedSprite
                                                      : nullptr;
    Color tint = picture ? Color() : !_interactable ? _disabledTint : _sunk ? _pressedTint : Color();
    if (image) image->ShowInstead(picture);
    if (target && _tint == ControlTint::Target) target->SetTint(tint);
    if (target && _tint == ControlTint::All) TintAll(target->Owner(), tint);

    // A pressed sprite isn't moved, as it is meant to look sunk by itself.
    if (_sink == 0) return;
    Vec2 shift{0, _sunk ? -_sink : 0};
    for (const Ref<Graphic>& graphic : Owner().AllBelow<Graphic>(Inactive::Include))
        if (!_sunk || !hasPressedSprite || graphic != target) graphic->SetShift(shift);
}

}  // namespace Engine
