/*
 * Puts the helper on an object of its own that outlives scene loads; its callback is set right
 * after creation, since Step calls it unchecked.
 */
#include "framework/adsystem/AdSystemRuntimeState.h"

namespace Tarvik {

Engine::Ref<AdSystemHelper> AdSystemHelper::Initialize(Engine::Callback<> onUpdate) {
    const Engine::Ref<Engine::Object> object = Engine::Object::Create("[AdSystemHelper]");
    object->SurviveSceneLoads();
    auto& helper = object->Add<AdSystemHelper>();
    helper._onUpdate = std::move(onUpdate);
    return &helper;
}

}  // namespace Tarvik
