// Shows the finished restaurant to the player, place by place, and what its guests say.
#pragma once

#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class RoomCompleteController;

class EndEpisodeWindow final : public BaseManagedWindow {
public:
    Engine::Ref<ButtonWrapper> TapableBack;

    void Setup(RoomCompleteController& controller);

    void InitWindow() override {}
    void DeInitWindow() override { TapableBack->RemoveAllListeners(); }

    static void Describe(Engine::Fields<EndEpisodeWindow>& f);
};

}  // namespace Zadodir
