// The subscribers event and how far the player is in it.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

class SubscribersEventControllerState final : public BaseState {};

class SubscribersEventController final
    : public StateControllerOf<SubscribersEventControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    Tarvik::EventBus<int32_t> OnEventProgressIncreased;

    int32_t LastShownWinWindowStep = -1;  // whose reward a window has shown
    int32_t StepsAmount = 0;
    int32_t CurrentStep = 0;

    std::vector<BaseEventInfo> Events() const { return {}; }  // that the config lists
    std::shared_ptr<const BaseEventInfo> CurrentEventInfo() const { return nullptr; }  // none when none runs
};

}  // namespace Zadodir
