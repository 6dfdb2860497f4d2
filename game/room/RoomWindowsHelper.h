// Opens the windows of a room, also those that offer themselves.
#pragma once

#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class RoomWindowsHelper final : public CommonWindowsHelper {
protected:
    void InitPopupProcessor() override { UseProcessor(std::make_unique<RoomPopupProcessor>()); }
};

}  // namespace Zadodir
