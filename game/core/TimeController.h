// The game's clock, by which everything that takes real hours and days is measured.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/time/Clock.h"
#include "game/core/BaseStateController.h"

namespace Zadodir {

class TimeControllerState final : public BaseState {};

class TimeController final : public StateControllerOf<TimeControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    Engine::DateTime InterpolatedTime() const {
        return Engine::DateTime(Engine::Clock::Current().UtcTicks());
    }
};

}  // namespace Zadodir
