// Zooms the room with two fingers. Must be on the object that receives the drags, beside
// `CameraScrollController`.
#pragma once

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class DoubleFingerZoom final : public Engine::Component,
                               public Engine::TakesDragStarts,
                               public Engine::TakesDrags,
                               public Engine::TakesDragEnds {
public:
    // The largest size of the camera, which is half the visible height.
    float MaxOrthographicSize = 768;
    float IntermediateSize = 500;  // after a closer zoom, the view swings back to this size
    float MinOrthographicSize = 400;
    float SmoothDamping = 10;  // how fast the view swings back
    float CloseUpSize = 670;

    // ShowCloseUp zooms in a little, as for a celebration, and EndCloseUp returns to the size that the player had set.
    // A pinch also ends the close-up.
    void ShowCloseUp();
    void EndCloseUp();

    static void Describe(Engine::Fields<DoubleFingerZoom>& f);

    void Step() override;
    void DragStarted(const Engine::Pointer& pointer) override { Remember(pointer); }
    void Dragged(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer&) override { LetGo(); }
    void Disabled() override { LetGo(); }  // a disabled component is not told when the pinch ends

private:
    void SwingTo(float size);
    void LetGo() { _touches[0] = _touches[1] = nullptr; }
    void Remember(const Engine::Pointer& pointer);
    bool IsPinching() const { return _touches[0] && _touches[1]; }
    void UpdateOrthographicSize(float size);

    std::optional<float> _sizeBefore;  // the camera's size before the close-up; absent while there is none
    Engine::Sequence _closeUp;
    float _orthographicSize = 0;  // the camera's size at the beginning of this frame
    // The two fingers; the input keeps the pointers' positions up to date.
    const Engine::Pointer* _touches[2] = {nullptr, nullptr};
};

}  // namespace Zadodir
