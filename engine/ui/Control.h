// Base of widgets that a finger can use, such as buttons and sliders.
#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// Which graphics a control tints. All means the target and the graphics below it, without those of other
// controls.
enum class ControlTint { None, Target, All };
const EnumTable& NamesOf(ControlTint*);

class Control : public Component, public TakesPresses, public TakesReleases {
public:
    // The control's own switch. While off, the control still takes touches, so that nothing behind it reacts.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);
    // Whether the control is active and switched off neither by SetInteractable nor by a canvas group.
    bool CanBeUsed() const;

    // The graphic that shows the control's state: that of its own object, unless another is given.
    Ref<Graphic> Target() const;
    void SetTint(ControlTint tint);

    static void Describe(Fields<Control>& f);

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void PointerPressed(const Pointer& pointer) override;
    void PointerReleased(const Pointer& pointer) override;

protected:
    // Clears `part` unless it lies below this object. Parts are found by name, so it may be another widget's.
    void KeepOwnPart(Ref<Object>& part) const;

private:
    Task FollowFinger(const Pointer& pointer);
    void ShowPressed(bool pressed);
    void ShowState();

    bool _interactable = true;
    Ref<Graphic> _target;
    ControlTint _tint = ControlTint::Target;
    Color _pressedTint{0.82f, 0.82f, 0.82f, 1};
    Color _disabledTint{0.7f, 0.7f, 0.7f, 1};
    // Pictures that the target shows instead of a tint.
    std::shared_ptr<const Sprite> _pressedSprite, _disabledSprite;
    // The target's sprite at the start; `_pressedSprite` only replaces this one.
    std::shared_ptr<const Sprite> _ownSprite;
    float _sink = 0;  // how far the graphics on the control move down while it is pressed

    bool _pressed = false;
    bool _sunk = false;
};

}  // namespace Engine
