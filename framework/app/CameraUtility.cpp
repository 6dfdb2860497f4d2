#include "framework/app/CameraUtility.h"

#include "engine/core/Text.h"

namespace Tarvik {

using Engine::Camera;

Engine::Ref<Camera> CameraUtility::Camera() {
    TryUpdateCamera();
    return _camera;
}

void CameraUtility::Step() {
    TryUpdateCamera();
    TryUpdateCameraParams();
}

void CameraUtility::TryUpdateCamera() {
    if (_camera) return;
    _camera = Engine::Camera::Main();
    OnCameraChanged.Fire(_camera);
    TryUpdateCameraParams();
}

void CameraUtility::TryUpdateCameraParams() {
    if (!_camera) return;
    const float size = _camera->Size, aspect = _camera->Aspect();
    const Engine::Vec3 position = _camera->Owner().Position();
    if (Engine::Approximately(size, _cameraSize) && Engine::Approximately(aspect, _cameraAspect) &&
        position == _cameraPos)
        return;
    _cameraSize = size;
    _cameraAspect = aspect;
    _cameraPos = position;
    OnCameraParamsChanged.Fire();
}

CamData::CamData(const Engine::Camera& camera) : CamData(camera.Aspect(), camera.Size) {}

CamData::CamData(float aspect, float halfHeight)
    : CameraViewDefaultWidth(2 * halfHeight * DefaultAspect),
      CameraViewHalfHeight(halfHeight),
      CameraViewHeight(2 * halfHeight),
      CurrentAspect(aspect) {
    if (std::abs(CurrentAspect - DefaultAspect) > 0.01)
        CameraAdditionalWidth = CurrentAspect * CameraViewHeight - CameraViewDefaultWidth;
}

std::string CamData::ToString() const {
    return Engine::Format(
        "CameraLog: CameraViewDefaultWidth '{0}'\nCameraViewHalfHeight '{1}'\nCameraAdditionalWidth "
        "'{2}'\nCurrentAspect '{3}'\n",
        CameraViewDefaultWidth, CameraViewHalfHeight, CameraAdditionalWidth, CurrentAspect);
}

}  // namespace Tarvik
