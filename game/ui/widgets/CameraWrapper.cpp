#include "game/ui/widgets/CameraWrapper.h"

#include "engine/graphics/Camera.h"
#include "framework/events/EventManager.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

Engine::Ref<Engine::Camera> CameraWrapper::Camera() const {
    return Value();
}

void CameraWrapper::Started() {
    Tarvik::EventManager::Subscribe<Camera_CullingMask>(this, &CameraWrapper::OnCullingMask);
}

void CameraWrapper::OnCullingMask(const Camera_CullingMask& e) {
    EnableLayer(e.Layer, e.Enable);
}

void CameraWrapper::EnableLayer(std::string_view layerName, bool enable) {
    if (Camera()) Camera()->ShowLayer(layerName, enable);
}

}  // namespace Zadodir
