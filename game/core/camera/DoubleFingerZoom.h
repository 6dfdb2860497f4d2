// Zooms a room when the player pinches it. Must be on the same object as
// `CameraScrollController`.
#pragma once

#include "engine/input/Pointer.h"

namespace Zadodir {

class DoubleFingerZoom final : public Engine::Component,
                               public Engine::TakesDragStarts,
                               public Engine::TakesDrags,
                               public Engine::TakesDragEnds {
public:
    // The camera's sizes are half the height that it shows, in world units.
    float MaxOrthographicSize = 768;
    float IntermediateSize = 500;  // after a closer zoom, the view swings back to this size
    float MinOrthographicSize = 400;
    float SmoothDamping = 10;  // how fast the view swings back

    static void Describe(Engine::Fields<DoubleFingerZoom>& f);

    void Step() override;
    void DragStarted(const Engine::Pointer& pointer) override { Remember(pointer); }
    void Dragged(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer&) override { LetGo(); }
    void Disabled() override { LetGo(); }  // a disabled component is not told when the pinch ends

private:
    void LetGo() { _touches[0] = _touches[1] = nullptr; }
    void Remember(const Engine::Pointer& pointer);
    bool IsPinching() const { return _touches[0] && _touches[1]; }
    void UpdateOrthographicSize(float size);

    float _orthographicSize = 0;  // the camera's size at the last `Step`
    // The two fingers; the input keeps the pointers' positions up to date.
    const Engine::Pointer* _touches[2] = {nullptr, nullptr};
};

}  // namespace Zadodir
