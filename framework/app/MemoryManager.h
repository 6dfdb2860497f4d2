// Frees unused memory, on demand or when the device runs short of it.
#pragma once

#include "framework/app/SingleBehaviour.h"

namespace Tarvik {

class MemoryManager final : public SingleBehaviour<MemoryManager> {
public:
    static constexpr double MaxFreeInterval = 10;

    void Created() override;

    // TrySafeClearMemory calls the callback before it frees memory, and passes `force` on.
    void RegisterForBeforeMemoryWarning(Engine::Callback<bool> callback) {
        _beforeCallbacks.push_back(std::move(callback));
    }
    // Without `force`, false for MaxFreeInterval seconds after the start of the game and after a memory
    // warning.
    bool IsCanFreeMemory(bool force) const;
    bool TrySafeClearMemory(bool force);
    void OnMemoryWarning(std::string_view message = {});
    double CurrentTime() const;

private:
    void OnLowMemory() { OnMemoryWarning(); }

    double _lastFreeTime = 0;
    std::vector<Engine::Callback<bool>> _beforeCallbacks;
};

}  // namespace Tarvik
