// Opens the windows of a kitchen. Its clock stands still until the last of them has hidden.
#pragma once

#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class KitchenWindowsHelper final : public CommonWindowsHelper {
protected:
    void OnWindowHide(const Window_Hide& e) override;
};

}  // namespace Zadodir
