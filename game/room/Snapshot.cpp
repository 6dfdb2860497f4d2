#include "game/room/Snapshot.h"

#include "engine/app/Runtime.h"
#include "engine/graphics/Camera.h"

namespace Zadodir {

static constexpr int Height = 768;  // it is soon covered, so half the sharpness will do

void Snapshot::TakeScreenshot(Engine::Camera& camera) {
    if (!CurrentSprite) Engine::Runtime::Current().AtEnd([] { CurrentSprite.reset(); });
    CurrentSprite = camera.Snapshot(Engine::RoundToInt(Height * camera.Aspect()), Height);
}

}  // namespace Zadodir
