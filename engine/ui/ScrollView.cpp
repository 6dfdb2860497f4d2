#include "engine/ui/ScrollView.h"

#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Clip.h"
#include "engine/ui/TouchArea.h"

namespace Engine {

static constexpr float Vec2::*BothAxes[] = {&Vec2::X, &Vec2::Y};

// Lets the player drag a list by the gaps between its items.
class BetweenItems final : public TouchArea {
public:
    Ref<ScrollView> List;

    bool Covers(Vec2 local) const override {
        const Ref<Object> content = List ? List->Content() : nullptr;
        const auto isActive = [](const auto& item) { return item->IsActive(); };
        return content && (content->Get<Graphic>() || std::ranges::any_of(content->Children(), isActive)) &&
               content->LocalRect().Contains(content->PointFromWorld(Owner().PointToWorld(Vec3(local))).XY());
    }
};

void ScrollView::Describe(Fields<ScrollView>& f) {
    f.Value("content", &ScrollView::_content).Required();
    f.Value("viewport", &ScrollView::_viewport);
    f.Value("horizontal", &ScrollView::_horizontal);
    f.Value("vertical", &ScrollView::_vertical);
    f.Value("wheel_sensitivity", &ScrollView::_wheelSensitivity);
}

void ScrollView::Created() {
    // The template finds the viewport by its name, and may have found that of another list.
    if (_viewport && !_viewport->IsBelow(Owner())) _viewport = nullptr;
    if (!Viewport()->Get<Graphic>()) Viewport()->Add<BetweenItems>().List = this;
    HangContent();
}

void ScrollView::SetContent(Ref<Object> content) {
    _content = content;
    _velocity = {};
    HangContent();
}

// Anchors the content at its parent's top if it scrolls vertically, and at its parent's left if it scrolls
// horizontally, so that it grows away from there.
void ScrollView::HangContent() {
    if (!_content) return;
    Anchors anchors = _content->GetAnchors();
    Vec2 size = _content->Size();
    auto hang = [&](Direction axis, float edge) {
        anchors.Min.*axis = anchors.Max.*axis = anchors.Pivot.*axis = edge;
        anchors.Position.*axis = 0;
        anchors.SizeDelta.*axis = size.*axis;
    };
    if (_vertical) hang(&Vec2::Y, 1);
    if (_horizontal) hang(&Vec2::X, 0);
    _content->SetAnchors(anchors);
}

Ref<Object> ScrollView::Viewport() const {
    return _viewport ? _viewport : Ref<Object>(&Owner());
}

// The matrix from the object's space into that of `above`. Made without the world's matrices, because a
// window that is just appearing may be scaled to 0.
static Matrix PlaceIn(const Object& above, const Object* object) {
    Matrix place;
    for (; object && object != &above; object = object->Parent().Get())
        place = Matrix::From(object->LocalPosition(), object->LocalRotation(), object->LocalScale()) * place;
    return place;
}

// Converts a rectangle into another space, which may be scaled but not turned.
static Rect Through(const Matrix& place, const Rect& part) {
    Vec2 low = place.Point({part.Left(), part.Bottom()}).XY(),
         high = place.Point({part.Right(), part.Top()}).XY();
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

Rect ScrollView::VisiblePart(const Object& below) const {
    return Through(PlaceIn(*Viewport(), &below).Inverse(), Viewport()->LocalRect());
}

void ScrollView::ScrollTo(const Rect& part, const Object& below) {
    _velocity = {};
    Vec2 off = Through(PlaceIn(*Viewport(), &below), part).Center() - Viewport()->LocalRect().Center();
    for (Direction axis : BothAxes) {
        Span span = Measure(axis);
        if (Moves(axis)) Hide(axis, Clamp(span.Hidden + off.*axis, 0.f, span.Spare));
    }
    TellChange();
}

ScrollView::Span ScrollView::Measure(Direction axis) const {
    Span span;
    if (!_content) return span;
    Rect room = Viewport()->LocalRect();
    Rect content = Through(PlaceIn(*Viewport(), _content.Get()), _content->LocalRect());
    Vec2 low{content.X, content.Y}, high{content.Right(), content.Top()};
    Vec2 roomLow{room.X, room.Y}, roomSize = room.Size(), pivot = _content->GetAnchors().Pivot;

    span.Room = roomSize.*axis;
    span.Spare = high.*axis - low.*axis - span.Room;
    span.Hidden = roomLow.*axis - low.*axis;
    if (span.Spare < 0) {
        // Content that is shorter than the viewport rests at the side of its pivot.
        span.Hidden -= span.Spare * (pivot.*axis);
        span.Spare = 0;
    }
    return span;
}

void ScrollView::Hide(Direction axis, float hidden) {
    Vec2 distance;
    distance.*axis = Measure(axis).Hidden - hidden;
    if (distance.*axis == 0 || !_content) return;
    PlaneOf parent(PlaceIn(*Viewport(), _content->Parent().Get()));
    _content->SetAnchoredPosition(_content->AnchoredPosition() + parent.Direction(distance));
}

Vec2 ScrollView::NormalizedPosition() const {
    Vec2 position{0, 1};
    for (Direction axis : BothAxes) {
        Span span = Measure(axis);
        if (span.Spare > 0) position.*axis = span.Hidden / span.Spare;
    }
    return position;
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    _velocity = {};
    for (Direction axis : BothAxes)
        if (Moves(axis)) Hide(axis, Measure(axis).Spare * (position.*axis));
    TellChange();
}

void ScrollView::TellChange() {
    Vec2 position = NormalizedPosition();
    if (position == _told) return;
    _told = position;
    Changed.Fire(position);
}

// ---- By finger and wheel -----------------------------------------------------------------------------

// Beyond its ends the content follows the finger less and less, and never by more than `room`, the viewport's
// length.
static float Soften(float overshoot, float room) {
    float pulled = std::abs(overshoot) * 0.55f / room;
    return std::copysign(room * pulled / (pulled + 1), overshoot);
}
static float Unsoften(float shown, float room) {
    float part = std::min(std::abs(shown) / room, 0.95f);
    return std::copysign(room * part / (1 - part) / 0.55f, shown);
}

void ScrollView::DragPossible(const Pointer&) {
    _velocity = {};
}

void ScrollView::DragStarted(const Pointer& pointer) {
    std::optional<Vec2> point = Canvas::ScreenToLocal(pointer.Position, *Viewport());
    if (_finger >= 0 || !point) return;
    _finger = pointer.Id;
    _grip = *point;
    for (Direction axis : BothAxes) {
        Span span = Measure(axis);
        float over = span.Overshoot(span.Hidden);
        _gripHidden.*axis = span.Hidden - over + (over != 0 ? Unsoften(over, span.Room) : 0);
        _hidden.*axis = span.Hidden;
    }
}

void ScrollView::Dragged(const Pointer& pointer) {
    std::optional<Vec2> point = Canvas::ScreenToLocal(pointer.Position, *Viewport());
    if (_finger != pointer.Id || !point) return;
    for (Direction axis : BothAxes) {
        Span span = Measure(axis);
        if (!Moves(axis) || span.Spare <= 0) continue;
        float wanted = _gripHidden.*axis - (*point - _grip).*axis, over = span.Overshoot(wanted);
        Hide(axis, wanted - over + (over != 0 ? Soften(over, span.Room) : 0));
    }
}

void ScrollView::DragEnded(const Pointer& pointer) {
    if (_finger != pointer.Id) return;
    _finger = -1;
}

void ScrollView::WheelTurned(const Pointer& pointer) {
    _velocity = {};
    // Most wheels only turn up and down, so in a list that only moves sideways, down scrolls to the right.
    const bool isOnlySideways = _horizontal && !_vertical;
    const float step =
        isOnlySideways && _wheelSensitivity > 0 ? Measure(&Vec2::X).Room / 8 : _wheelSensitivity;
    const Vec2 turned = isOnlySideways && pointer.Wheel.X == 0 ? Vec2{-pointer.Wheel.Y, 0} : pointer.Wheel;
    for (Direction axis : BothAxes) {
        Span span = Measure(axis);
        float wanted = span.Hidden + turned.*axis * step;
        if (Moves(axis)) Hide(axis, wanted - span.Overshoot(wanted));
    }
    TellChange();
}

// ---- By itself ---------------------------------------------------------------------------------------

void ScrollView::Disabled() {
    _finger = -1;
    _velocity = {};
}

void ScrollView::LateStep() {
    if (!_content) return;
    bool still = _finger < 0 && _velocity.X == 0 && _velocity.Y == 0;
    if (still && _contentPlace == _content->PlaceVersion() && _viewportPlace == Viewport()->PlaceVersion())
        return;

    float seconds = Clock::Current().UnscaledDelta();
    for (Direction axis : BothAxes) {
        if (!Moves(axis) || seconds <= 0) continue;
        if (_finger < 0) {
            Glide(axis, seconds);
            continue;
        }
        float hidden = Measure(axis).Hidden, speed = (hidden - _hidden.*axis) / seconds;
        _velocity.*axis = Lerp(_velocity.*axis, speed, seconds * 15);
        _hidden.*axis = hidden;
    }
    _contentPlace = _content->PlaceVersion();
    _viewportPlace = Viewport()->PlaceVersion();
    TellChange();
}

void ScrollView::Glide(Direction axis, float seconds) {
    Span span = Measure(axis);
    float& velocity = _velocity.*axis;
    float over = span.Overshoot(span.Hidden);
    if (over != 0) {
        // A spring that comes to rest without swinging.
        constexpr float Stiffness = 14;
        float push = velocity + Stiffness * over, fade = std::exp(-Stiffness * seconds);
        float left = (over + push * seconds) * fade;
        velocity = (push - Stiffness * (over + push * seconds)) * fade;
        if (std::abs(left) < 0.5f && std::abs(velocity) < 20) left = velocity = 0;
        Hide(axis, span.Hidden - over + left);
        return;
    }
    constexpr float KeptEachSecond = 0.135f;  // the share of the speed
    Hide(axis, span.Hidden + velocity * seconds);
    velocity *= std::pow(KeptEachSecond, seconds);
    if (std::abs(velocity) < 5) velocity = 0;
}

}  // namespace Engine
