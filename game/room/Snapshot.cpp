#include "game/room/Snapshot.h"

#include "engine/app/Runtime.h"

namespace Zadodir {

void Snapshot::Created() {
    _camera = Get<Engine::Camera>();
    if (_camera) _camera->SetEnabled(false);
}

std::shared_ptr<const Engine::Sprite> Snapshot::TakeScreenshot() {
    if (!CurrentSprite) Engine::Runtime::Current().AtEnd([] { Clear(); });
    Clear();
    if (!_camera) return nullptr;
    Owner().SetActive(true);
    CurrentSprite = _camera->Snapshot(PreviewWidth(), PreviewHeight());
    Owner().SetActive(false);
    return CurrentSprite;
}

}  // namespace Zadodir
