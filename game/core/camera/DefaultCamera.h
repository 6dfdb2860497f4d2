// Marks the camera that shows the scene's world.
#pragma once

#include "engine/graphics/Camera.h"

namespace Zadodir {

class DefaultCamera final : public Engine::Component {
public:
    // Of the enabled instances, the one that was enabled last. Absent if none is enabled.
    static Engine::Ref<DefaultCamera> Instance() {
        return _switchedOn.empty() ? nullptr : _switchedOn.back();
    }

    Engine::Ref<Engine::Camera> Camera() const { return Get<Engine::Camera>(); }

    void Enabled() override { _switchedOn.push_back(this); }
    void Disabled() override { std::erase(_switchedOn, this); }

private:
    static inline std::vector<DefaultCamera*> _switchedOn;
};

}  // namespace Zadodir
