#include "game/core/basics/ObjectTools.h"

namespace Zadodir {

void MakeTransformChild(Engine::Ref<Engine::Object> parent, Engine::Object& child) {
    child.SetParent(parent, Engine::Keep::Local);
    child.SetLocalPosition({});
    child.SetLocalScale({1, 1, 1});
}

Engine::Component& CopyWithObject(const Engine::Component& original, Engine::Ref<Engine::Object> parent) {
    const auto& components = original.Owner().Components();
    size_t index = 0;
    while (components[index].get() != &original) ++index;
    Engine::Ref<Engine::Object> copy = original.Owner().Copy(parent);
    copy->SetLocalScale({1, 1, 1});
    return *copy->Components()[index];
}

}  // namespace Zadodir
