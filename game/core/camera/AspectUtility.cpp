/*
 * Checks the screen's size in each `Step` and adjusts the camera on the same object when it has
 * changed. `TryInit` runs until a camera is found and notes its size; `SetCamera` then derives the
 * camera's size and viewport from the shape of the screen. The background camera is created when a
 * screen is first too wide, and is switched on and off after that.
 */
#include "game/core/camera/AspectUtility.h"

#include <climits>

#include "engine/graphics/Screen.h"
#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

using Engine::Camera;
using Engine::Screen;

void AspectUtility::Describe(Engine::Fields<AspectUtility>& f) {
    f.Value("max", &AspectUtility::MaxAspectRatio);
    f.Value("least_width", &AspectUtility::LeastWidth);
    f.Value("tells", &AspectUtility::FireEvent);
}

void AspectUtility::Step() {
    if (std::exchange(_cameraHasChanged, false) && FireEvent) Tarvik::EventManager::Fire(Camera_HasChanged{});
    if (!_cam) return TryInit();
    const Screen& screen = Screen::Current();
    if (screen.Height() != _currentHeight || screen.Width() != _currentWidth) SetCamera();
}

void AspectUtility::TryInit() {
    _cam = Get<Camera>();
    if (!_cam) return;
    // Must be noted before `SetCamera`, which calculates from this size each time. Otherwise one
    // narrow screen would enlarge the view for good.
    _size = _cam->Size;
    SetCamera();
}

void AspectUtility::SetCamera() {
    _currentHeight = Screen::Current().Height();
    _currentWidth = Screen::Current().Width();
    _cameraHasChanged = true;
    const float ratio = float(_currentWidth) / float(_currentHeight);
    // `Size` is half the height of the view. With `LeastWidth` 20 and a ratio of 1.6, it must be
    // at least 10 / 1.6 = 6.25, so a size of 5 grows to 6.25.
    if (LeastWidth > 0) _cam->Size = std::max(_size, LeastWidth / 2 / ratio);
    if (ratio <= MaxAspectRatio) {
        _cam->Viewport = {0, 0, 1, 1};
        if (_backgroundCam) _backgroundCam->SetEnabled(false);
        return;
    }
    // At a ratio of 2.7 and a maximum of 2.16, the margin is 1 - 0.8 = 0.2: the view starts at 0.1
    // and is 0.8 wide.
    const float margin = 1 - MaxAspectRatio / ratio;
    _cam->Viewport = {margin * 0.5f, 0, 1 - margin, 1};
    if (!_backgroundCam) CreateBackgroundCamera();
    _backgroundCam->SetEnabled(true);
}

void AspectUtility::CreateBackgroundCamera() {
    Engine::Ref<Engine::Object> object = Engine::Object::Create("BackgroundCam");
    // The reference is static, so the object has to outlive the scene in which it was created.
    object->SurviveSceneLoads();
    _backgroundCam = &object->Add<Camera>();
    // The lowest depth draws this camera before the others, and the empty mask keeps objects out
    // of its picture.
    _backgroundCam->Depth = INT_MIN;
    _backgroundCam->Mask.Bits = 0;
}

}  // namespace Zadodir
