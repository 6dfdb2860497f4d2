/*
 * Turns a two-finger pinch into a new size for the scrolling camera, and eases a close view back
 * out once the fingers are gone. Drag events fill the two touch slots, and each `Step` notes the
 * camera's size, from which the next `Dragged` calculates. Every change of size goes through
 * `UpdateOrthographicSize`, which keeps the scroll controller's data in line with the camera.
 */
#include "game/core/camera/DoubleFingerZoom.h"

#include "engine/time/Clock.h"
#include "game/core/camera/CameraScroll.h"
#include "game/core/camera/CameraScrollController.h"

namespace Zadodir {

using Engine::Pointer;
using Engine::Ref;

void DoubleFingerZoom::Describe(Engine::Fields<DoubleFingerZoom>& f) {
    f.Value("max", &DoubleFingerZoom::MaxOrthographicSize);
    f.Value("resting", &DoubleFingerZoom::IntermediateSize);
    f.Value("min", &DoubleFingerZoom::MinOrthographicSize);
    f.Value("damping", &DoubleFingerZoom::SmoothDamping);
}

static Ref<Engine::Camera> CameraOf(const Ref<CameraScroll>& scroll) {
    return scroll && scroll->Controller ? scroll->Controller->Camera() : nullptr;
}

void DoubleFingerZoom::Step() {
    Ref<CameraScroll> scroll = CameraScroll::Instance();
    Ref<Engine::Camera> camera = CameraOf(scroll);
    if (!camera) return;
    // Read before the pinch check, so that drags between two steps all start from the same size
    // and don't add up.
    _orthographicSize = camera->Size;
    if (IsPinching()) return;
    // One remaining finger is enough to hold the view where it is. With a `Delta` of 0.02 and a
    // damping of 10, the factor is 0.2, so a size of 400 becomes 420.
    if (!_touches[0] && !_touches[1] && _orthographicSize < IntermediateSize)
        UpdateOrthographicSize(Engine::Lerp(_orthographicSize, IntermediateSize,
                                            Engine::Clock::Current().Delta() * SmoothDamping));
    // Outside a pinch, scrolling is faster by 0.5: a size of 768 gives 1.5 here, but 1 in
    // `Dragged`.
    scroll->ScrollSensitivity = _orthographicSize / MaxOrthographicSize + 0.5f;
}

// Keeps the pointer's address, so the pointer must stay alive until `LetGo`. Further fingers are
// ignored, as there are only two slots.
void DoubleFingerZoom::Remember(const Pointer& pointer) {
    if (pointer.Id == 0 || pointer.Id == 1) _touches[pointer.Id] = &pointer;
}

void DoubleFingerZoom::Dragged(const Pointer& pointer) {
    Remember(pointer);
    Ref<CameraScroll> scroll = CameraScroll::Instance();
    if (!IsPinching() || !scroll) return;
    const Pointer &first = *_touches[0], &second = *_touches[1];
    const float distance = (first.Position - second.Position).Length();
    // Taking each finger's `Delta` off its position gives the distance before the move. If it
    // grows from 200 to 260, a size of 600 becomes 540, which zooms in.
    const float before = (first.Position - first.Delta - second.Position + second.Delta).Length();
    scroll->ScrollSensitivity = _orthographicSize / MaxOrthographicSize;
    UpdateOrthographicSize(_orthographicSize - (distance - before));
}

// Clamping here keeps both pinches and the swing back within the limits. `scroll` can't be null
// after the check, because `CameraOf` finds no camera without it.
void DoubleFingerZoom::UpdateOrthographicSize(float size) {
    Ref<CameraScroll> scroll = CameraScroll::Instance();
    Ref<Engine::Camera> camera = CameraOf(scroll);
    if (!camera) return;
    camera->Size = Engine::Clamp(size, MinOrthographicSize, MaxOrthographicSize);
    scroll->Controller->Data.CameraViewHalfHeight = camera->Size;
}

}  // namespace Zadodir
