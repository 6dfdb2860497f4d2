// Fires CrossDayEvent at midnight by the server's clock, as the device's may be wrong. The game doesn't use it yet.
//
//     DifficultyTimeUtil::Init();     // from now on, whatever scene is open, midnight fires a CrossDayEvent
#pragma once

#include "engine/core/DateTime.h"
#include "engine/object/Component.h"

namespace Zadodir {

class DifficultyTimeBehavior final : public Engine::Component {
public:
    void CorrectTimeServer();  // asks the server for the time, to learn when midnight is

    static void Describe(Engine::Fields<DifficultyTimeBehavior>&) {}
    void Created() override { CorrectTimeServer(); }
    void Step() override;

private:
    void OnServerTime(const Engine::DateTime& time);

    std::optional<double> _midnight;  // in seconds of Clock::RealTime
};

struct DifficultyTimeUtil {
    static Engine::Ref<DifficultyTimeBehavior> TimeBehavior;

    static void Init();  // can be called more than once
};

}  // namespace Zadodir
