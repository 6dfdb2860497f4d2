// Who may come to the restaurants, as the windows of a scene ask for it.
#pragma once

#include <memory>

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class CommonWindowsHelper;

class CommonVisitorsManager : public BaseManager {
public:
    explicit CommonVisitorsManager(std::shared_ptr<CommonWindowsHelper> windowsHelper)
        : _windowsHelper(std::move(windowsHelper)) {
        Name = "CommonVisitorsManager";
    }

protected:
    std::shared_ptr<CommonWindowsHelper> _windowsHelper;
};

}  // namespace Zadodir
