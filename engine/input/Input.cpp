#include "engine/input/Input.h"

#include "engine/platform/Console.h"
#include "engine/time/Clock.h"

namespace Engine {

// ---- Delivery ----------------------------------------------------------------------------------------

template <class Interface>
static Ref<Object> TakerAbove(const Ref<Object>& from) {
    for (Object* at = from.Get(); at; at = at->Parent().Get())
        for (const auto& component : at->Components())
            if (component->IsActive() && component->As<Interface>()) return at;
    return {};
}

template <class Interface>
static void Tell(const Ref<Object>& taker, void (Interface::*event)(const Pointer&), const Pointer& pointer) {
    if (!taker) return;
    for (const Ref<Interface>& component : taker->All<Interface>()) {
        auto* active = dynamic_cast<Component*>(component.Target());
        if (!active || !active->IsActive()) continue;
        try {
            (component.Get()->*event)(pointer);
        } catch (const std::exception& failure) {
            Console::Error("A touch of \"" + active->Owner().Path() + "\" failed: " + failure.what());
        }
    }
}

template <class Interface>
static void TellAbove(const Ref<Object>& from, void (Interface::*event)(const Pointer&),
                      const Pointer& pointer) {
    Tell(TakerAbove<Interface>(from), event, pointer);
}

static bool CanDrag(const Ref<Object>& object) {
    return TakerAbove<TakesDrags>(object) || TakerAbove<TakesDragStarts>(object) ||
           TakerAbove<TakesDragEnds>(object);
}

void Input::MeasurePause() {
    const double now = Clock::Current().RealTime();
    _pause = now - std::exchange(_latestPress, now);
}

void Input::Down(Pointer& pointer, Vec2 point) {
    if (pointer.IsDown) Up(pointer, false);
    if (!_multiTouch)
        for (const auto& [id, other] : _pointers)
            if (other.IsDown) return;
    pointer.Position = pointer.PressPosition = point;
    pointer.IsDown = true;
    pointer.Pressed = TopmostAt(point);
    if (pointer.Id == 0) _pointerPressed = true;
    MeasurePause();
    TellAbove(pointer.Pressed, &TakesPresses::PointerPressed, pointer);
    TellAbove(pointer.Pressed, &TakesDragChances::DragPossible, pointer);
}

void Input::Move(Pointer& pointer, Vec2 point) {
    Vec2 moved = point - pointer.Position;
    pointer.Position = point;
    pointer.Delta += moved;
    if (!pointer.IsDown) return;
    if (!pointer.IsDragging) {
        if ((point - pointer.PressPosition).Length() <= DragThreshold || !CanDrag(pointer.Pressed)) return;
        pointer.IsDragging = true;
        TellAbove(pointer.Pressed, &TakesDragStarts::DragStarted, pointer);
    }
    TellAbove(pointer.Pressed, &TakesDrags::Dragged, pointer);
}

// A finger that has hardly moved also clicks an object that has moved away from under it, as in a window that
// still grows, if the object can still be tapped.
static bool IsClicked(const Ref<Object>& taker, const Pointer& pointer) {
    if (TakerAbove<TakesClicks>(Input::TopmostAt(pointer.Position)) == taker) return true;
    const bool rests = (pointer.Position - pointer.PressPosition).Length() <= Input::DragThreshold;
    return rests && Input::FindTapPlace(*taker).Arrives;
}

void Input::Up(Pointer& pointer, bool mayClick) {
    if (!pointer.IsDown) return;
    if (pointer.Id == 0) _pointerReleased = true;
    // `clicked` is looked up before the release is delivered, because that may change the screen.
    Ref<Object> clicked;
    if (mayClick && !pointer.IsDragging) {
        clicked = TakerAbove<TakesClicks>(pointer.Pressed);
        if (clicked && !IsClicked(clicked, pointer)) clicked = nullptr;
    }
    pointer.IsDown = false;
    TellAbove(pointer.Pressed, &TakesReleases::PointerReleased, pointer);
    Tell(clicked, &TakesClicks::PointerClicked, pointer);
    if (std::exchange(pointer.IsDragging, false))
        TellAbove(pointer.Pressed, &TakesDragEnds::DragEnded, pointer);
    pointer.Pressed = nullptr;
}

void Input::Deliver(const Happening& happening) {
    auto pointer = [&]() -> Pointer& {
        Pointer& found = _pointers[happening.Id];
        found.Id = happening.Id;
        return found;
    };
    switch (happening.What) {
        case Kind::Press:
            return Down(pointer(), happening.Value.XY());
        case Kind::Move:
            return Move(pointer(), happening.Value.XY());
        case Kind::Release:
            return Up(pointer(), true);
        case Kind::Cancel:
            for (auto& [id, each] : _pointers) Up(each, false);
            _isBackTaken = false;
            return _keysDown.clear();
        case Kind::Wheel: {
            Pointer& mouse = pointer();
            mouse.Wheel = happening.Value.XY();
            TellAbove(TopmostAt(mouse.Position), &TakesWheel::WheelTurned, mouse);
            return;
        }
        case Kind::KeyDown: {
            const Key key = static_cast<Key>(happening.Id);
            if (_writer) {
                if (key == Key::Back) return StopWriting();
                _writer->KeyTyped(key);
            }
            if (IsKeyDown(key)) return;
            _keysDown.push_back(happening.Id);
            if (IsKeyDown(Key::Control)) _pressedWithControl.push_back(key);
            if (key != Key::Back) return;
            _backPressed = true;
            return MeasurePause();
        }
        case Kind::KeyUp:
            _keysReleased.push_back(static_cast<Key>(happening.Id));
            if (std::erase(_keysDown, happening.Id) && static_cast<Key>(happening.Id) == Key::Back)
                _backReleased = !std::exchange(_isBackTaken, false) || _backReleased;
            return;
        case Kind::Written:
            if (_writer) _writer->Written(happening.Text);
            return;
        case Kind::Acceleration:
            _acceleration = happening.Value;
            ++_accelerations;
    }
}

void Input::TakeBack() {
    _backPressed = _backReleased = false;
    _isBackTaken = IsKeyDown(Key::Back);
}

void Input::Step() {
    _backPressed = _backReleased = _pointerPressed = _pointerReleased = false;
    _accelerations = 0;
    _pressedWithControl.clear();
    _keysReleased.clear();
    for (auto& [id, pointer] : _pointers) pointer.Delta = pointer.Wheel = {};
    std::vector<Happening> happenings;
    happenings.swap(_happenings);
    for (const Happening& each : happenings) Deliver(each);
}

// ---- Writing -----------------------------------------------------------------------------------------

void Input::StartWriting(Ref<Writer> writer) {
    if (writer == _writer) return;
    StopWriting();
    _writer = writer;
}

void Input::StopWriting() {
    if (Ref<Writer> writer = std::exchange(_writer, {})) writer->WritingEnded();
}

// ---- Telling -----------------------------------------------------------------------------------------

void Input::Press(Vec2 point, int pointer) {
    _happenings.push_back({Kind::Press, pointer, Vec3(point)});
}

void Input::MoveTo(Vec2 point, int pointer) {
    // Moves of a pointer with nothing but other moves between them are merged into one.
    for (size_t i = _happenings.size(); i-- > 0 && _happenings[i].What == Kind::Move;)
        if (_happenings[i].Id == pointer) {
            _happenings[i].Value = Vec3(point);
            return;
        }
    _happenings.push_back({Kind::Move, pointer, Vec3(point)});
}

void Input::Release(int pointer) {
    _happenings.push_back({Kind::Release, pointer, {}});
}
void Input::Cancel() {
    _happenings.push_back({Kind::Cancel, 0, {}});
}
void Input::TurnWheel(Vec2 notches) {
    _happenings.push_back({Kind::Wheel, 0, Vec3(notches)});
}
void Input::PressKey(Key key) {
    _happenings.push_back({Kind::KeyDown, static_cast<int>(key), {}});
}
void Input::ReleaseKey(Key key) {
    _happenings.push_back({Kind::KeyUp, static_cast<int>(key), {}});
}
void Input::Back() {
    PressKey(Key::Back);
    ReleaseKey(Key::Back);
}
void Input::Write(std::string_view text) {
    _happenings.push_back({Kind::Written, 0, {}, std::string(text)});
}
void Input::Accelerate(Vec3 acceleration) {
    _happenings.push_back({Kind::Acceleration, 0, acceleration});
}

bool Input::IsAnythingDown() const {
    if (_backPressed || _pointerPressed) return true;  // a quick press may have ended within the frame
    return !_keysDown.empty() || std::any_of(_pointers.begin(), _pointers.end(),
                                             [](const auto& each) { return each.second.IsDown; });
}

}  // namespace Engine
