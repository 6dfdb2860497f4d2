// A camera whose layers can be shown and hidden by an event.
#pragma once

#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Camera;
}

namespace Zadodir {

struct Camera_CullingMask;

class CameraWrapper : public BaseWrapper<Engine::Camera> {
public:
    Engine::Ref<Engine::Camera> Camera() const;

    void EnableLayer(std::string_view layerName, bool enable);

    void Started() override;

private:
    void OnCullingMask(const Camera_CullingMask& e);
};

}  // namespace Zadodir
