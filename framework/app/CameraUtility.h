// Finds the main camera, and tells when its position, size or aspect changes.
#pragma once

#include "engine/graphics/Camera.h"
#include "framework/events/EventBus.h"

namespace Tarvik {

class CameraUtility final : public SingleBehaviour<CameraUtility> {
public:
    EventBus<Engine::Ref<Engine::Camera>> OnCameraChanged;  // also fires in every frame without a main camera
    EventBus<> OnCameraParamsChanged;

    Engine::Ref<Engine::Camera> Camera();

    void Step() override;

private:
    void TryUpdateCamera();
    void TryUpdateCameraParams();

    Engine::Ref<Engine::Camera> _camera;
    float _cameraSize = 0, _cameraAspect = 0;
    Engine::Vec3 _cameraPos;
};

// The size of a camera's view in world units, compared with that on a screen of 16:9.
struct CamData {
    static constexpr float DefaultAspect = 16 / 9.f;

    float CameraViewDefaultWidth = 0;  // width of the view on a screen of 16:9
    float CameraViewHalfHeight = 0;
    float CameraAdditionalWidth = 0;  // beyond CameraViewDefaultWidth; negative on a narrower screen
    float CameraViewHeight = 0;
    float CurrentAspect = 0;

    CamData() = default;
    explicit CamData(const Engine::Camera& camera);
    CamData(float aspect, float halfHeight);
    std::string ToString() const;
};

}  // namespace Tarvik
