// Two fingers bring the room nearer or push it away. Lies on the same area as the CameraScrollController.
#pragma once

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class DoubleFingerZoom final : public Engine::Component,
                               public Engine::TakesDragStarts,
                               public Engine::TakesDrags,
                               public Engine::TakesDragEnds {
public:
    // Of the camera: half the height that it shows.
    float MaxOrthographicSize = 768;
    float IntermediateSize = 500;  // let go below this, it swings back here
    float MinOrthographicSize = 400;
    float SmoothDamping = 10;  // how fast it swings
    float CloseUpSize = 670;

    // The view comes a little nearer while something is celebrated, and goes back to where the player had it. Whoever
    // pinches meanwhile decides alone.
    void ShowCloseUp();
    void EndCloseUp();

    static void Describe(Engine::Fields<DoubleFingerZoom>& f);

    void Step() override;
    void DragStarted(const Engine::Pointer& pointer) override { Remember(pointer); }
    void Dragged(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer&) override { LetGo(); }
    void Disabled() override { LetGo(); }  // then nobody tells how the pinch ends

private:
    void SwingTo(float size);
    void LetGo() { _touches[0] = _touches[1] = nullptr; }
    void Remember(const Engine::Pointer& pointer);
    bool IsPinching() const { return _touches[0] && _touches[1]; }
    void UpdateOrthographicSize(float size);

    std::optional<float> _sizeBefore;  // the close-up that shows
    Engine::Sequence _closeUp;
    float _orthographicSize = 0;                              // as this frame began
    const Engine::Pointer* _touches[2] = {nullptr, nullptr};  // kept up to date by the input
};

}  // namespace Zadodir
