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

}  // namespace Zadodir
