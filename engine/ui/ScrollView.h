// Moves content that is larger than its viewport: by finger, by wheel or from code.
#pragma once

#include "engine/core/Callback.h"
#include "engine/input/Pointer.h"

namespace Engine {

class ScrollView : public Component,
                   public TakesDragChances,
                   public TakesDragStarts,
                   public TakesDrags,
                   public TakesDragEnds,
                   public TakesWheel {
public:
    // X is 0 at the left end and 1 at the right one, Y is 0 at the bottom and 1 at the top.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    float VerticalPosition() const { return NormalizedPosition().Y; }
    void SetVerticalPosition(float position) { SetNormalizedPosition({NormalizedPosition().X, position}); }
    // Fires with the new NormalizedPosition(), also when the code has scrolled.
    Listeners<Vec2> Changed;

    Ref<Object> Content() const { return _content; }
    void SetContent(Ref<Object> content);  // anchors the content to its parent's top or left
    Ref<Object> Viewport() const;          // the ScrollView's own object, unless another is given
    // The viewport's rectangle in the space of `below`, an object inside the viewport.
    Rect VisiblePart(const Object& below) const;
    // Scrolls `part`, a rectangle in the space of `below`, to the middle of the viewport, as far as the
    // content reaches.
    void ScrollTo(const Rect& part, const Object& below);
    // How far one notch of the wheel scrolls. In a list that only moves sideways, any value above 0 gives the
    // same distance.
    void SetWheelSensitivity(float units) { _wheelSensitivity = units; }
    void StopMoving() { _velocity = {}; }

    static void Describe(Fields<ScrollView>& f);

    void Created() override;
    void Disabled() override;
    void LateStep() override;
    void DragPossible(const Pointer& pointer) override;
    void DragStarted(const Pointer& pointer) override;
    void Dragged(const Pointer& pointer) override;
    void DragEnded(const Pointer& pointer) override;
    void WheelTurned(const Pointer& pointer) override;

    using Direction = float Vec2::*;
    bool Moves(Direction axis) const { return axis == &Vec2::X ? _horizontal : _vertical; }

private:
    // The content's extent along one axis, in the viewport's units.
    struct Span {
        float Room = 0;    // the viewport's length
        float Spare = 0;   // how much longer than the viewport the content is
        float Hidden = 0;  // how much of the content lies before the viewport's left or lower edge
        // How far content with this much hidden is pulled beyond its ends: negative beyond the left or lower
        // one.
        float Overshoot(float hidden) const { return hidden - Clamp(hidden, 0.f, Spare); }
    };

    void HangContent();
    Span Measure(Direction axis) const;
    void Hide(Direction axis, float hidden);  // moves the content until this much is hidden
    void Glide(Direction axis, float seconds);
    void TellChange();

    Ref<Object> _content, _viewport;
    bool _horizontal = false, _vertical = true;
    float _wheelSensitivity = 80;

    int _finger = -1;
    Vec2 _grip;  // where the finger took hold, in the viewport's space
    // `Span::Hidden` of both axes when the finger took hold, without the effect of Soften()
    Vec2 _gripHidden;
    Vec2 _hidden;    // the `Span::Hidden` of both axes from which a drag's speed is measured
    Vec2 _velocity;  // how fast `Span::Hidden` changes, in units per second
    Vec2 _told{-1, -1};
    uint32_t _contentPlace = 0, _viewportPlace = 0;
};

}  // namespace Engine
