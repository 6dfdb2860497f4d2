// Marks the camera that shows the scene's world, so that everybody can reach it.
#pragma once

#include "engine/graphics/Camera.h"

namespace Zadodir {

class DefaultCamera final : public Engine::Component {
public:
    // The one switched on last; absent when no open scene has any.
    static Engine::Ref<DefaultCamera> Instance();

    Engine::Ref<Engine::Camera> Camera() const { return Get<Engine::Camera>(); }

    void Enabled() override { _instance = this; }
    void Disabled() override;

private:
    static inline Engine::Ref<DefaultCamera> _instance;
};

}  // namespace Zadodir
