// Opens the windows of a room, also those that offer themselves.
#pragma once

#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class RoomWindowsHelper final : public CommonWindowsHelper {
public:
    void TryShowStartLevelWindow() override {
        ShowOrEnqueueSingleWindow<StartLevelWindow>([](StartLevelWindow& window) {
            window.SetupFromRoom();
            window.Controller()->Show();
        });
    }

protected:
    void InitPopupProcessor() override { UseProcessor(std::make_unique<RoomPopupProcessor>()); }
};

}  // namespace Zadodir
