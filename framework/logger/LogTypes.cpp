#include "framework/logger/LogTypes.h"

#include "engine/object/Component.h"

namespace Tarvik {

std::string LogContext::Name() const {
    Engine::Referable* target = Target.Target();
    if (auto* component = dynamic_cast<Engine::Component*>(target)) return component->Owner().Name();
    if (auto* object = dynamic_cast<Engine::Object*>(target)) return object->Name();
    return {};
}

}  // namespace Tarvik
