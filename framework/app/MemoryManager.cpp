#include "framework/app/MemoryManager.h"

#include <malloc.h>

#include "engine/app/Runtime.h"
#include "engine/assets/Asset.h"
#include "framework/logger/Log.h"

namespace Tarvik {

void MemoryManager::Created() {
    Owner().SetParent({});
    SingleBehaviour::Created();
    Engine::Runtime::Current().LowMemory.Add({this, &MemoryManager::OnLowMemory});
}

double MemoryManager::CurrentTime() const {
    return Engine::Clock::Current().RealTime();
}

bool MemoryManager::IsCanFreeMemory(bool force) const {
    return CurrentTime() >= _lastFreeTime + (force ? 0 : MaxFreeInterval);
}

bool MemoryManager::TrySafeClearMemory(bool force) {
    if (!IsCanFreeMemory(force)) return false;
    for (size_t i = 0; i < _beforeCallbacks.size(); ++i) try {
            _beforeCallbacks[i](force);
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
    Engine::Assets::Current().FreeUnused();
    malloc_trim(0);
    return true;
}

void MemoryManager::OnMemoryWarning(std::string_view) {
    if (TrySafeClearMemory(true)) _lastFreeTime = CurrentTime();
}

}  // namespace Tarvik
