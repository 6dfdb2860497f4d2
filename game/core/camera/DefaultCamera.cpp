/*
 * Finds the scene's instance when it is first asked for, and forgets it when that instance is
 * disabled.
 */
#include "game/core/camera/DefaultCamera.h"

#include "engine/object/Scene.h"

namespace Zadodir {

Engine::Ref<DefaultCamera> DefaultCamera::Instance() {
    if (!_instance) _instance = Engine::Scenes::Current().Get<DefaultCamera>();
    return _instance;
}

void DefaultCamera::Disabled() {
    if (_instance.Get() == this) _instance = nullptr;
}

}  // namespace Zadodir
