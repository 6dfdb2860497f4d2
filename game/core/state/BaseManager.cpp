#include "game/core/state/BaseManager.h"

#include "framework/logger/Log.h"

namespace Zadodir {

void DeInitGuarded(IBaseManager& manager) {
    try {
        manager.DeInit();
    } catch (const std::exception& failure) {
        Tarvik::Log::TraceException(failure, true);
    }
}

std::string ClassName(const IBaseManager& manager) {
    const std::string name = Engine::ReadableName(typeid(manager).name());
    return name.substr(name.rfind(':') + 1);
}

}  // namespace Zadodir
