// Limits the aspect ratio of a camera's picture to what the scene was drawn for: wider screens get black bars
// on both sides.
#pragma once

#include "engine/graphics/Camera.h"

namespace Zadodir {

class AspectUtility final : public Engine::Component {
public:
    float MaxAspectRatio = 2.16f;
    // The width that is always visible, in world units; narrow screens show more above and below instead.
    float LeastWidth = 0;
    bool FireEvent = false;  // fires Camera_HasChanged one frame after a change

    static void Describe(Engine::Fields<AspectUtility>& f);

    void Step() override;

private:
    void TryInit();
    void SetCamera();
    static void CreateBackgroundCamera();

    static inline Engine::Ref<Engine::Camera> _backgroundCam;  // paints the bars; shared by all instances
    Engine::Ref<Engine::Camera> _cam;
    bool _cameraHasChanged = false;
    float _size = 0;  // the camera's size in the scene's file
    int _currentHeight = 0, _currentWidth = 0;
};

}  // namespace Zadodir
