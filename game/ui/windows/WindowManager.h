// Knows which windows are open.
#pragma once

#include "engine/core/Service.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

class WindowManager : public Engine::Service<WindowManager> {
public:
    virtual ~WindowManager() = default;

    virtual bool HasWindows() const { return false; }  // open, waiting or on their way
    virtual Engine::Ref<WindowController> CurrentWindow() const { return nullptr; }

    // ---- What happens to the scenes below
    virtual void PrepareForSceneLoading() {}
    virtual void RefreshSceneRelatedWindows() {}  // another scene has started
    virtual void OnSceneUnloaded() {}
    virtual void TryLoadWindowBackground() {}
};

}  // namespace Zadodir
