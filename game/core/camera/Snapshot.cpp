/*
 * Renders an object's camera into a sprite on request and keeps the latest one in a static, from
 * which `CurrentFor` cuts pieces.
 */
#include "game/core/camera/Snapshot.h"

#include "engine/app/Runtime.h"
#include "engine/graphics/Sprite.h"

namespace Zadodir {

void Snapshot::Created() {
    _camera = Get<Engine::Camera>();
    if (_camera) _camera->SetEnabled(false);
}

std::shared_ptr<const Engine::Sprite> Snapshot::TakeScreenshot() {
    // Has to come before `Clear`, which would make the sprite look absent every time.
    if (!CurrentSprite) Engine::Runtime::Current().AtEnd([] { Clear(); });
    Clear();
    if (!_camera) return nullptr;
    // The object is active only while the picture is taken.
    Owner().SetActive(true);
    CurrentSprite = _camera->Snapshot(PreviewWidth(), PreviewHeight());
    Owner().SetActive(false);
    return CurrentSprite;
}

std::shared_ptr<const Engine::Sprite> Snapshot::CurrentFor(Engine::Vec2 frame) {
    if (!CurrentSprite || frame.X <= 0 || frame.Y <= 0) return CurrentSprite;
    const Engine::Rect all = CurrentSprite->Pixels;
    const float scale = std::min(all.Size().X / frame.X, all.Size().Y / frame.Y);
    // A picture of 1000 by 800 and a frame of 200 by 100 give a scale of 5, a part of 1000 by 500
    // and a corner at (0, 150).
    const Engine::Vec2 size = frame * scale, corner = (all.Size() - size) / 2;
    // A copy, so that the crop leaves the shared picture whole.
    auto part = std::make_shared<Engine::Sprite>(*CurrentSprite);
    part->Pixels = {all.Left() + corner.X, all.Bottom() + corner.Y, size.X, size.Y};
    part->Size = size;
    return part;
}

}  // namespace Zadodir
