// Fits a camera's view to the shape of the screen. Very wide screens get bars on both sides.
#pragma once

#include "engine/graphics/Camera.h"

namespace Zadodir {

class AspectUtility final : public Engine::Component {
public:
    float MaxAspectRatio = 2.16f;
    // In world units. On narrow screens, the camera shows more above and below until this width is visible.
    float LeastWidth = 0;
    bool FireEvent = false;  // fires Camera_HasChanged in the frame after `SetCamera`

    static void Describe(Engine::Fields<AspectUtility>& f);

    void Step() override;

private:
    void TryInit();
    void SetCamera();
    static void CreateBackgroundCamera();

    static inline Engine::Ref<Engine::Camera> _backgroundCam;  // paints the bars; shared by all instances
    Engine::Ref<Engine::Camera> _cam;
    bool _cameraHasChanged = false;
    float _size = 0;  // the camera's size before `SetCamera` changed it
    int _currentHeight = 0, _currentWidth = 0;
};

}  // namespace Zadodir
